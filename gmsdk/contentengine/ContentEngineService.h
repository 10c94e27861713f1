#pragma once

// The player's live events and over-the-air entries, kept on the device and refreshed from the server: at the start,
// for a new player, and when focus or connection come back, at most once a cooldown. It never changes what its readers
// see by itself: a finished refresh waits until one of them calls `UpdateData`. A refresh always ends, and one that
// fails leaves things as they were. Main thread only.

#include "engine/base/DateTime.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/contentengine/ContentCatalogManager.h"
#include "gmsdk/contentengine/ContentRequestManager.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}
namespace Veskar::Core::TimeService {
struct ITimeProvider;
}

namespace Veskar::Core::ContentEngineService {

class ContentEngineService final : public Services::IService,
                                   public RemoteSettingsService::IRemoteContentProvider,
                                   public Referable {
public:
    ContentEngineService(std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
                         std::shared_ptr<TimeService::ITimeProvider> timeService,
                         std::shared_ptr<GameManager::IContentEngineGmSdk> gameManagerService,
                         std::string eventsAcceptHeader, std::uint32_t remoteRefreshCooldownSeconds,
                         std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                         std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);

    // Both end when their refresh has, which `HandleUpdate` finds out.

    /// To be called once, when the SDK has connected. Nothing is requested before.
    Task<> CompleteInitialisation();
    /// Drops all that was the former player's, and refreshes whatever the cooldown.
    Task<> SwitchUser();

    void RequestRemoteContentData();
    void UpdateData() override { _contentCatalogManager.UpdateMasterCopyAndNotify(); }
    /// On regained focus and connection. Disabling also cancels what is under way.
    void EnableAutomaticRefresh() { _refreshEnabled = true; }
    void DisableAutomaticRefresh();
    void HandleUpdate(float) override { _contentCatalogManager.Update(); }

    const ContentCatalogModel& ContentData() const override { return _contentCatalogManager.MasterContentData(); }
    const ContentCatalogModel& StagingContentData() const { return _contentCatalogManager.StagingContentData; }
    const OrderedMap<std::string, EventModel>& GetEventCatalog() const { return ContentData().EventCatalog.Catalog; }
    const OrderedMap<std::string, OTAModel>& GetOtaCatalog() const { return ContentData().OtaCatalog.Catalog; }
    std::vector<std::string> GetContentDataAnalyticsIds() const { return ContentData().GetAnalyticsIds(); }
    std::vector<std::string> GetContentDataExperimentLabels() const { return ContentData().GetExperimentLabels(); }
    int QueuedRequestsCount() const { return _contentRequestManager.QueuedRequestsCount(); }
    int ActiveRequestsCount() const { return _contentRequestManager.ActiveRequestsCount(); }

    /// With the new `ContentData`, when `UpdateData` had something to promote.
    Event<const ContentCatalogModel&>& OnDataUpdated() { return _contentCatalogManager.OnMasterDataUpdated; }

    std::uint32_t RefreshCooldownSeconds;  // 0: none

private:
    Task<> WaitForRefresh();
    void RefreshWhenRegained(bool isRegained);

    std::shared_ptr<ConnectivityService::IConnectivityService> _connectivityService;
    std::shared_ptr<TimeService::ITimeProvider> _timeService;
    std::shared_ptr<GameManager::IContentEngineGmSdk> _gameManagerService;
    ContentRequestManager _contentRequestManager;
    ContentCatalogManager _contentCatalogManager;
    DateTime _lastRefreshDateTime = DateTime::Min();
    bool _refreshEnabled = true;
};

}  // namespace Veskar::Core::ContentEngineService
