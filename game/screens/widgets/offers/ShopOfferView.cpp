/*
 * Binds a card to one offer at a time, rebuilding its payment labels when the way of paying
 * changes and showing a banner when a purchase fails.
 */
#include "game/screens/widgets/offers/ShopOfferView.h"

#include "engine/scene/SceneObject.h"
#include "game/economy/shop/ShopOffer.h"

namespace Veskar::Mirel::Game::Shop {

void ShopOfferView::ShowBannerOnPurchaseFailed(PaymentFailureReasons reason) {
    ShowFailureBanner(_services->BannerResponseHandler, _failureResponses, reason, _bannerResponseRoot->GetTransform());
}

void ShopOfferView::Follow(std::shared_ptr<ShopOffer> offer, const ShopViewServices& services) {
    // The old offer is shared and may live on, so its handlers go before the pointer to it is
    // replaced.
    if (_shopOffer) {
        _shopOffer->OnPaymentMethodUpdated.UnsubscribeAll(this);
        _shopOffer->OnPurchaseFailed.UnsubscribeAll(this);
    }
    _shopOffer = std::move(offer);
    // Built anew in place, since a struct of references cannot be assigned.
    _services.emplace(services);

    UpdatePaymentMethodLabel();
    _shopOffer->OnPaymentMethodUpdated.Subscribe(this, &ShopOfferView::UpdatePaymentMethodLabel);
    _shopOffer->OnPurchaseFailed.Subscribe(
        this, [this](PaymentFailureReasons reason, const std::string&) { ShowBannerOnPurchaseFailed(reason); });
}

void ShopOfferView::UpdatePaymentMethodLabel() {
    _buttonRoot->DestroyChildren();
    CreatePaymentLabels();
}

}  // namespace Veskar::Mirel::Game::Shop
