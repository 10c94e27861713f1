#pragma once

// Dates and spans, counted in ticks of 100 ns. Dates run from year 1 to year 9999 of the Gregorian calendar, and
// tick 0 means "unset". No sum overflows: it stops at the end of its range. What time it is, `Clock` tells.

#include <compare>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Orvane {

/// A signed duration.
class TimeSpan {
public:
    static constexpr std::int64_t TicksPerMillisecond = 10'000;
    static constexpr std::int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
    static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
    static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
    static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;

    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}

    static constexpr TimeSpan Zero() { return {}; }
    static constexpr TimeSpan Min() { return TimeSpan(std::numeric_limits<std::int64_t>::min()); }
    static constexpr TimeSpan Max() { return TimeSpan(std::numeric_limits<std::int64_t>::max()); }
    static constexpr TimeSpan FromMilliseconds(double count) { return Nearest(count * TicksPerMillisecond); }
    static constexpr TimeSpan FromSeconds(double count) { return Nearest(count * TicksPerSecond); }
    static constexpr TimeSpan FromMinutes(double count) { return Nearest(count * TicksPerMinute); }
    static constexpr TimeSpan FromHours(double count) { return Nearest(count * TicksPerHour); }
    static constexpr TimeSpan FromDays(double count) { return Nearest(count * TicksPerDay); }
    /// Reads what `ToString` writes; seconds may be left out, and the fraction may be shorter.
    static std::optional<TimeSpan> Parse(std::string_view text);

    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr double TotalSeconds() const { return static_cast<double>(_ticks) / TicksPerSecond; }
    constexpr double TotalMinutes() const { return static_cast<double>(_ticks) / TicksPerMinute; }
    constexpr double TotalHours() const { return static_cast<double>(_ticks) / TicksPerHour; }
    constexpr double TotalDays() const { return static_cast<double>(_ticks) / TicksPerDay; }

    /// The parts as a countdown shows them, each with the sign of the whole.
    constexpr int Days() const { return static_cast<int>(_ticks / TicksPerDay); }
    constexpr int Hours() const { return static_cast<int>(_ticks / TicksPerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(_ticks / TicksPerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(_ticks / TicksPerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(_ticks / TicksPerMillisecond % 1000); }

    constexpr TimeSpan Abs() const { return _ticks < 0 ? -*this : *this; }
    /// "00:01:30", "-1.12:00:00.2500000": days and fraction only where there are any.
    std::string ToString() const;
    /// Without its sign, by a pattern such as "hh\:mm\:ss". It knows d, h, m, s and f; what stands in single quotes or
    /// after a backslash is copied.
    std::string ToString(std::string_view pattern) const;

    constexpr TimeSpan operator+(TimeSpan other) const {
        std::int64_t sum = 0;
        if (__builtin_add_overflow(_ticks, other._ticks, &sum)) return _ticks < 0 ? Min() : Max();
        return TimeSpan(sum);
    }
    constexpr TimeSpan operator-() const { return *this == Min() ? Max() : TimeSpan(-_ticks); }
    constexpr TimeSpan operator-(TimeSpan other) const { return *this + -other; }
    constexpr TimeSpan operator*(double factor) const { return Nearest(static_cast<double>(_ticks) * factor); }
    constexpr TimeSpan operator/(double divisor) const { return Nearest(static_cast<double>(_ticks) / divisor); }
    constexpr double operator/(TimeSpan unit) const { return static_cast<double>(_ticks) / unit._ticks; }
    constexpr TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
    constexpr TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
    auto operator<=>(const TimeSpan&) const = default;

private:
    /// NaN gives zero.
    static constexpr TimeSpan Nearest(double ticks) {
        if (ticks >= 0x1p63) return Max();
        if (ticks <= -0x1p63) return Min();
        return ticks == ticks ? TimeSpan(static_cast<std::int64_t>(ticks + (ticks < 0 ? -0.5 : 0.5))) : Zero();
    }

    std::int64_t _ticks = 0;
};

enum class DateTimeKind { Unqualified, Utc, Local };
enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

/// A date with its time of day. Comparisons and differences look at the ticks alone, never at the kind.
class DateTime {
public:
    static constexpr std::int64_t MaxTicks = 3'155'378'975'999'999'999;

    constexpr DateTime() = default;
    /// Ticks beyond the range stop at its ends.
    constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unqualified)
        : _ticks(ticks < 0          ? 0
                 : ticks > MaxTicks ? MaxTicks
                                    : ticks),
          _kind(kind) {}
    /// Throws `ArgumentOutOfRangeError` for a moment that the calendar does not have.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
             DateTimeKind kind = DateTimeKind::Unqualified);

    static DateTime Utc(int year, int month, int day, int hour = 0, int minute = 0, int second = 0) {
        return {year, month, day, hour, minute, second, DateTimeKind::Utc};
    }
    static constexpr DateTime Min() { return {}; }
    static constexpr DateTime Max() { return DateTime(MaxTicks); }
    static constexpr DateTime UnixEpoch() { return DateTime(621'355'968'000'000'000, DateTimeKind::Utc); }
    static DateTime FromUnixSeconds(std::int64_t seconds);
    static DateTime FromUnixMilliseconds(std::int64_t milliseconds);
    /// Reads ISO 8601, a date alone too: "Z" gives UTC, an offset gives local time, no zone an unqualified date.
    static std::optional<DateTime> Parse(std::string_view text);
    static int DaysInMonth(int year, int month);

    constexpr std::int64_t Ticks() const { return _ticks; }
    constexpr DateTimeKind Kind() const { return _kind; }
    constexpr bool IsSet() const { return _ticks != 0; }

    int Year() const;
    int Month() const;
    int Day() const;
    constexpr Weekday DayOfWeek() const { return static_cast<Weekday>((_ticks / TimeSpan::TicksPerDay + 1) % 7); }
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }
    /// The midnight at which this day began.
    constexpr DateTime Date() const { return *this - TimeOfDay(); }

    constexpr DateTime AddSeconds(double count) const { return *this + TimeSpan::FromSeconds(count); }
    constexpr DateTime AddMinutes(double count) const { return *this + TimeSpan::FromMinutes(count); }
    constexpr DateTime AddHours(double count) const { return *this + TimeSpan::FromHours(count); }
    constexpr DateTime AddDays(double count) const { return *this + TimeSpan::FromDays(count); }

    /// The same ticks, read as another kind.
    constexpr DateTime WithKind(DateTimeKind kind) const { return DateTime(_ticks, kind); }
    /// Takes an unqualified date for local. An unset one stays unset.
    DateTime ToUtc() const;
    /// Takes an unqualified date for UTC. An unset one stays unset.
    DateTime ToLocal() const;
    /// Rounded down. A local date is converted first; an unqualified one is taken for UTC.
    std::int64_t UnixSeconds() const;
    std::int64_t UnixMilliseconds() const;

    /// ISO 8601: "2024-03-01T12:00:00.25" with "Z" for UTC, the zone's offset for local time, else nothing.
    std::string ToString() const;
    /// By a pattern such as "yyyy-MM-dd HH:mm:ss.fff". It knows y, M, d, H, h, m, s, f, t, z and K, with English
    /// names of months and days; what stands in single quotes or after a backslash is copied.
    std::string ToString(std::string_view pattern) const;

    constexpr DateTime operator+(TimeSpan span) const { return DateTime((TimeSpan(_ticks) + span).Ticks(), _kind); }
    constexpr DateTime operator-(TimeSpan span) const { return *this + -span; }
    constexpr TimeSpan operator-(DateTime earlier) const { return TimeSpan(_ticks - earlier._ticks); }
    constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
    constexpr bool operator==(const DateTime& other) const { return _ticks == other._ticks; }
    constexpr std::strong_ordering operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }

private:
    std::int64_t _ticks = 0;
    DateTimeKind _kind = DateTimeKind::Unqualified;
};

/// What "local" means: the system's time zone, unless a fixed offset replaces it until the world ends.
class TimeZone {
public:
    /// None goes back to the system's zone.
    static void SetFixedOffset(std::optional<TimeSpan> offset);
    /// How far local time is ahead of UTC at that moment, which is read as UTC unless it is local.
    static TimeSpan OffsetAt(DateTime moment);
};

}  // namespace Orvane
