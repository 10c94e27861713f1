#include "game/arena/skills/SkillsConfigData.h"

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/skills/SkillData.h"
#include "game/combat/hero/PlayerData.h"

namespace Veskar::Mirel::Game {

const SkillsConfigData& SkillsConfigData::Of(const PlayerData& hero) {
    if (const auto* skills = Assets::Load<SkillsConfigData>(hero.Skills)) return *skills;
    Log::Error(Format("\"{0}\" is no SkillsConfigData: the hero can learn nothing.", hero.Skills));
    return Assets::Make<SkillsConfigData>();
}

std::vector<Weapon::WeaponData*> SkillsConfigData::GetWeapons() const {
    std::vector<Weapon::WeaponData*> weapons;
    for (SkillData* skill : Skills) {
        if (const auto* weapon = As<WeaponSkillData>(skill)) weapons.push_back(weapon->WeaponData);
        if (const auto* evolution = As<EvolutionSkillData>(skill)) weapons.push_back(evolution->WeaponData);
    }
    std::erase(weapons, nullptr);
    return weapons;
}

}  // namespace Veskar::Mirel::Game
