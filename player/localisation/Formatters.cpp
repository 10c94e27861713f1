/*
 * Picks the form in which a number or a duration is written, and leaves the wording to tables.
 * Numbers are formatted by the culture and may be put into a text for thousands, millions or
 * billions. Durations are split into units that fill a row of the time table, so LoadAssets has to
 * come before LocaliseTimeSpan for the forms that use a row.
 */
#include "player/localisation/Formatters.h"

#include "engine/base/Format.h"

namespace Veskar::Core::Localisation {
namespace {

// Largest first, because the loop takes the first unit that fits.
constexpr std::pair<double, const char*> k_abbreviations[] = {{1e9, "number.abbreviations.billions"},
                                                              {1e6, "number.abbreviations.millions"},
                                                              {1e3, "number.abbreviations.thousands"}};

}  // namespace

std::string NumbersLocalisationManager::FormatDoubleToString(double value) const {
    for (const auto& [unit, key] : k_abbreviations) {
        // With "N1" 1,500,000 is written as 1.5 in the text for millions. Negative values reach no
        // unit and are written in full.
        if (Abbreviate && value >= unit)
            return _textLocalisationManager.LookupString(key, {CurrentCultureInfo.FormatNumber(value / unit, Format)});
    }
    return CurrentCultureInfo.FormatNumber(value, Format);
}

void TimeLocalisationManager::LoadAssets(const Language::LanguagePtr& language) {
    const auto table = language ? language->GetTimeSpanFormatStrings() : std::nullopt;
    // Without a language or a table the old rows are dropped too, and Row then throws for each
    // key.
    _localisationStrings = table.value_or(Language::StringTable());
}

std::string TimeLocalisationManager::LocaliseTimeSpan(TimeSpan duration, TimeFormatType format) const {
    // Totals, not remainders: a day and two hours count as 26 hours here, where Hours() gives 2.
    const std::int64_t wholeHours = duration.Ticks() / TimeSpan::TicksPerHour;
    const std::int64_t wholeMinutes = duration.Ticks() / TimeSpan::TicksPerMinute;
    switch (format) {
        // Goes round once, as the default names another form.
        case TimeFormatType::Default: return LocaliseTimeSpan(duration, DefaultTimeFormatType);
        case TimeFormatType::LongVariable: return LongVariable(duration);
        case TimeFormatType::ShortVariable: return ShortVariable(duration);
        case TimeFormatType::CompactMinuteSecond:
        case TimeFormatType::LongMinuteSecond:
            return Format(Row("home.timer.simple.m.s"), wholeMinutes, duration.Seconds());
        case TimeFormatType::CompactVariable:
            if (wholeHours < 1) return Format(Row("home.timer.simple.m.s"), duration.Minutes(), duration.Seconds());
            [[fallthrough]];
        case TimeFormatType::LongHourMinuteSecond:
            return Format(Row("home.timer.simple.h.m.s"), wholeHours, duration.Minutes(), duration.Seconds());
        case TimeFormatType::Custom:
            if (!CustomTimeSpanDel)
                throw ArgumentError("format", "Custom template used but no custom localiser installed");
            return CustomTimeSpanDel(duration);
    }
    // Reached only by a value outside the enumeration, since each case returns or throws.
    throw ArgumentOutOfRangeError("format");
}

std::string TimeLocalisationManager::LongVariable(TimeSpan duration) const {
    const int days = duration.Days(), hours = duration.Hours();
    const int minutes = duration.Minutes(), seconds = duration.Seconds();
    // Each test relies on those before it having failed. 1 h 5 min gives 1 and "05", an even hour
    // leaves the minutes out, and zero ends in the row for seconds.
    if (days >= 1) return Format(Row("home.timer.d.h.m"), days, hours, minutes);
    if (hours >= 1 && minutes != 0) return Format(Row("home.timer.h.m"), hours, ToText(minutes, "00"));
    if (hours >= 1) return Format(Row("home.timer.h"), hours);
    if (minutes <= 0) return Format(Row("home.timer.s"), seconds);
    if (seconds != 0) return Format(Row("home.timer.m.s"), minutes, ToText(seconds, "00"));
    return Format(Row("home.timer.m"), minutes);
}

std::string TimeLocalisationManager::ShortVariable(TimeSpan duration) const {
    // Unlike the long form it keeps a zero in second place: two hours give 2 and 0.
    if (duration.Days() >= 1) return Format(Row("home.timer.d.h"), duration.Days(), duration.Hours());
    if (duration.Hours() >= 1) return Format(Row("home.timer.h.m"), duration.Hours(), duration.Minutes());
    if (duration.Minutes() <= 0) return Format(Row("home.timer.s"), duration.Seconds());
    return Format(Row("home.timer.m.s"), duration.Minutes(), duration.Seconds());
}

const std::string& TimeLocalisationManager::Row(const std::string& key) const {
    const auto found = _localisationStrings.find(key);
    if (found == _localisationStrings.end()) throw InvalidOperationError(Format("The time table has no \"{0}\".", key));
    // The reference points into the table and holds until the next LoadAssets.
    return found->second;
}

}  // namespace Veskar::Core::Localisation
