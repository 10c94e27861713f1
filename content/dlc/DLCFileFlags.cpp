#include "content/dlc/DLCFileFlags.h"

namespace Veskar::Core::DLCService::DLCFileFlags {
namespace {

template <class Flags>
std::vector<std::string> CodesOf(Flags flags, std::initializer_list<std::pair<Flags, const char*>> mapping) {
    if (flags == Flags::All) return {"any"};

    std::vector<std::string> codes;
    for (const auto& [flag, code] : mapping) {
        if ((flags | flag) == flags) codes.emplace_back(code);
    }
    return codes;
}

}  // namespace

std::vector<std::string> PlatformFlagsToStrings(DLCPlatform flags) {
    using enum DLCPlatform;
    return CodesOf(flags,
                   {{IOS, "ios"}, {Android, "android"}, {Windows, "windows"}, {MacOSX, "macosx"}, {WebGL, "webgl"}});
}

std::vector<std::string> LanguageFlagsToStrings(DLCLanguage flags) {
    using enum DLCLanguage;
    return CodesOf(flags, {{English, "en"},
                           {French, "fr"},
                           {Italian, "it"},
                           {German, "de"},
                           {Spanish, "es"},
                           {SpanishLatinAmerican, "es-419"},
                           {PortugueseBrazilian, "pt-BR"},
                           {Russian, "ru"},
                           {Korean, "ko"},
                           {Japanese, "ja"},
                           {ChineseSimplified, "zh_Hans"},
                           {ChineseTraditional, "zh_Hant"}});
}

std::vector<std::string> QualityLevelFlagsToStrings(DLCQualityLevel flags) {
    using enum DLCQualityLevel;
    return CodesOf(flags, {{Low, "low"}, {Medium, "medium"}, {High, "high"}});
}

}  // namespace Veskar::Core::DLCService::DLCFileFlags
