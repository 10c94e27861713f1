/*
 * Tells the reflection system about the drop types: which members hold asset paths, and which
 * classes the registry knows. The `Describe` methods give the rules for single members, and
 * `RegisterDropsTypes` adds the classes.
 */
#include "game/combat/drops/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/drops/CurrencyCollectData.h"
#include "game/combat/drops/DropRevealAnimationController.h"
#include "game/combat/drops/StaticDrop.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void Drops::Data::DropData::Describe(RulesOf<DropData>& rules) {
    // The member is read in the form of an asset path and not as plain text.
    rules.Member(&DropData::PrefabPath).Form(AssetPath::Read);
}

void Drops::Data::BreakableDropData::Describe(RulesOf<BreakableDropData>& rules) {
    // Only the effect path needs a rule here, as `PrefabPath` has its own in the `Describe` of
    // `DropData`.
    rules.Member(&BreakableDropData::DestroyVfxPath).Form(AssetPath::Read);
}

void Drops::Data::SquadDropData::Describe(RulesOf<SquadDropData>& rules) {
    rules.Member(&SquadDropData::SquadSpawnVfxPath).Form(AssetPath::Read);
}

// Components, the container asset and the data classes all go into the same registry, with one
// call for each type. A new class that has to be found through it needs its own line here.
void RegisterDropsTypes(TypeRegistry& types) {
    types.Add<CollectableController>();
    types.Add<CollectablesContainerData>();
    types.Add<DroppableController>();
    types.Add<DropRevealAnimationController>();
    types.Add<Experience>();

    types.Add<Drops::Data::BreakableDropData>();
    types.Add<Drops::Data::CurrencyCollectData>();
    types.Add<Drops::Data::HealthCollectData>();
    types.Add<Drops::Data::KillAllCollectData>();
    types.Add<Drops::Data::MagnetCollectData>();
    types.Add<Drops::Data::RandomCurrencyCollectData>();
    types.Add<Drops::Data::RandomGearPieceCollectData>();
    types.Add<Drops::Data::SkillLotteryData>();
    types.Add<Drops::Data::SquadDropData>();
    types.Add<Enemies::ExperienceDrop>();
}

}  // namespace Veskar::Mirel::Game
