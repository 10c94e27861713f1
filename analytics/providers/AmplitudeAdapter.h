#pragma once

#include <memory>

#include "analytics/manager/AnalyticsProvider.h"
#include "analytics/providers/IAmplitudeSdk.h"

namespace Veskar::Core::Analytics {

/// What the service may find out by itself, and add to each event.
struct AmplitudeTrackingOptions {
    bool TrackCarrier = false;
    bool TrackCity = false;
    bool TrackCountry = false;
    bool TrackDeviceManufacturer = false;
    bool TrackDeviceModel = false;
    bool TrackDma = false;
    bool TrackIdfa = false;
    bool TrackIdfv = false;
    bool TrackIPAddress = false;
    bool TrackLanguage = false;
    bool TrackLatLng = false;
    bool TrackOSName = false;
    bool TrackOSVersion = false;
    bool TrackPlatform = false;
    bool TrackRegion = false;
    bool TrackVersionName = false;
};

/// The provider for product analytics: it passes on every event, and the user properties, as they are.
class AmplitudeAdapter final : public AnalyticsProvider, public IDeviceIdProvider {
public:
    /// With every tracking option off.
    explicit AmplitudeAdapter(std::shared_ptr<IAmplitudeSdk> sdk);

    void SetTrackingOptions(const AmplitudeTrackingOptions& options);

    void SendEvent(EventBase& event) override;
    void GdprOptOut(bool optOut) override { _sdk->SetOptOut(optOut); }
    void SetUserProperties(const PropertyTable& properties) override { _sdk->SetUserProperties(properties); }
    std::string Id() const override { return _sdk->DeviceId(); }

private:
    std::shared_ptr<IAmplitudeSdk> _sdk;
};

}  // namespace Veskar::Core::Analytics
