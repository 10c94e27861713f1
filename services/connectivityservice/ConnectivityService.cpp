#include "services/connectivityservice/ConnectivityService.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "framework/debug/DebugManager.h"
#include "services/http/HttpRequestBuilder.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::ConnectivityService {
namespace {

const auto k_debug = Core::Debug::DebugManager::GetDebug<ConnectivityService>();

}  // namespace

ConnectivityService::ConnectivityService(std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                                         std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem)
    : _dataStoreManager(std::move(fileSystem), std::move(encryptedFileSystem)),
      _dataStore(_dataStoreManager.RegisterDeviceStorageOrDefault<ConnectivityServiceDataStore>()) {}

void ConnectivityService::SetErrorShelfLifeInMilliseconds(int milliseconds) {
    _errorShelfLifeInMilliseconds = std::max(1, milliseconds);
}

void ConnectivityService::InitialiseDebugOverride() {
    if (OverrideStateOnPersistent() == ConnectivityOverrideStates::NoOverride) return;
    ConnectivityOverrideState = OverrideStateOnPersistent();
    ResetOverrideNextSession();
}

void ConnectivityService::ProcessResponse(const CommunicationServices::Http::IHttpRequestBuilder& request,
                                          const CommunicationServices::Http::IHttpResponse* latestResponse,
                                          int retryCount) {
    _currEndpointResult = latestResponse && latestResponse->NetworkSuccess();
    if (!_currEndpointResult) {
        _shelflifeExpiry = Clock::UnscaledTime() + _errorShelfLifeInMilliseconds / 1000.0;
        return k_debug->Verbose("[ConnectivityService - ProcessResponse] not connected");
    }

    const std::int64_t timeoutLimit = std::int64_t{request.TemplateTimeoutSeconds()} * 1000;
    _connectivityQoS.AddReading(latestResponse->RoundTripTimeMilliseconds(), retryCount, timeoutLimit);
    k_debug->Verbose("[ConnectivityService - ProcessResponse] connected");
}

void ConnectivityService::HandleUpdate(float) {
    const bool previouslyReachable = std::exchange(_currentlyReachable, HasConnectivity());
    if (previouslyReachable == _currentlyReachable) return;

    k_debug->VerboseFormat(
        "[ConnectivityService - HandleUpdate] Connection status changed to {0}! Invoking registered callbacks...",
        _currentlyReachable);
    _onConnectionStatusChanged.Raise(_currentlyReachable);
}

bool ConnectivityService::HasConnectivity() const {
    if (ConnectivityOverrideState == ConnectivityOverrideStates::OverrideToConnected) return true;
    if (ConnectivityOverrideState == ConnectivityOverrideStates::OverrideToUnconnected) return false;
    if (NetworkType() == Reachability::None) return false;
    return _currEndpointResult || Clock::UnscaledTime() > _shelflifeExpiry;
}

void ConnectivityService::SetOverrideNextSession(ConnectivityOverrideStates state) {
    _dataStore->SetOverrideState(state);
    Guarded([&] { _dataStoreManager.Commit(_dataStore); });  // a full disk must not stop the start
}

}  // namespace Veskar::Core::ConnectivityService
