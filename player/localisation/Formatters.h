#pragma once

// Numbers, durations and dates as the current language writes them. What a caller sets here outlasts a change of
// language.

#include <functional>

#include "player/localisation/TextLocalisationManager.h"

namespace Veskar::Core::Localisation {

class NumbersLocalisationManager {
public:
    CultureInfo CurrentCultureInfo;
    bool Abbreviate = false;  // from a thousand upwards, in the words of the text table
    std::string Format = "N0";

    explicit NumbersLocalisationManager(const TextLocalisationManager& texts) : _textLocalisationManager(texts) {}

    std::string FormatDoubleToString(double value) const;

private:
    const TextLocalisationManager& _textLocalisationManager;
};

enum class TimeFormatType {
    Default,
    CompactMinuteSecond,   ///< 90:05
    CompactVariable,       ///< 1:30:05, or 30:05 below an hour
    LongHourMinuteSecond,  ///< 0:30:05
    LongMinuteSecond,      ///< 90:05
    LongVariable,          ///< 1d 1h 1m, 1h 05m, 1h, 1m 05s, 2m, 45s
    ShortVariable,         ///< the two largest units
    Custom,
};

class TimeLocalisationManager {
public:
    static constexpr TimeFormatType DefaultTimeFormatType = TimeFormatType::LongVariable;

    std::function<std::string(TimeSpan)> CustomTimeSpanDel;

    void LoadAssets(const Language::LanguagePtr& language);
    /// Throws when the time table lacks the row, or the row does not fit its values.
    std::string LocaliseTimeSpan(TimeSpan duration, TimeFormatType format = TimeFormatType::Default) const;

private:
    std::string LongVariable(TimeSpan duration) const;
    std::string ShortVariable(TimeSpan duration) const;
    const std::string& Row(const std::string& key) const;

    Language::StringTable _localisationStrings;
};

class DateLocalisationManager {
public:
    CultureInfo CurrentCultureInfo;
    std::optional<std::string> Format;  // none: the short date and the long time

    std::string LocaliseDateTime(DateTime date) const {
        return CurrentCultureInfo.FormatDate(date, Format.value_or("G"));
    }
};

}  // namespace Veskar::Core::Localisation
