#include "tests/balance/Witness.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/assets/Require.h"
#include "engine/base/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/variables/Variables.h"
#include "game/screens/run/GameSceneServices.h"
#include "game/shell/GameSceneMono.h"

namespace Veskar::Mirel::Game::Balance {
namespace {

constexpr double k_never = std::numeric_limits<double>::infinity();
constexpr float k_farthestDanger = 35;  // metres; more than any screen shows
constexpr float k_middleOfFigure = 0.4f;
constexpr float k_armsLength = 3;  // from the middle of a shooter, who may be an egg, to where his shot appears
constexpr float k_touch = 1;       // from the hero's middle, and he has walked on since

std::uint64_t KeyOf(const SceneObject& object) {
    const Identity identity = object.GetIdentity();
    return std::uint64_t{identity.Generation} << 32 | identity.Slot;
}

Identity LifeOf(const SceneObject& object) {
    const auto* pooled = object.GetComponent<PoolItem>();
    return pooled ? pooled->ThisUse() : object.GetIdentity();
}

/// Null for an area, and for a target that does not hurt by itself.
DamageDealer* DealerOf(const SceneObject& danger) {
    if (const auto* enemy = danger.GetComponent<Enemy>()) return &enemy->GetDamageDealer();
    if (const auto* shot = danger.GetComponent<Projectile>()) return &shot->GetDamageDealer();
    return nullptr;
}

bool IsInView(const Orvane::View& view, Vector3 place) {
    const Vector3 at = view.ToViewport(place + Vector3::Up() * k_middleOfFigure);
    return at.x >= 0 && at.x <= 1 && at.y >= 0 && at.y <= 1;
}

const Variables::FloatVariable& HeroHealth() {
    return Assets::Require<Variables::FloatVariable>(Variables::PlayerHealthPath);
}

}  // namespace

Witness::Witness(const GameSceneMono& scene) : _scene(scene) {
    Assets::Require<Variables::FloatVariable>(Variables::PlayerHealthPath)
        .OnChanged.Subscribe(this, &Witness::OnHealthChanged);
}

void Witness::Look() {
    if (std::exchange(_isHitUnexplained, false)) AccuseArea();

    const Orvane::View view = Camera::Main()->GetView();
    Physics::CollectCollidersInSphere(_scene.GetPlayer().GetTransform().Position(), k_farthestDanger,
                                      _shots | _flocks | _walkers, _dangers);
    for (const Collider* danger : _dangers) Meet(*danger, view);
    // Whoever is still climbing out of the ground can be seen, but not touched.
    for (const Ref<Enemy>& enemy :
         Assets::Require<EnemiesContainerData>(EnemiesContainerData::ResourcePath).FindInPlay())
        if (const auto* collider = enemy->GetComponent<Collider>(); !collider->IsEnabled()) Meet(*collider, view);

    for (const Ref<Squads::TrooperController>& trooper : _scene.ScreenServices().SquadService.Troopers())
        if (!std::ranges::count(_sailors, trooper, &Sailor::Himself)) _sailors.push_back({trooper});
    _report.Absences.resize(_sailors.size());
    for (std::size_t index = 0; index < _sailors.size(); ++index) Follow(_sailors[index], _report.Absences[index]);
}

void Witness::Meet(const Collider& danger, const Orvane::View& view) {
    const SceneObject& object = danger.GetObject();
    const auto [entry, isNew] = _sightings.try_emplace(KeyOf(object));
    Sighting& sighting = entry->second;
    const bool isBack = sighting.LastFrame < Clock::FrameNumber() - 1;
    sighting.LastFrame = Clock::FrameNumber();
    sighting.Place = object.GetTransform().Position();

    if (const Identity life = LifeOf(object); isNew || isBack || sighting.Life != life) {
        sighting.Life = life;
        sighting.IsShot = object.GetComponent<Projectile>();
        // The lane of a flock runs through the hero's place from the start.
        sighting.SeenSince = _flocks.Contains(danger.Layer()) ? Clock::GameTime() : k_never;
        if (sighting.IsShot) sighting.SeenSince = ShooterSeenSince(sighting.Place, k_armsLength);
    }
    if (sighting.SeenSince == k_never && IsInView(view, sighting.Place)) sighting.SeenSince = Clock::GameTime();

    DamageDealer* dealer = isNew ? DealerOf(object) : nullptr;
    if (!dealer) return;
    dealer->OnDamageEffective.Subscribe(this, [this, &object](float damage) {
        // It may have hurt a sailor, in the same step in which an area has hurt the hero.
        if (!_isHitUnexplained || std::abs(damage - _lastLoss) > 0.01f) return;
        _isHitUnexplained = false;
        const Sighting& known = _sightings[KeyOf(object)];
        const Identity life = LifeOf(object);  // none for a shot, which ends before it deals
        Accuse(object.Name(), life == Identity{} || life == known.Life ? known.SeenSince : k_never);
    });
}

/// Who has been seen is expected to shoot, though he may have died of it by now.
double Witness::ShooterSeenSince(Vector3 muzzle, float reach) const {
    double since = k_never;
    for (const auto& [key, other] : _sightings) {
        const bool isThere = other.LastFrame >= Clock::FrameNumber() - 1;
        if (isThere && !other.IsShot && Distance(other.Place, muzzle) < reach) since = std::min(since, other.SeenSince);
    }
    return since;
}

/// The oldest that reaches the hero: they strike at the end of their time.
void Witness::AccuseArea() {
    const Vector3 hero = _scene.GetPlayer().GetTransform().Position();
    double since = k_never;
    for (const Collider* area : Physics::CollidersInSphere(hero, k_touch, _shots)) {
        const auto known = _sightings.find(KeyOf(area->GetObject()));
        if (known != _sightings.end() && !area->GetComponent<Projectile>())
            since = std::min(since, known->second.SeenSince);
    }
    // Nor has anybody met a shot that struck as it was fired, by a shooter whom the hero touched.
    if (since == k_never) since = ShooterSeenSince(hero, k_touch);
    Accuse(since == k_never ? "newborn" : "area", since);
}

void Witness::Follow(Sailor& sailor, Incident& longestAbsence) const {
    const auto* trooper = sailor.Himself.Get();
    if (!trooper) return;

    const DamageReceiver& health = trooper->GetDamageReceiver();
    const Vector3 hero = _scene.GetPlayer().GetTransform().Position();
    const bool isFar = Distance(trooper->GetTransform().Position(), hero) > CrewReach;
    if (!isFar || !health.IsAlive() || !health.IsEnabled()) sailor.LastInReach = Clock::GameTime();
    const float absence = Clock::GameTime() - sailor.LastInReach;
    if (absence > longestAbsence.Seconds) longestAbsence = {trooper->GetTrooperData().Name(), ArenaSecond(), absence};
}

void Witness::OnHealthChanged() {
    const float before = std::exchange(_health, HeroHealth().Value);
    if (_health >= before) return;
    if (std::exchange(_isHitUnexplained, true)) AccuseArea();
    _lastLoss = before - _health;
    ++_report.Hits;
}

void Witness::Accuse(const std::string& who, double seenSince) {
    const float warning = Clock::GameTime() - seenSince;
    if (warning < FairWarning) _report.SuddenHits.push_back({who, ArenaSecond(), std::max(warning, 0.f)});
}

float Witness::ArenaSecond() const {
    return _scene.GetGameplaySequencer().SecondsSurvived();
}

}  // namespace Veskar::Mirel::Game::Balance
