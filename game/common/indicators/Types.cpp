#include "game/common/indicators/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/common/indicators/IndicatorDisplay.h"

namespace Veskar::Mirel::Game {

void RegisterIndicatorsTypes(TypeRegistry& types) {
    types.Add<Indicator::ArenaIndicatorDisplay>().Needs({"Ring", "Beak", "TextRectTransform", "DistanceText"});
    types.Add<Indicator::IndicatorDisplay>().Needs({"RectTransform", "IndicatorIcon"});
    types.Add<Indicator::ObjectiveIndicatorDisplay>().Needs({"TimeProgressFillImage"});
}

}  // namespace Veskar::Mirel::Game
