#pragma once

// The levels that the hero and each kind of trooper can buy between runs. Levels count from 1: a member at level L has
// bought the first L entries of his track, and his next purchase is level L + 1.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Colour.h"
#include "game/arena/troopers/SquadUpgradeConditions.h"
#include "game/arena/troopers/UpgradeProviders.h"
#include "game/arena/troopers/UpgradeableTargets.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game::Squads {

struct UpgradeAmount {
    CurrencyType Currency = CurrencyType::Empty;
    int Amount = 0;

    bool operator==(const UpgradeAmount&) const = default;
};

struct SquadUpgradeLevel {
    Sprite* UpgradeIcon = nullptr;
    int RequiredSquadTokens = 1;  // the member's own, spent beside the price
    std::unique_ptr<ISquadUpgradeCondition> UpgradeCondition;
    CurrencyType UpgradeCurrencyType = CurrencyType::Empty;
    int UpgradeCurrencyCost = 0;
    CurrencyType UnlockRewardCurrencyType = CurrencyType::LeaderToken;
    int UnlockRewardCurrencyAmount = 0;
    std::unique_ptr<IUpgradeProvider> SquadUpgrade;

    static void Describe(RulesOf<SquadUpgradeLevel>& rules);

    ORVANE_MEMBERS(SquadUpgradeLevel, (), UpgradeIcon, RequiredSquadTokens, UpgradeCondition, UpgradeCurrencyType,
                   UpgradeCurrencyCost, UnlockRewardCurrencyType, UnlockRewardCurrencyAmount, SquadUpgrade)
};

/// Shows an enemy that a member is strong against.
struct AdvantageProvider {
    Sprite* MainIcon = nullptr;
    Sprite* AdvantageIcon = nullptr;
    std::string DisplayText;

    ORVANE_MEMBERS(AdvantageProvider, (), MainIcon, AdvantageIcon, DisplayText)
};

struct SquadMemberUpgradeData : Asset {
    bool IsLeader() const;
    /// `Empty` for a member without a token.
    CurrencyType GetTokenType() const;

    int GetMaxLevel() const { return static_cast<int>(SquadLevels.size()); }
    /// Beyond either end of the track, the entry at that end. An empty track has an entry that gives nothing.
    const SquadUpgradeLevel& GetUpgradeLevel(int level) const;
    /// What all levels up to this one give, in their order; null for one that gives nothing.
    std::vector<const IUpgradeProvider*> GetAllUpgradesForLevel(int level) const;
    UpgradeAmount GetUpgradeCostForLevel(int level) const;
    UpgradeAmount GetSquadTokenCostForLevel(int level) const;
    UpgradeAmount GetRewardForLevel(int level) const;

    std::string SquadId;  // saves hold it: it never changes
    std::string DisplayName;
    Colour LevelTextColor;
    Sprite* PortraitBackgroundSprite = nullptr;
    CurrencyData* SquadCurrencyToken = nullptr;
    std::unique_ptr<IUpgradeableTarget> UpgradeTarget;
    std::unique_ptr<ISquadUpgradeCondition> UnlockCondition;
    std::vector<DefaultAbilityProvider> DefaultAbilities;  // only shown
    std::vector<AdvantageProvider> AdvantageDisplays;
    std::vector<SquadUpgradeLevel> SquadLevels;

    ORVANE_MEMBERS(SquadMemberUpgradeData, (Asset), SquadId, DisplayName, LevelTextColor, PortraitBackgroundSprite,
                   SquadCurrencyToken, UpgradeTarget, UnlockCondition, DefaultAbilities, AdvantageDisplays, SquadLevels)
};

struct SquadUpgradeGlobalData : Asset {
    static constexpr const char* ResourcePath = "Data/SquadUpgrades/SquadUpgradeGlobalData";

    std::vector<SquadMemberUpgradeData*> SquadMemberUpgrades;  // the leader too, in the order in which they are shown
    float TokenRewardSeconds = 0;  // tokens for each second that a trooper stays on his feet
    Stat MaxSquadSize;

    ORVANE_MEMBERS(SquadUpgradeGlobalData, (Asset), SquadMemberUpgrades, TokenRewardSeconds, MaxSquadSize)
};

}  // namespace Veskar::Mirel::Game::Squads
