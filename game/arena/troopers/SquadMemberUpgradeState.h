#pragma once

// What the player has made of a member of the squad. The upgrade service keeps it current; a run shares it, and so
// learns of levels without knowing the account.

#include <memory>
#include <set>
#include <string>

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game::Squads {

struct TrooperData;

struct SquadMemberUpgradeState {
    std::string SquadId;
    int Level = 0;  // how many were bought; the player reads one more
    int TokenAmount = 0;
    bool IsUnlocked = false;                      // never set for the leader
    Weapon::WeaponData* WeaponUpgrade = nullptr;  // in place of the primary weapon
    std::set<int> UnlockedAbilities;              // places in `TrooperData::Abilities`
};

struct TrooperUpgrades {
    TrooperData* Trooper = nullptr;
    std::shared_ptr<const SquadMemberUpgradeState> State;
};

}  // namespace Veskar::Mirel::Game::Squads
