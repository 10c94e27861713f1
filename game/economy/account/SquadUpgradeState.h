#pragma once

#include "game/economy/account/AccountView.h"

namespace Veskar::Mirel::Game {

/// How many levels have been bought for each member of the squad.
class SquadUpgradeState : public AccountView {
public:
    using AccountView::AccountView;

    int GetSquadIdLevelOrDefault(const std::string& squadId) const {
        return _account.Ints().GetValueOrDefault(KeyOf(squadId));
    }

    /// Gives the new level.
    int IncrementSquadMemberLevel(const std::string& squadId) {
        const int level = GetSquadIdLevelOrDefault(squadId) + 1;
        _account.Ints().Set(KeyOf(squadId), level);
        return level;
    }

private:
    static std::string KeyOf(const std::string& squadId) { return "Squad_" + squadId + "_level"; }
};

}  // namespace Veskar::Mirel::Game
