#pragma once

#include <memory>

#include "services/buildmanager/BuildData.h"

namespace Veskar::Core::RateUs {

struct IAppStore;

/// How one vendor's store is asked for a review, and for the game's page.
struct IRateUsProvider {
    virtual ~IRateUsProvider() = default;

    virtual void ShowInAppReviewPopup() = 0;
    virtual void OpenStorePage() = 0;
};

/// Without a store, and for a vendor that takes no reviews, it is one that only logs.
std::unique_ptr<IRateUsProvider> GetImplementationForPlatform(BuildManager::StoreVendor vendor,
                                                              std::shared_ptr<IAppStore> store);

}  // namespace Veskar::Core::RateUs
