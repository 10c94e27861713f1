#include "game/screens/widgets/offers/CurrencyOfferView.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/screens/widgets/offers/OfferViewTools.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencyOfferView::Setup(const std::shared_ptr<CurrencyOffer>& offer, const ShopViewServices& services) {
    const auto* model = As<CurrencyOfferModel>(&offer->Model());
    if (!model) throw Error("shopOffer isn't of type CurrencyOfferModel");

    _amountLabel->SetText(ToText(model->Payout->Quantity));
    _descriptionLabel->SetText(Translate(model->TitleLabel));
    _bonusRoot->SetActive(offer->HasBonusPayoutAvailable());
    _bonusLabel->SetText(ToText(model->BonusAmount));
    ShowOfferImage(*_offerImage, model->ImagePath, k_eventContext);
    Follow(offer, services);
}

void CurrencyOfferView::OnWake() {
    _purchaseButton->OnClick().Subscribe(this, &CurrencyOfferView::OnPurchaseButtonPressed);
}

void CurrencyOfferView::CreatePaymentLabels() {
    // The label catches the presses on its part of the card.
    _paymentLabelFactory->CreateLabelForPaymentType(_shopOffer->PaymentMethod(), *_buttonRoot).SetOnClickMethod([this] {
        OnPurchaseButtonPressed();
    });
}

void CurrencyOfferView::OnPurchaseButtonPressed() {
    AttemptPurchaseFrom(k_eventContext, *_shopOffer);
}

}  // namespace Veskar::Mirel::Game::Shop
