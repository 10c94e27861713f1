#pragma once

#include "engine/base/DateTime.h"

namespace Veskar::Core::TimeService {

/// The time by which rewards fall due. It does not follow the device's date.
struct ITimeProvider {
    virtual ~ITimeProvider() = default;

    virtual DateTime UtcNow() = 0;
};

}  // namespace Veskar::Core::TimeService
