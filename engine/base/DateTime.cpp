/*
 * Does the calendar, Unix time and time zone work behind `DateTime`. A date is a count of ticks
 * from the first day of year 1; `std::chrono` turns whole days into year, month and day and back.
 * Conversions between local time and UTC get their offset from `TimeZone::OffsetAt`, which prefers
 * the fixed offset and otherwise asks the system.
 */
#include "engine/base/DateTime.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

namespace chrono = std::chrono;

// The day on which tick 0 falls.
constexpr chrono::sys_days k_firstDay = chrono::year(1) / 1 / 1;

struct ZoneChoice {
    std::optional<TimeSpan> FixedOffset;
};

chrono::year_month_day CalendarDay(DateTime date) {
    // Ticks are never negative, so the division rounds down to the day's start.
    return k_firstDay + chrono::days(date.Ticks() / TimeSpan::TicksPerDay);
}

void RequireWithin(const char* name, int value, int min, int max) {
    if (value < min || value > max) throw ArgumentOutOfRangeError(name);
}

DateTime FromUnix(std::int64_t count, std::int64_t ticksEach) {
    // Clamping the count before the multiplication keeps the product within `MaxTicks`, so it
    // cannot overflow; `DateTime` then stops the sum at the ends of its range.
    const std::int64_t limit = DateTime::MaxTicks / ticksEach;
    return DateTime::UnixEpoch() + TimeSpan(std::clamp(count, -limit, limit) * ticksEach);
}

std::int64_t ToUnix(DateTime date, std::int64_t ticksEach) {
    if (date.Kind() == DateTimeKind::Local) date = date.ToUtc();
    // Dividing each side by itself is what rounds down: half a second before 1970 gives -1, where
    // dividing the difference would give 0.
    return date.Ticks() / ticksEach - DateTime::UnixEpoch().Ticks() / ticksEach;
}

TimeSpan SystemOffsetAt(DateTime utc) {
    // The kind must be UTC here: for a local date `UnixSeconds` would call `ToUtc`, which comes
    // back to this function without end.
    const std::time_t seconds = utc.WithKind(DateTimeKind::Utc).UnixSeconds();
    std::tm parts{};
    // Whole minutes, as the text form of a date has no room for more.
    return localtime_r(&seconds, &parts) ? TimeSpan::FromMinutes(parts.tm_gmtoff / 60) : TimeSpan::Zero();
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : _kind(kind) {
    // `DaysInMonth` also checks the year and the month, so all three are valid before the calendar
    // sees them.
    RequireWithin("day", day, 1, DaysInMonth(year, month));
    RequireWithin("hour", hour, 0, 23);
    RequireWithin("minute", minute, 0, 59);
    RequireWithin("second", second, 0, 59);
    const std::int64_t days = (chrono::sys_days(chrono::year(year) / month / day) - k_firstDay).count();
    // 01:00 on 2 January of year 1 is one day and one hour: 90,000 s, or 900,000,000,000 ticks.
    // Midnight on 1 January of that year gives 0 and so counts as unset.
    _ticks = (((days * 24 + hour) * 60 + minute) * 60 + second) * TimeSpan::TicksPerSecond;
}

DateTime DateTime::FromUnixSeconds(std::int64_t seconds) {
    return FromUnix(seconds, TimeSpan::TicksPerSecond);
}

DateTime DateTime::FromUnixMilliseconds(std::int64_t milliseconds) {
    return FromUnix(milliseconds, TimeSpan::TicksPerMillisecond);
}

int DateTime::DaysInMonth(int year, int month) {
    RequireWithin("year", year, 1, 9999);
    RequireWithin("month", month, 1, 12);
    return static_cast<unsigned>((chrono::year(year) / month / chrono::last).day());
}

int DateTime::Year() const {
    return static_cast<int>(CalendarDay(*this).year());
}
int DateTime::Month() const {
    return static_cast<unsigned>(CalendarDay(*this).month());
}
int DateTime::Day() const {
    return static_cast<unsigned>(CalendarDay(*this).day());
}

DateTime DateTime::ToUtc() const {
    // An unset date must not be shifted, as an offset west of UTC would turn tick 0 into a real
    // moment.
    if (_kind == DateTimeKind::Utc || !IsSet()) return WithKind(DateTimeKind::Utc);
    // Marks the date as local for the lookup, else `OffsetAt` would read an unqualified one as
    // UTC.
    return WithKind(DateTimeKind::Utc) - TimeZone::OffsetAt(WithKind(DateTimeKind::Local));
}

DateTime DateTime::ToLocal() const {
    if (_kind == DateTimeKind::Local || !IsSet()) return WithKind(DateTimeKind::Local);
    return WithKind(DateTimeKind::Local) + TimeZone::OffsetAt(*this);
}

std::int64_t DateTime::UnixSeconds() const {
    return ToUnix(*this, TimeSpan::TicksPerSecond);
}
std::int64_t DateTime::UnixMilliseconds() const {
    return ToUnix(*this, TimeSpan::TicksPerMillisecond);
}

void TimeZone::SetFixedOffset(std::optional<TimeSpan> offset) {
    Global<ZoneChoice>().FixedOffset = offset;
}

TimeSpan TimeZone::OffsetAt(DateTime moment) {
    // A fixed offset holds for every moment, so the system's zone is not asked.
    if (const std::optional<TimeSpan> fixed = Global<ZoneChoice>().FixedOffset) return *fixed;
    // Reads the ticks as if they were UTC. Say a zone goes from +1 to +2 hours at 01:00 UTC: local
    // 01:30 first finds +2, which leads back to 23:30 UTC, and the second lookup there finds the
    // right +1.
    const TimeSpan offset = SystemOffsetAt(moment);
    // For a local time that was a first guess, which is off around the change to or from summer time.
    return moment.Kind() == DateTimeKind::Local ? SystemOffsetAt(moment - offset) : offset;
}

}  // namespace Orvane
