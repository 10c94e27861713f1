/*
 * Turns a language code into asset paths and parses the JSON found there into string tables. Both
 * getters go through LoadStrings, which gives none for a missing asset as well as for malformed
 * data, so callers have one failure case to handle. Only malformed data is logged here.
 */
#include "player/localisation/LanguageDefinition.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "framework/serialisation/Json.h"
#include "player/localisation/LocalisationLog.h"

namespace Veskar::Core::Localisation::Language {

// The culture is built from the member, since the parameter has been moved from by then;
// _languageCode must therefore stay declared before _culture. Without a culture, "pt_BR" becomes
// the tag "pt-BR".
BaseLanguageDefinition::BaseLanguageDefinition(std::string languageCode, const std::optional<CultureInfo>& culture)
    : _languageCode(std::move(languageCode)),
      _culture(culture ? *culture : CultureInfo(Replace(_languageCode, "_", "-"))) {}

std::optional<StringTable> BaseLanguageDefinition::GetLocalisationStrings() const {
    return LoadStrings("Database/mtf_" + _languageCode);
}

std::optional<StringTable> BaseLanguageDefinition::GetTimeSpanFormatStrings() const {
    return LoadStrings("Database/TimeLocalisation/mtf_time_" + _languageCode);
}

std::optional<StringTable> BaseLanguageDefinition::LoadStrings(const std::string& filePath) const {
    const auto* file = Assets::Load<TextAsset>(filePath);
    if (!file) return std::nullopt;

    // Other exception types are not caught and reach the caller.
    try {
        return Serialisation::Json::Deserialize<StringTable>(file->Text());
    } catch (const JsonSyntaxError& error) {
        k_localisationLog->ErrorFormat(
            "[LocalisationManager] Deserialisation failed! Malformed data! Error: '{0}' - Data: {1}", error.what(),
            file->Text());
    } catch (const JsonMismatchError& error) {
        k_localisationLog->ErrorFormat(
            "[LocalisationManager] Data validation failedd! Malformed data! Error: '{0}' - Data: {1}", error.what(),
            file->Text());
    }
    return std::nullopt;
}

}  // namespace Veskar::Core::Localisation::Language
