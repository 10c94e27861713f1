#pragma once

// The base of the cards that stand side by side in a section. A card owns the offer it shows, follows the way that is
// paid, and says why a purchase was refused. It may be given a newer offer at any time, also inside a purchase.

#include <memory>
#include <optional>
#include <vector>

#include "game/screens/widgets/BannerResponse.h"
#include "game/screens/widgets/offers/PaymentLabel.h"
#include "game/screens/widgets/offers/ShopViewServices.h"

namespace Veskar::Mirel::Game::Shop {

class ShopOffer;

class ShopOfferView : public Component {
public:
    /// A reason for which it has no words shows nothing.
    void ShowBannerOnPurchaseFailed(PaymentFailureReasons reason);

protected:
    /// Lets go of the offer that it had, and makes the labels for this one.
    void Follow(std::shared_ptr<ShopOffer> offer, const ShopViewServices& services);
    void UpdatePaymentMethodLabel();
    /// Below `_buttonRoot`, which has just been emptied.
    virtual void CreatePaymentLabels() = 0;

    std::shared_ptr<ShopOffer> _shopOffer;
    std::optional<ShopViewServices> _services;
    Ref<SceneObject> _buttonRoot;
    Ref<PaymentLabelFactory> _paymentLabelFactory;

private:
    Ref<SceneObject> _bannerResponseRoot;
    std::vector<FailureResponses> _failureResponses;

    ORVANE_MEMBERS(ShopOfferView, (), _buttonRoot, _paymentLabelFactory, _bannerResponseRoot, _failureResponses)
};

}  // namespace Veskar::Mirel::Game::Shop
