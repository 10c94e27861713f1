#pragma once

#include "engine/base/DateTime.h"

namespace Veskar::Framework::WallClock {

/// The present second by the device's clock, which the player can set.
struct ITimeService {
    virtual ~ITimeService() = default;

    virtual DateTime ClockUtc() const = 0;
    virtual DateTime ClockLocal() const = 0;
};

}  // namespace Veskar::Framework::WallClock
