#include <algorithm>
#include <cstdlib>

#include "engine/base/Text.h"
#include "engine/device/Device.h"

namespace Orvane {
namespace {

/// The list in LANGUAGE, then the locale of messages.
std::vector<std::string> SystemLanguages() {
    const char* list = std::getenv("LANGUAGE");
    std::vector<std::string> tags = Split(list ? list : "", ':', EmptyParts::Drop);
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* tag = std::getenv(name);
        if (!tag || !*tag) continue;
        tags.emplace_back(tag);
        break;
    }
    return tags;
}

}  // namespace

std::optional<Locale> Locale::Parse(std::string_view tag) {
    Locale locale;
    for (const std::string& word : Split(Replace(tag.substr(0, tag.find_first_of(".@")), "_", "-"), '-')) {
        const size_t letters = std::ranges::all_of(word, IsLetter) ? word.size() : 0;
        if (locale.Language.empty()) {
            if (letters != 2 && letters != 3) return std::nullopt;
            locale.Language = ToLower(word);
        } else if (letters == 4) {
            locale.Script = ToUpper(word.front()) + ToLower(word.substr(1));
        } else if (letters == 2 || (word.size() == 3 && std::ranges::all_of(word, IsDigit))) {
            locale.Country = ToUpper(word);
            break;
        }
    }
    if (locale.Language.empty()) return std::nullopt;
    return locale;
}

std::vector<Locale> Device::PreferredLocales() {
    const bool asksSystem = Settings().Languages.empty() && !IsHeadless();
    std::vector<Locale> locales;
    for (const std::string& tag : asksSystem ? SystemLanguages() : Settings().Languages) {
        const std::optional<Locale> locale = Locale::Parse(tag);
        if (locale && std::ranges::count(locales, *locale) == 0) locales.push_back(*locale);
    }
    if (locales.empty()) locales.push_back({.Language = "en", .Country = "US"});
    return locales;
}

}  // namespace Orvane
