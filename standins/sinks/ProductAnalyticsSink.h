#pragma once

#include "analytics/providers/IAmplitudeSdk.h"
#include "standins/sinks/EventFile.h"

namespace Veskar::StandIns {

/// Plays the product-analytics service: each event becomes a line with its "properties" and the "user" properties of
/// that moment, unless the player has opted out. Nothing leaves the machine.
class ProductAnalyticsSink final : public Core::Analytics::IAmplitudeSdk {
public:
    explicit ProductAnalyticsSink(std::string path) : _file(std::move(path)) {}

    /// It adds no facts of its own, so there is nothing to forbid.
    void SetDisabledTracking(const Core::Analytics::DisabledTracking&) override {}
    void SetOptOut(bool optOut) override { _isOptedOut = optOut; }
    void SetUserProperties(const JsonValue& properties) override { _userProperties = properties; }
    void LogEvent(const std::string& name, const JsonValue& properties) override;
    std::string DeviceId() const override { return "local"; }

private:
    EventFile _file;
    JsonValue _userProperties = JsonValue::Object();
    bool _isOptedOut = false;
};

}  // namespace Veskar::StandIns
