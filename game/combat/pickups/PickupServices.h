#pragma once

#include "engine/base/Ref.h"
#include "game/combat/drops/ISquadProvider.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Framework::Audio {
struct IAudioService;
}

namespace Veskar::Mirel::Game {

class Player;

/// What the player takes home from the run.
struct ICurrencyRewards {
    virtual ~ICurrencyRewards() = default;
    /// What he is paid may be more than `amount`.
    virtual void AddCurrencyReward(CurrencyType type, int amount) = 0;
    /// All that he has earned of it so far.
    virtual int GetCurrencyReward(CurrencyType type) const = 0;
};

struct IGearRewards {
    virtual ~IGearRewards() = default;
    /// Rolls one piece by the odds of that `RandomGearTable`.
    virtual void AddRandomGearReward(const Asset& table) = 0;
};

enum class PickupCounter { GoldChestsOpened, HealthPacksUsed, BombsUsed, MagnetsUsed };

struct IPickupTelemetry {
    virtual ~IPickupTelemetry() = default;
    virtual void Count(PickupCounter counter) = 0;
};

/// Whom pick-ups act on and report to. A service may be null, and must otherwise outlive the pools.
struct PickupServices {
    Ref<Game::Player> Player;
    Framework::Audio::IAudioService* Audio = nullptr;
    ICurrencyRewards* Rewards = nullptr;
    IGearRewards* GearRewards = nullptr;
    ISquadProvider* Squad = nullptr;
    IPickupTelemetry* Telemetry = nullptr;

    void Count(PickupCounter counter) const {
        if (Telemetry) Telemetry->Count(counter);
    }
};

}  // namespace Veskar::Mirel::Game
