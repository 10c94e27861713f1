/*
 * Decides whether a request reaches the vendor's provider by counting the stored times of earlier
 * ones. Aged times are dropped first, then the limit is checked, and the new time is committed
 * before the provider is called.
 */
#include "player/review/RateUsService.h"

#include "engine/base/Clock.h"
#include "engine/base/StoredTime.h"

namespace Veskar::Core::RateUs {

RateUsService::RateUsService(std::shared_ptr<IAppStore> store, std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                             std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem, ReviewLimit limit)
    : _implementation(GetImplementationForPlatform(BuildManager::Build::Data().StoreVendor, std::move(store))),
      _dataStoreManager(std::move(fileSystem), std::move(encryptedFileSystem)),
      _record(_dataStoreManager.RegisterDeviceStorageOrDefault<RateUsDataStore>()),
      _limit(limit) {}

void RateUsService::ShowInAppReviewPopup(bool force) {
    const DateTime now = Clock::UtcNow();
    std::vector<std::int64_t>& recent = _record->RecentIarInvokeTimestamps;
    const auto outdated =
        std::erase_if(recent, [&](auto ticks) { return IsOver(DateTime(ticks), _limit.Within, now); });
    // With the default limit, requests on days 0, 100 and 200 refuse one on day 300; by day 370
    // the first is dropped, two remain and it passes.
    const bool asks = force || std::ssize(recent) < _limit.Count;

    if (asks) recent.push_back(now.Ticks());
    if (asks || outdated > 0) _dataStoreManager.Commit<RateUsDataStore>();
    if (asks) _implementation->ShowInAppReviewPopup();
}

}  // namespace Veskar::Core::RateUs
