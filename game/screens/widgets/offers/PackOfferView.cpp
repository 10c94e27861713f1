#include "game/screens/widgets/offers/PackOfferView.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/screens/widgets/RewardsGrid.h"
#include "game/screens/widgets/offers/OfferViewTools.h"
#include "game/screens/widgets/offers/ShopViewServices.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

std::string CostText(const IPaymentMethod& paymentMethod) {
    if (const auto* spend = As<CurrencySpendPaymentMethod>(&paymentMethod)) return spend->GetButtonText();
    return As<AdWatchPaymentMethod>(&paymentMethod) ? Translate("<sprite name=Advert> WATCH") : Translate("FREE");
}

}  // namespace

void PackOfferView::Setup(std::shared_ptr<ShopOffer> offer, const ShopViewServices& services) {
    const auto* model = As<PackOfferModel>(&offer->Model());
    if (!model) throw ArgumentError("Model", "ShopOffer model in PackOfferView is not PackOfferModel!");

    TryReset();
    _shopOffer = std::move(offer);
    _rewardsGrid->PopulateGrid(_shopOffer->Payouts(), services.GearIconProvider);
    _descriptionLabel->SetText(Translate(model->DescriptionLabel));
    _costLabel->SetText(CostText(_shopOffer->PaymentMethod()));
    ShowOfferImage(*_backgroundImage, model->BackgroundImagePath, k_eventContext);
    ShowOfferImage(*_foregroundImage, model->ForegroundImagePath, k_eventContext);

    const bool hasLimit = _shopOffer->PaymentMethod().HasLimit();
    _purchasesRemainingRoot->SetActive(hasLimit);
    if (!hasLimit) return;
    ShowPurchasesRemaining(_shopOffer->GetRemainingPurchases(services.PurchasesCountProvider));
    _shopOffer->OnPurchasesRemainingUpdated.Subscribe(this, &PackOfferView::ShowPurchasesRemaining);
}

void PackOfferView::OnWake() {
    _purchaseButton->OnClick().Subscribe(this, &PackOfferView::OnPurchaseButtonPressed);
}

void PackOfferView::TryReset() {
    if (_shopOffer) _shopOffer->OnPurchasesRemainingUpdated.UnsubscribeAll(this);
}

void PackOfferView::ShowPurchasesRemaining(int remaining) {
    _purchasesRemainingLabel->SetText(Format(Translate("{0} left"), remaining));
}

void PackOfferView::OnPurchaseButtonPressed() {
    AttemptPurchaseFrom(k_eventContext, *_shopOffer);
}

}  // namespace Veskar::Mirel::Game::Shop
