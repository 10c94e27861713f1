#include "game/shell/MainSceneMono.h"

#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/tutorial/TutorialService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/gear/FSGearScreen.h"
#include "game/screens/gear/FSMergeScreen.h"
#include "game/screens/menu/FSMainMenu.h"
#include "game/screens/menu/MainSceneCameraController.h"
#include "game/screens/popups/CurrencySpendConfirmationService.h"
#include "game/screens/popups/RewardPresenter.h"
#include "game/screens/run/StartRun.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/screens/shop/ShopScreen.h"
#include "game/screens/squad/SquadUpgradeScreen.h"
#include "game/screens/widgets/BannerResponse.h"
#include "game/screens/widgets/CollectionParticleHandler.h"
#include "game/shell/StartupSettings.h"
#include "player/audio/AudioData.h"
#include "player/audio/AudioService.h"

namespace Veskar::Mirel::Game {

using Veskar::Game::Services::Analytics::AnalyticsService;

void MainSceneMono::Kickstart() {
    SceneMono::Kickstart();
    // As the program's first scene, it has no account yet.
    GameAccount* account = AppService<GameAccountService>()->ActiveAccount().get();
    if (!account) return Scenes::Load(StartupSceneName);

    Stats::StatModifierSystem::GetInstance().ClearAllStatModifiers();
    AppService<GearService>()->LoadExistingGear();
    _services.emplace(GatherServices());
    _services->AnalyticsService.TrySendSessionAccountEvent(account->PersistentTelemetry);

    try {
        if (ArenaData* arena = ArenaWithoutMenu(*account)) return GoStraightInto(*arena, *account);
    } catch (const FileNotFoundError&) {
        Log::Exception();
        _gameTransitionData->WasRefused = true;
    }
    OpenMenu(*account);
}

void MainSceneMono::OnDestroyed() {
    _backgroundMusic->FadeOutSfx();
    SceneMono::OnDestroyed();
}

std::shared_ptr<Framework::Flow::IFlowState> MainSceneMono::CreateScreen(MenuScreen screen) {
    switch (screen) {
        case MenuScreen::Arena: return std::make_shared<FSMainMenu>(*_services, *_mainSceneCameraController);
        case MenuScreen::Shop: return std::make_shared<FSShopScreen>(*_services, *_mainSceneCameraController);
        case MenuScreen::Gear: return std::make_shared<FSGearScreen>(*_services, *_mainSceneCameraController);
        case MenuScreen::Merge: return std::make_shared<FSMergeScreen>(*_services, *_mainSceneCameraController);
        case MenuScreen::Squad:
            return std::make_shared<Squads::FSSquadUpgradeScreen>(*_services, *_mainSceneCameraController);
    }
    return nullptr;
}

MainMenuSceneServices MainSceneMono::GatherServices() {
    return {.GameAccountService = *AppService<GameAccountService>(),
            .GearService = *AppService<GearService>(),
            .SettingsService = *AppService<SettingsService>(),
            .GameTransitionData = *_gameTransitionData,
            .EnergyService = *AppService<Energy::EnergyService>(),
            .ArenaProgressionData = *_arenaProgressionData,
            .ShopService = *AppService<Shop::ShopService>(),
            .CollectionParticleHandler = _collectionParticleHandler,
            .AnalyticsService = *AppService<AnalyticsService>(),
            .CurrencySpendConfirmationRequester = *AppService<Shop::CurrencySpendConfirmationService>(),
            .BannerResponseHandler = _bannerResponseHandler,
            .RateAppGameService = *AppService<RateAppGameService>(),
            .UnlockFeatureService = *AppService<UnlockFeatureService>(),
            .TutorialService = *AppService<TutorialService>(),
            .PriorityPopupOrderData = *_priorityPopupOrderData,
            .SquadUpgradeService = GetSquadUpgradeService(),
            .Navigator = *this};
}

SquadUpgradeService& MainSceneMono::GetSquadUpgradeService() const {
    if (auto* squad = AppService<SquadUpgradeService>()) {
        squad->LoadExistingUpgrades(/*applyUpgrades=*/true);
        return *squad;
    }
    AnalyticsService& analytics = *AppService<AnalyticsService>();
    const auto squad =
        std::make_shared<SquadUpgradeService>(*_squadUpgradeGlobalData, *AppService<GameAccountService>(),
                                              Stats::StatModifierSystem::GetInstance(), analytics);
    Framework::Flow::Mono::AppMono::Instance()->ServiceManager().AddService(squad);
    analytics.SetSquadUpgradeService(squad);
    return *squad;
}

void MainSceneMono::OpenMenu(GameAccount& account) {
    _collectionParticleHandler->SetGearIconProvider(_services->GearService);
    _services->ShopService.SetRewardPresenter(std::make_shared<RewardPresenter>());
    _services->ShopService.RegisterCurrencyParticleHandler(_services->CollectionParticleHandler);

    AppService<Framework::Audio::AudioService>()->FadeOutGroup("Music");  // that of a run which was given up
    _backgroundMusic->StopSfx();
    _backgroundMusic->PlaySfx();

    account.ArenaAccountProgression.SetCurrentlySelectedArenaToLastPlayed();
    Stack().FlowStackTopStateChangedEvent.Subscribe(this, &MainSceneMono::ReopenMenuIfEmpty);
    Stack().Push(CreateScreen(MenuScreen::Arena));
}

void MainSceneMono::ReopenMenuIfEmpty(const Framework::Flow::IFlowState* top) {
    const bool wasEmpty = std::exchange(_isEmpty, !top);
    if (top || wasEmpty) return;  // a menu that fails as well is not tried for ever

    _mainSceneCameraController->SetArenaView();
    Stack().Push(CreateScreen(MenuScreen::Arena));
}

ArenaData* MainSceneMono::ArenaWithoutMenu(const GameAccount& account) const {
    if (_gameTransitionData->WasRefused) return nullptr;  // it would be refused again
    const StartupSettings& settings = Global<StartupSettings>();
    if (!settings.ArenaPath.empty()) return &Assets::Require<ArenaData>(settings.ArenaPath);
    if (!settings.SkipsMenu) return nullptr;
    return &_arenaProgressionData->FurthestUnlockedArena(account.ArenaAccountProgression.GetMaxUnlockedArena());
}

void MainSceneMono::GoStraightInto(ArenaData& arena, GameAccount& account) {
    _services->UnlockFeatureService.CheckAll();
    StartRun(arena, {.Account = account,
                     .Arenas = *_arenaProgressionData,
                     .Squad = _services->SquadUpgradeService,
                     .Analytics = _services->AnalyticsService,
                     .TransitionData = *_gameTransitionData});
    Stack().Push(std::make_shared<FSTransitionScreen>(GameSceneName, *_gameTransitionData));
}

}  // namespace Veskar::Mirel::Game
