/*
 * Adds three asset types to the given registry: the order of popups, the features to unlock, and
 * the limits that the criteria use.
 */
#include "game/progress/unlocks/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/progress/unlocks/PriorityPopupOrderData.h"
#include "game/progress/unlocks/UnlockFeaturesData.h"
#include "game/progress/unlocks/UnlocksCriteriaData.h"

namespace Veskar::Mirel::Game {

void RegisterUnlocksTypes(TypeRegistry& types) {
    types.Add<PriorityPopupOrderData>();
    types.Add<UnlockFeaturesData>();
    types.Add<UI::Data::UnlocksCriteriaData>();
}

}  // namespace Veskar::Mirel::Game
