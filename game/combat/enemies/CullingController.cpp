/*
 * Walks the watched enemies once a tick, drops those whose handles have run out and passes those
 * left behind to `OnLeftBehind`. The base class culls them there; the translating one turns the
 * stick's direction into a zone, lets `Restrict` narrow it and moves the enemy to a position drawn
 * in that zone. Moved enemies stay on the watch list, while culled ones leave it in the same tick.
 */
#include "game/combat/enemies/CullingController.h"

#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

// At index 40 the walk fetches entry 8 ahead. The first 32 entries visited get no such help, and
// below index 32 there is nothing left to fetch.
constexpr std::size_t k_lookAhead = 32;

struct ZoneDirection {
    Vector2 Direction;
    BoundsZone Zone;
};

// The first that fits wins. The diagonals are longer than 1, and so take all that the sides have left.
constexpr ZoneDirection k_zoneDirections[] = {
    {{1, 0}, BoundsZone::Right},    {{-1, 0}, BoundsZone::Left},        {{0, 1}, BoundsZone::Top},
    {{0, -1}, BoundsZone::Bottom},  {{1, -1}, BoundsZone::BottomRight}, {{-1, -1}, BoundsZone::BottomLeft},
    {{1, 1}, BoundsZone::TopRight}, {{-1, 1}, BoundsZone::TopLeft},
};

}  // namespace

void CullingController::OnUpdate(float) {
    // Walking backwards lets an entry be removed by putting the last one in its place: that one
    // has either been visited already or is the entry itself.
    for (std::size_t index = _watched.size(); index-- > 0;) {
        // They lie scattered in memory, and waiting for each in turn would be most of the walk.
        if (index >= k_lookAhead) _watched[index - k_lookAhead].Enemy.Prefetch<2>();

        Watched& watched = _watched[index];
        if (ICullable* enemy = watched.Enemy.Get()) {
            const Vector3 position = enemy->Position();
            // An enemy may start outside the view, so being outside does not count against it
            // until it has once been inside, unless it is out of reach altogether.
            if (!_cullingProvider.ShouldBeCulled(position))
                watched.HasArrived = true;
            else if (watched.HasArrived || _cullingProvider.IsOutOfReach(position))
                OnLeftBehind(*enemy);
        }
        // The handle is asked again, because `OnLeftBehind` may just have sent the enemy back to
        // its pool, which ends it.
        if (watched.Enemy) continue;

        watched = _watched.back();
        _watched.pop_back();
    }
}

TranslateCullingController::TranslateCullingController(const ICullingProvider& cullingProvider,
                                                       const Core::Template::Joystick::InputVariable* inputVariable,
                                                       std::unique_ptr<ISpawnBoundsProvider> spawnBoundsProvider)
    : CullingController(cullingProvider),
      _inputVariable(inputVariable),
      _spawnBoundsProvider(std::move(spawnBoundsProvider)) {}

void TranslateCullingController::OnUpdate(float deltaTime) {
    // The bounds are brought up to date first, as the walk may draw positions from them.
    _spawnBoundsProvider->OnUpdate(deltaTime);
    CullingController::OnUpdate(deltaTime);
}

BoundsZone TranslateCullingController::GetTranslateZone(Vector3 input) {
    const Vector2 heading = input.Normalised().XY();
    // A side takes headings within about 32 degrees of it. For (0.8, 0.6) `Right` gives 0.8 and
    // fails, `BottomRight` gives 0.2, and `TopRight` gives 1.4 and wins. Were the diagonals tried
    // first, (1, 0) would score 1 on `BottomRight` and never reach `Right`.
    for (const auto& [direction, zone] : k_zoneDirections)
        if (Dot(heading, direction) >= ZoneDotOffsetFromDirection) return zone;
    return BoundsZone::Top;
}

void TranslateCullingController::OnLeftBehind(ICullable& cullable) {
    if (!_inputVariable) return;

    const BoundsZone zone = Restrict(GetTranslateZone(_inputVariable->Value()));
    cullable.Translate(_spawnBoundsProvider->DrawPosition(zone));
}

AxisLockedTranslateCullingController::AxisLockedTranslateCullingController(
    const ICullingProvider& cullingProvider, const Core::Template::Joystick::InputVariable* inputVariable,
    std::unique_ptr<ISpawnBoundsProvider> spawnBoundsProvider, Axis cullingLock)
    : TranslateCullingController(cullingProvider, inputVariable, std::move(spawnBoundsProvider)),
      _cullingLock(cullingLock) {}

BoundsZone AxisLockedTranslateCullingController::Restrict(BoundsZone zone) {
    // A lock on X leaves the two ends on Y, and the other way round. Any other value lets the zone
    // through.
    if (_cullingLock == Axis::X) return ToTopOrBottom(zone);
    if (_cullingLock == Axis::Y) return ToLeftOrRight(zone);
    return zone;
}

BoundsZone AxisLockedTranslateCullingController::ToTopOrBottom(BoundsZone zone) {
    using enum BoundsZone;
    if (zone == TopLeft || zone == TopRight) return Top;
    if (zone == BottomLeft || zone == BottomRight) return Bottom;
    // A side zone lies on neither end, so a coin toss picks one, anew for each enemy.
    if (zone == Left || zone == Right) return _random.Chance(0.5f) ? Top : Bottom;
    return zone;
}

BoundsZone AxisLockedTranslateCullingController::ToLeftOrRight(BoundsZone zone) {
    using enum BoundsZone;
    if (zone == TopLeft || zone == BottomLeft) return Left;
    if (zone == TopRight || zone == BottomRight) return Right;
    if (zone == Top || zone == Bottom) return _random.Chance(0.5f) ? Right : Left;
    return zone;
}

}  // namespace Veskar::Mirel::Game::Enemies
