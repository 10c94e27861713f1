#pragma once

// For which platforms, languages and qualities a file is meant, and how the server spells them.

#include <cstdint>
#include <string>
#include <vector>

#include "engine/reflect/Members.h"

namespace Veskar::Core::DLCService {

enum class DLCPlatform : std::uint16_t {
    None = 0,
    IOS = 1,
    Android = 2,
    Windows = 4,
    MacOSX = 8,
    WebGL = 16,
    All = 65535
};
ORVANE_ENUM(DLCPlatform, None, IOS, Android, Windows, MacOSX, WebGL, All)

enum class DLCLanguage : std::uint16_t {
    None = 0,
    English = 1,
    French = 2,
    Italian = 4,
    German = 8,
    Spanish = 16,
    SpanishLatinAmerican = 32,
    PortugueseBrazilian = 64,
    Russian = 128,
    Korean = 256,
    Japanese = 512,
    ChineseSimplified = 1024,
    ChineseTraditional = 2048,
    All = 65535,
};
ORVANE_ENUM(DLCLanguage, None, English, French, Italian, German, Spanish, SpanishLatinAmerican, PortugueseBrazilian,
            Russian, Korean, Japanese, ChineseSimplified, ChineseTraditional, All)

enum class DLCQualityLevel : std::uint16_t { None = 0, Low = 1, Medium = 2, High = 4, All = 65535 };
ORVANE_ENUM(DLCQualityLevel, None, Low, Medium, High, All)

template <class Flags>
    requires std::is_same_v<Flags, DLCPlatform> || std::is_same_v<Flags, DLCLanguage> ||
             std::is_same_v<Flags, DLCQualityLevel>
constexpr Flags operator|(Flags a, Flags b) {
    return static_cast<Flags>(static_cast<std::uint16_t>(a) | static_cast<std::uint16_t>(b));
}

/// One code for each flag that is set, the lowest first; `All` is "any" alone.
namespace DLCFileFlags {

std::vector<std::string> PlatformFlagsToStrings(DLCPlatform flags);
std::vector<std::string> LanguageFlagsToStrings(DLCLanguage flags);
std::vector<std::string> QualityLevelFlagsToStrings(DLCQualityLevel flags);

}  // namespace DLCFileFlags
}  // namespace Veskar::Core::DLCService
