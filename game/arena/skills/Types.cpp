#include "game/arena/skills/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/arena/skills/SkillConditions.h"
#include "game/arena/skills/SkillData.h"
#include "game/arena/skills/SkillsConfigData.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game {

void RegisterSkillsTypes(TypeRegistry& types) {
    types.Add<SkillsConfigData>();
    types.Add<CurrencySpendSkillRefreshPaymentMethod>();

    types.Add<WeaponSkillData>().Needs({"WeaponData"});
    types.Add<ActiveSkillData>();
    types.Add<EvolutionSkillData>().Needs({"WeaponData"});
    types.Add<LootSkillData>().Needs({"LootCollectedData"});
    types.Add<PassiveSkillData>();
    types.Add<PrimarySkillData>();

    types.Add<PrimaryWeaponSkillCondition>();
    types.Add<UnlockedSkillCondition>();
}

}  // namespace Veskar::Mirel::Game
