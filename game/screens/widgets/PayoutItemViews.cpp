#include "game/screens/widgets/PayoutItemViews.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/logging/LogUtils.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/screens/widgets/InlineIcon.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {

void PayoutItemWithCurrencyView::Setup(const IPayoutModel& payout) {
    _quantityLabel->SetText(ToText(payout.GetQuantity()));
    _quantityLabel->GetObject().SetActive(payout.GetQuantity() > 1);
}

void InlineCurrencyPayoutView::Setup(const IPayoutModel& payout) {
    if (const auto* currency = As<CurrencyPayoutModel>(&payout)) _icon->SetSprite(InlineIconOf(currency->CurrencyType));
    PayoutItemWithCurrencyView::Setup(payout);
}

void BlueprintItemView::Setup(const IPayoutModel& payout) {
    if (const auto* currency = As<CurrencyPayoutModel>(&payout)) Setup(currency->CurrencyType);
    PayoutItemWithCurrencyView::Setup(payout);
}

void BlueprintItemView::Setup(CurrencyType type) {
    const auto pair = std::ranges::find(_blueprintSprites, type, &TypeToIconPair::IconType);
    if (pair == _blueprintSprites.end()) throw ArgumentError("type", Format("{0} is no blueprint", type));
    _blueprintIcon->SetSprite(pair->IconSprite);
}

void GearItemPayoutView::Setup(const IPayoutModel& payout) {
    const auto* gear = As<GearPayoutModel>(&payout);
    if (!gear) return;

    const auto pair = std::ranges::find(_backgroundSprites, gear->Quality, &TypeToIconPair::QualityType);
    if (pair == _backgroundSprites.end()) {
        Framework::Logging::LogUtils::ErrorLog(
            Format("{0} does not have a background sprite for Quality = {1} - please add this entry to the {2} list",
                   "GearItemPayoutView", gear->Quality, "_backgroundSprites"));
        return;
    }
    _backgroundImage->SetSprite(pair->BackgroundSprite);
    _gearLevelLabel->SetText(Format(Translate("Lvl. {0}"), gear->GearLevel));
}

void GearItemPayoutView::SetGearImage(Sprite* icon) {
    if (icon) _gearImage->SetSprite(icon);
}

}  // namespace Veskar::Mirel::Game::Shop
