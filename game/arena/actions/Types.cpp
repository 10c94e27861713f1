/*
 * Registers the data, display, cover slot and container types of the squad actions, and sets how a
 * template path is read.
 */
#include "game/arena/actions/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/actions/ActionDisplays.h"
#include "game/arena/actions/CoverSlot.h"
#include "game/arena/actions/Progressable.h"
#include "game/arena/actions/Turret.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void Interactables::Data::ActionData::Describe(RulesOf<ActionData>& rules) {
    // The builder hands the path to Assets::Load as it stands, so it must have its final form once
    // it is read.
    rules.Member(&ActionData::PrefabPath).Form(AssetPath::Read);
}

void RegisterActionsTypes(TypeRegistry& types) {
    types.Add<ActionsContainerData>();
    types.Add<InteractableItem>();
    // DoUpdate uses the ring without a null check, so it is declared as needed; the indicator
    // below tests its references and declares none.
    types.Add<Interactables::ActionDisplay>().Needs({"ProgressRenderer"});
    types.Add<Interactables::ActionItemIndicator>();
    types.Add<QuarryData>();
    types.Add<Squads::CoverSlot>();
    types.Add<Squads::CoverSlotsContainerData>();
    types.Add<TurretData>();
    types.Add<TurretsContainerData>();
    types.Add<VinesFlameData>();
}

}  // namespace Veskar::Mirel::Game
