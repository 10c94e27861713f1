/*
 * Starts a rewarded advert and turns its outcome into the answer to the purchase attempt.
 */
#include "game/economy/payment/AdWatchPaymentMethod.h"

#include "framework/logging/LogUtils.h"
#include "game/economy/adverts/AdWatcher.h"

namespace Veskar::Mirel::Game::Shop {

void AdWatchPaymentMethod::TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure, SpendInfo) {
    if (PaymentFailureReasons reason; !CanPurchase(reason))
        return Fail(std::move(onFailure), reason, "Not Connected to the internet");

    // The advert ends long after this method has returned, so its callbacks hold on to the payment
    // method and to the buyer's callbacks. The failure one needs no `self`, as `Fail` works
    // without an object.
    const auto self = Share(this);
    const auto kept = Keep({std::move(onSuccess), std::move(onFailure)});
    Framework::Logging::LogUtils::DebugLog("Try watching the ad!");
    _adWatcher.WatchRewardAd(
        _model->AdPlacementId, [self, kept] { self->Succeed(kept->OnSuccess); },
        [kept](const std::string& context) { Fail(kept->OnFailure, PaymentFailureReasons::AdWatchFailed, context); });
}

}  // namespace Veskar::Mirel::Game::Shop
