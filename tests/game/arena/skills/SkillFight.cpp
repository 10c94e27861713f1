/*
 * Stages a fight between a circling hero and a steady crowd of crabs, and measures what the
 * weapons do. The constructor prepares pools, crowd and subscriptions and lets the fight warm up;
 * Watch then clears the records, advances step by step and returns the findings. Damage and firing
 * times arrive through events, while reach, turn, patches and numbers in the air are read from the
 * projectiles after each step.
 */
#include "tests/game/arena/skills/SkillFight.h"

#include "engine/scene/Scenes.h"
#include "game/combat/damage/DamageDealer.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/combat/weapons/WeaponBuilder.h"
#include "game/combat/weapons/modifiers/Transient.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_crabs = 120;
constexpr float k_nearestArrival = 7;  // metres from the hero
constexpr float k_farthestArrival = 14;
// Must exceed the farthest arrival, or newcomers would be culled as soon as they appear.
constexpr float k_leftBehind = 16;
// A full circle takes 12 seconds, so the hero keeps moving without leaving the area.
constexpr float k_heroTurnRate = 30;  // degrees a second

void Raise(double& record, double value) {
    record = std::max(record, value);
}

/// The last volley only ends the time.
double RateOf(const std::vector<double>& times) {
    // With fewer than two distinct times there is no span to divide by. Otherwise shots at 0, 0,
    // 2, 2, 4, 4 give 4 shots over 4 seconds, a rate of 1; counting the last pair would give 1.5.
    if (times.empty() || times.front() == times.back()) return 0;
    const auto lastVolley = std::ranges::find(times, times.back());
    return static_cast<double>(lastVolley - times.begin()) / (times.back() - times.front());
}

}  // namespace

SkillFight::SkillFight(float crabHealth) {
    auto& crab = Assets::Require<EnemyData>("Data/Enemy/Runner");
    crab.Health = crabHealth;
    _shares = {{.Enemy = &crab, .Count = k_crabs}};

    const auto plan = std::make_shared<PoolPlan>();
    plan->ForShots = {.StartSize = 64};
    plan->ForEffects = {.StartSize = 4, .LimitReachedRule = Mirel::Services::Config::LimitReachedRule::Steal};
    plan->AddEnemy(crab, {.StartSize = k_crabs});
    for (WeaponData* weapon : Config.GetWeapons()) plan->AddShot(*weapon, plan->ForShots);
    Pools->Set(plan, Combat.Items(), _timeScale);
    Pools->CreateAllPools();
    _crowd.emplace(_shares, Combat.GetEnemySpawner(), _culling);

    for (Projectile* shot : Scenes::FindComponents<Projectile>(Include::Inactive)) {
        // The hit handler below keeps a reference to this entry, so entries must not move while
        // the fight lasts.
        Flight& flight = _flights[shot];
        // Shots released by other shots get an entry but no hit count.
        if (!As<WeaponData>(&shot->Data())) continue;
        shot->GetDamageDealer().OnHit.Subscribe(this, [this, &flight] { Raise(_seen.MostHits, ++flight.Hits); });
    }
    Arms.OnWeaponAdded.Subscribe(this, &SkillFight::OnWeaponAdded);
    _firingTimes.reserve(10'000);

    // Enough health for the hero to outlast any fight here.
    Hero.GetPlayerData().MaxHealth = 1e7f;
    Hero.Kickstart(Skills);
    // Brings in the crowd, so that the first measurement does not start on an empty field.
    Fight(3);
}

Sightings SkillFight::Watch(double seconds) {
    // Shots still flying and cooldowns half run belong to the time before, so they go before the
    // records are zeroed.
    Arms.Clear();
    for (const Ref<WeaponController>& weapon : Arms.GetWeapons()) weapon->Reset();
    _seen = {};
    _firingTimes.clear();
    for (double time = 0; time < seconds; time += Clock::StepLength) {
        Step();
        LookAtShots();
        for (const auto* patch : Scenes::FindComponents<General::Transient>()) NotePatch(*patch);
    }
    // Until here Damage is a sum; from here on it is damage per second, which makes watches of
    // different length comparable.
    _seen.Damage /= seconds;
    _seen.Rate = RateOf(_firingTimes);
    return _seen;
}

void SkillFight::Fight(double seconds) {
    for (double time = 0; time < seconds; time += Clock::StepLength) Step();
}

bool SkillFight::ShouldBeCulled(Vector3 point) const {
    return Distance(point, View.Box.Centre) > k_leftBehind;
}

void SkillFight::Step() {
    const Vector2 heading = Rotated({1, 0}, static_cast<float>(Clock::GameTime()) * k_heroTurnRate);
    _input.SetValue({heading.x, heading.y, 0});
    // Comes before culling and refilling, because the arrival points and ShouldBeCulled are both
    // measured from this centre.
    View.Box.Centre = Hero.GetTransform().Position();
    _culling.OnUpdate(Clock::StepLength);
    _crowd->Fill([this] {
        const float distance = Random::Range(k_nearestArrival, k_farthestArrival);
        return View.Box.Centre + Vector3::FromXZ(Random::OnUnitCircle() * distance);
    });
    RunFrames();
}

void SkillFight::OnWeaponAdded(WeaponController& weapon) {
    weapon.Builder().Credit()->OnDealt.Subscribe(this, [this](const DamageParams& dealt) {
        _seen.Damage += dealt.DamageDealtTotal();
        // Damage adds up the total dealt, whereas the hardest hit uses the plain damage figure of
        // a single blow.
        Raise(_seen.HardestHit, dealt.Damage);
    });
    weapon.Builder().OnProjectileBuilt.Subscribe(this, [this](Projectile& shot) {
        _firingTimes.push_back(Clock::GameTime());
        if (const auto known = _flights.find(&shot); known != _flights.end())
            known->second = {.Shot = {&shot, shot.ThisUse()}, .From = View.Box.Centre};
    });
}

void SkillFight::LookAtShots() {
    int inTheAir = 0;
    int released = 0;
    for (auto& [shot, flight] : _flights) {
        if (shot->IsFree()) continue;
        if (!As<WeaponData>(&shot->Data())) {
            // Counts a released shot in the first step it is seen: the stored handle is then empty
            // or from an earlier use. Storing the present use keeps the next step from counting it
            // again, so Released is the largest number to appear in one step.
            released += !std::exchange(flight.Shot, {shot, shot->ThisUse()});
            if (IsExactly<Weapon::StationaryData>(shot->Data().Direction)) NotePatch(*shot);
            continue;
        }

        ++inTheAir;
        const Vector3 position = shot->GetTransform().Position();
        if (!IsExactly<Weapon::OrbitData>(shot->Data().Direction)) {
            Raise(_seen.Reach, (position - flight.From).Flat().Length());
            continue;
        }
        const Vector3 offset = (position - Hero.GetTransform().Position()).Flat();
        // Orbiting shots overwrite reach and turn and do not raise a record. The first angle after
        // launch is taken against an offset not yet measured, and a record would keep that false
        // value.
        _seen.Reach = offset.Length();
        _seen.Turn = Angle(std::exchange(flight.LastOffset, offset), offset) / Clock::StepLength;
    }
    Raise(_seen.InTheAir, inTheAir);
    Raise(_seen.Released, released);
}

void SkillFight::NotePatch(const Component& patch) {
    Raise(_seen.Patch, patch.GetTransform().LocalScale().x);
}

}  // namespace Veskar::Mirel::Game
