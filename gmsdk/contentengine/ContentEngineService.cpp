/*
 * Decides when a refresh may start and leaves the fetching and keeping of content to its two
 * managers. Regained focus, a regained connection, the first start and a change of player all lead
 * to `RequestRemoteContentData`, where the cooldown is checked. The returned tasks poll once a
 * frame until the catalogue manager has no pending refresh, so they need `HandleUpdate` to go on
 * being called.
 */
#include "gmsdk/contentengine/ContentEngineService.h"

#include "engine/base/StoredTime.h"
#include "engine/base/Tasks.h"
#include "engine/device/Lifecycle.h"
#include "gmsdk/contentengine/ContentLog.h"
#include "services/connectivityservice/IConnectivityService.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Core::ContentEngineService {
namespace {

// A last refresh at 12:00:00 and 300 seconds give 12:05:00. Zero seconds give the earliest time
// there is, which the present has passed.
DateTime GetCooldownDateTime(DateTime last, std::uint32_t seconds) {
    return seconds == 0 ? DateTime::Min() : last.AddSeconds(seconds);
}

}  // namespace

ContentEngineService::ContentEngineService(
    std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
    std::shared_ptr<TimeService::ITimeProvider> timeService,
    std::shared_ptr<GameManager::IContentEngineGmSdk> gameManagerService, std::string eventsAcceptHeader,
    std::uint32_t remoteRefreshCooldownSeconds, std::shared_ptr<FileManagement::IFileSystem> fileSystem,
    std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem)
    : RefreshCooldownSeconds(remoteRefreshCooldownSeconds),
      _connectivityService(std::move(connectivityService)),
      _timeService(std::move(timeService)),
      _gameManagerService(std::move(gameManagerService)),
      _contentCatalogManager(std::move(eventsAcceptHeader), _contentRequestManager, *_gameManagerService,
                             std::move(fileSystem), std::move(encryptedFileSystem)) {
    auto& check = ContentLog().Assert();
    check.IsNotNull(_connectivityService, "[ContentEngineService] The ConnectivityService cannot be null!");
    check.IsNotNull(_timeService, "[ContentEngineService] The TimeService cannot be null!");
    _contentRequestManager.MaxRequestSlotsCount = 0;
}

Task<> ContentEngineService::CompleteInitialisation() {
    RequestRemoteContentData();
    Lifecycle::OnFocus().Subscribe(this, &ContentEngineService::RefreshWhenRegained);
    _connectivityService->OnConnectionStatusChanged().Subscribe(this, &ContentEngineService::RefreshWhenRegained);
    return WaitForRefresh();
}

// The order matters. Until the pending refresh is cleared a new request would be ignored as a
// second one, and until the time is reset the cooldown could refuse it.
Task<> ContentEngineService::SwitchUser() {
    ContentLog().Verbose("[ContentEngineService] Switching user...");
    _contentRequestManager.CancelRequests();
    _contentCatalogManager.ClearCatalogs();
    _lastRefreshDateTime = DateTime::Min();
    RequestRemoteContentData();
    return WaitForRefresh();
}

void ContentEngineService::RequestRemoteContentData() {
    const DateTime now = _timeService->UtcNow();
    const DateTime cooldownEnd = GetCooldownDateTime(_lastRefreshDateTime, RefreshCooldownSeconds);
    // The end itself still counts as cooldown: with an end at 12:05:00, a request at that very
    // moment is refused.
    if (now <= cooldownEnd && !IsFromFastClock(_lastRefreshDateTime, cooldownEnd - _lastRefreshDateTime, now)) {
        ContentLog().VerboseFormat(
            "[ContentEngineService] Ignoring the remote refresh request, "
            "refresh cooldown still active! Next refresh available at {0}",
            cooldownEnd);
        return;
    }
    _contentCatalogManager.RequestRemoteContentData();
    // Notes the time of asking, not of success, so a refresh that fails waits out the cooldown
    // too.
    _lastRefreshDateTime = now;
}

// Stops only the automatic path: a direct call of `RequestRemoteContentData` does not look at the
// flag.
void ContentEngineService::DisableAutomaticRefresh() {
    _refreshEnabled = false;
    _contentRequestManager.CancelRequests();
}

Task<> ContentEngineService::WaitForRefresh() {
    // Tested before the manager on each round, as the service may be destroyed between two frames.
    const Ref self(this);
    while (self && _contentCatalogManager.IsRequestingContent()) co_await NextFrame();
}

void ContentEngineService::RefreshWhenRegained(bool isRegained) {
    if (isRegained && _refreshEnabled) RequestRemoteContentData();
}

}  // namespace Veskar::Core::ContentEngineService
