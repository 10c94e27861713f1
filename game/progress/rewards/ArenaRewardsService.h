#pragma once

// Counts what the player earns in one run. None of it is his before `GiveRewards`, so a run that is given up or cut
// short pays nothing. The arena's scene makes a new one for each run, in the application's registry; there is nothing
// to start.

#include <vector>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "framework/service/IService.h"
#include "game/combat/pickups/PickupServices.h"
#include "game/common/stats/Stat.h"
#include "game/economy/account/CurrencyInventory.h"
#include "game/economy/gear/GearProviders.h"

namespace Veskar::Game::Services::Analytics {
class AnalyticsService;
}

namespace Veskar::Mirel::Game::Squads {
class SquadService;
}

namespace Veskar::Mirel::Game {

class ArenaRewardsService final : public Framework::Service::IService,
                                  public ICurrencyRewards,
                                  public IGearRewards,
                                  public Referable {
public:
    using AnalyticsService = Veskar::Game::Services::Analytics::AnalyticsService;

    /// All of them outlive its use. Where there is no account, no analytics or no squad, those are null and are left
    /// out.
    ArenaRewardsService(CurrencyInventory* currencyInventory, IGearPieceAdder* gearService,
                        const Stat& goldMultiplierStat, AnalyticsService* analyticsService,
                        Squads::SquadService* squadService = nullptr, float squadRewardSeconds = 0);

    /// Gold is multiplied, and what is then left of a coin is dropped.
    void AddCurrencyReward(CurrencyType type, int amount) override;
    int GetCurrencyReward(CurrencyType type) const override;
    void AddRandomGearReward(const Asset& table) override;
    void AddGearPieceReward(const GearPiece& piece);
    bool HasGearReward(const GearPieceData& gearPieceData) const;

    /// Once, at the end of the run: each kind of trooper earns its tokens for the time that it was on its feet.
    void CalculateSquadTokenRewards();
    /// Gives the account what has come in since the last time, and tells the run's telemetry. False when that is
    /// nothing. Saving the account is left to the caller.
    bool GiveRewards();
    void DiscardRewards();

    /// With the currency's new total.
    Event<CurrencyType, int> OnArenaTotalCurrencyUpdated;

    // All that the run has earned, given or not, in the order in which it first came in.
    OrderedMap<CurrencyType, int> Currencies;
    std::vector<GearPiece> GearPieces;

private:
    void LogAwards() const;

    // The part of it that is yet to be given.
    OrderedMap<CurrencyType, int> _dueCurrencies;
    std::vector<GearPiece> _dueGearPieces;
    CurrencyInventory* _currencyInventory;
    IGearPieceAdder* _gearService;
    const Stat& _goldMultiplierStat;
    AnalyticsService* _analyticsService;
    Squads::SquadService* _squadService;
    float _squadRewardSeconds;  // tokens a second, before a kind's own multiplier
};

}  // namespace Veskar::Mirel::Game
