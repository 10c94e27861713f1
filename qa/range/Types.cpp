/*
 * Registers the range's application object, data and scene component with the type registry it is
 * given.
 */
#include "qa/range/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/common/view/ViewBoundsController.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/InputVariable.h"
#include "qa/range/RangeData.h"
#include "qa/range/WeaponRange.h"

namespace Veskar::Mirel::Game {

void RegisterRangeTypes(TypeRegistry& types) {
    types.Add<Range::RangeApp>();
    types.Add<Range::RangeData>();
    // These eight names match the members that WeaponRange lists in ORVANE_MEMBERS, without the
    // underscore and capitalised.
    types.Add<Range::WeaponRange>().Needs(
        {"Data", "Player", "Camera", "ViewBounds", "Joystick", "Input", "Title", "Shows"});
}

}  // namespace Veskar::Mirel::Game
