/*
 * Reads dates and spans from text and writes them through letter patterns. Both `Parse` functions
 * drive one `Scanner` from front to back: a fault only clears a flag while reading goes on with
 * clamped numbers, and `Succeeded` decides at the end whether the result counts. Writing goes
 * through `FillPattern`, which cuts a pattern into runs of one letter and hands them to the field
 * functions. `DateField` leaves what it does not know to `ClockField`, which gives unknown letters
 * back unchanged.
 */
#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace Orvane {
namespace {

constexpr std::size_t k_fractionDigits = 7;
constexpr std::string_view k_monthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                             "July",    "August",   "September", "October", "November", "December"};
constexpr std::string_view k_dayNames[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                           "Thursday", "Friday", "Saturday"};

/// Walks through a text and remembers whether anything was amiss, so that the caller asks only once.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _rest(Trim(text)) {}

    bool IsAtEnd() const { return _rest.empty(); }
    bool Succeeded() const { return _isSound && IsAtEnd(); }

    bool Take(char letter) {
        if (!_rest.starts_with(letter)) return false;
        _rest.remove_prefix(1);
        return true;
    }

    void Expect(char letter) { _isSound &= Take(letter); }

    /// Always within the limits, even after a fault.
    int Number(std::size_t minDigits, std::size_t maxDigits, int min, int max) {
        const std::string_view digits = TakeDigits(maxDigits);
        const int number = ParseInt(digits).value_or(min);
        _isSound &= digits.size() >= minDigits && number >= min && number <= max;
        // The fault is already noted; the clamped number only keeps later steps within range.
        // Month 13 goes on as 12, so `DaysInMonth` and the `DateTime` constructor still get a real
        // month.
        return std::clamp(number, min, max);
    }

    /// Hours and minutes, perhaps with seconds, those perhaps with a fraction.
    TimeSpan TimeOfDay() {
        TimeSpan time = TimeSpan::FromHours(Number(1, 2, 0, 23));
        Expect(':');
        time += TimeSpan::FromMinutes(Number(2, 2, 0, 59));
        if (!Take(':')) return time;
        time += TimeSpan::FromSeconds(Number(2, 2, 0, 59));
        if (!Take('.')) return time;

        const std::string_view digits = TakeDigits(_rest.size());
        _isSound &= !digits.empty();
        // The digits are padded on the right to count as ticks: "5" becomes 5000000, half a
        // second, and an eighth digit is dropped. No digits at all become "0000000", which still
        // parses, so the dereference holds even after a fault.
        return time + TimeSpan(*ParseInt(PadRight(digits.substr(0, k_fractionDigits), k_fractionDigits, '0')));
    }

    // No sign means no offset, which is not a fault. After a sign the minutes may be left out or
    // come without a colon: "+05:30", "+0530" and "+05" pass, but "+05:" does not.
    std::optional<TimeSpan> Offset() {
        const bool isBehind = Take('-');
        if (!isBehind && !Take('+')) return std::nullopt;
        TimeSpan offset = TimeSpan::FromHours(Number(2, 2, 0, 23));
        if (Take(':') || !IsAtEnd()) offset += TimeSpan::FromMinutes(Number(2, 2, 0, 59));
        return isBehind ? -offset : offset;
    }

private:
    std::string_view TakeDigits(std::size_t maxCount) {
        const std::string_view digits = _rest.substr(0, std::min(maxCount, _rest.find_first_not_of("0123456789")));
        _rest.remove_prefix(digits.size());
        return digits;
    }

    std::string_view _rest;
    bool _isSound = true;
};

/// Copies what is quoted, and asks `writeField(letter, count)` for each run of one letter.
template <class WriteField>
std::string FillPattern(std::string_view pattern, WriteField writeField) {
    std::string text;
    while (!pattern.empty()) {
        const char letter = pattern.front();
        if (letter == '\'') {
            const auto [quoted, rest] = SplitOnce(pattern.substr(1), '\'');
            text += quoted;
            pattern = rest;
        } else if (letter == '\\' && pattern.size() > 1) {
            text += pattern[1];
            pattern.remove_prefix(2);
        } else {
            // Measures how often the letter repeats: "yyyy-MM" asks for 'y' with 4, '-' with 1 and
            // 'M' with 2. A backslash at the very end also lands here, having nothing to quote.
            const std::size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
            text += writeField(letter, static_cast<int>(count));
            pattern.remove_prefix(count);
        }
    }
    return text;
}

std::string Digits(std::int64_t number, int count) {
    return PadLeft(std::to_string(number), count, '0');
}

/// The fields that dates and spans have in common.
std::string ClockField(TimeSpan time, char letter, int count) {
    switch (letter) {
        case 'H': return Digits(time.Hours(), count);
        case 'm': return Digits(time.Minutes(), count);
        case 's': return Digits(time.Seconds(), count);
        // Pads to seven digits before cutting, so the fraction is truncated, not rounded: 1239999
        // ticks under "fff" give "123".
        case 'f': return Digits(time.Ticks() % TimeSpan::TicksPerSecond, k_fractionDigits).substr(0, count);
        default: return std::string(count, letter);
    }
}

std::string NameField(std::string_view name, int count) {
    return std::string(count == 3 ? name.substr(0, 3) : name);
}

// The sign is added here because a `TimeSpan` pattern writes only the magnitude. Two hours give
// "+2" for count 1, "+02" for 2 and "+02:00" from 3 on. A date that is not UTC is taken as local.
std::string OffsetField(DateTime date, int count) {
    const TimeSpan offset =
        date.Kind() == DateTimeKind::Utc ? TimeSpan::Zero() : TimeZone::OffsetAt(date.WithKind(DateTimeKind::Local));
    return (offset < TimeSpan::Zero() ? "-" : "+") + offset.ToString(count == 1 ? "h" : count == 2 ? "hh" : "hh:mm");
}

std::string DateField(DateTime date, char letter, int count) {
    switch (letter) {
        case 'y': return Digits(count <= 2 ? date.Year() % 100 : date.Year(), count);
        case 'M': return count <= 2 ? Digits(date.Month(), count) : NameField(k_monthNames[date.Month() - 1], count);
        case 'd':
            if (count <= 2) return Digits(date.Day(), count);
            return NameField(k_dayNames[static_cast<int>(date.DayOfWeek())], count);
        // Midnight and noon both show as 12: (0 + 11) % 12 + 1 is 12, while hour 13 gives 24 % 12
        // + 1, which is 1.
        case 'h': return Digits((date.Hour() + 11) % 12 + 1, count);
        case 't': return std::string(date.Hour() < 12 ? "AM" : "PM").substr(0, count);
        case 'z': return OffsetField(date, count);
        case 'K':
            if (date.Kind() == DateTimeKind::Local) return OffsetField(date, 3);
            return date.Kind() == DateTimeKind::Utc ? "Z" : "";
        default: return ClockField(date.TimeOfDay(), letter, count);
    }
}

}  // namespace

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
    Scanner scanner(text);
    const bool isNegative = scanner.Take('-');
    TimeSpan days;
    // Days are there only if a dot comes before the first colon: "1.02:03" has one day, but the
    // dot in "02:03:04.5" starts a fraction. A character that is missing counts as npos, the
    // largest position.
    if (text.find('.') < text.find(':')) {
        days = TimeSpan(scanner.Number(1, 8, 0, Max().Days()) * TicksPerDay);
        scanner.Expect('.');
    }
    const TimeSpan time = scanner.TimeOfDay();
    if (!scanner.Succeeded()) return std::nullopt;
    return isNegative ? -days - time : days + time;
}

std::string TimeSpan::ToString() const {
    const std::string sign = _ticks < 0 ? "-" : "";
    const std::string fraction = _ticks % TicksPerSecond != 0 ? ToString(".fffffff") : "";
    return sign + ToString(Days() != 0 ? "d.hh:mm:ss" : "hh:mm:ss") + fraction;
}

std::string TimeSpan::ToString(std::string_view pattern) const {
    // Holds what is left after whole days, without its sign. Days show only through 'd', so 25
    // hours under "hh" give "01".
    const TimeSpan time = TimeSpan(_ticks % TicksPerDay).Abs();
    return FillPattern(pattern, [&](char letter, int count) {
        return letter == 'd' ? Digits(Abs().Days(), count) : ClockField(time, letter == 'h' ? 'H' : letter, count);
    });
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    Scanner scanner(text);
    const int year = scanner.Number(4, 4, 1, 9999);
    scanner.Expect('-');
    const int month = scanner.Number(2, 2, 1, 12);
    scanner.Expect('-');
    // The day is held against its own month and year: "2024-02-29" passes, "2023-02-29" does not.
    DateTime date(year, month, scanner.Number(2, 2, 1, DaysInMonth(year, month)));
    if (scanner.Take('T') || scanner.Take(' ')) date += scanner.TimeOfDay();

    if (scanner.Take('Z')) {
        date = date.WithKind(DateTimeKind::Utc);
    } else if (const std::optional<TimeSpan> offset = scanner.Offset()) {
        // Taking off the offset gives UTC, which `ToLocal` then converts: "12:00+02:00" is 10:00
        // UTC. A date that is not set is only marked as local, not shifted.
        date = date.IsSet() ? (date - *offset).ToLocal() : date.WithKind(DateTimeKind::Local);
    }
    return scanner.Succeeded() ? std::optional(date) : std::nullopt;
}

std::string DateTime::ToString() const {
    std::string fraction = ToString(".fffffff");
    // Drops trailing zeros, and the dot if nothing is left: ".5000000" becomes ".5". In ".0000000"
    // the search finds nothing, and npos + 1 wraps to 0, so the whole fraction goes.
    fraction.erase(fraction.find_last_not_of(".0") + 1);
    return ToString("yyyy-MM-ddTHH:mm:ss") + fraction + ToString("K");
}

std::string DateTime::ToString(std::string_view pattern) const {
    return FillPattern(pattern, [&](char letter, int count) { return DateField(*this, letter, count); });
}

}  // namespace Orvane
