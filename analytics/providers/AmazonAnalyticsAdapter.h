#pragma once

// A provider that keeps events on the device and uploads them in batches. It keeps them while the player has not
// declined; it uploads once he has agreed and the host has called `AllowUploads`. His answer and the events outlast
// a restart. The game itself makes none.

#include <memory>
#include <string>

#include "analytics/manager/AnalyticsProvider.h"
#include "analytics/providers/AmazonAnalyticsUploader.h"
#include "engine/base/Cancellation.h"

namespace Veskar::Core::Analytics {

class AmazonAnalyticsSettingsConfiguration;

enum class DataCollectionPreference { Pending, Declined, Granted, Unknown };
ORVANE_ENUM(DataCollectionPreference, Pending, Declined, Granted, Unknown)

class DataCollectionPreferenceDataStore : public DataStore::Definition::DataStoreBase {
public:
    DataCollectionPreference Preference() const { return _preference; }
    void SetPreference(DataCollectionPreference preference) { SetField(_preference, preference, "Preference"); }
    static void Describe(RulesOf<DataCollectionPreferenceDataStore>& rules);

private:
    DataCollectionPreference _preference = DataCollectionPreference::Pending;
    ORVANE_MEMBERS(DataCollectionPreferenceDataStore, (), _preference)
};

class AmazonAnalyticsAdapter : public AnalyticsProvider,
                               public IConsentController,
                               public ICachingAnalyticsProvider,
                               public Referable {
public:
    static constexpr int DefaultBatchSize = 10;
    static constexpr int AWSBatchSizeLimit = 500;
    static constexpr int CacheCapacityLowerLimit = 5;
    static constexpr int CacheCapacityUpperLimit = 10000;

    AmazonAnalyticsAdapter(const AmazonAnalyticsSettingsConfiguration& configuration,
                           std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager);
    AmazonAnalyticsAdapter(std::string url, std::string appId, std::string apiKey, int cacheCapacity, int batchSize,
                           int uploadCooloffSeconds, int automatedUploadThresholdSeconds,
                           int automatedUploadThresholdCount,
                           std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager,
                           std::shared_ptr<IAmazonAnalyticsTimeProvider> timeProvider,
                           std::shared_ptr<IAmazonAnalyticsUniqueIdProvider> uniqueIdProvider,
                           std::shared_ptr<IAmazonCommunicationsProvider> communicationsProvider,
                           std::shared_ptr<Http::IDebugLogger> debugLogger);
    ~AmazonAnalyticsAdapter() override { KillWorker(); }

    /// Adds the user properties that the event lacks to the event itself.
    void SendEvent(EventBase& event) override;
    void GdprOptOut(bool) override {}
    void SetUserProperties(const PropertyTable& properties) override { _userProperties = properties; }

    bool IsConsentPending() const override;
    bool IsConsentGranted() const override;
    void GrantConsent() override;
    /// Also deletes the events that wait.
    void DeclineConsent() override;
    void AllowUploads() override { _uploadsEnabled = true; }
    void PreventUploads() override { _uploadsEnabled = false; }
    bool IsUploadPermitted() const override { return IsConsentGranted() && _uploadsEnabled; }
    void ResetPermissions() override;

    int CachedEventCount() const override { return _eventCache.Count(); }
    void CacheEvent(const std::string& eventName, const PropertyTable& properties) override;
    std::vector<CachedEventData> GetCachedEvents() const override { return _eventCache.ToArray(); }
    int CurrentBatchSize() const override { return _batchSize; }
    std::vector<CachedEventData> GetCachedEventBatch() const override { return _eventCache.GetBatch(_batchSize); }
    void DeleteEvents(const std::vector<std::string>& uniqueIds) override { _eventCache.DeleteEvents(uniqueIds); }

    Task<bool> TriggerUpload() override;
    bool IsUploadInFlight() const override { return _uploader.IsUploadInFlight(); }
    /// Starts a worker that looks at the cache every second, and empties it when it is old or full enough. Should
    /// the worker fail, the next event starts another.
    void EnableAutomaticUploads() override;
    void DisableAutomaticUploads() override;
    /// Unlike `DisableAutomaticUploads`, only until the next event.
    void KillWorker() { _cancellationSource.Cancel(); }

private:
    bool HasCurrentUploadTask() const { return !_uploadWorkerTask.HasEnded(); }
    Task<> UploadWorker(CancellationToken token);
    void StorePreference(DataCollectionPreference preference);

    int _automatedUploadThresholdSeconds;
    int _automatedUploadThresholdCount;
    int _batchSize;
    PropertyTable _userProperties = PropertyTable::Object();
    bool _uploadsEnabled = false;
    std::shared_ptr<DataStore::IDataStoreManager> _dataStoreManager;
    std::shared_ptr<IAmazonAnalyticsTimeProvider> _timeProvider;
    std::shared_ptr<IAmazonAnalyticsUniqueIdProvider> _uniqueIdProvider;
    std::shared_ptr<DataCollectionPreferenceDataStore> _dataCollectionPreferenceDataStore;
    AmazonAnalyticsEventCache _eventCache;
    AmazonAnalyticsUploader _uploader;
    CancellationSource _cancellationSource;
    Task<> _uploadWorkerTask;  // empty while uploads are not automatic
};

}  // namespace Veskar::Core::Analytics
