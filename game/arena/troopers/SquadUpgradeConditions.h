#pragma once

// What locks a member of the squad, or one of his levels. An absent condition is never met: "none" is `NoCondition`.

#include <string>
#include <string_view>

#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Squads {

struct SquadMemberUpgradeData;

struct ISquadUpgradeCondition {
    virtual ~ISquadUpgradeCondition() = default;
    /// What the player has to do, in his language.
    virtual std::string GetConditionText() const = 0;
};

struct NoCondition : ISquadUpgradeCondition {
    std::string GetConditionText() const override { return {}; }

    ORVANE_MEMBERS(NoCondition, ())
};

struct RequiredArenaIndexCondition : ISquadUpgradeCondition {
    std::string GetConditionText() const override;
    bool IsConditionMet(int highestUnlockedArenaIndex) const { return highestUnlockedArenaIndex >= RequiredArenaIndex; }

    int RequiredArenaIndex = 0;

    ORVANE_MEMBERS(RequiredArenaIndexCondition, (), RequiredArenaIndex)
};

struct SquadMemberLevelCondition : ISquadUpgradeCondition {
    std::string GetConditionText() const override;
    bool IsConditionMet(std::string_view squadId, int squadLevel) const;

    SquadMemberUpgradeData* SquadMember = nullptr;
    int RequiredLevel = 0;  // levels bought; the text shows one more, as the member's own level does

    ORVANE_MEMBERS(SquadMemberLevelCondition, (), SquadMember, RequiredLevel)
};

}  // namespace Veskar::Mirel::Game::Squads
