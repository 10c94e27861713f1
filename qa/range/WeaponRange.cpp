/*
 * Runs an endless fight around one hero, with a crowd, passing flights, crates and a programme of
 * weapons. OnStart readies camera, view bounds and stat modifiers, then builds a Fight, which owns
 * the services and spawners, and only then starts the hero and fills the crowd. Physics steps
 * bring the spawn bounds up to date before anything is culled or placed by them. Frames advance
 * the programme, heal the hero and let the Stroller steer, and late frames fit the camera to him.
 * Without a Fight, steps and frames do nothing.
 */
#include "qa/range/WeaponRange.h"

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "game/arena/ground/ChunkControllerBuilder.h"
#include "game/combat/enemies/CullingController.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/common/view/ViewBoundsController.h"
#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioService.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/InputVariable.h"
#include "qa/range/RangeData.h"
#include "qa/range/Stroller.h"

namespace Veskar::Mirel::Game::Range {
namespace {

using Mirel::Services::PoolingService;
using Mirel::Services::Config::LimitReachedRule;

constexpr const char* k_music = "ArenaMusic";
constexpr float k_roomAtStart = 6;     // metres around the hero
constexpr float k_crateDistance = 22;  // out of sight, whichever way he walks
// Only a starting size; the three counts below are planned together with a rule for a reached
// limit.
constexpr std::uint32_t k_shotsOfAKind = 50;
constexpr std::uint32_t k_mostNumbers = 40;
constexpr std::uint32_t k_mostDropsOfAKind = 300;
constexpr std::uint32_t k_mostCrates = 30;

// Plans the pools for all that the fight's data names, and skips entries that are null.
std::shared_ptr<PoolPlan> PlanPools(const RangeData& data, const PlayerData& hero) {
    const auto atMost = [](std::uint32_t count) {
        return PoolPlan::PoolBehaviour{.StartSize = count, .LimitReachedRule = LimitReachedRule::Steal};
    };
    const auto plan = std::make_shared<PoolPlan>();
    // Set before the drills are read, because each of their weapons is added with this same
    // behaviour.
    plan->ForShots = {.StartSize = k_shotsOfAKind};
    // Serves crowd shares and the flight alike, as both have Enemy, Count and Drops. A share
    // without an enemy still has its drops planned.
    const auto addEnemy = [&](const auto& share) {
        if (share.Enemy) plan->AddEnemy(*share.Enemy, {.StartSize = static_cast<std::uint32_t>(share.Count)});
        for (const StaticDrop& entry : share.Drops)
            if (entry.Drop) plan->AddDrop(*entry.Drop, atMost(k_mostDropsOfAKind));
    };

    for (const CrowdShare& share : data.Crowd) addEnemy(share);
    addEnemy(data.Flight);
    for (const DrillData& drill : data.Drills)
        for (WeaponData* weapon : drill.Weapons)
            if (weapon) plan->AddShot(*weapon, plan->ForShots);
    if (hero.ReviveWeapon) plan->AddShot(*hero.ReviveWeapon);
    if (data.Crate) plan->AddDrop(*data.Crate, atMost(k_mostCrates));
    plan->AddNumbers(*Assets::Load<DamageIndicatorData>(DamageIndicatorData::ResourcePath), atMost(k_mostNumbers));
    return plan;
}

/// True once in each `interval`.
bool CountDown(float& secondsLeft, float interval) {
    secondsLeft -= Clock::StepLength;
    if (secondsLeft > 0) return false;
    // Adding the interval instead of setting it keeps the overshoot, so the rhythm does not drift:
    // with 0.01 left, a step of 0.02 and an interval of 5, the next count starts at 4.99.
    secondsLeft += interval;
    return true;
}

}  // namespace

void RangeApp::Create() {
    AppMono::Create();
    // Kept in a member as well as handed to the service manager, since a Fight fetches it through
    // Audio().
    _audio =
        std::make_shared<Framework::Audio::AudioService>(std::make_shared<Framework::Audio::ResourcesAudioProvider>(),
                                                         std::make_shared<Framework::Audio::AudioModel>(), true);
    ServiceManager().AddService(_audio);
    _audio->Play(k_music);
}

// Holds what one fight needs. Members are built in the order of their declaration, and that order
// matters: TimeScale and Pools come before Combat, which takes both; Band before Stragglers, whose
// bounds provider is made from it; Combat and Stragglers before Horde. They are destroyed in
// reverse.
struct WeaponRange::Fight {
    // `app` may be null, and the combat then gets no audio.
    Fight(WeaponRange& range, const RangeApp* app)
        : Combat({.Pooling = Pools,
                  .ViewBounds = *range._viewBounds,
                  .Audio = app ? app->Audio() : nullptr,
                  .Player = range._player,
                  .TimeScale = &TimeScale}),
          Band(range._player->GetTransform(), range._camera, range._data->InnerSpawnOffset,
               range._data->OuterSpawnOffset),
          Stragglers(*range._viewBounds, range._input, std::make_unique<TransformSpawnBoundsProvider>(Band)),
          Flights(*range._viewBounds),
          Horde(range._data->Crowd, Combat.GetEnemySpawner(), Stragglers),
          Programme(range._data->Drills, range._player->GetActorWeaponsController()),
          Stroll(*range._joystick, *range._input, range._data->StrollTurnRate) {
        // Combat was built with a pooling service that had no plan yet. The plan can only be set
        // now, because Set also takes the items that Combat provides.
        Pools->Set(PlanPools(*range._data, range._player->GetPlayerData()), Combat.Items(), TimeScale);
        Pools->CreateAllPools();
    }

    Services::TimeScaleService TimeScale;
    std::shared_ptr<PoolingService> Pools = std::make_shared<PoolingService>();
    CombatServices Combat;
    TransformSpawnBoundsProvider Band;
    Enemies::TranslateCullingController Stragglers;
    Enemies::CullingController Flights;
    Crowd Horde;
    Drills Programme;
    Stroller Stroll;
    // Both countdowns start at 0, so the first physics step already launches a flight and puts
    // down a crate.
    float UntilFlight = 0;
    float UntilCrate = 0;
};

// Defined here, where Fight is complete, because the unique_ptr must be able to delete it.
WeaponRange::WeaponRange() = default;
WeaponRange::~WeaponRange() = default;

void WeaponRange::OnStart() {
    // The distance set up in the scene is taken once, before FitCamera first uses it.
    _cameraOffset = _camera->GetTransform().Position() - _player->GetTransform().Position();
    FitCamera();
    _viewBounds->Initialise(_data->PersistenceOffset);
    _input->SetValue({});  // has the view's boxes worked out, which the pools and the first step need

    if (_data->Ground) ChunkControllerBuilder(_player->GetTransform(), nullptr).Build(_data->Ground);
    // The stat system is a singleton, so what is added here has to be taken back in OnDestroyed.
    Stats::StatModifierSystem::GetInstance().ModifyStat(_data->Modifiers);
    _fight = std::make_unique<Fight>(*this, As<RangeApp>(RangeApp::Instance()));
    StartHero();
    // Fill calls PlaceAtStart at once, before any physics step has updated the bounds.
    _fight->Band.OnUpdate(0);
    _fight->Horde.Fill([this] { return PlaceAtStart(); });
}

void WeaponRange::OnPhysicsStep() {
    if (!_fight) return;
    _fight->Band.OnUpdate(Clock::StepLength);
    _fight->Stragglers.OnUpdate(Clock::StepLength);
    _fight->Flights.OnUpdate(Clock::StepLength);
    _fight->Horde.Replenish(Clock::StepLength, [this] { return PlaceOutOfSight(); });
    if (CountDown(_fight->UntilFlight, _data->Flight.Interval)) LaunchFlight();
    if (CountDown(_fight->UntilCrate, _data->CrateInterval)) PutCrateAhead();
}

void WeaponRange::OnFrame() {
    if (!_fight) return;
    _fight->Programme.Update(Clock::FrameTime());
    KeepHeroAlive();
    _fight->Stroll.Update(_player->GetTransform().Position(), Clock::FrameTime());
}

void WeaponRange::OnLateFrame() {
    FitCamera();
}

void WeaponRange::OnDestroyed() {
    if (!_fight) return;
    _fight->Programme.End();
    Stats::StatModifierSystem::GetInstance().RemoveStatModification(_data->Modifiers);
}

void WeaponRange::FitCamera() {
    _camera->OrthographicSize = FovFactory::GetProvider(&_data->Fov)->GetFov();
    _camera->GetTransform().SetPosition(_player->GetTransform().Position() + _cameraOffset);
}

void WeaponRange::StartHero() {
    _player->Setup();
    _player->Initialise(*_viewBounds);
    _player->Kickstart();
    // Subscribed before OnFrame first updates the programme, so that the labels follow the drills
    // from there on.
    _fight->Programme.OnBegun.Subscribe(this, [this](const DrillData& drill) {
        _title->SetText(drill.Title);
        _shows->SetText(drill.Shows);
    });
}

// Draws an offset from the hero within the outer extents. One shorter than 6 metres is dropped for
// a place out of sight: (3, 0, 4) has length 5 and is replaced, (6, 0, 8) has length 10 and stays.
Vector3 WeaponRange::PlaceAtStart() const {
    const Vector3 extents = _fight->Band.OuterBounds().Extents;
    const Vector3 away{Random::Range(-extents.x, extents.x), 0, Random::Range(-extents.z, extents.z)};
    return away.Length() < k_roomAtStart ? PlaceOutOfSight() : _player->GetTransform().Position() + away;
}

Vector3 WeaponRange::PlaceOutOfSight() const {
    // Center is the upper end of the draw, so the zones meant to be drawn must stand before it in
    // the enum.
    const auto zone = static_cast<BoundsZone>(Random::Range(0, static_cast<int>(BoundsZone::Center)));
    return SpawnBoundsUtils::GetPositionFromZone(zone, _fight->Band.InnerBounds(), _fight->Band.OuterBounds());
}

// Starts at one side of the inner bounds and heads for the other: with side 1 it begins at
// +Extents.x and flies along -x.
void WeaponRange::LaunchFlight() {
    const Bounds& inner = _fight->Band.InnerBounds();
    const float side = Random::Chance(0.5f) ? 1 : -1;
    const Vector3 from = inner.Centre.Flat() + Vector3{side * inner.Extents.x, 0, Random::Range(-12.f, 12.f)};
    _data->Flight.Launch(from, {-side, 0, 0}, _fight->Combat.GetEnemySpawner(), _fight->Flights);
}

void WeaponRange::PutCrateAhead() {
    if (!_data->Crate) return;
    // Course leaves out his swerves around obstacles. A course of (0, -1) puts the crate at (0, 0,
    // -22) from him.
    const Vector3 ahead = Vector3::FromXZ(_fight->Stroll.Course() * k_crateDistance);
    _fight->Combat.GetDropSpawner().Spawn(_data->Crate, _player->GetTransform().Position() + ahead);
}

void WeaponRange::KeepHeroAlive() {
    const VariableDamageReceiver& health = _player->GetDamageReceiver();
    if (health.IsAlive())
        return _player->HealthController().IncrementHealthWithinBounds(_data->HealthPerSecond * Clock::FrameTime());

    // A fallen hero gets all his missing health in one go, not the trickle above.
    _player->HealthController().IncrementHealthWithinBounds(health.MaxHealth() - health.Health());
    WeaponData* blast = _player->GetPlayerData().ReviveWeapon;
    // Takes out the weapon left from an earlier fall, so that repeated falls do not pile it up.
    _player->GetActorWeaponsController().RemoveWeapon(blast);
    _player->GetActorWeaponsController().AddListedWeapon({blast});
}

}  // namespace Veskar::Mirel::Game::Range
