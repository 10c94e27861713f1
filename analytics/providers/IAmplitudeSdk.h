#pragma once

// What the game asks of the product-analytics service, which tells the makers what their players do.

#include <string>

#include "analytics/manager/PropertyTable.h"

namespace Veskar::Core::Analytics {

/// By the name of a fact that the service would add by itself ("city", "ip_address"): true forbids it.
using DisabledTracking = OrderedMap<std::string, bool>;

struct IAmplitudeSdk {
    virtual ~IAmplitudeSdk() = default;

    virtual void SetDisabledTracking(const DisabledTracking& disabled) = 0;
    virtual void SetOptOut(bool optOut) = 0;
    virtual void SetUserProperties(const PropertyTable& properties) = 0;
    virtual void LogEvent(const std::string& name, const PropertyTable& properties) = 0;
    virtual std::string DeviceId() const = 0;
};

}  // namespace Veskar::Core::Analytics
