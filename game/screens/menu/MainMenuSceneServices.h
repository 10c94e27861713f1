#pragma once

#include "engine/base/Ref.h"

namespace Veskar::Game::Services::Analytics {
class AnalyticsService;
}
namespace Veskar::Mirel::Services {
class SettingsService;
}
namespace Veskar::Mirel::Game::Energy {
class EnergyService;
}
namespace Veskar::Mirel::Game::Shop {
struct ICurrencySpendConfirmationRequester;
class ShopService;
}  // namespace Veskar::Mirel::Game::Shop
namespace Veskar::Mirel::Game::Squads::Upgrades {
class SquadUpgradeService;
}
namespace Veskar::Mirel::Game::Tutorial {
class TutorialService;
}
namespace Veskar::Mirel::Game::UI::Data {
struct PriorityPopupOrderData;
}

namespace Veskar::Mirel::Game {

struct ArenaProgressionData;
class GameAccountService;
struct GameTransitionData;
class GearService;
struct IBannerResponseHandler;
struct ICollectionParticleHandler;
struct IMenuNavigator;
class RateAppGameService;
class UnlockFeatureService;

/// What the main scene hands to its screens. All of it outlives them, and there is an active account.
struct MainMenuSceneServices {
    Game::GameAccountService& GameAccountService;
    Game::GearService& GearService;
    Mirel::Services::SettingsService& SettingsService;
    Game::GameTransitionData& GameTransitionData;
    Energy::EnergyService& EnergyService;
    Game::ArenaProgressionData& ArenaProgressionData;
    Shop::ShopService& ShopService;
    Ref<ICollectionParticleHandler> CollectionParticleHandler;
    Veskar::Game::Services::Analytics::AnalyticsService& AnalyticsService;
    Shop::ICurrencySpendConfirmationRequester& CurrencySpendConfirmationRequester;
    Ref<IBannerResponseHandler> BannerResponseHandler;
    Game::RateAppGameService& RateAppGameService;
    Game::UnlockFeatureService& UnlockFeatureService;
    Tutorial::TutorialService& TutorialService;
    const UI::Data::PriorityPopupOrderData& PriorityPopupOrderData;
    Squads::Upgrades::SquadUpgradeService& SquadUpgradeService;
    IMenuNavigator& Navigator;
};

}  // namespace Veskar::Mirel::Game
