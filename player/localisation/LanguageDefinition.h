#pragma once

// A language is a code, a culture and two tables: "Database/mtf_de" for texts and
// "Database/TimeLocalisation/mtf_time_de" for durations. Each is one JSON object of key and text.

#include <map>
#include <optional>
#include <string>

#include "player/localisation/CultureInfo.h"

namespace Veskar::Core::Localisation::Language {

using StringTable = std::map<std::string, std::string>;

struct ILanguageDefinition {
    virtual ~ILanguageDefinition() = default;

    virtual const std::string& LanguageCode() const = 0;
    /// Null: numbers and dates are written in the invariant culture.
    virtual const CultureInfo* GetCultureInfo() const = 0;
    /// Read afresh each time. None for a table that is missing or damaged.
    virtual std::optional<StringTable> GetLocalisationStrings() const = 0;
    virtual std::optional<StringTable> GetTimeSpanFormatStrings() const = 0;
};

class BaseLanguageDefinition : public ILanguageDefinition {
public:
    /// Without a culture it takes the one that the code names.
    explicit BaseLanguageDefinition(std::string languageCode, const std::optional<CultureInfo>& culture = {});

    const std::string& LanguageCode() const override { return _languageCode; }
    const CultureInfo* GetCultureInfo() const override { return &_culture; }
    std::optional<StringTable> GetLocalisationStrings() const override;
    std::optional<StringTable> GetTimeSpanFormatStrings() const override;

protected:
    virtual std::optional<StringTable> LoadStrings(const std::string& filePath) const;

private:
    std::string _languageCode;
    CultureInfo _culture;
};

}  // namespace Veskar::Core::Localisation::Language
