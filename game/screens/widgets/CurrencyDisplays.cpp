#include "game/screens/widgets/CurrencyDisplays.h"

#include "engine/ui/Label.h"
#include "game/common/utils/TextFormats.h"
#include "game/economy/account/CurrencyExtensions.h"
#include "game/progress/rewards/ArenaRewardsService.h"

namespace Veskar::Mirel::Game {

void CurrencyAmountDisplay::SetAmount(int amount) {
    _amount->SetText(CurrencyExtensions::ToShortString(amount));
}

void CurrencyInventoryDisplay::Initialise(CurrencyInventory* inventory) {
    if (!inventory) return;

    const auto onChanged = [this](CurrencyType, std::int64_t held, std::int64_t, const CurrencyTransactionInfo& info) {
        if (info.CurrencyChangeReason != CurrencyChangeReason::ShopPurchase) SetAmount(held);
    };
    inventory->AddDelegate(_type, &_listener.emplace(), onChanged);
    SetAmount(inventory->GetQuantity(_type));
}

void CurrencyInventoryDisplay::SetAmount(std::int64_t amount) {
    _amount->SetText(Mirel::Utils::NumberExtensions::ToShortNumber(amount));
}

void CurrencyRewardArenaDisplay::Initialise(ArenaRewardsService& rewards) {
    rewards.OnArenaTotalCurrencyUpdated.Subscribe(this, &CurrencyRewardArenaDisplay::Show);
    Show(_type, 0);
    for (const auto& [type, total] : rewards.Currencies) Show(type, total);
}

void CurrencyRewardArenaDisplay::Show(CurrencyType type, int total) {
    if (type == _type) _amount->SetText(std::to_string(total));
}

}  // namespace Veskar::Mirel::Game
