#pragma once

// Asks the store for its review prompt, but only so often within a span: the device remembers when. A request counts
// whether or not the store then shows anything.

#include <cstdint>
#include <vector>

#include "engine/base/DateTime.h"
#include "framework/locator/ServiceManager.h"
#include "player/review/RateUsProviders.h"
#include "services/datastore/DataStoreManager.h"

namespace Veskar::Core::RateUs {

struct RateUsDataStore : DataStore::Definition::DataStoreBase {
    std::vector<std::int64_t> RecentIarInvokeTimestamps;  // UTC ticks, by the device's clock

    ORVANE_MEMBERS(RateUsDataStore, (), RecentIarInvokeTimestamps)
};

struct ReviewLimit {
    int Count = 3;
    TimeSpan Within = TimeSpan::FromDays(365);
};

class RateUsService final : public Services::IService {
public:
    /// Without a store, requests are only logged.
    RateUsService(std::shared_ptr<IAppStore> store, std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                  std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem, ReviewLimit limit = {});

    /// A forced request ignores the limit, and counts towards it.
    void ShowInAppReviewPopup(bool force);
    void OpenStorePage() { _implementation->OpenStorePage(); }

    void HandleUpdate(float) override {}

private:
    std::unique_ptr<IRateUsProvider> _implementation;
    DataStore::DataStoreManager _dataStoreManager;
    std::shared_ptr<RateUsDataStore> _record;
    ReviewLimit _limit;
};

}  // namespace Veskar::Core::RateUs
