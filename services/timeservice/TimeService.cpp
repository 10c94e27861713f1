/*
 * Keeps one pair of time and uptime in `TimeDataStore` and derives the present time from it by
 * adding the uptime gained since. The constructor decides whether the stored pair still holds or
 * the device's clock must replace it. `CheckNetworkTimeAsync` later puts the server's time in its
 * place, started by `CompleteInitialisation` and then by focus or connection events until a server
 * reading is held. Replacements go through `SetSyncTime`, which keeps time, origin, uptime and
 * boot id in step and saves them.
 */
#include "services/timeservice/TimeService.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/Lifecycle.h"
#include "framework/debug/DebugManager.h"
#include "services/buildmanager/GmBaseUrl.h"
#include "services/timeservice/RemoteTime.h"

namespace Veskar::Core::TimeService {
namespace {

const auto k_serviceLog = Core::Debug::DebugManager::GetDebug<TimeService>();
constexpr DateTime k_epochDateTime = DateTime::UnixEpoch().WithKind(DateTimeKind::Unqualified);

// Compares by division before it multiplies, so that the product cannot overflow a signed 64-bit
// tick count. A count beyond the limit gives `DateTime::Max()`.
DateTime AfterEpoch(std::uint64_t count, std::int64_t ticksEach) {
    if (count > static_cast<std::uint64_t>(DateTime::MaxTicks / ticksEach)) return DateTime::Max();
    return k_epochDateTime + TimeSpan(static_cast<std::int64_t>(count) * ticksEach);
}

}  // namespace

// The members are built in the order of their declaration: the store manager has to exist before
// the data is registered with it, and both before the offset handler takes them.
TimeService::TimeService(std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
                         std::string gameManagerGameCode,
                         std::shared_ptr<CommunicationServices::Http::IHttpRequestProvider> requestProvider,
                         std::string baseEnvironment, std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                         std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem,
                         std::shared_ptr<IDeviceUptimeProvider> deviceUptimeProvider)
    : _connectivityService(std::move(connectivityService)),
      _gameManagerGameCode(std::move(gameManagerGameCode)),
      _requestProvider(std::move(requestProvider)),
      _baseEnvironment(std::move(baseEnvironment)),
      _deviceUptimeProvider(std::move(deviceUptimeProvider)),
      _dataStoreManager(std::move(fileSystem), std::move(encryptedFileSystem)),
      _timeDataStore(_dataStoreManager.RegisterDeviceStorageOrDefault<TimeDataStore>()),
      _timeOffsetHandler(_timeDataStore, _dataStoreManager) {
    k_serviceLog->Verbose("[TimeService] Creating the service...");
    k_serviceLog->Assert().IsFalse(_gameManagerGameCode.empty(), "Game Code cannot be null or empty!");
    k_serviceLog->Assert().IsNotNull(_connectivityService, "Connectivity Service cannot be null!");

    // Has to be known before `SetSyncTime`, which overwrites the stored boot id and uptimes that
    // the check compares.
    const bool hasBeenRebooted = HasBeenRebooted();
    k_serviceLog->VerboseFormat("[TimeService] Cached time type: {0} - Has been rebooted: {1}", GetTimeType(),
                                hasBeenRebooted);
    // Type `None` means that no reading was ever stored. Otherwise a reading from an earlier
    // session is kept, and with it the server's time, if it came from there.
    if (GetTimeType() == TimeType::None || hasBeenRebooted) {
        k_serviceLog->VerboseFormat("[TimeService] Constructed with local time: {0}", Clock::UtcNow());
        SetSyncTime(Clock::UtcNow(), TimeType::Local, CurrentUptimeWithoutDebugOffsets());
    }
    k_serviceLog->Verbose("[TimeService] Service created.");
}

TimeService::TimeService(std::shared_ptr<ConnectivityService::IConnectivityService> connectivityService,
                         std::string gameManagerGameCode,
                         std::shared_ptr<CommunicationServices::Http::IHttpRequestProvider> requestProvider,
                         std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                         std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem)
    : TimeService(std::move(connectivityService), std::move(gameManagerGameCode), std::move(requestProvider),
                  GameManager::GmBaseUrl::Domain(), std::move(fileSystem), std::move(encryptedFileSystem)) {}

DateTime TimeService::UtcNow() {
    // Read before `CalculateUptimeInterval`, which may replace the reading. A time of 12:00:00
    // taken at uptime 100 gives 12:01:05 at uptime 160 with an offset of 5.
    const DateTime reading = TimeAtLastSync();
    return reading + CalculateUptimeInterval() + TimeSpan::FromSeconds(_timeOffsetHandler.TotalOffset());
}

Task<> TimeService::CompleteInitialisation() {
    k_serviceLog->Verbose("[TimeService] Initialising the service...");
    // The service may be destroyed during the wait, so no member may be touched afterwards until
    // `self` has been checked.
    const Ref self(this);
    co_await CheckNetworkTimeAsync();
    if (!self) co_return;

    // One check covers both subscriptions, as they are made together. A second call therefore asks
    // the server again without doubling the handlers.
    if (!Lifecycle::OnFocus().IsSubscribed(this, &TimeService::OnApplicationFocusChanged)) {
        Lifecycle::OnFocus().Subscribe(this, &TimeService::OnApplicationFocusChanged);
        _connectivityService->OnConnectionStatusChanged().Subscribe(this, &TimeService::OnConnectionStatusChanged);
    }
    k_serviceLog->Verbose("[TimeService] Service initialised.");
}

std::int64_t TimeService::CurrentUptimeWithoutDebugOffsets() const {
    return _deviceUptimeProvider->GetUptimeInSeconds().value_or(0);
}

std::uint64_t TimeService::ToEpochSeconds(DateTime date) {
    return (date - k_epochDateTime).Ticks() / TimeSpan::TicksPerSecond;
}

std::uint64_t TimeService::ToEpochMilliseconds(DateTime date) {
    return (date - k_epochDateTime).Ticks() / TimeSpan::TicksPerMillisecond;
}

DateTime TimeService::EpochSecondsToDateTime(std::uint64_t seconds) {
    return AfterEpoch(seconds, TimeSpan::TicksPerSecond);
}

DateTime TimeService::EpochMillisecondsToDateTime(std::uint64_t milliseconds) {
    return AfterEpoch(milliseconds, TimeSpan::TicksPerMillisecond);
}

/// The uptime alone does not tell: after a night it may have outgrown the stored one.
bool TimeService::HasBeenRebooted() const {
    const std::string bootId = _deviceUptimeProvider->GetBootId();
    const std::string& storedId = _timeDataStore->BootIdAtLastSync;
    // Only two known ids that differ settle the matter. If they are equal, or one is missing, the
    // uptime decides.
    if (!bootId.empty() && !storedId.empty() && bootId != storedId) return true;
    // An unreadable uptime counts as 0 and so falls below any positive stored one. A stored
    // `NoUptime` is the lowest value there is, so nothing falls below it.
    return CurrentUptimeWithoutDebugOffsets() < _timeDataStore->UptimeAtSessionEnd;
}

// `time` and `uptime` must belong to the same moment, since every later time is counted from this
// pair.
void TimeService::SetSyncTime(DateTime time, TimeType type, std::int64_t uptime) {
    TimeDataStore& stored = *_timeDataStore;
    stored.TimeType = type;
    stored.TimeAtLastSync = time;
    stored.UptimeAtLastSync = stored.UptimeAtSessionEnd = uptime;
    stored.BootIdAtLastSync = _deviceUptimeProvider->GetBootId();
    Commit();
}

TimeSpan TimeService::CalculateUptimeInterval() {
    const std::optional<std::int64_t> uptime = _deviceUptimeProvider->GetUptimeInSeconds();
    // Without an uptime the clock stands still at the last reading, apart from a tester's offsets.
    if (!uptime) return {};

    // Worked out in doubles because subtracting `NoUptime`, the lowest 64-bit integer, from an
    // uptime would overflow.
    const double seconds = static_cast<double>(*uptime) - static_cast<double>(UptimeAtLastSync());
    if (seconds >= 0 && seconds <= TimeSpan::Max().TotalSeconds()) return TimeSpan::FromSeconds(seconds);

    k_serviceLog->Warn(
        "[TimeService - CalculateUptimeInterval] The current uptime is smaller than the uptime at the last sync. This "
        "should have been handled on initialising the service. Synchronising using DateTime.UtcNow");
    SetSyncTime(Clock::UtcNow(), TimeType::Local, *uptime);
    return {};
}

/// A write that fails is only logged: the reading holds for this session all the same.
void TimeService::Commit() {
    Guarded([&] { _dataStoreManager.Commit(_timeDataStore); });
}

Task<> TimeService::CheckNetworkTimeAsync() {
    // A second caller only waits. The one that started the request stores its result, so an answer
    // is not applied twice.
    if (!_remoteSyncTask.HasEnded()) {
        k_serviceLog->Warn(
            "[TimeService - CheckNetworkTimeAsync] Another 'GetRemoteTimeAsync' task is already running, waiting for "
            "that task to finish.");
        co_await _remoteSyncTask;
        co_return;
    }

    const Ref self(this);
    // Taken before the request, because the answer is paired with the moment of asking. If the
    // server says 12:00:00 to a request sent at uptime 100 and answered at 103, the clock then
    // shows 12:00:03.
    const std::int64_t uptimeAsked = CurrentUptimeWithoutDebugOffsets();
    _remoteSyncTask = GetRemoteTimeAsync();
    const std::optional<DateTime> time = co_await _remoteSyncTask;
    k_serviceLog->VerboseFormat("[TimeService - CheckNetworkTimeAsync] Request response - Success: {0} - Time: {1}",
                                time.has_value(), time.value_or(DateTime::Min()));
    // A failed request leaves the present reading as it is, and a later event may ask again.
    if (!self || !time) co_return;

    // Where the device has slept meanwhile, nobody knows how old the answer is. Whoever asked on waking waits for it
    // too.
    if (CurrentUptimeWithoutDebugOffsets() - uptimeAsked > RemoteTime::TimeoutSeconds) {
        // With a timeout of 5 seconds, a request made at uptime 100 may be answered at 105, but
        // not at 106.
        k_serviceLog->Warn("[TimeService - CheckNetworkTimeAsync] The answer came too late: asking again.");
        // Not awaited: the caller goes on with the present reading while the new request runs. The
        // old task has ended by now, so this does not merely join it.
        CheckNetworkTimeAsync();
        co_return;
    }
    SetSyncTime(*time, TimeType::Remote, uptimeAsked);
}

Task<std::optional<DateTime>> TimeService::GetRemoteTimeAsync() {
    const std::shared_ptr connectivity = _connectivityService;  // outlasts this service
    if (!connectivity->ConnectionStatus()) {
        k_serviceLog->Verbose("[TimeService - GetRemoteTimeAsync] No connectivity, retry later...");
        co_return std::nullopt;
    }

    auto builder = RemoteTime::Request(HttpDomain(), _gameManagerGameCode);
    try {
        const auto response = co_await _requestProvider->SendRequest(builder.Build());
        // From the wait onwards only locals are used, as the service may be gone by the time the
        // response arrives.
        connectivity->ProcessResponse(builder, response.get(), 0);
        co_return RemoteTime::Read(*response);
    } catch (const std::exception& error) {
        k_serviceLog->ErrorFormat("[TimeService - GetRemoteTimeAsync] Request failed because of exception: {0}",
                                  error.what());
        co_return std::nullopt;
    }
}

void TimeService::OnApplicationFocusChanged(bool hasFocus) {
    if (hasFocus) {
        // A server reading is not refreshed on focus, for the uptime carries it on.
        if (GetTimeType() != TimeType::Remote) CheckNetworkTimeAsync();
        return;
    }
    k_serviceLog->Verbose(
        "[TimeService - OnApplicationFocusChanged] Putting the application in background, saving TimeDataStore");
    // Raises the mark that `HasBeenRebooted` compares with. After a sync at 100 and a pause at
    // 5000, a start at uptime 300 is recognised as a restart, which the 100 alone would not show.
    _timeDataStore->UptimeAtSessionEnd = _deviceUptimeProvider->GetUptimeInSeconds().value_or(TimeDataStore::NoUptime);
    Commit();
}

void TimeService::OnConnectionStatusChanged(bool hasConnection) {
    if (hasConnection && GetTimeType() != TimeType::Remote) CheckNetworkTimeAsync();
}

}  // namespace Veskar::Core::TimeService
