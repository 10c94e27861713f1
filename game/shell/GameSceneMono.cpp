#include "game/shell/GameSceneMono.h"

#include <optional>

#include "engine/assets/Require.h"
#include "engine/render/Camera.h"
#include "engine/scene/Copy.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Rectangle.h"
#include "framework/flow/FlowStack.h"
#include "game/arena/actions/SquadActionsBuilder.h"
#include "game/arena/actions/SquadActionsService.h"
#include "game/arena/cutscenes/CeremonySignals.h"
#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/ground/ChunkControllerBuilder.h"
#include "game/arena/objectives/ObjectiveBuilder.h"
#include "game/arena/sceneservices/CameraService.h"
#include "game/arena/sceneservices/LightService.h"
#include "game/arena/sceneservices/MaterialMapper.h"
#include "game/arena/sceneservices/ResourcesService.h"
#include "game/arena/skills/SkillsConfigData.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/Unit.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/pooling/PoolingService.h"
#include "game/economy/events/GameEvents.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/telemetry/DamageTrackingController.h"
#include "game/progress/telemetry/UserProperties.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/run/FSGame.h"
#include "game/shell/GameAppMono.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioData.h"
#include "player/joystick/InputHandler.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using Analytics::ArenaTelemetry;
using Mirel::Services::PoolingService;
using Services::TimeScaleService;

constexpr const char* k_HudEnterState = "Enter";

Veskar::Game::GameAppMono& App() {
    return *As<Veskar::Game::GameAppMono>(Framework::Flow::Mono::AppMono::Instance());
}

template <class T>
void RemoveAppService() {
    if (const T* service = AppService<T>()) App().ServiceManager().RemoveService(service);
}

/// In place of the one that an earlier run has left in the application's registry.
template <class T, class... Args>
T& ReplaceAppService(Args&&... arguments) {
    RemoveAppService<T>();
    return App().ServiceManager().AddNewService<T>(std::forward<Args>(arguments)...);
}

}  // namespace

/// What is made for one run. The plain pointers lead into the two registries.
struct GameSceneMono::RunServices {
    std::shared_ptr<ArenaTelemetry> Telemetry;
    std::optional<LightService> Light;
    ToastTrigger Toasts;
    Indicator::IndicatorService* Indicators = nullptr;
    std::shared_ptr<PoolingService> Pooling = std::make_shared<PoolingService>();
    SquadService* Squad = nullptr;
    std::optional<GameSceneServices> ForScreens;
    std::optional<CombatServices> Combat;
    std::optional<SquadActionsService> Actions;
    Ref<ChunkSystem::ChunkController> Chunks;
};

GameSceneMono::GameSceneMono() = default;
GameSceneMono::~GameSceneMono() = default;

void GameSceneMono::Kickstart() {
    SceneMono::Kickstart();
    // As the program's first scene, it has no run yet.
    if (!AppService<Analytics::AnalyticsService>()->ArenaTelemetry) return Scenes::Load(StartupSceneName);

    SetServices();
    StartRoutine(Run());
}

void GameSceneMono::OnDestroyed() {
    if (_run && _run->Light) _run->Light->Dispose();
    RemoveAppService<CameraService>();
    RemoveAppService<SquadService>();
    SceneMono::OnDestroyed();
}

bool GameSceneMono::IsFtueArena() const {
    const GameAccount& account = *AppService<GameAccountService>()->ActiveAccount();
    const auto& arenas = Assets::Require<ArenaProgressionData>(ArenaProgressionData::ResourcePath);
    return arenas.IsFtueArena(Arena(), account.ArenaAccountProgression.GetMaxUnlockedArena());
}

const GameSceneServices& GameSceneMono::ScreenServices() const {
    return *_run->ForScreens;
}

void GameSceneMono::SetServices() {
    const IArenaTypeData& arenaType = *Arena().ArenaType;
    Transform& hero = _player->GetTransform();
    TimeScaleService& timeScale = *AppService<TimeScaleService>();
    GameAccountService& accounts = *AppService<GameAccountService>();
    GearService& gear = *AppService<GearService>();
    auto& analytics = *AppService<Analytics::AnalyticsService>();
    _run = std::make_unique<RunServices>();

    _run->Telemetry = analytics.ArenaTelemetry;
    _player->GetObject().AddComponent<Analytics::DamageTrackingController>();
    _gameplaySequencer->SetEnabled(false);
    SetLighting();
    ReplaceAppService<ResourcesService>().ClearContainers();
    _player->Setup();
    timeScale.Bind(_inputHandler.Get());

    _run->Indicators = &ServiceManager().AddNewService<Indicator::IndicatorService>(*_indicatorsParent, *_camera, hero);
    ReplaceAppService<CameraService>(hero, _camera, arenaType.AxisLock, arenaType.FovData.get()).Initialise();
    App().Audio()->Stop(_backgroundMusic, 0);
    ServiceManager().AddService(_run->Pooling);
    _run->Squad = &ReplaceAppService<SquadService>(SquadSetting{.Hero = hero,
                                                                .Pooling = *_run->Pooling,
                                                                .ViewBounds = *_viewBoundsController,
                                                                .Upgrades = _gameTransitionData->SquadMemberUpgrades,
                                                                .Indicators = _run->Indicators,
                                                                .Audio = App().Audio().get(),
                                                                .Toasts = _run->Toasts,
                                                                .Telemetry = _run->Telemetry.get()});
    _run->Squad->SetTroopersCapacity(ToInt(_gameTransitionData->MaxSquadSize.GetValue()));
    analytics.SetUserPropertySource(Analytics::UserPropertyGroup::Squad, *_run->Squad,
                                    [&squad = *_run->Squad](auto& properties) { properties.UpdateSquadInfo(squad); });
    _run->ForScreens.emplace(GameSceneServices{
        .GameAccountService = accounts,
        .ArenaRewardsService =
            ReplaceAppService<ArenaRewardsService>(accounts.Inventory(), &gear, _player->GetPlayerData().GoldMultiplier,
                                                   &analytics, _run->Squad, _gameTransitionData->TokenRewardSeconds),
        .GearService = gear,
        .UnlockFeatureService = *AppService<UnlockFeatureService>(),
        .RateAppGameService = *AppService<RateAppGameService>(),
        .TimeScaleService = timeScale,
        .GameTransitionData = *_gameTransitionData,
        .RunRecord = ServiceManager().AddNewService<RunRecord>(),
        .ToastTrigger = _run->Toasts,
        .SquadService = *_run->Squad,
        .PlayOnService = *AppService<PlayOn::PlayOnService>(),
        .ApplicationPauseService = *AppService<ApplicationPauseService>(),
        .SettingsService = *AppService<SettingsService>(),
        .AnalyticsService = analytics,
        .ArenaTelemetry = *_run->Telemetry,
        .FPSMonitorService = ReplaceAppService<Analytics::FPSMonitorService>(timeScale),
    });

    ConfigurePoolingService();
    SetViewBoundsController();
    _run->Pooling->Initialise();

    const auto* dropSequence = Arena().DropSequence;
    _run->Actions.emplace(dropSequence ? &dropSequence->Actions : nullptr, *_run->Pooling);
    SetInitialTelemetry();
}

void GameSceneMono::SetInitialTelemetry() {
    ArenaTelemetry& telemetry = *_run->Telemetry;
    PlayerData& hero = _player->GetPlayerData();
    telemetry.PrimaryWeapon = hero.GetEquippedPrimaryWeapon()->Asset::Name();
    telemetry.PlayerAttackStat = ToInt(hero.BaseDamage.GetValue());
    telemetry.PlayerHealthStat = ToInt(hero.MaxHealth.GetValue());
    telemetry.LogAvailableObjectives(Arena().Objectives);
    telemetry.SetFPSMonitor(_run->ForScreens->FPSMonitorService);

    _gameplaySequencer->OnArenaSequenceSpawned.Subscribe(this, &GameSceneMono::ArenaSequenceSpawned);
    _run->ForScreens->ArenaRewardsService.OnArenaTotalCurrencyUpdated.Subscribe(
        this, [&telemetry](CurrencyType type, int total) {
            if (type == CurrencyType::Gold) telemetry.GoldGathered = total;
        });
}

void GameSceneMono::ArenaSequenceSpawned(int index, float timerValue,
                                         const GameplaySequencing::GameplaySequenceItem* currentItem,
                                         const GameplaySequencing::GameplaySequenceItem& nextItem) {
    const auto& item = currentItem ? *currentItem : nextItem;
    _run->Telemetry->AddWaveTelemetry(index, timerValue, _run->Combat->EnemiesContainer().Count(), item.Timestamp,
                                      item.Duration);
    if (!IsFtueArena()) return;

    _run->ForScreens->AnalyticsService.SendEvent(
        Analytics::FTUEEvent({.StepNumber = index,
                              .StepName = Format("ArenaTimestamp_{0}", nextItem.Timestamp),
                              .TimeTaken = nextItem.Timestamp - item.Timestamp}));
}

void GameSceneMono::SetLighting() {
    MaterialMapperService& materials = *AppService<MaterialMapperService>();
    materials.Reset();
    if (!Arena().Lighting) return;

    LightService& light = _run->Light.emplace(*Arena().Lighting);
    light.Initialise();
    materials.SetMaterialOverrides(light.GetMaterialPropertyOverrides());
}

void GameSceneMono::ConfigurePoolingService() {
    TimeScaleService& timeScale = _run->ForScreens->TimeScaleService;
    CombatServices& combat = _run->Combat.emplace(CombatSetting{.Pooling = _run->Pooling,
                                                                .ViewBounds = *_viewBoundsController,
                                                                .Audio = App().Audio(),
                                                                .Player = _player,
                                                                .TimeScale = &timeScale,
                                                                .Indicators = _run->Indicators,
                                                                .Rewards = &_run->ForScreens->ArenaRewardsService,
                                                                .GearRewards = &_run->ForScreens->ArenaRewardsService,
                                                                .Squad = _run->Squad,
                                                                .EnemyTelemetry = _run->Telemetry.get(),
                                                                .PickupTelemetry = _run->Telemetry.get()});
    const ObjectiveBuilder objectives({.Units = *AppService<ResourcesService>()->GetContainer<UnitsContainerData>(),
                                       .Targets = combat.Targets(),
                                       .ViewBounds = *_viewBoundsController,
                                       .EnemySpawner = combat.GetEnemySpawner(),
                                       .Audio = App().Audio().get()});
    const SquadActionsBuilder actions({*_viewBoundsController, combat.GetDropSpawner(), _run->Indicators, _run->Squad});

    combat.Items()->For<ObjectiveData>([objectives](ObjectiveData& data) { return objectives.Build(data); });
    combat.Items()->For<ActionData>([actions](ActionData& data) { return actions.Build(data); });
    _run->Pooling->Set(std::make_shared<PoolingConfig>(Arena(), *_globalPoolBehaviourConfig, *_damageIndicatorData,
                                                       SkillsConfigData::Of(_player->GetPlayerData()).GetWeapons(),
                                                       _gameTransitionData->SquadMemberUpgrades),
                       combat.Items(), timeScale);
}

void GameSceneMono::SetViewBoundsController() {
    const IArenaTypeData* arenaType = Arena().ArenaType.get();
    _viewBoundsController->Initialise(arenaType->EnemyPersistenceOffset);
    if (const auto* vertical = As<const VerticalArenaTypeData>(arenaType))
        _viewBoundsController->SetCorridorBounds(vertical->EnvironmentalBounceBounds);
    if (const auto* confined = As<const ConfinedArenaTypeData>(arenaType))
        _viewBoundsController->SetEnvironmentBounds(confined->EnvironmentBounds, confined->EnvironmentEdgeOffset);
}

Routine GameSceneMono::Run() {
    co_yield Wait::Until([this] { return _run->Pooling->IsReady(); });
    // Not earlier: the ground takes its turrets and quarries from the pools.
    _run->Chunks = ChunkControllerBuilder(_player->GetTransform(), &*_run->Actions)
                       .Build(Arena().ArenaType->ChunkControllerData());
    if (const auto& cover = _gameTransitionData->TransitionView) cover->DestroyView();
    App().Audio()->Play(_backgroundMusic);

    if (Arena().HasEntrySequence && Arena().EntrySequence) {
        co_yield PlayEntrySequence();
    } else {
        _player->Initialise(*_viewBoundsController);
        _hudAnimator->GoToState(k_HudEnterState);
    }
    SetupGame();
}

Routine GameSceneMono::PlayEntrySequence() {
    CeremonyCutsceneMono& ceremony = Instantiate(*Arena().EntrySequence);
    const SceneObject& stage = ceremony.GetObject();
    stage.GetComponentInChildren<PlayerSignal>()->Initialise(*_player, *_viewBoundsController);
    stage.GetComponentInChildren<AnimationFSMMonoSignal>()->Initialise(_hudAnimator.Get());
    return ceremony.DoCutsceneCoroutine();
}

void GameSceneMono::SetupGame() {
    const std::shared_ptr<FSGame> game = IsFtueArena()
                                             ? std::make_shared<FSFtueGame>(*_run->ForScreens, *_inputHandler, *_player)
                                             : std::make_shared<FSGame>(*_run->ForScreens, *_inputHandler, *_player);
    _player->GetActorWeaponsController().SetPrimaryWeapon(*_player->GetPlayerData().GetEquippedPrimaryWeapon());

    _gameplaySequencer->Initialise({.Arena = &Arena(),
                                    .StartingWaveIndex = _gameTransitionData->StartingWaveIndex,
                                    .Pooling = _run->Pooling.get(),
                                    .Spawner = &_run->Combat->GetEnemySpawner(),
                                    .Enemies = &_run->Combat->EnemiesContainer(),
                                    .Toasts = &_run->Toasts,
                                    .Indicators = _run->Indicators,
                                    .ToastParent = game.get(),
                                    .Chunks = _run->Chunks.Get(),
                                    .Actions = &*_run->Actions,
                                    .Squad = _run->Squad,
                                    .Telemetry = _run->Telemetry.get()});
    _gameplaySequencer->SetEnabled(true);
    _player->Kickstart();
    Stack().Push(game);

    // The clock of a lost run stands still, or the win time could come for a dead hero.
    RunRecord::OnRunEnded().Subscribe(this, [this](const RunRecord& run) {
        if (run.Outcome() == RunOutcome::Lost) _gameplaySequencer->SetEnabled(false);
    });
}

}  // namespace Veskar::Mirel::Game
