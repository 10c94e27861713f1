#pragma once

// The languages that the game offers: those of its thirteen whose two tables can be read.

#include <functional>
#include <memory>
#include <vector>

#include "engine/reflect/Members.h"
#include "player/localisation/DeviceLocaleProviders.h"
#include "player/localisation/LanguageCodes.h"
#include "player/localisation/LanguageDefinition.h"

namespace Veskar::Core::Localisation::Language {

using LanguagePtr = std::shared_ptr<const ILanguageDefinition>;
using PreferredLocales = std::vector<DeviceLocaleProviders::DeviceLocaleRepresentation>;

struct ILanguagesProvider {
    virtual ~ILanguagesProvider() = default;

    virtual const std::vector<LanguagePtr>& AllLanguages() const = 0;
    /// What stands in for a text that another language lacks. Null when its own tables are missing.
    virtual LanguagePtr BaseLanguage() const = 0;
    virtual LanguagePtr GetRecommendedLanguage(const PreferredLocales& preferredLocales) = 0;
};

/// The first with exactly that code, or null.
LanguagePtr FindLanguage(const std::vector<LanguagePtr>& languages, std::string_view code);

enum class BuiltInLanguage {
    English,
    French,
    Italian,
    German,
    Spanish,
    LatinAmericanSpanish,
    PortugueseBrazilian,
    Russian,
    Korean,
    Japanese,
    ChineseSimplified,
    ChineseTraditional,
    Arabic,
};
ORVANE_ENUM(BuiltInLanguage, English, French, Italian, German, Spanish, LatinAmericanSpanish, PortugueseBrazilian,
            Russian, Korean, Japanese, ChineseSimplified, ChineseTraditional, Arabic)

class BuiltInLanguagesProvider : public ILanguagesProvider {
public:
    using LanguageDefinitionFactory = std::function<LanguagePtr(const std::string& code, const CultureInfo& culture)>;

    static constexpr const char* BaseLanguageCode = LanguageCodes::LanguageCode_English;

    /// Without a factory, each language is a `BaseLanguageDefinition`.
    explicit BuiltInLanguagesProvider(LanguageDefinitionFactory factory = {});

    const std::vector<LanguagePtr>& AllLanguages() const override { return _allLanguages; }
    LanguagePtr BaseLanguage() const override { return FindLanguage(_allLanguages, BaseLanguageCode); }
    /// For the first locale whose language is offered, else the base language. From then on English has the culture
    /// of the first English locale.
    LanguagePtr GetRecommendedLanguage(const PreferredLocales& preferredLocales) override;

    static LanguagePtr GetDefinition(BuiltInLanguage lang, const LanguageDefinitionFactory& factory);

private:
    static std::vector<LanguagePtr> LoadAllSupportedLanguages(const LanguageDefinitionFactory& factory);
    void AdoptEnglishCulture(const PreferredLocales& preferredLocales);

    LanguageDefinitionFactory _languageDefinitionFactory;
    std::vector<LanguagePtr> _allLanguages;
};

}  // namespace Veskar::Core::Localisation::Language
