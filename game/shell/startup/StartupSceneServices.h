#pragma once

#include "engine/base/Ref.h"

namespace Veskar::GameManager {
class GameManagerService;
}
namespace Veskar::Game {
class DeferredGameManagerService;
class GameDLCService;
}  // namespace Veskar::Game
namespace Veskar::Game::Services::Ads {
struct IAdsService;
}
namespace Veskar::Game::Services::Analytics {
class AnalyticsService;
}
namespace Veskar::Mirel::Game::Shop {
class ShopService;
}
namespace Veskar::Mirel::Game::Squads {
struct SquadUpgradeGlobalData;
}
namespace Veskar::Mirel::Game::UI::Data {
class UnlockFeaturesData;
}

namespace Veskar::Mirel::Game {

struct ArenaProgressionData;
class ArenaProgressionService;
class GameAccountService;
struct GameTransitionData;
struct GearGlobalData;
class PlayerData;
class RateAppGameService;

/// What the start-up's scene hands to its states. All but the initialiser outlast the scene.
struct StartupSceneServices {
    Veskar::Game::GameDLCService& GameDlcService;
    GameManager::GameManagerService& GameManagerService;
    Ref<Veskar::Game::DeferredGameManagerService> DeferredGameManagerService;  // gone once it is complete
    Game::GameAccountService& GameAccountService;
    Veskar::Game::Services::Analytics::AnalyticsService& AnalyticsService;
    Game::RateAppGameService& RateAppGameService;
    Shop::ShopService& ShopService;
    Game::ArenaProgressionService& ArenaProgressionService;
    Game::GameTransitionData& GameTransitionData;
    const Game::ArenaProgressionData& ArenaProgressionData;
    const Game::GearGlobalData& GearGlobalData;
    const UI::Data::UnlockFeaturesData& UnlockFeaturesData;
    Game::PlayerData& PlayerData;
    Veskar::Game::Services::Ads::IAdsService& AdsService;
    const Squads::SquadUpgradeGlobalData& SquadUpgradeGlobalData;
};

}  // namespace Veskar::Mirel::Game
