/*
 * Holds one table for the current language and one for the base language, both replaced together
 * by LoadAssets, and answers lookups from them. Failures come back as visible text: "NULL" for a
 * null key, and the key itself when it is missing or its text cannot be formatted. A key that is
 * not found also raises OnMissingKey.
 */
#include "player/localisation/TextLocalisationManager.h"

#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "player/localisation/LocalisationLog.h"

namespace Veskar::Core::Localisation {
namespace {

// No language and an unreadable table both give an empty table, so lookups simply find nothing in
// it.
Language::StringTable TextsOf(const Language::LanguagePtr& language) {
    return language ? language->GetLocalisationStrings().value_or(Language::StringTable()) : Language::StringTable();
}

const char* RankSuffixKey(int position) {
    // Catches 11, 12 and 13, which the last digit would get wrong: 112 leaves 12 and takes "th",
    // while 22 goes on to the switch and takes "nd". 19 reaches "th" through the default.
    if (position % 100 >= 11 && position % 100 <= 18) return "rank.suffix.th";
    switch (position % 10) {
        case 1: return "rank.suffix.st";
        case 2: return "rank.suffix.nd";
        case 3: return "rank.suffix.rd";
        default: return "rank.suffix.th";
    }
}

}  // namespace

std::string TextArgument::ToString(std::string_view pattern) const {
    return std::visit([&](const auto& value) { return ToText(value, pattern); }, _value);
}

TextLocalisationManager::Switches& TextLocalisationManager::GetSwitches() {
    return Global<Switches>();
}

void TextLocalisationManager::LoadAssets(Language::LanguagePtr current, const Language::LanguagePtr& baseLanguage) {
    _baseStrings = TextsOf(baseLanguage);
    // Has to read the strings before the next line moves the pointer away.
    _localisationStrings = TextsOf(current);
    _currentLanguage = std::move(current);
}

std::string TextLocalisationManager::LookupString(std::optional<std::string_view> key,
                                                  const TextArguments& parameters) const {
    if (!key) {
        k_localisationLog->Error("Tried to look up null string",
                                 std::make_exception_ptr(Error("Stacktrace for debugging")));
        return "NULL";
    }

    const std::string name(*key);
    const Switches& switches = GetSwitches();
    const bool isTranslated = _localisationStrings.contains(name);
    // Blank output is decided by the current language's table alone; the base table and the
    // parameters play no part.
    if (switches.QABuild && switches.OutputBlank) return isTranslated ? "" : "<color=red> ERROR </color>";
    if (isTranslated) return FormatFromDictionary(_localisationStrings, name, parameters);
    // A text found here raises no OnMissingKey. In a QA build this step is skipped, so each gap in
    // the current language is reported even if the base language has the text.
    if (!switches.QABuild && _baseStrings.contains(name)) return FormatFromDictionary(_baseStrings, name, parameters);
    return LogMissingKeyAndReturn(name, _currentLanguage ? _currentLanguage->LanguageCode() : "");
}

std::string TextLocalisationManager::FormatFromDictionary(const Language::StringTable& table, const std::string& key,
                                                          const TextArguments& parameters) {
    const std::string& text = table.at(key);
    // Unformatted, so "Lvl. {0}" reaches a caller that fills the place later.
    if (parameters.empty()) return text;
    try {
        return FormatList(text, std::vector<FormatArgument>(parameters.begin(), parameters.end()));
    } catch (const FormatError& error) {
        k_localisationLog->ErrorFormat(
            "The indexes of a format string do not match the number or arguments for key {1} ex was {0}", error.what(),
            key);
        // The key is shown rather than a partly filled text.
        return key;
    }
}

std::string TextLocalisationManager::LogMissingKeyAndReturn(const std::string& key,
                                                            const std::string& languageCode) const {
    OnMissingKey.Raise(key, languageCode);
    return key;
}

std::string TextLocalisationManager::FormatRelativePosition(const std::string& input) const {
    const CultureInfo* culture = _currentLanguage ? _currentLanguage->GetCultureInfo() : nullptr;
    const std::optional<int> position = ParseInt(input);
    // Tests the start of the tag, so "en-GB" counts as English too.
    if (!culture || !culture->Tag().starts_with("en") || !position) return input;
    // For "21", 21 % 100 is outside the teens and 21 % 10 is 1, so the text of "rank.suffix.st" is
    // added to the input as it was given. If no table has the suffix, its key is added instead.
    return input + LookupString(RankSuffixKey(*position));
}

}  // namespace Veskar::Core::Localisation
