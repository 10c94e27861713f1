#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "game/economy/account/CurrencyInventory.h"

namespace Veskar::Mirel::Game::Energy {

enum class EnergyState { Undefined, Full, Recharging };
ORVANE_ENUM(EnergyState, Undefined, Full, Recharging)

/// What displays and popups need of energy.
struct IEnergyService {
    virtual ~IEnergyService() = default;

    /// `Recharging` below `MaxEnergy`, else `Full`.
    virtual EnergyState GetEnergyState() const = 0;
    virtual int MaxEnergy() const = 0;
    virtual int GetCurrentEnergy() const = 0;
    /// False at the absolute maximum, where a refill would give nothing.
    virtual bool HasRoom() const = 0;
    /// Adds what fits below the absolute maximum, which may be nothing, and saves.
    virtual void AddEnergy(int amount, CurrencyChangeReason reason) = 0;
    /// What is left of the step in progress. It has a meaning only while recharging.
    virtual TimeSpan GetTimeUntilRecharge() const = 0;

    /// For countdowns: once a second, when a step begins and when energy is added.
    Event<> OnUpdateTimer;
};

}  // namespace Veskar::Mirel::Game::Energy
