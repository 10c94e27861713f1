#include "game/common/toasts/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Widget.h"
#include "game/common/toasts/ToastData.h"
#include "game/common/toasts/ToastDisplays.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void RegisterToastsTypes(TypeRegistry& types) {
    types.Add<FullScreenWarningDisplay>().Needs({"AnimationFSM", "Fade"});
    types.Add<ObjectiveToastData>();
    types.Add<ObjectiveToastDisplay>().Needs({"AnimationFSM", "ToastText", "TrooperImage", "AdvantageBannerImage"});
    types.Add<SequenceToastData>();
    types.Add<SequenceToastDisplay>().Needs(
        {"AnimationFSM", "ToastText", "IconBackgroundImage", "IconImage", "BannerImage"});
    types.Add<ToastData>();
}

}  // namespace Veskar::Mirel::Game
