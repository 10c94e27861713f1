/*
 * Writes small language tables as asset files and starts the localisation manager for a given list
 * of device locales. The files are in place once the world is built; a test that needs other texts
 * replaces them with SetTexts before it calls Start.
 */
#pragma once

#include "player/localisation/LocalisationManager.h"
#include "tests/support/Languages.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Core::Localisation {

/// Has tables of all thirteen languages, in which "Hello" is the language's code.
class LanguageWorld : public UiWorld {
public:
    LanguageWorld() {
        for (const std::string code :
             {"en", "fr", "it", "de", "es", "es-419", "pt_BR", "ru", "ko", "ja", "zh_Hans", "zh_Hant", "ar"}) {
            // For "de" this gives "Hello" as "de" and "Lvl. {0}" as "de {0:00}", so the number 7
            // shows as "de 07". English is left out and keeps the table it already has.
            if (code != "en") SetTexts(code, R"({"Hello": ")" + code + R"(", "Lvl. {0}": ")" + code + R"( {0:00}"})");
            if (code != "en") Assets::AddFile("Database/TimeLocalisation/mtf_time_" + code + ".json", "{}");
        }
    }

    static void SetTexts(const std::string& code, const std::string& json) {
        Assets::AddFile("Database/mtf_" + code + ".json", json);
    }
    static LocalisationManager& Start(const std::string& locales) {
        Speak(locales);
        return Manager();
    }
    // Fetched anew at each call, and dereferenced unchecked, so Start has to come first.
    static LocalisationManager& Manager() { return *Services::ServiceManager::Get<LocalisationManager>(); }
    static void ChangeTo(std::string_view code) { Manager().SetCurrentLanguage(Manager().GetLanguageWithCode(code)); }
};

}  // namespace Veskar::Core::Localisation
