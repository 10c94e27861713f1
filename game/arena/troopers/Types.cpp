/*
 * Tells the reflection system about the trooper and upgrade records. `RegisterTroopersTypes` adds
 * the concrete classes, while the two `Describe` functions attach rules to single members.
 */
#include "game/arena/troopers/Types.h"

#include <climits>

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/arena/troopers/AbilityData.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/effects/Vfx.h"
#include "game/common/toasts/ToastData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void TrooperData::Describe(RulesOf<TrooperData>& rules) {
    // The path is authored text, so it goes through `AssetPath::Read` rather than being taken as a
    // plain string.
    rules.Member(&TrooperData::PrefabPath).Form(AssetPath::Read);
}

void Squads::SquadUpgradeLevel::Describe(RulesOf<SquadUpgradeLevel>& rules) {
    // Zero is within the range, so a level may cost no tokens, and likewise no currency below.
    rules.Member(&SquadUpgradeLevel::RequiredSquadTokens).Range(0, INT_MAX);
    rules.Member(&SquadUpgradeLevel::UpgradeCurrencyCost).Range(0, INT_MAX);
}

void RegisterTroopersTypes(TypeRegistry& types) {
    // `TrooperData::Abilities` holds its jobs by the base `IAbilityData`, so the concrete classes
    // are added here one by one; a new job joins them.
    types.Add<TrooperData>();
    types.Add<Squads::ActionAbilityData>();
    types.Add<Squads::CollectorAbilityData>();
    types.Add<Squads::CoverAbilityData>();
    types.Add<Squads::TurretAbilityData>();

    types.Add<Squads::SquadUpgradeGlobalData>();
    types.Add<Squads::SquadMemberUpgradeData>();
    types.Add<Squads::PlayerDataUpgradeableTarget>();
    types.Add<Squads::TrooperDataUpgradeableTarget>();

    // Unlock and upgrade conditions are held by interface too, which is why even the empty
    // `NoCondition` is added.
    types.Add<Squads::NoCondition>();
    types.Add<Squads::RequiredArenaIndexCondition>();
    types.Add<Squads::SquadMemberLevelCondition>();

    types.Add<Squads::AbilityUpgradeProvider>();
    types.Add<Squads::DefaultAbilityProvider>();
    types.Add<Squads::StatUpgradeProvider>();
    types.Add<Squads::WeaponUpgradeProvider>();
}

}  // namespace Veskar::Mirel::Game
