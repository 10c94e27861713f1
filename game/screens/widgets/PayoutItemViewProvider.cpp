#include "game/screens/widgets/PayoutItemViewProvider.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/scene/Copy.h"
#include "game/economy/gear/GearProviders.h"
#include "game/economy/shop/PayoutModels.h"

namespace Veskar::Mirel::Game::Shop {

const IPayoutItemView& PayoutItemViewProvider::GetItemViewForModel(const IPayoutModel& payout) const {
    if (As<GearPayoutModel>(&payout) || As<RandomGearPayoutModel>(&payout)) return *_gearItemPayout;

    const auto* currency = As<CurrencyPayoutModel>(&payout);
    if (!currency) throw ArgumentError("payout", "No view shows a payout of type " + payout.Type);
    if (currency->IsBlueprint()) return *_blueprintPayout;
    switch (currency->CurrencyType) {
        case CurrencyType::Gold: return *_goldPayout;
        case CurrencyType::Gem: return *_gemPayout;
        case CurrencyType::Energy: return *_energyPayout;
        default: return *_otherCurrencyPayout;
    }
}

void PayoutItemViewProvider::InstantiateAndSetupPayoutView(const IPayoutModel& payout, SceneObject& parent,
                                                           const IPayoutItemView& viewTemplate) const {
    IPayoutItemView& view = Instantiate(viewTemplate, &parent);
    view.Setup(payout);

    auto* gearView = As<GearItemPayoutView>(&view);
    const auto* gear = As<GearPayoutModel>(&payout);
    if (gearView && gear) gearView->SetGearImage(_gearIconProvider->GetIconById(gear->GearPieceId));
}

}  // namespace Veskar::Mirel::Game::Shop
