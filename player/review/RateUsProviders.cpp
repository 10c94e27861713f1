/*
 * Answers requests for a review or a store page in the way the vendor allows.
 * GetImplementationForPlatform picks one provider, and callers see only IRateUsProvider. The
 * Google Play and Amazon providers share ownership of the store they pass requests to; the other
 * two need none.
 */
#include "player/review/RateUsProviders.h"

#include "engine/device/Device.h"
#include "framework/debug/DebugManager.h"
#include "player/review/IAppStore.h"

namespace Veskar::Core::RateUs {
namespace {

class RateUsGpProvider final : public IRateUsProvider {
public:
    explicit RateUsGpProvider(std::shared_ptr<IAppStore> store) : _store(std::move(store)) {}

    // The task is not awaited, so the caller learns nothing of the outcome.
    void ShowInAppReviewPopup() override { ShowInAppReviewPopupAsync(_store); }
    void OpenStorePage() override { _store->OpenGpStorePage(Device::AppIdentifier()); }

private:
    // Static, with the store as a parameter by value: the coroutine keeps its own reference, so
    // the provider may be destroyed while the request is pending. A member coroutine would hold
    // only a bare this pointer.
    static Task<> ShowInAppReviewPopupAsync(std::shared_ptr<IAppStore> store) {
        if (const std::optional<std::string> ticket = co_await store->RequestReviewFlow()) {
            store->LaunchReviewFlow(*ticket);
        } else {
            // Without a ticket there is no flow to launch, so the player is taken to the store
            // page instead.
            store->OpenGpStorePage(Device::AppIdentifier());
        }
    }

    std::shared_ptr<IAppStore> _store;
};

class RateUsAmazonProvider final : public IRateUsProvider {
public:
    explicit RateUsAmazonProvider(std::shared_ptr<IAppStore> store) : _store(std::move(store)) {}

    // There is no in-app flow here; asking for a review opens the store page.
    void ShowInAppReviewPopup() override { OpenStorePage(); }
    void OpenStorePage() override { _store->OpenAmazonStorePage(Device::AppIdentifier()); }

private:
    std::shared_ptr<IAppStore> _store;
};

// Both requests do nothing and, unlike in the dummy, leave no log entry.
struct RateUsIosProvider final : IRateUsProvider {
    void ShowInAppReviewPopup() override {}
    void OpenStorePage() override {}
};

struct RateUsDummyProvider final : IRateUsProvider {
    void ShowInAppReviewPopup() override { Tell("Dummy rate us implementation. Review requested. Doing nothing."); }
    void OpenStorePage() override { Tell("Dummy rate us implementation. Store page requested. Doing nothing."); }

    static void Tell(const char* text) { Debug::DebugManager::GetDebug<RateUsDummyProvider>()->Info(text); }
};

}  // namespace

std::unique_ptr<IRateUsProvider> GetImplementationForPlatform(BuildManager::StoreVendor vendor,
                                                              std::shared_ptr<IAppStore> store) {
    using enum BuildManager::StoreVendor;
    // A null store counts as Undefined whatever the vendor, Apple included, and leads to the
    // dummy. The providers that call the store therefore never receive a null one.
    switch (store ? vendor : Undefined) {
        case GooglePlay: return std::make_unique<RateUsGpProvider>(std::move(store));
        case Amazon: return std::make_unique<RateUsAmazonProvider>(std::move(store));
        case Apple: return std::make_unique<RateUsIosProvider>();
        default: return std::make_unique<RateUsDummyProvider>();
    }
}

}  // namespace Veskar::Core::RateUs
