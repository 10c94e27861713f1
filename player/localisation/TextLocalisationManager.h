#pragma once

// Turns keys into texts: from the current language's table, else from the base language's, else the key itself.

#include "engine/base/Event.h"
#include "player/localisation/BuiltInLanguagesProvider.h"
#include "player/localisation/TextArguments.h"

namespace Veskar::Core::Localisation {

class TextLocalisationManager {
public:
    /// For translators' checks, in the whole process.
    struct Switches {
        bool QABuild = false;      // the base language does not stand in
        bool OutputBlank = false;  // with `QABuild`: nothing for a key that is there, a red mark for one that is not
    };
    static Switches& GetSwitches();

    /// The key, and the code of the current language.
    Event<const std::string&, const std::string&> OnMissingKey;

    /// Either may be null.
    void LoadAssets(Language::LanguagePtr current, const Language::LanguagePtr& baseLanguage);

    /// Without parameters the text keeps its places. A missing key comes back as it is, its places unfilled.
    std::string LookupString(std::optional<std::string_view> key, const TextArguments& parameters = {}) const;
    /// "21st" in English; in other languages, and for what is no whole number, the input.
    std::string FormatRelativePosition(const std::string& input) const;

private:
    static std::string FormatFromDictionary(const Language::StringTable& table, const std::string& key,
                                            const TextArguments& parameters);
    std::string LogMissingKeyAndReturn(const std::string& key, const std::string& languageCode) const;

    Language::LanguagePtr _currentLanguage;
    Language::StringTable _localisationStrings;
    Language::StringTable _baseStrings;
};

}  // namespace Veskar::Core::Localisation
