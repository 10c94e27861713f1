#include "game/screens/widgets/offers/GearChestOfferView.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/controls/Button.h"
#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/FreePaymentMethod.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "game/economy/shop/ShopProviders.h"
#include "game/screens/widgets/CountdownText.h"
#include "game/screens/widgets/offers/OfferViewTools.h"
#include "player/localisation/Translate.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

/// By quality, and dark enough for the ivory note.
constexpr const char* k_oddsColours[] = {"#3D5670", "#0E6B33", "#08627D", "#8A1F9A"};

/// The chest's name, and below it a line for every quality that it may give.
std::string OddsOf(const GearChestOfferModel& chest) {
    std::string lines = Translate(chest.TitleLabel);
    const auto& weights = chest.GearPayout->RandomGearData.GearQualityWeights;
    for (const WeightedQuality& entry : weights.Items()) {
        const GearQualityType quality = entry.Item.QualityType;
        const auto rank = static_cast<std::size_t>(quality);
        if (entry.Weight <= 0 || rank >= std::size(k_oddsColours)) continue;
        lines += Format("<br><color={0}>{1} {2:0.##}%</color>", k_oddsColours[rank],
                        Translate(GearQualityExtension::ToRarityName(quality)),
                        100.0 * entry.Weight / weights.CumulativeWeight());
    }
    return lines;
}

}  // namespace

void GearChestOfferView::Setup(const std::shared_ptr<GearChestShopOffer>& offer, const ShopViewServices& services) {
    const auto* model = As<GearChestOfferModel>(&offer->Model());
    if (!model) throw Error("offer model isn't of type GearChestOfferModel");

    _titleLabel->SetText(Translate(model->TitleLabel));
    _descriptionText = model->DescriptionLabel;
    _epicGround->SetActive(model->HasAssuredRarity && model->AssuredRarity == GearQualityType::Purple);
    _infoLabel->SetText(OddsOf(*model));
    ShowOfferImage(*_chestOfferImage, model->ImagePath, "GearChestOfferView");

    if (!_shopOffer) services.OfferUpdater.OnTimersUpdated.Subscribe(this, &GearChestOfferView::FollowTimers);
    Follow(offer, services);
}

void GearChestOfferView::OnWake() {
    _openInfoButton->OnClick().Subscribe(this, [this] { ShowInfo(true); });
    _infoPanel->OnClick().Subscribe(this, [this] { ShowInfo(false); });
}

void GearChestOfferView::CreatePaymentLabels() {
    _adCooldownLabel = nullptr;
    if (OffersAdvert()) CreateAdvertLabel();
    UpdateDescriptionLabel();
    if (As<AdWatchPaymentMethod>(&Chest().PaymentMethod())) return;
    _paymentLabelFactory->CreateLabelForPaymentType(Chest().PaymentMethod(), *_buttonRoot).SetOnClickMethod([this] {
        Chest().ProcessShopOfferPurchaseAttempt();
    });
}

void GearChestOfferView::CreateAdvertLabel() {
    if (WaitsForAdvert()) {
        _adCooldownLabel = _paymentLabelFactory->CreateInactiveLabelForPaymentType(*_buttonRoot);
        _adCooldownLabel->SetOnClickMethod(
            [this] { ShowBannerOnPurchaseFailed(PaymentFailureReasons::AdUnavailable); });
        UpdateCooldown();
    } else {
        _paymentLabelFactory->CreateLabelForPaymentType(*Chest().AdWatchPaymentMethod(), *_buttonRoot)
            .SetOnClickMethod([this] { Chest().ProcessGearChestAdWatchAttempt(); });
    }
}

// A purchase that waited for its advert or confirmation tells only its own offer, which a newer one may have replaced
// here in the meantime. So more than the countdown is looked at.
void GearChestOfferView::FollowTimers() {
    if (WaitsForAdvert() != static_cast<bool>(_adCooldownLabel)) return UpdatePaymentMethodLabel();
    if (_adCooldownLabel) UpdateCooldown();
    UpdateDescriptionLabel();
}

void GearChestOfferView::UpdateCooldown() {
    const TimeSpan left = std::max(Chest().GetTimeUntilAdAvailable(_services->TimeProvider.UtcNow()), TimeSpan::Zero());
    _adCooldownLabel->SetLabelText(Replace(Translate(_availableInKey), "@@", CountdownText(left)));
}

void GearChestOfferView::UpdateDescriptionLabel() {
    const std::string text = Translate(_descriptionText);
    try {
        _descriptionLabel->SetText(Format(text, Chest().PullsUntilAssuredRarity()));
    } catch (const FormatError&) {
        _descriptionLabel->SetText(text);
    }
}

void GearChestOfferView::ShowInfo(bool isShown) {
    _infoPanel->GetObject().SetActive(isShown);
    _chestPanel->SetActive(!isShown);
}

GearChestShopOffer& GearChestOfferView::Chest() const {
    return static_cast<GearChestShopOffer&>(*_shopOffer);
}

bool GearChestOfferView::OffersAdvert() const {
    return Chest().AdWatchPaymentMethod() && !As<FreePaymentMethod>(&Chest().PaymentMethod());
}

bool GearChestOfferView::WaitsForAdvert() const {
    return OffersAdvert() && !Chest().HasValidAdWatchPaymentMethod();
}

}  // namespace Veskar::Mirel::Game::Shop
