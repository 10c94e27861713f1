#include "game/actions/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/actions/ActionDisplays.h"
#include "game/actions/CoverSlot.h"
#include "game/actions/Progressable.h"
#include "game/actions/Turret.h"
#include "game/drops/DropData.h"
#include "game/weapons/data/WeaponData.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void RegisterActionsTypes(TypeRegistry& types) {
    types.Add<ActionsContainerData>();
    types.Add<InteractableItem>();
    types.Add<Interactables::ActionDisplay>();
    types.Add<Interactables::ActionItemIndicator>();
    types.Add<QuarryData>();
    types.Add<Squads::CoverSlot>();
    types.Add<Squads::CoverSlotsContainerData>();
    types.Add<TrooperData>();
    types.Add<TurretData>();
    types.Add<TurretsContainerData>();
    types.Add<VinesFlameData>();
}

}  // namespace Veskar::Mirel::Game
