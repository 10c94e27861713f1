#pragma once

// What a level of a squad member gives.

#include <string>
#include <vector>

#include "game/common/stats/StatModifier.h"

namespace Orvane {
class Sprite;
}
namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game::Squads {

struct IUpgradeProvider {
    virtual ~IUpgradeProvider() = default;
    /// In the player's language.
    virtual std::string GetDisplayText() const = 0;
};

/// Its text is that of its modifiers, a line each.
struct StatUpgradeProvider : IUpgradeProvider {
    std::string GetDisplayText() const override;

    std::vector<Stats::StatModifier> Modifiers;

    ORVANE_MEMBERS(StatUpgradeProvider, (), Modifiers)
};

struct AbilityUpgradeProvider : IUpgradeProvider {
    std::string GetDisplayText() const override;

    int AbilityUnlock = 0;  // a place in `TrooperData::Abilities`
    std::string DisplayText;

    ORVANE_MEMBERS(AbilityUpgradeProvider, (), AbilityUnlock, DisplayText)
};

/// Shows an ability that a member has from the start.
struct DefaultAbilityProvider : AbilityUpgradeProvider {
    Sprite* DisplayIcon = nullptr;

    ORVANE_MEMBERS(DefaultAbilityProvider, (AbilityUpgradeProvider), DisplayIcon)
};

/// Replaces the trooper's primary weapon.
struct WeaponUpgradeProvider : IUpgradeProvider {
    std::string GetDisplayText() const override;

    std::string DisplayText;
    Game::Weapon::WeaponData* Weapon = nullptr;

    ORVANE_MEMBERS(WeaponUpgradeProvider, (), DisplayText, Weapon)
};

}  // namespace Veskar::Mirel::Game::Squads
