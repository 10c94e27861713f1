#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <sstream>

#include "engine/device/Device.h"

namespace Orvane {
namespace {

bool IsAll(const std::string& word, int (*isOfKind)(int)) {
    return std::ranges::all_of(word, [&](unsigned char sign) { return isOfKind(sign) != 0; });
}

/// In lower case but for the first `capitals` letters.
std::string Recased(std::string word, size_t capitals) {
    for (size_t i = 0; i < word.size(); ++i) {
        word[i] = static_cast<char>(i < capitals ? std::toupper(word[i]) : std::tolower(word[i]));
    }
    return word;
}

/// The list in LANGUAGE, then the locale of messages.
std::vector<std::string> SystemLanguages() {
    std::vector<std::string> tags;
    const char* list = std::getenv("LANGUAGE");
    std::istringstream entries(list ? list : "");
    for (std::string tag; std::getline(entries, tag, ':');) tags.push_back(tag);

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
    std::string spaced(tag.substr(0, tag.find_first_of(".@")));
    std::ranges::replace_if(
        spaced, [](char sign) { return sign == '-' || sign == '_'; }, ' ');
    std::istringstream words(spaced);

    std::string word;
    words >> word;
    if (word.size() < 2 || word.size() > 3 || !IsAll(word, std::isalpha)) return std::nullopt;

    Locale locale{.Language = Recased(word, 0)};
    while (locale.Country.empty() && words >> word) {
        if (word.size() == 4 && IsAll(word, std::isalpha)) locale.Script = Recased(word, 1);
        if (word.size() == 2 && IsAll(word, std::isalpha)) locale.Country = Recased(word, 2);
        if (word.size() == 3 && IsAll(word, std::isdigit)) locale.Country = word;
    }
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
