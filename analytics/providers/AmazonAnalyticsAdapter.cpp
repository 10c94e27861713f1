/*
 * Ties consent, the event cache and the uploader together behind the provider interfaces. An event
 * takes on the user properties it lacks and, if the stored answer allows it, goes into the cache
 * with a time and an id. Batches leave through `TriggerUpload`, called by the host or by a
 * background worker, and it checks consent and the host's permission before every batch. The
 * worker runs until it is cancelled or fails.
 */
#include "analytics/providers/AmazonAnalyticsAdapter.h"

#include <algorithm>

#include "analytics/providers/AmazonAnalyticsSettings.h"
#include "engine/base/Tasks.h"
#include "engine/json/Json.h"

namespace Veskar::Core::Analytics {

namespace {

constexpr double k_workerPauseSeconds = 1;

}  // namespace

void DataCollectionPreferenceDataStore::Describe(RulesOf<DataCollectionPreferenceDataStore>& rules) {
    rules.Names(Naming::Capitalised);
}

AmazonAnalyticsAdapter::AmazonAnalyticsAdapter(const AmazonAnalyticsSettingsConfiguration& configuration,
                                               std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager)
    : AmazonAnalyticsAdapter(
          configuration.Settings().Url(), configuration.Settings().ApplicationId(), configuration.Settings().Key(),
          configuration.Settings().cacheCapacity, configuration.Settings().uploadBatchSize,
          configuration.Settings().uploadCooloffSeconds, configuration.Settings().automatedUploadThresholdSeconds,
          configuration.Settings().automatedUploadThresholdCount, std::move(dataStoreManager),
          std::make_shared<BaseTimeProvider>(), std::make_shared<BaseUniqueIdProvider>(),
          std::make_shared<BaseCommunicationsProvider>(
              std::make_shared<Http::OrvaneHttpRequestProvider>(std::make_shared<Http::FacadeDebugLogger>())),
          std::make_shared<BaseDebugLogger>()) {}

// Members are initialised in the order of the header: the data store manager before what registers
// with it, and the cache before the uploader that keeps a reference to it. Settings are brought
// into range here: a batch size of 0 becomes 10 and 800 becomes 500, and a capacity of 0 becomes
// 5.
AmazonAnalyticsAdapter::AmazonAnalyticsAdapter(std::string url, std::string appId, std::string apiKey,
                                               int cacheCapacity, int batchSize, int uploadCooloffSeconds,
                                               int automatedUploadThresholdSeconds, int automatedUploadThresholdCount,
                                               std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager,
                                               std::shared_ptr<IAmazonAnalyticsTimeProvider> timeProvider,
                                               std::shared_ptr<IAmazonAnalyticsUniqueIdProvider> uniqueIdProvider,
                                               std::shared_ptr<IAmazonCommunicationsProvider> communicationsProvider,
                                               std::shared_ptr<Http::IDebugLogger> debugLogger)
    : _automatedUploadThresholdSeconds(automatedUploadThresholdSeconds),
      _automatedUploadThresholdCount(automatedUploadThresholdCount),
      _batchSize(batchSize > 0 ? std::min(batchSize, AWSBatchSizeLimit) : DefaultBatchSize),
      _dataStoreManager(std::move(dataStoreManager)),
      _timeProvider(std::move(timeProvider)),
      _uniqueIdProvider(std::move(uniqueIdProvider)),
      _dataCollectionPreferenceDataStore(_dataStoreManager->RegisterDeviceStorage<DataCollectionPreferenceDataStore>()),
      _eventCache(_dataStoreManager, std::clamp(cacheCapacity, CacheCapacityLowerLimit, CacheCapacityUpperLimit)),
      _uploader(std::move(url), std::move(appId), std::move(apiKey), _eventCache, _batchSize, uploadCooloffSeconds,
                std::move(communicationsProvider), std::move(debugLogger), _timeProvider) {}

void AmazonAnalyticsAdapter::SendEvent(EventBase& event) {
    // The event's own value wins over a user property of the same name.
    for (const auto& [name, value] : _userProperties.Members()) {
        if (!event.EventProperties.Find(name)) event.EventProperties.Set(name, value);
    }
    CacheEvent(std::string(event.Name()), event.EventProperties);
    // After a failure or `KillWorker` the task is set but ended, and is replaced; after
    // `DisableAutomaticUploads` it is empty, and no event starts another.
    if (_uploadWorkerTask) EnableAutomaticUploads();
}

bool AmazonAnalyticsAdapter::IsConsentPending() const {
    return _dataCollectionPreferenceDataStore->Preference() == DataCollectionPreference::Pending;
}

bool AmazonAnalyticsAdapter::IsConsentGranted() const {
    return _dataCollectionPreferenceDataStore->Preference() == DataCollectionPreference::Granted;
}

void AmazonAnalyticsAdapter::GrantConsent() {
    StorePreference(DataCollectionPreference::Granted);
}

void AmazonAnalyticsAdapter::DeclineConsent() {
    StorePreference(DataCollectionPreference::Declined);
    // A request already under way holds its own copy of the batch, so this does not call it back.
    _eventCache.Clear();
}

void AmazonAnalyticsAdapter::StorePreference(DataCollectionPreference preference) {
    _dataCollectionPreferenceDataStore->SetPreference(preference);
    _dataStoreManager->Commit(_dataCollectionPreferenceDataStore);
}

void AmazonAnalyticsAdapter::ResetPermissions() {
    _dataStoreManager->Delete<DataCollectionPreferenceDataStore>();
    // The old pointer would go on showing the old answer. Waiting events and the `AllowUploads`
    // switch stay as they are.
    _dataCollectionPreferenceDataStore = _dataStoreManager->RegisterDeviceStorage<DataCollectionPreferenceDataStore>();
}

void AmazonAnalyticsAdapter::CacheEvent(const std::string& eventName, const PropertyTable& properties) {
    // `Unknown` is dropped like `Declined`. Time and id are given here and not at upload, so they
    // stay the same when an event is sent again.
    if (!IsConsentPending() && !IsConsentGranted()) return;
    _eventCache.Add({eventName, properties, _timeProvider->UtcNow(), _uniqueIdProvider->UniqueId()});
}

Task<bool> AmazonAnalyticsAdapter::TriggerUpload() {
    return IsUploadPermitted() ? _uploader.TriggerUpload() : CompletedTask(false);
}

void AmazonAnalyticsAdapter::EnableAutomaticUploads() {
    if (HasCurrentUploadTask()) return;
    // A cancelled source would end the new worker at its first check.
    _cancellationSource = {};
    _uploadWorkerTask = UploadWorker(_cancellationSource.Token());
}

void AmazonAnalyticsAdapter::DisableAutomaticUploads() {
    if (!HasCurrentUploadTask()) return;
    KillWorker();
    _uploadWorkerTask = {};
}

// The destructor cancels, so the token also tells whether the adapter still lives.
Task<> AmazonAnalyticsAdapter::UploadWorker(CancellationToken token) {
    while (!token.IsCancelled()) {
        const DateTime threshold = _timeProvider->UtcNow() - TimeSpan::FromSeconds(_automatedUploadThresholdSeconds);
        // Readiness is asked once, then batches go out until `TriggerUpload` gives false, even
        // below the threshold. With a threshold of 20, batches of 10 and 25 events waiting, it
        // sends 10, 10 and 5, and a fourth call finds nothing. The token is checked after each
        // upload, before a member is touched.
        bool isReady = _eventCache.IsReadyForAutomaticUpload(_automatedUploadThresholdCount, threshold);
        while (isReady && !token.IsCancelled()) isReady = co_await TriggerUpload();
        co_await Delay(k_workerPauseSeconds, token);
    }
}

}  // namespace Veskar::Core::Analytics
