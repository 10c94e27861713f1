#pragma once

#include <cstdint>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/arena/skills/SkillRefreshData.h"

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game {

class PlayerData;
struct SkillData;

/// The skills of a run, and the rules by which they are offered.
struct SkillsConfigData : Asset, ISkillRefreshData {
    /// The hero's `Skills`; with an error, none at all where that path leads to something else.
    static const SkillsConfigData& Of(const PlayerData& hero);

    /// All that a skill can give him. Each needs a pool for its shots.
    std::vector<Weapon::WeaponData*> GetWeapons() const;

    int MaxPassiveSkills = 0;
    int MaxActiveSkills = 0;  // the primary weapon takes one
    std::vector<SkillData*> Skills;
    bool AllowConsecutiveSkillUpgrades = false;  // whether the skill chosen last may be in the next offer
    std::uint32_t AlwaysAllowConsecutiveAfterLevel = 60;

    ORVANE_MEMBERS(SkillsConfigData, (Asset, ISkillRefreshData), MaxPassiveSkills, MaxActiveSkills, Skills,
                   AllowConsecutiveSkillUpgrades, AlwaysAllowConsecutiveAfterLevel)
};

}  // namespace Veskar::Mirel::Game
