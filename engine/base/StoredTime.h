#pragma once

// Reading back a time that was stored, perhaps by a clock that was fast and has been set right since. Every wait that
// counts from a date asks here, or one such day would hold it up until that date has really come.

#include "engine/base/DateTime.h"

namespace Orvane {

/// Whether a `period` cannot have begun then: that lies ahead by more than the period itself. It stands for `now`.
constexpr bool IsFromFastClock(DateTime begun, TimeSpan period, DateTime now) {
    return begun - now > period;
}

/// Whether a wait has ended. One that cannot have begun then has.
constexpr bool IsOver(DateTime begun, TimeSpan wait, DateTime now) {
    return now - begun >= wait || IsFromFastClock(begun, wait, now);
}

/// The same for a wait of at most `longest`, of which the end was stored.
constexpr bool HasEnded(DateTime end, TimeSpan longest, DateTime now) {
    return IsOver(end - longest, longest, now);
}

}  // namespace Orvane
