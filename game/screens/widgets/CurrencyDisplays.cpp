#include "game/screens/widgets/CurrencyDisplays.h"

#include "engine/ui/Label.h"
#include "game/common/utils/TextFormats.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/screens/widgets/ParticleTargets.h"

namespace Veskar::Mirel::Game {

void CurrencyAmountDisplay::SetAmount(std::int64_t amount) {
    _amount->SetText(Mirel::Utils::NumberExtensions::ToShortNumber(amount));
}

void CurrencyInventoryDisplay::Initialise(CurrencyInventory* inventory) {
    if (!inventory) return;

    const auto onChanged = [this](CurrencyType, std::int64_t held, std::int64_t, const CurrencyTransactionInfo& info) {
        _held = held;
        if (info.CurrencyChangeReason != CurrencyChangeReason::ShopPurchase || !_particleTarget) SetAmount(held);
    };
    const Listener* listener = &_listener.emplace();
    inventory->AddDelegate(_type, listener, onChanged);
    if (_particleTarget) {
        _particleTarget->ReceiverAction.Subscribe(listener,
                                                  [this](std::int64_t share) { IncrementOnParticleArrival(share); });
        _particleTarget->OnCollected.Subscribe(listener, [this] { SetAmount(_held); });
    }
    _held = inventory->GetQuantity(_type);
    SetAmount(_held);
}

void CurrencyInventoryDisplay::SetAmount(std::int64_t amount) {
    _valueAsInteger = amount;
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
