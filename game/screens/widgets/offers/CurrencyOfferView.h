#pragma once

// An amount of a currency for sale. The whole card is its button.

#include "game/screens/widgets/offers/ShopOfferView.h"

namespace Orvane {
class Picture;
}

namespace Veskar::Mirel::Game::Shop {

class CurrencyOffer;

class CurrencyOfferView final : public ShopOfferView {
public:
    static constexpr const char* k_eventContext = "CurrencyOfferView";

    void Setup(const std::shared_ptr<CurrencyOffer>& offer, const ShopViewServices& services);

    void OnWake() override;

private:
    void CreatePaymentLabels() override;
    void OnPurchaseButtonPressed();

    Ref<Label> _amountLabel;
    Ref<Label> _descriptionLabel;
    Ref<SceneObject> _bonusRoot;
    Ref<Label> _bonusLabel;
    Ref<Picture> _offerImage;
    Ref<Button> _purchaseButton;

    ORVANE_MEMBERS(CurrencyOfferView, (ShopOfferView), _amountLabel, _descriptionLabel, _bonusRoot, _bonusLabel,
                   _offerImage, _purchaseButton)
};

}  // namespace Veskar::Mirel::Game::Shop
