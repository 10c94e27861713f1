#pragma once

#include "game/economy/payment/PaymentMethodBase.h"
#include "game/economy/payment/PaymentMethodModels.h"

namespace Veskar::Game::Services::Ads {
struct IAdWatcher;
}

namespace Veskar::Mirel::Game::Shop {

/// Paid by watching an advert to its end. The answer goes to the latest attempt; an advert that is not available gives
/// none. The daily limit is for its owner to keep.
class AdWatchPaymentMethod final : public PaymentMethodBase {
public:
    using IAdWatcher = Veskar::Game::Services::Ads::IAdWatcher;

    AdWatchPaymentMethod(int index, std::shared_ptr<const AdWatchPaymentMethodModel> model,
                         IInventoryProvider& inventoryProvider, const IConnectivityService& connectivity,
                         IAdWatcher& adWatcher)
        : PaymentMethodBase(index, inventoryProvider, connectivity), _model(std::move(model)), _adWatcher(adWatcher) {}

    void TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure, SpendInfo) override;
    bool HasLimit() const override { return _model->IsLimited; }
    int PurchaseLimit() const override { return _model->DailyLimit; }
    int Cooldown() const override { return _model->CooldownTimeSeconds; }
    /// Seconds after UTC midnight.
    int DailyResetTime() const { return _model->DailyResetTime; }

private:
    std::shared_ptr<const AdWatchPaymentMethodModel> _model;
    IAdWatcher& _adWatcher;
};

}  // namespace Veskar::Mirel::Game::Shop
