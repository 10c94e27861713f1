/*
 * Holds the waiting events in a registered device store and works on that store's own list, so
 * each change ends with a commit. Readers get copies, which later changes to the cache do not
 * affect.
 */
#include "analytics/providers/AmazonAnalyticsEventCache.h"

#include <algorithm>
#include <unordered_set>

#include "engine/json/Json.h"

namespace Veskar::Core::Analytics {

AmazonAnalyticsEventCache::AmazonAnalyticsEventCache(std::shared_ptr<DataStore::IDataStoreManager> dataStoreManager,
                                                     int cacheCapacity)
    : _dataStoreManager(std::move(dataStoreManager)),
      _cacheCapacity(cacheCapacity),
      _eventCacheDatastore(_dataStoreManager->RegisterDeviceStorage<AmazonAnalyticsEventCacheDataStore>()) {}

std::vector<CachedEventData> AmazonAnalyticsEventCache::GetBatch(int size) const {
    // A size of 10 with 3 events waiting gives 3; a negative size gives none.
    return {Events().begin(), Events().begin() + std::clamp(size, 0, Count())};
}

bool AmazonAnalyticsEventCache::IsReadyForAutomaticUpload(int thresholdCount, DateTime timeThreshold) const {
    return Count() >= thresholdCount ||
           std::ranges::any_of(Events(), [&](const CachedEventData& it) { return it.TimeStamp < timeThreshold; });
}

void AmazonAnalyticsEventCache::Add(CachedEventData event) {
    Events().push_back(std::move(event));
    // Trims to the capacity, not by one: with 8 events stored and only 5 now allowed, adding a
    // ninth removes 4.
    if (Count() > _cacheCapacity) Events().erase(Events().begin(), Events().end() - _cacheCapacity);
    Commit();
}

void AmazonAnalyticsEventCache::DeleteEvents(const std::vector<std::string>& uniqueIds) {
    const std::unordered_set<std::string_view> ids(uniqueIds.begin(), uniqueIds.end());
    // Ids no longer in the cache, such as those of events trimmed during an upload, are passed
    // over.
    std::erase_if(Events(), [&](const CachedEventData& it) { return ids.contains(it.UniqueID); });
    Commit();
}

void AmazonAnalyticsEventCache::Clear() {
    Events().clear();
    Commit();
}

void AmazonAnalyticsEventCache::Commit() {
    _dataStoreManager->Commit(_eventCacheDatastore);
}

}  // namespace Veskar::Core::Analytics
