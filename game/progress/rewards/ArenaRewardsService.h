#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/base/OrderedMap.h"
#include "framework/service/IService.h"
#include "game/combat/pickups/PickupServices.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

/// Adds up what the player earns in one run.
class ArenaRewardsService final : public Framework::Service::IService, public ICurrencyRewards, public Referable {
public:
    /// The stat lies in an asset, and so outlives the service.
    explicit ArenaRewardsService(const Stat& goldMultiplierStat) : _goldMultiplierStat(goldMultiplierStat) {}

    /// Gold is multiplied, and what is then left of a coin is dropped.
    void AddCurrencyReward(CurrencyType type, int amount) override {
        const float factor = type == CurrencyType::Gold ? _goldMultiplierStat.GetValue() : 1;
        const int total = Currencies[type] += ToInt(factor * static_cast<float>(amount));
        OnArenaTotalCurrencyUpdated.Raise(type, total);
    }

    /// With the currency's new total.
    Event<CurrencyType, int> OnArenaTotalCurrencyUpdated;
    OrderedMap<CurrencyType, int> Currencies;

private:
    const Stat& _goldMultiplierStat;
};

}  // namespace Veskar::Mirel::Game
