#include "game/shell/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/GameplaySequencer.h"
#include "game/arena/PoolingConfig.h"
#include "game/feedback/DamageIndicatorData.h"
#include "game/hero/Player.h"
#include "game/shell/GameAppMono.h"
#include "game/shell/GameSceneMono.h"
#include "game/shell/StartupSceneMono.h"
#include "game/shell/TransitionScreen.h"
#include "game/utils/SettingsData.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioData.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game {

void RegisterShellTypes(TypeRegistry& types) {
    types.Add<FMTransitionScreen>();
    types.Add<Veskar::Game::GameAppMono>();
    types.Add<GameSceneMono>();
    types.Add<GameTransitionData>();
    types.Add<StartupSceneMono>();
}

}  // namespace Veskar::Mirel::Game
