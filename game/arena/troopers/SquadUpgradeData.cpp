/*
 * Answers questions about a member's upgrade track. Cost, token and reward queries go through
 * `GetUpgradeLevel`, which turns a level counted from 1 into an index.
 */
#include "game/arena/troopers/SquadUpgradeData.h"

#include <algorithm>

#include "engine/base/Casts.h"

namespace Veskar::Mirel::Game::Squads {

bool SquadMemberUpgradeData::IsLeader() const {
    return As<PlayerDataUpgradeableTarget>(UpgradeTarget) != nullptr;
}

CurrencyType SquadMemberUpgradeData::GetTokenType() const {
    return SquadCurrencyToken ? SquadCurrencyToken->CurrencyType : CurrencyType::Empty;
}

const SquadUpgradeLevel& SquadMemberUpgradeData::GetUpgradeLevel(int level) const {
    // Static, because callers get a reference that has to outlive the call.
    static const SquadUpgradeLevel nothing;
    // With three entries, levels 0 and 1 give index 0 and level 7 gives index 2. The empty check
    // comes first, since `std::clamp` is undefined when its upper bound, here 0, is below its
    // lower.
    return SquadLevels.empty() ? nothing : SquadLevels[std::clamp(level, 1, GetMaxLevel()) - 1];
}

std::vector<const IUpgradeProvider*> SquadMemberUpgradeData::GetAllUpgradesForLevel(int level) const {
    std::vector<const IUpgradeProvider*> upgrades;
    // A level of 0 or less gives an empty list. The pointers still belong to `SquadLevels`.
    for (int index = 0; index < std::min(level, GetMaxLevel()); ++index)
        upgrades.push_back(SquadLevels[index].SquadUpgrade.get());
    return upgrades;
}

UpgradeAmount SquadMemberUpgradeData::GetUpgradeCostForLevel(int level) const {
    const SquadUpgradeLevel& entry = GetUpgradeLevel(level);
    return {entry.UpgradeCurrencyType, entry.UpgradeCurrencyCost};
}

UpgradeAmount SquadMemberUpgradeData::GetSquadTokenCostForLevel(int level) const {
    return {GetTokenType(), GetUpgradeLevel(level).RequiredSquadTokens};
}

UpgradeAmount SquadMemberUpgradeData::GetRewardForLevel(int level) const {
    const SquadUpgradeLevel& entry = GetUpgradeLevel(level);
    return {entry.UnlockRewardCurrencyType, entry.UnlockRewardCurrencyAmount};
}

}  // namespace Veskar::Mirel::Game::Squads
