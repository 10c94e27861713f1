#include "player/localisation/BuiltInLanguagesProvider.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "player/localisation/LocalisationLog.h"

namespace Veskar::Core::Localisation::Language {
namespace {

namespace Codes = LanguageCodes;

/// Code and culture, in the order of `BuiltInLanguage`.
constexpr std::pair<const char*, const char*> k_builtInLanguages[] = {
    {Codes::LanguageCode_English, "en-US"},
    {Codes::LanguageCode_French, "fr-FR"},
    {Codes::LanguageCode_Italian, "it-IT"},
    {Codes::LanguageCode_German, "de-DE"},
    {Codes::LanguageCode_Spanish, "es-ES"},
    {Codes::LanguageCode_LatinAmericanSpanish, "es-419"},
    {Codes::LanguageCode_PortugueseBrazilian, "pt-BR"},
    {Codes::LanguageCode_Russian, "ru-RU"},
    {Codes::LanguageCode_Korean, "ko-KR"},
    {Codes::LanguageCode_Japanese, "ja-JP"},
    {Codes::LanguageCode_ChineseSimplified, "zh-Hans"},
    {Codes::LanguageCode_ChineseTraditional, "zh-Hant"},
    {Codes::LanguageCode_Arabic, "ar"},
};

LanguagePtr MakeBaseDefinition(const std::string& code, const CultureInfo& culture) {
    return std::make_shared<BaseLanguageDefinition>(code, culture);
}

bool IsUsable(const LanguagePtr& language) {
    return language && language->GetCultureInfo() && !language->LanguageCode().empty() &&
           language->GetLocalisationStrings() && language->GetTimeSpanFormatStrings();
}

/// The code of the variant that this locale would like better than its language's first; empty for none.
std::string_view PreferredVariant(const DeviceLocaleProviders::DeviceLocaleRepresentation& locale) {
    const std::string country = ToLower(locale.CountryCode);
    if (locale.LanguageCode == "es" && (country == "us" || country == "mx" || country == "419"))
        return Codes::LanguageCode_LatinAmericanSpanish;
    if (locale.LanguageCode == "zh" && (country == "tw" || country == "hant" || ToLower(locale.ScriptCode) == "hant"))
        return Codes::LanguageCode_ChineseTraditional;
    return {};
}

}  // namespace

LanguagePtr FindLanguage(const std::vector<LanguagePtr>& languages, std::string_view code) {
    const auto found = std::ranges::find(languages, code, &ILanguageDefinition::LanguageCode);
    return found == languages.end() ? nullptr : *found;
}

BuiltInLanguagesProvider::BuiltInLanguagesProvider(LanguageDefinitionFactory factory)
    : _languageDefinitionFactory(factory ? std::move(factory) : MakeBaseDefinition),
      _allLanguages(LoadAllSupportedLanguages(_languageDefinitionFactory)) {}

LanguagePtr BuiltInLanguagesProvider::GetDefinition(BuiltInLanguage lang, const LanguageDefinitionFactory& factory) {
    const auto index = static_cast<std::size_t>(lang);
    if (index >= std::size(k_builtInLanguages)) throw ArgumentOutOfRangeError("lang");
    const auto [code, culture] = k_builtInLanguages[index];
    return factory(code, CultureInfo(culture));
}

std::vector<LanguagePtr> BuiltInLanguagesProvider::LoadAllSupportedLanguages(const LanguageDefinitionFactory& factory) {
    std::vector<LanguagePtr> languages;
    for (std::size_t index = 0; index < std::size(k_builtInLanguages); ++index) {
        const auto which = static_cast<BuiltInLanguage>(index);
        try {
            if (LanguagePtr language = GetDefinition(which, factory); IsUsable(language)) languages.push_back(language);
        } catch (const std::exception& error) {
            k_localisationLog->ErrorFormat("Could not load {0} language. Exception: {1}", which, error.what());
        }
    }
    return languages;
}

LanguagePtr BuiltInLanguagesProvider::GetRecommendedLanguage(const PreferredLocales& preferredLocales) {
    AdoptEnglishCulture(preferredLocales);

    for (const auto& locale : preferredLocales) {
        if (LanguagePtr variant = FindLanguage(_allLanguages, PreferredVariant(locale))) return variant;
        for (const LanguagePtr& language : _allLanguages) {
            if (language->GetCultureInfo()->TwoLetterLanguage() == locale.LanguageCode) return language;
        }
    }
    return BaseLanguage();
}

void BuiltInLanguagesProvider::AdoptEnglishCulture(const PreferredLocales& preferredLocales) {
    const auto english = std::ranges::find(_allLanguages, BaseLanguage());
    if (english == _allLanguages.end()) return;

    for (const auto& locale : preferredLocales) {
        if (locale.LanguageCode != BaseLanguageCode) continue;
        const std::string tag = "en-" + ToUpper(locale.CountryCode);
        try {
            if (LanguagePtr made = _languageDefinitionFactory(BaseLanguageCode, CultureInfo(tag))) *english = made;
            return;
        } catch (const std::exception& error) {
            k_localisationLog->WarnFormat("Could not create a language definition for locale {0}: {1}", tag,
                                          error.what());
        }
    }
}

}  // namespace Veskar::Core::Localisation::Language
