/*
 * Decides whether it is time to send requests, from the device's network, the latest response and
 * a debug override. `ProcessResponse` records each outcome: a failure sets the expiry of the error
 * and, unless a rest is running, starts a rest that grows with repeated failures, while a success
 * clears the rest. `HandleUpdate` works out the answer again and raises the status event only when
 * it has changed. A change of network or a return of focus also clears the rest.
 */
#include "services/connectivityservice/ConnectivityService.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Lifecycle.h"
#include "framework/debug/DebugManager.h"
#include "services/http/HttpRequestBuilder.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::ConnectivityService {
namespace {

const auto k_debug = Core::Debug::DebugManager::GetDebug<ConnectivityService>();
constexpr double k_longestRestSeconds = 300;

}  // namespace

ConnectivityService::ConnectivityService(std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                                         std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem)
    : _dataStoreManager(std::move(fileSystem), std::move(encryptedFileSystem)),
      _dataStore(_dataStoreManager.RegisterDeviceStorageOrDefault<ConnectivityServiceDataStore>()) {
    // What failed before the phone was laid aside says nothing of the network that it is in now.
    Lifecycle::OnFocus().Subscribe(this, [this](bool hasFocus) {
        if (!hasFocus) return;
        _currEndpointResult = true;
        // The length goes back to zero along with the expiry, so the next failure starts again
        // from the shortest rest.
        _restExpiry = _rest = 0;
    });
}

void ConnectivityService::SetErrorShelfLifeInMilliseconds(int milliseconds) {
    // Zero or less becomes one millisecond, which keeps the first rest above zero; tripling a rest
    // of zero would never make it grow.
    _errorShelfLifeInMilliseconds = std::max(1, milliseconds);
}

void ConnectivityService::InitialiseDebugOverride() {
    if (OverrideStateOnPersistent() == ConnectivityOverrideStates::NoOverride) return;
    // Copied before the stored state is reset, because `HasConnectivity` goes by this copy.
    ConnectivityOverrideState = OverrideStateOnPersistent();
    ResetOverrideNextSession();
}

void ConnectivityService::ProcessResponse(const CommunicationServices::Http::IHttpRequestBuilder& request,
                                          const CommunicationServices::Http::IHttpResponse* latestResponse,
                                          int retryCount) {
    // No response at all counts as a failure.
    _currEndpointResult = latestResponse && latestResponse->NetworkSuccess();
    if (!_currEndpointResult) {
        const double now = Clock::UnscaledTime();
        const double shelfLife = _errorShelfLifeInMilliseconds / 1000.0;
        _shelflifeExpiry = now + shelfLife;
        // Failures that arrive during a rest, such as those of requests sent together, do not
        // lengthen it.
        if (now >= _restExpiry) {
            // With a shelf life of 10 seconds the rests last 10, 30, 90, 270 and then 300 seconds.
            // A shelf life above 300 seconds overrides that limit.
            _rest = std::max(shelfLife, std::min(3 * _rest, k_longestRestSeconds));
            _restExpiry = now + _rest;
        }
        return k_debug->Verbose("[ConnectivityService - ProcessResponse] not connected");
    }

    _restExpiry = _rest = 0;
    // Widened before the multiplication, so that the milliseconds cannot overflow an int.
    const std::int64_t timeoutLimit = std::int64_t{request.TemplateTimeoutSeconds()} * 1000;
    _connectivityQoS.AddReading(latestResponse->RoundTripTimeMilliseconds(), retryCount, timeoutLimit);
    k_debug->Verbose("[ConnectivityService - ProcessResponse] connected");
}

void ConnectivityService::HandleUpdate(float) {
    const Reachability formerNetwork = std::exchange(_network, NetworkType());
    // A rest earned on one network does not hold for another, but the shelf life of the last error
    // runs on.
    if (formerNetwork != _network) _restExpiry = _rest = 0;
    // Asked after the rest may have been cleared, so a change of network can count in the same
    // update.
    const bool wasTimeToAsk = std::exchange(_isTimeToAsk, IsTimeToAsk());
    if (wasTimeToAsk == _isTimeToAsk) return;

    k_debug->VerboseFormat(
        "[ConnectivityService - HandleUpdate] Connection status changed to {0}! Invoking registered callbacks...",
        _isTimeToAsk);
    _onConnectionStatusChanged.Raise(_isTimeToAsk);
}

bool ConnectivityService::IsTimeToAsk() const {
    // The rest holds back even a state that is overridden to connected.
    return HasConnectivity() && Clock::UnscaledTime() >= _restExpiry;
}

bool ConnectivityService::HasConnectivity() const {
    if (ConnectivityOverrideState == ConnectivityOverrideStates::OverrideToConnected) return true;
    if (ConnectivityOverrideState == ConnectivityOverrideStates::OverrideToUnconnected) return false;
    if (NetworkType() == Reachability::None) return false;
    // A failure counts only until its shelf life is over; after that a new attempt is possible
    // without a success in between.
    return _currEndpointResult || Clock::UnscaledTime() > _shelflifeExpiry;
}

void ConnectivityService::SetOverrideNextSession(ConnectivityOverrideStates state) {
    _dataStore->SetOverrideState(state);
    Guarded([&] { _dataStoreManager.Commit(_dataStore); });  // a full disk must not stop the start
}

}  // namespace Veskar::Core::ConnectivityService
