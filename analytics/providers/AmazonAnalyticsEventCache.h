#pragma once

#include <memory>
#include <string>
#include <vector>

#include "analytics/manager/AnalyticsProvider.h"
#include "services/datastore/IDataStoreManager.h"

namespace Veskar::Core::Analytics {

struct AmazonAnalyticsEventCacheDataStore : DataStore::Definition::DataStoreBase {
    std::vector<CachedEventData> EventCache;

    ORVANE_MEMBERS(AmazonAnalyticsEventCacheDataStore, (), EventCache)
};

/// The events that wait on the device, oldest first. Every change writes all of them.
class AmazonAnalyticsEventCache {
public:
    AmazonAnalyticsEventCache(std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager, int cacheCapacity);

    int Count() const { return static_cast<int>(Events().size()); }
    std::vector<CachedEventData> ToArray() const { return Events(); }
    /// The oldest, so many at most.
    std::vector<CachedEventData> GetBatch(int size) const;
    /// Whether so many wait, or one from before that time.
    bool IsReadyForAutomaticUpload(int thresholdCount, DateTime timeThreshold) const;

    /// In a full cache, the oldest makes room.
    void Add(CachedEventData event);
    void DeleteEvents(const std::vector<std::string>& uniqueIds);
    void Clear();

private:
    std::vector<CachedEventData>& Events() const { return _eventCacheDatastore->EventCache; }
    void Commit();

    std::shared_ptr<DataStore::IDataStoreManager> _dataStoreManager;
    int _cacheCapacity;
    std::shared_ptr<AmazonAnalyticsEventCacheDataStore> _eventCacheDatastore;
};

}  // namespace Veskar::Core::Analytics
