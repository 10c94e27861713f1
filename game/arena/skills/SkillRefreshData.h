#pragma once

// What it costs to have an offer of skills drawn anew, and how often that may be done in a run.

#include <memory>
#include <vector>

#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game {

struct ISkillRefreshPaymentMethod {
    virtual ~ISkillRefreshPaymentMethod() = default;

    bool IsLimited = true;      // whether the next method takes over after `Limit` uses
    int Limit = 1;              // also its share of the run's re-rolls, limited or not
    float CooldownSeconds = 0;  // between two uses, on the trusted clock

    ORVANE_MEMBERS(ISkillRefreshPaymentMethod, (), IsLimited, Limit, CooldownSeconds)
};

struct CurrencySpendSkillRefreshPaymentMethod final : ISkillRefreshPaymentMethod {
    Game::CurrencyType CurrencyType = Game::CurrencyType::Empty;
    int Cost = 0;

    ORVANE_MEMBERS(CurrencySpendSkillRefreshPaymentMethod, (ISkillRefreshPaymentMethod), CurrencyType, Cost)
};

struct ISkillRefreshData {
    int RefreshMinPlayerLevel = 0;  // both included
    int RefreshMaxPlayerLevel = 0;
    std::vector<std::unique_ptr<ISkillRefreshPaymentMethod>> RefreshPaymentMethods;  // in the order of their use

    ORVANE_MEMBERS(ISkillRefreshData, (), RefreshMinPlayerLevel, RefreshMaxPlayerLevel, RefreshPaymentMethods)
};

}  // namespace Veskar::Mirel::Game
