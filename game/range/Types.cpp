/*
 * Adds the app, the data and the weapon range of the Range namespace to the type registry that the
 * caller passes in, and keeps no state of its own.
 */
#include "game/range/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/enemies/data/EnemyData.h"
#include "game/hero/Player.h"
#include "game/range/RangeData.h"
#include "game/range/WeaponRange.h"
#include "game/view/ViewBoundsController.h"
#include "game/weapons/data/WeaponData.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterRangeTypes(TypeRegistry& types) {
    types.Add<Range::RangeApp>();
    types.Add<Range::RangeData>();
    types.Add<Range::WeaponRange>();
}

}  // namespace Veskar::Mirel::Game
