#include "game/common/indicators/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/common/indicators/IndicatorDisplay.h"

namespace Veskar::Mirel::Game {

void RegisterIndicatorsTypes(TypeRegistry& types) {
    types.Add<Indicator::ArenaIndicatorDisplay>();
    types.Add<Indicator::IndicatorDisplay>();
    types.Add<Indicator::ObjectiveIndicatorDisplay>();
}

}  // namespace Veskar::Mirel::Game
