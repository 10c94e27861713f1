#include "game/toasts/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/toasts/ToastData.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {

void RegisterToastsTypes(TypeRegistry& types) {
    types.Add<ObjectiveToastData>();
    types.Add<SequenceToastData>();
    types.Add<ToastData>();
}

}  // namespace Veskar::Mirel::Game
