#pragma once

// The values that a pack can be built for, and how its name spells them. A value outside its enum has an empty name.

#include <algorithm>
#include <array>
#include <string>
#include <string_view>

#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

enum class ContentPlatform { iOS, Android, Windows, OSX, tvOS, WebGL, InvalidPlatform, Linux };
ORVANE_ENUM(ContentPlatform, iOS, Android, Windows, OSX, tvOS, WebGL, InvalidPlatform, Linux)

enum class ContentQuality { High, Medium, Low };
ORVANE_ENUM(ContentQuality, High, Medium, Low)

enum class ContentLocale {
    English,
    French,
    FrenchCanadian,
    Italian,
    German,
    Spanish,
    SpanishLatinAmerican,
    PortugueseBrazilian,
    Russian,
    Korean,
    Japanese,
    ChineseSimplified,
    ChineseTraditional,
    Turkish,
    Dutch,
};

namespace VersionUtils {

inline constexpr std::string_view k_versionPrefix = "V";
inline constexpr int k_currentVersion = 1;

std::string GetNameForIntegerVersion(int version);
std::string CurrentVersion();

}  // namespace VersionUtils

namespace PlatformUtils {

inline constexpr std::array<std::string_view, 7> k_names = {"IOS",  "ANDROID", "WINDOWS", "OSX",
                                                            "TVOS", "WEBGL",   "LINUX"};
/// Stands for whatever platform reads it.
inline constexpr std::string_view k_nativeName = "NATIVE";
/// On the desktop too: it plays the phone's packs.
inline constexpr ContentPlatform NativePlatform = ContentPlatform::Android;

std::string_view GetPermutationForContentPlatform(ContentPlatform platform);
/// `InvalidPlatform` for what names no single platform.
ContentPlatform GetContentPlatformForPermutation(std::string_view name);

}  // namespace PlatformUtils

namespace QualityUtils {

inline constexpr std::array<std::string_view, 3> k_names = {"HI", "ME", "LO"};

std::string_view GetPermutationForContentQuality(ContentQuality quality);

constexpr ContentQuality Lowest(ContentQuality a, ContentQuality b) {
    return std::max(a, b);
}
constexpr ContentQuality Highest(ContentQuality a, ContentQuality b) {
    return std::min(a, b);
}

}  // namespace QualityUtils

namespace LocaleUtils {

inline constexpr std::array<std::string_view, 15> k_names = {
    "EN", "FR", "FR-CA", "IT", "DE", "ES", "ES419", "PTBR", "RU", "KO", "JA", "ZHHANS", "ZHHANT", "TR", "NL"};

std::string_view GetPermutationForContentLocale(ContentLocale locale);

}  // namespace LocaleUtils
}  // namespace Veskar::Framework::Content
