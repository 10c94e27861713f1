#pragma once

#include "engine/base/DateTime.h"

namespace Veskar::Core::TimeService {

/// The time by which rewards fall due. It does not follow the device's date.
struct ITimeProvider {
    virtual ~ITimeProvider() = default;

    virtual DateTime UtcNow() = 0;
    /// Whether that is the server's time. Else nobody has told it yet, and it began with the device's.
    virtual bool IsServerTime() const { return false; }
};

}  // namespace Veskar::Core::TimeService
