#include "qa/range/Stroller.h"

#include <array>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "player/joystick/InputHandler.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game::Range {
namespace {

constexpr float k_restAfterSteering = 4;  // seconds
constexpr float k_sight = 5;              // metres
constexpr float k_wariness = 3;           // how much one crab at arm's length counts against his course
constexpr float k_agility = 5;            // the share of a wanted turn that he makes in a second

}  // namespace

Stroller::Stroller(InputHandler& joystick, const InputVariable& input, float turnRate)
    : _joystick(joystick), _input(input), _turnRate(turnRate) {}

void Stroller::Update(Vector3 position, float seconds) {
    _restLeft = IsPlayerSteering() ? k_restAfterSteering : _restLeft - seconds;
    if (_restLeft > 0) return _joystick->SetDebugInputDirection(std::nullopt);

    _course = Rotated(_course, _turnRate * seconds).Normalised();
    const Vector2 wanted = (_course + WayOutOfTrouble(position) * k_wariness).Normalised();
    _heading = Rotated(_heading, SignedAngle(_heading, wanted) * std::min(1.f, k_agility * seconds)).Normalised();
    _joystick->SetDebugInputDirection(Vector3{_heading.x, _heading.y, 0});
}

/// Whatever the joystick has written that was not asked of it comes from the player.
bool Stroller::IsPlayerSteering() const {
    const Vector2 written = _input.Value().XY();
    return written != Vector2() && (_restLeft > 0 || Dot(written, _heading) < 0.999f);
}

Vector2 Stroller::WayOutOfTrouble(Vector3 position) const {
    std::array<Collider*, 100> room;
    const auto count = Physics::CollidersInSphere(position, k_sight, _trouble, room);

    Vector2 way;
    for (const Collider* other : std::span(room.data(), count)) {
        const Bounds bounds = other->WorldBounds();
        const Vector2 away = (position - bounds.Centre).XZ();
        const float nearness = std::clamp(1 - (away.Length() - bounds.Extents.x) / k_sight, 0.f, 1.f);
        way += away.Normalised() * (nearness * nearness * bounds.Extents.x);
    }
    return way;
}

}  // namespace Veskar::Mirel::Game::Range
