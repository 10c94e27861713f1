/*
 * Hands events, opt-out, user properties and tracking choices straight on to the analytics
 * service. The adapter holds only the shared service object, so nothing is queued or merged on the
 * way.
 */
#include "analytics/providers/AmplitudeAdapter.h"

namespace Veskar::Core::Analytics {

AmplitudeAdapter::AmplitudeAdapter(std::shared_ptr<IAmplitudeSdk> sdk) : _sdk(std::move(sdk)) {
    // Default options are all false, so every listed fact is forbidden before an event can pass
    // through here.
    SetTrackingOptions({});
}

void AmplitudeAdapter::SetTrackingOptions(const AmplitudeTrackingOptions& options) {
    // Options say what is allowed, the service takes what is forbidden, hence each negation:
    // `TrackCity = false` becomes `{"city", true}`.
    _sdk->SetDisabledTracking({
        {"carrier", !options.TrackCarrier},
        {"city", !options.TrackCity},
        {"country", !options.TrackCountry},
        {"device_manufacturer", !options.TrackDeviceManufacturer},
        {"device_model", !options.TrackDeviceModel},
        {"dma", !options.TrackDma},
        {"idfa", !options.TrackIdfa},
        {"idfv", !options.TrackIdfv},
        {"ip_address", !options.TrackIPAddress},
        {"language", !options.TrackLanguage},
        {"lat_lng", !options.TrackLatLng},
        {"os_name", !options.TrackOSName},
        {"os_version", !options.TrackOSVersion},
        {"platform", !options.TrackPlatform},
        {"region", !options.TrackRegion},
        {"version_name", !options.TrackVersionName},
    });
}

void AmplitudeAdapter::SendEvent(EventBase& event) {
    _sdk->LogEvent(std::string(event.Name()), event.EventProperties);
}

}  // namespace Veskar::Core::Analytics
