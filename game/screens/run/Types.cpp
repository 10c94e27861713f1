#include "game/screens/run/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "game/screens/run/EndToast.h"
#include "game/screens/run/TransitionScreen.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {

void RegisterRunScreensTypes(TypeRegistry& types) {
    types.Add<FMEndToast>().Needs({"InfoText"});
    types.Add<FMTransitionScreen>();
}

}  // namespace Veskar::Mirel::Game
