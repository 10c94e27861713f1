#include "game/shell/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/Slider.h"
#include "game/arena/sceneservices/SettingsData.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/energy/EnergyData.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/playon/PlayOnData.h"
#include "game/economy/shop/ShopData.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/unlocks/PriorityPopupOrderData.h"
#include "game/progress/unlocks/UnlockFeaturesData.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/widgets/BannerResponse.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "game/shell/GameAppMono.h"
#include "game/shell/GameSceneMono.h"
#include "game/shell/MainSceneMono.h"
#include "game/shell/StartupSceneMono.h"
#include "game/shell/cloud/OrvaneRemoteData.h"
#include "game/shell/content/FSContentGateWait.h"
#include "game/shell/startup/FMLoadingScreen.h"
#include "game/shell/startup/ForceUpdatePopup.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioData.h"
#include "player/haptics/HapticService.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game {

void RegisterShellTypes(TypeRegistry& types) {
    types.Add<Veskar::Game::FMContentGateWaitPopup>();
    types.Add<FMForceUpdatePopup>();
    types.Add<FMLoadingScreen>().Needs({"TimerText", "Slider"});
    types.Add<Veskar::Game::GameAppMono>().Needs({"EnergyData", "GearGlobalData", "ShopData", "RateAppData",
                                                  "SettingsData", "HapticConfig", "PlayOnData",
                                                  "ArenaProgressionData"});
    types.Add<Veskar::Game::OrvaneRemoteData>();
    types.Add<GameSceneMono>().Needs({"GameTransitionData", "Player", "GameplaySequencer", "ViewBoundsController",
                                      "Camera", "IndicatorsParent", "InputHandler", "GlobalPoolBehaviourConfig",
                                      "DamageIndicatorData", "PriorityPopupOrderData", "HudAnimator"});
    types.Add<MainSceneMono>().Needs({"BackgroundMusic", "MainSceneCameraController", "GameTransitionData",
                                      "ArenaProgressionData", "PriorityPopupOrderData", "CollectionParticleHandler",
                                      "BannerResponseHandler", "SquadUpgradeGlobalData"});
    types.Add<StartupSceneMono>().Needs({"GameTransitionData", "ArenaProgressionData", "GearGlobalData",
                                         "UnlockFeaturesData", "PlayerData", "SquadUpgradeGlobalData"});
}

}  // namespace Veskar::Mirel::Game
