#pragma once

// The trusted clock: one reading of the time, plus the device's uptime since. Setting the device's date does not move
// it. The reading is stored, and holds from session to session until the device restarts.
//
// The service can be used as soon as it is made, on the stored reading or else the device's clock. Its owner then calls
// `CompleteInitialisation`, which asks the server; until that has answered, it is asked again whenever focus or
// connection come back. Neither the server nor a full disk can make anything here fail.

#include "engine/base/Task.h"
#include "framework/locator/ServiceManager.h"
#include "services/connectivityservice/IConnectivityService.h"
#include "services/datastore/DataStoreManager.h"
#include "services/http/HttpRequestProvider.h"
#include "services/timeservice/DeviceUptimeProvider.h"
#include "services/timeservice/ITimeProvider.h"
#include "services/timeservice/TimeOffsetHandler.h"

namespace Veskar::Core::TimeService {

class TimeService : public Services::IService, public ITimeProvider, public Referable {
public:
    /// `baseEnvironment` is the server's domain, without scheme and without "api.".
    TimeService(std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
                std::string gameManagerGameCode,
                std::shared_ptr<CommunicationServices::Http::IHttpRequestProvider> requestProvider,
                std::string baseEnvironment, std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem,
                std::shared_ptr<IDeviceUptimeProvider> deviceUptimeProvider = std::make_shared<DeviceUptimeProvider>());
    /// Asks the server of this build.
    TimeService(std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
                std::string gameManagerGameCode,
                std::shared_ptr<CommunicationServices::Http::IHttpRequestProvider> requestProvider,
                std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);

    /// Moves in whole seconds.
    DateTime UtcNow() override;
    bool IsServerTime() const override { return GetTimeType() == TimeType::Remote; }
    Task<> CompleteInitialisation();
    void HandleUpdate(float deltaTime) override { _timeOffsetHandler.HandleUpdate(deltaTime); }

    TimeType GetTimeType() const { return _timeDataStore->TimeType; }
    DateTime TimeAtLastSync() const { return _timeDataStore->TimeAtLastSync; }
    std::int64_t UptimeAtLastSync() const { return _timeDataStore->UptimeAtLastSync; }
    /// An uptime that cannot be read counts as 0.
    std::int64_t CurrentUptimeWithoutDebugOffsets() const;
    std::int64_t CurrentUptime() const { return CurrentUptimeWithoutDebugOffsets() + _timeOffsetHandler.TotalOffset(); }
    std::string HttpDomain() const { return "https://api." + _baseEnvironment; }
    Debug::TimeOffsetHandler& GetTimeOffsetHandler() { return _timeOffsetHandler; }

    // Counted from 1970, whatever the kind of the date. An earlier one wraps around.
    static std::uint64_t ToEpochSeconds(DateTime date);
    static std::uint64_t ToEpochMilliseconds(DateTime date);
    static DateTime EpochSecondsToDateTime(std::uint64_t seconds);
    static DateTime EpochMillisecondsToDateTime(std::uint64_t milliseconds);

private:
    bool HasBeenRebooted() const;
    /// The uptime is that of the reading.
    void SetSyncTime(DateTime time, TimeType type, std::int64_t uptime);
    TimeSpan CalculateUptimeInterval();
    void Commit();

    Task<> CheckNetworkTimeAsync();
    Task<std::optional<DateTime>> GetRemoteTimeAsync();
    void OnApplicationFocusChanged(bool hasFocus);
    void OnConnectionStatusChanged(bool hasConnection);

    std::shared_ptr<ConnectivityService::IConnectivityService> _connectivityService;
    std::string _gameManagerGameCode;
    std::shared_ptr<CommunicationServices::Http::IHttpRequestProvider> _requestProvider;
    std::string _baseEnvironment;
    std::shared_ptr<IDeviceUptimeProvider> _deviceUptimeProvider;
    DataStore::DataStoreManager _dataStoreManager;
    std::shared_ptr<TimeDataStore> _timeDataStore;
    Debug::TimeOffsetHandler _timeOffsetHandler;
    Task<std::optional<DateTime>> _remoteSyncTask;  // the latest request; only one is under way at a time
};

}  // namespace Veskar::Core::TimeService
