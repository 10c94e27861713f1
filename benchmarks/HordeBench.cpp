// A whole fight under the game's own rules, with the shipped enemies, drops, sounds, numbers and effects. Only drawing
// is left out. It grows by adding more of the same: for every 250 enemies there is a gunner whom they chase and hurt,
// and who keeps 50 shots in the air. The hero strolls among them with the five evolved weapons and a crew of six, who
// have their best weapons and all their abilities, and collects what lies in his way. Whoever falls is replaced in the
// next step. "horde_tracked" is the same fight with the record of a run attached, and with the damage of all weapons
// tracked, the gunners' too.
//
// Times are those of the thread on the processor, so that a busy machine counts as little as possible.

#include <algorithm>
#include <deque>
#include <numeric>

#include "app/AllTypes.h"
#include "benchmarks/Allocations.h"
#include "benchmarks/ProcessorTime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Copy.h"
#include "engine/world/World.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/PoolingConfig.h"
#include "game/arena/troopers/SquadUpgradeData.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/CullingController.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/combat/weapons/WeaponBuilder.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/telemetry/DamageTrackingController.h"
#include "player/audio/AudioService.h"
#include "player/joystick/InputVariable.h"
#include "qa/range/Crowd.h"
#include "qa/range/WeaponRange.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Analytics = Veskar::Game::Services::Analytics;
using Core::Template::Joystick::InputVariable;

// Stages a fight that keeps its size, and reports the time and the allocations of its steps and
// frames. Horde builds the world and a Battlefield, lets it warm up, then measures a fixed number
// of frames, with Laps around each step and each frame. Battlefield wires the hero, his crew, the
// skills, the pools and the gunners together. In every physics step it refills the crowd and has
// the gunners fire again, while observers add up hits, kills and bites in Sums. Initialise has to
// run before the first frame, since the step uses what it creates.
enum class Tracking { Off, On };

constexpr int k_enemiesPerGunner = 250;
constexpr int k_shotsPerGunner = 50;
// The sides of the grid on which the gunners stand. The crowd appears at most 20 metres from its
// gunner, so neighbouring groups overlap a little.
constexpr float k_metresBetweenGunners = 32;
// Counts the frame before the massacre as well, as the loop in Horde starts at 1.
constexpr int k_stepsToWarmUp = 3000;
constexpr int k_stepsMeasured = 1500;

constexpr int k_lastStar = 5;

constexpr const char* k_weaponSkills[] = {"Repeater", "Blades", "LampOil", "GlassFloat", "Foghorn"};
constexpr const char* k_passiveSkills[] = {"DryPowder", "QuickHands", "WideWick", "SlowMatch"};
constexpr const char* k_evolutions[] = {"Hailstorm", "Maelstrom", "SeaOfFire", "EelStorm", "SpringTide"};

/// A volley whenever it is reset.
constexpr const char* k_hail = R"({
  "$type": "WeaponData", "Name": "Hail", "ShootSfx": "@Audio/Shot", "TargetLayer": ["Enemy"],
  "Resources": { "ProjectileModelPath": "Prefabs/Shots/Bullet" },
  "Behaviour": { "$type": "InstantData", "Capacity": 5 },
  "Spawn": { "$type": "SpreadSpawnData", "SpawnTarget": { "$type": "NoTargetData" }, "PositionOffset": [0, 0.8, 0],
             "MinAngle": [0, -180, 0], "MaxAngle": [0, 180, 0] },
  "MoveType": { "$type": "TransformData" }, "Speed": 14,
  "Direction": { "$type": "ForwardData", "Target": { "$type": "NoTargetData" }, "Alignment": "Horizontal" },
  "Damage": { "$type": "StaticDamageData", "Damage": { "$type": "Stat", "DefaultValue": 10 },
              "Category": "@Data/Weapons/Categories/Bullet", "Layer": ["Enemy"],
              "Interaction": { "$type": "ColliderInteractionData", "Type": "Sphere", "Size": 0.5 } },
  "Durability": { "Durability": [{ "$type": "HitData", "Amount": 1 }, { "$type": "DistanceData", "Distance": 15 }] },
  "Modifiers": [{ "$type": "KnockbackModifierData", "Force": 1, "Layer": ["Enemy"] }]
})";

// Hands out a reference to the loaded asset, not a copy, so whoever writes through it changes the
// asset itself.
template <class T>
T& Shipped(const std::string& path) {
    return *Ref(Assets::Load<T>(path));
}

std::vector<Range::CrowdShare> SharesOf(int enemies) {
    // Shares are in thousandths and add up to 1000. It multiplies before it divides, so that small
    // shares survive the integer division: of 1,000 enemies 10 are Elite, while 10 / 1000 alone
    // would be 0. Fractions are cut off.
    const auto share = [&](const std::string& enemy, int perMille, const std::string& drop) {
        StaticDrop loot;
        // Each of the fallen leaves exactly one thing behind, so the load from pick-ups follows
        // the number of kills.
        loot.Chance = 1;
        loot.Count = 1;
        loot.Drop = &Shipped<DropData>("Data/Drops/" + drop);
        return Range::CrowdShare{
            .Enemy = &Shipped<EnemyData>("Data/Enemy/" + enemy), .Count = enemies * perMille / 1000, .Drops = {loot}};
    };
    return {share("Runner", 920, "ExperienceSmall"), share("Heavy", 50, "ExperienceMedium"),
            share("Elite", 10, "ExperienceLarge"), share("Spitter", 20, "Gold")};
}

/// Every kind of trooper with the weapon and the abilities of his last level. None of them ever falls.
std::vector<Squads::TrooperUpgrades> BestCrew(const Stat& health) {
    std::vector<Squads::TrooperUpgrades> crew;
    for (TrooperData* kind : Assets::LoadAll<TrooperData>("Data/Squads")) {
        kind->MaxHealth = health;
        const auto state = std::make_shared<Squads::SquadMemberUpgradeState>();
        // Abilities are unlocked by their index in the kind's own list, so this covers all of
        // them, however many a kind has.
        for (int index = 0; index < std::ssize(kind->Abilities); ++index) state->UnlockedAbilities.insert(index);
        const auto& levels = Shipped<Squads::SquadMemberUpgradeData>("Data/SquadUpgrades/" + kind->Name());
        // The upgrades of the last level are of several sorts. Those that bring no weapon are
        // passed over, and if there were two weapons, the later one would win.
        for (const auto* upgrade : levels.GetAllUpgradesForLevel(levels.GetMaxLevel()))
            if (const auto* better = As<Squads::WeaponUpgradeProvider>(upgrade)) state->WeaponUpgrade = better->Weapon;
        crew.push_back({kind, state});
    }
    return crew;
}

struct WorldTime : Core::TimeService::ITimeProvider {
    DateTime UtcNow() override { return Clock::UtcNow(); }
};

// The scene of the fight and also its surroundings: the services ask it for the bounds of the view
// and for what is to be culled. It hands out references to itself and to its members, so it must
// stay where it is and outlive the services that it holds.
class Battlefield : public Component, public IViewBoundsProvider, public ICullingProvider {
public:
    void Initialise(int enemies, Player& hero, const Range::RangeApp& app, Tracking tracking);

    void EvolveWeapons();
    // Goes through the damage receivers, and each removal counts as a kill. The next physics step
    // fills the gaps, and Horde clears the sums before it measures.
    void KillEverybody() {
        for (const Ref<Enemy>& enemy : _combat->EnemiesContainer().FindInPlay()) enemy->GetDamageReceiver().Destroy();
    }

    int TrooperCount() const { return static_cast<int>(_squad->Troopers().size()); }

    void OnPhysicsStep() override {
        // Culling comes before the refill, so whoever is missing by then is replaced within this
        // same step. The shots come last and are counted as the previous step left them.
        _culling.OnUpdate(Clock::StepLength);
        _crowd->Fill([this] { return PlaceNearGunner(); });
        KeepShotsInTheAir();
    }
    void OnFrame() override {
        // The stick turns by 20 degrees per second, so the hero walks a full circle in 18 seconds
        // and stays near where he began.
        const Vector2 heading = Rotated({1, 0}, static_cast<float>(Clock::GameTime()) * 20);
        _input.SetValue({heading.x, heading.y, 0});
        // Just this box follows the hero; _view stays around the origin.
        _screen.Centre = _hero->Position();
    }

    const Bounds& EnemiesPersistenceBounds() const override { return _view; }
    const Bounds& CameraBounds() const override { return _screen; }
    Bounds GetViewBounds() const override { return _view; }
    // Tests the large box and not the screen, so enemies far from the hero go on fighting and the
    // load stays the same.
    bool ShouldBeCulled(Vector3 point) const override { return !_view.Contains(point); }

    /// Summed over the steps.
    struct {
        // Written by the observers and by the steps. Horde sets them back to zero after the
        // warm-up.
        double Shots = 0, Hits = 0, Kills = 0, Bites = 0;
    } Sums;

private:
    struct Gun {
        Ref<WeaponController> Weapon;
        // Each is taken together with the shot's ThisUse(), so that a shot that has gone back to
        // its pool and flies again for somebody else is not taken for this one. Those that have
        // ended compare equal to null.
        std::vector<Ref<Projectile>> Shots;
    };
    // Adds one to a sum that belongs to somebody else, whatever the damage was. The sum must
    // outlive the subscription.
    struct HitCounter : IObserver<DamageObserverParams> {
        explicit HitCounter(double& sum) : Sum(sum) {}
        void OnNext(const DamageObserverParams&) override { ++Sum; }
        double& Sum;
    };

    void MakePools(int enemies, const SkillsConfigData& skills);
    void AddGunner(Vector3 position, const WeaponServices& services);
    Vector3 PlaceNearGunner() const;
    void KeepShotsInTheAir();

    // Declared first and so destroyed last: the squad and the combat services get plain pointers
    // to it.
    std::unique_ptr<Analytics::ArenaTelemetry> _telemetry;  // null without tracking
    std::deque<Analytics::TrackedWeapon> _trackedGuns;
    InputVariable& _input = Shipped<InputVariable>("Variables/InputVariable");
    // Wide enough for the largest horde: 40 gunners stand in 7 columns, the last at 6 * 32 = 192
    // metres, and enemies appear up to 20 metres further out.
    Bounds _view{{}, {500, 5, 500}};
    Bounds _screen{{}, {7, 5, 13}};  // around the hero: some of his weapons strike all that is in it
    Ref<Transform> _hero;
    // Shared by the gunners, the hero and the crew, and large enough that a fight of some thousand
    // steps does not wear it down.
    Stat _gunnerHealth = 1e7f;
    Services::TimeScaleService _timeScale;
    std::shared_ptr<Mirel::Services::PoolingService> _pools = std::make_shared<Mirel::Services::PoolingService>();
    // Initialised from _gunnerHealth, so it has to be declared after it.
    std::vector<Squads::TrooperUpgrades> _crew = BestCrew(_gunnerHealth);
    // Empty until Initialise, because it needs the hero, who is not known when the component is
    // created. The same holds for _combat and _crowd.
    std::optional<SquadService> _squad;
    WorldTime _time;
    std::shared_ptr<SkillSystem> _skills;
    std::optional<CombatServices> _combat;
    Enemies::CullingController _culling{*this};
    std::vector<Range::CrowdShare> _shares;
    std::optional<Range::Crowd> _crowd;
    // A deque, because adding at its end leaves the earlier guns in place: the callbacks in
    // AddGunner hold references to them.
    std::deque<Gun> _guns;
};

// The order matters. Squad and skills come before the combat services, which take pointers to
// both, and the pools need the items of those services. The gunners must stand before the crowd is
// filled, since every enemy is placed near one of them. Call it once, before the first frame.
void Battlefield::Initialise(int enemies, Player& hero, const Range::RangeApp& app, Tracking tracking) {
    // Without tracking the pointer stays null, and the services below are handed null in its
    // place.
    if (tracking == Tracking::On) {
        _telemetry = std::make_unique<Analytics::ArenaTelemetry>(0, "Bench", "Horde", CurrencyType::Empty, 0, 0);
        hero.GetObject().AddComponent<Analytics::DamageTrackingController>();
    }
    const SkillsConfigData& skills = SkillsConfigData::Of(hero.GetPlayerData());
    // Written into the data before Setup, like the base damage, so that the hero is set up with
    // these values.
    hero.GetPlayerData().MaxHealth = _gunnerHealth;
    hero.GetPlayerData().BaseDamage.Initialise();
    hero.Setup();
    _hero = hero.GetTransform();
    _squad.emplace(SquadSetting{.Hero = hero.GetTransform(),
                                .Pooling = *_pools,
                                .ViewBounds = *this,
                                .Upgrades = _crew,
                                .Audio = app.Audio().get(),
                                .Telemetry = _telemetry.get()});
    _skills = std::make_shared<SkillSystem>(
        SkillSetting{.Config = skills, .Weapons = hero.GetActorWeaponsController(), .Time = _time});
    _combat.emplace(CombatSetting{.Pooling = _pools,
                                  .ViewBounds = *this,
                                  .Audio = app.Audio(),
                                  .Player = hero,
                                  .TimeScale = &_timeScale,
                                  .Skills = _skills.get(),
                                  .Squad = &*_squad,
                                  .EnemyTelemetry = _telemetry.get(),
                                  .PickupTelemetry = _telemetry.get()});
    // MakePools sizes the pools of enemies and drops by these shares, so they have to be known
    // first.
    _shares = SharesOf(enemies);
    MakePools(enemies, skills);

    hero.Initialise(*this);
    _skills->SetPrimaryWeaponSkill(hero.GetPlayerData().GetEquippedPrimaryWeapon());
    hero.Kickstart(_skills);
    // Room for the whole crew is made before the first trooper is spawned.
    _squad->SetTroopersCapacity(static_cast<int>(_crew.size()));
    for (const auto& [kind, state] : _crew) _squad->SpawnTrooper(*kind);

    // There must be at least 250 enemies, or there is no gunner for PlaceNearGunner to choose
    // from. 1,000 enemies give 4 gunners, 10,000 give 40.
    const int gunners = enemies / k_enemiesPerGunner;
    // The nearest square that holds them all: 4 gunners stand in 2 columns and 2 rows, 12 in 4
    // columns and 3 rows, 40 in 7 columns and 6 rows, the last one not full.
    const int columns = static_cast<int>(std::ceil(std::sqrt(gunners)));
    for (int index = 0; index < gunners; ++index) {
        const Vector2 cell{static_cast<float>(index % columns), static_cast<float>(index / columns)};
        AddGunner(Vector3::FromXZ(cell * k_metresBetweenGunners), {*_pools, *this, app.Audio().get()});
    }

    _crowd.emplace(_shares, _combat->GetEnemySpawner(), _culling);
    _crowd->Fill([this] { return PlaceNearGunner(); });
    // One observer serves all enemies. It is subscribed after the pools are made and the crowd is
    // filled, as it reaches just those that Find returns at this moment.
    const auto hits = std::make_shared<HitCounter>(Sums.Hits);
    for (const Ref<Enemy>& enemy : _combat->EnemiesContainer().Find())
        enemy->GetDamageReceiver().DamageObservers().Subscribe(hits);
    _combat->EnemiesContainer().OnRemoved.Subscribe(this, [this] { ++Sums.Kills; });
}

void Battlefield::EvolveWeapons() {
    // Repeats the update until the skill has the wanted stars, so it relies on each update adding
    // to them. A skill that is already there is left alone.
    const auto raise = [this](const auto& ids, int stars) {
        for (const char* id : ids)
            while (_skills->StarLevelOf(id).value() < stars) _skills->DebugSkillUpdate(id);
    };
    raise(k_weaponSkills, k_lastStar);
    raise(k_passiveSkills, k_lastStar);
    // Comes last, when the weapons and the passive skills have all five stars.
    raise(k_evolutions, 1);
}

/// Loot, numbers and effects have an upper limit, as in an arena. It grows with the horde.
void Battlefield::MakePools(int enemies, const SkillsConfigData& skills) {
    const auto sized = [](int count) {
        return PoolPlan::PoolBehaviour{.StartSize = static_cast<std::uint32_t>(count)};
    };
    // Adds to the size the rule that a full pool takes back something that is in use.
    const auto limited = [&](int count) {
        PoolPlan::PoolBehaviour behaviour = sized(count);
        behaviour.LimitReachedRule = Mirel::Services::Config::LimitReachedRule::Steal;
        return behaviour;
    };
    const auto plan = std::make_shared<PoolPlan>();
    plan->ForEffects = limited(enemies / 20);
    // 90 for 1,000 enemies and 450 for 10,000: a fixed part for the hero and his crew, and a part
    // that grows with the horde.
    plan->ForShots = sized(50 + enemies / 25);
    for (const Range::CrowdShare& share : _shares) {
        // Room for the whole share, as all of them can be alive at once: 920 Runners among 1,000
        // enemies. Their drops get three tenths of that, 276.
        plan->AddEnemy(*share.Enemy, sized(share.Count));
        plan->AddDrop(*share.Drops[0].Drop, limited(share.Count * 3 / 10));
    }
    plan->AddNumbers(Shipped<DamageIndicatorData>(DamageIndicatorData::ResourcePath), limited(enemies / 20));
    // 300 for 1,000 enemies, or 75 for each of the 4 gunners: the 50 that he keeps in the air and
    // some to spare.
    plan->AddShot(Shipped<WeaponData>("Hail"), sized(enemies * 3 / 10));
    plan->AddShot(Shipped<WeaponData>("Data/Weapons/Rifle"), plan->ForShots);
    plan->ForDrops = plan->ForEffects;
    for (const auto& weapons : {skills.GetWeapons(), GetSquadWeapons(_crew)})
        for (WeaponData* weapon : weapons) plan->AddShot(*weapon, sized(100));
    // Keeps a behaviour that is already planned, so kinds of troopers may share an effect.
    for (const auto& [kind, state] : _crew) plan->Behaviours.try_emplace(kind->HitVfxData, plan->ForEffects);
    // The plan has to be complete by now, since the pools are created from it in the next line.
    _pools->Set(plan, _combat->Items(), _timeScale);
    _pools->CreateAllPools();
}

void Battlefield::AddGunner(Vector3 position, const WeaponServices& services) {
    SceneObject& gunner = SceneObject::Create("Gunner");
    gunner.SetLayer(Layers::Find("Trooper"));
    gunner.GetTransform().SetPosition(position);
    // Kinematic, so that the crowd cannot push him away and the grid keeps its shape.
    gunner.AddComponent<Body>().SetKinematic(true);
    auto& collider = gunner.AddComponent<CapsuleCollider>();
    collider.SetCentre({0, 0.5f, 0});
    collider.SetTrigger(true);
    // Makes him known as a target, next to the hero.
    _combat->Targets().Add(gunner.AddComponent<Target>());
    auto& health = gunner.AddComponent<DamageReceiver>();
    health.SetMaxHealth(_gunnerHealth);
    // An observer of his own, but the sum is common to all gunners.
    health.DamageObservers().Subscribe(std::make_shared<HitCounter>(Sums.Bites));

    auto& weapons = gunner.AddComponent<ActorWeaponsController>();
    weapons.Initialise(nullptr, services);
    weapons.AddSecondaryWeapon(Shipped<WeaponData>("Data/Weapons/Rifle"));
    // The reference stays good while later gunners are added, because _guns is a deque. The
    // callback below depends on that.
    Gun& gun = _guns.emplace_back(Gun{weapons.AddSecondaryWeapon(Shipped<WeaponData>("Hail"))});
    // Takes in both weapons, the rifle and the Hail, so it has to come after both have been added.
    if (_telemetry)
        for (const Ref<WeaponController>& weapon : weapons.GetWeapons()) _trackedGuns.emplace_back(*weapon);
    // Watches the Hail alone. Shots from the rifle count neither towards the 50 nor in Sums.Shots.
    gun.Weapon->Builder().OnProjectileBuilt.Subscribe(
        this, [&gun](Projectile& shot) { gun.Shots.emplace_back(&shot, shot.ThisUse()); });
}

/// Most come from beyond the reach of his shots, some are upon him at once.
Vector3 Battlefield::PlaceNearGunner() const {
    // The Hail flies 15 metres. One enemy in ten appears 1 to 3 metres away, the others 14 to 20,
    // so nearly all of these have to walk into its reach.
    const float distance = Random::Chance(0.1f) ? Random::Range(1.f, 3.f) : Random::Range(14.f, 20.f);
    return _guns[Random::Index(_guns.size())].Weapon->GetTransform().Position() +
           Vector3::FromXZ(Random::OnUnitCircle() * distance);
}

void Battlefield::KeepShotsInTheAir() {
    for (Gun& gun : _guns) {
        // Counted before the ended ones are erased: if 52 flew and 6 of them hit, this adds 52,
        // and 46 remain.
        Sums.Shots += static_cast<double>(gun.Shots.size());  // all that took part in the last step
        std::erase(gun.Shots, nullptr);
        // One volley per step at most. The number climbs to 50 over several steps and can exceed
        // it by part of a volley.
        if (gun.Shots.size() < k_shotsPerGunner) gun.Weapon->Reset();
    }
}

/// The milliseconds and the allocations of something that is done again and again.
class Laps {
public:
    // Room for all 4,500 laps. Otherwise push_back would allocate now and then, and End would
    // count that as the work of the lap.
    Laps() { _times.reserve(k_stepsToWarmUp + k_stepsMeasured); }

    // The clock is read last here and first in End, so that the bookkeeping stays out of the
    // measured time.
    void Begin() {
        _allocationsBefore = AllocationCounter::Total();
        _begunAt = ThreadMilliseconds();
    }
    void End() {
        _times.push_back(ThreadMilliseconds() - _begunAt);
        _allocations += AllocationCounter::Total() - _allocationsBefore;
    }
    // Clearing keeps the reserved room, so the laps that follow still do not allocate.
    void Forget() {
        _times.clear();
        _allocations = 0;
    }
    // Sorts the laps in place, so call it once they are all in. It needs at least one.
    void Report(const std::string& name, benchmark::State& state) {
        std::ranges::sort(_times);
        state.counters[name + "_mean_ms"] = std::reduce(_times.begin(), _times.end()) / std::ssize(_times);
        // With 1,500 laps this is index 1485, the fifteenth from the top.
        state.counters[name + "_p99_ms"] = _times[_times.size() * 99 / 100];
        state.counters[name + "_allocations"] = static_cast<double>(_allocations);  // in all of them together
    }

private:
    std::vector<double> _times;
    double _begunAt = 0;
    std::uint64_t _allocations = 0;
    std::uint64_t _allocationsBefore = 0;
};

/// Each frame holds exactly one step.
template <Tracking tracking>
void Horde(benchmark::State& state) {
    // Declared before the world, whose callbacks refer to them, and so destroyed after it.
    Laps steps, frames;
    World world({.Time = {.FrameLength = Clock::StepLength}, .Registrations = {RegisterAllTypes}});
    world.OnStepBegins.Subscribe([&] { steps.Begin(); });
    world.OnStepEnded.Subscribe([&] { steps.End(); });

    // Has to come before Initialise, which loads the Hail by name.
    Assets::AddFile("Hail.json", k_hail);
    auto& app = SceneObject::Create("Application").AddComponent<Range::RangeApp>();
    Player& hero = Instantiate(Shipped<Player>(Player::TemplatePath));
    auto& field = SceneObject::Create("Battlefield").AddComponent<Battlefield>();
    field.Initialise(static_cast<int>(state.range()), hero, app, tracking);

    // What the fallen leave behind is only built when it is first needed: one massacre fills those pools too.
    world.RunFrame();
    field.KillEverybody();
    // Starts at 1, since one frame has already run. The weapons evolve at step 750, which leaves
    // 2,250 steps for the fight to settle.
    for (int step = 1; step < k_stepsToWarmUp; ++step) {
        // Not at once, or the hero would leave some of his crew nobody to try their weapons on.
        if (step == k_stepsToWarmUp / 4) field.EvolveWeapons();
        world.RunFrame();
    }
    // Steps were recorded during the warm-up as well, frames were not, so just the steps have to
    // be forgotten.
    steps.Forget();
    // Sets the fields to zero in place, so the observers' references to them remain good.
    field.Sums = {};
    for (auto _ : state) {
        // A frame contains its step, so the difference between the two is what the world does
        // outside physics.
        frames.Begin();
        world.RunFrame();
        frames.End();
    }

    steps.Report("step", state);
    frames.Report("frame", state);
    // Divides each sum by the iterations. As each frame is one step, 750,000 hits in 1,500 frames
    // are shown as 500.
    constexpr auto eachStep = benchmark::Counter::kAvgIterations;
    state.counters["troopers"] = field.TrooperCount();
    state.counters["shots"] = {field.Sums.Shots, eachStep};
    state.counters["hits"] = {field.Sums.Hits, eachStep};
    state.counters["kills"] = {field.Sums.Kills, eachStep};
    state.counters["bites"] = {field.Sums.Bites, eachStep};
}
// The fixed number of iterations makes every run measure the same stretch of the fight, and it
// matches the room that Laps reserves.
BENCHMARK(Horde<Tracking::Off>)
    ->Name("horde")
    ->Arg(1'000)
    ->Arg(3'000)
    ->Arg(10'000)
    ->Iterations(k_stepsMeasured)
    ->Unit(benchmark::kMillisecond);
// The same sizes as above, so that each pair of results shows what tracking costs.
BENCHMARK(Horde<Tracking::On>)
    ->Name("horde_tracked")
    ->Arg(1'000)
    ->Arg(3'000)
    ->Arg(10'000)
    ->Iterations(k_stepsMeasured)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veskar::Mirel::Game
