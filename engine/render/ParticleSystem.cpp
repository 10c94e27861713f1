#include "engine/render/ParticleSystem.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/base/Global.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/Sprite.h"
#include "engine/render/painting/Brush.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {
namespace {

constexpr float k_shortestRound = 0.01f;
constexpr int k_mostParticles = 100'000;  // in one system, whatever it asks for

/// A generator of their own, so that adding a spark to an effect does not change the dice of the game.
struct ParticleChance : RandomGenerator {};

float Pick(Spread spread) {
    return spread.IsConstant() ? spread.Min : Global<ParticleChance>().Range(spread.Min, spread.Max);
}

Vector3 LeavingDirection(EmitterShape shape, float angle) {
    RandomGenerator& chance = Global<ParticleChance>();
    switch (shape) {
        case EmitterShape::Sphere: return chance.OnUnitSphere();
        case EmitterShape::Circle: return Vector3::FromXZ(chance.OnUnitCircle());
        case EmitterShape::Fan: return Vector3::FromXZ(Rotated(Vector2::Up(), chance.Range(-angle, angle)));
        case EmitterShape::Dome: {
            const Vector3 direction = chance.OnUnitSphere();
            return direction.WithY(std::abs(direction.y));
        }
        case EmitterShape::Cone: {
            const float ahead = chance.Range(Cos(ToRadians(angle)), 1.f);
            return Vector3::FromXY(chance.OnUnitCircle() * std::sqrt(1 - Square(ahead)), ahead);
        }
    }
    return {};
}

template <class Value>
Value AtAge(const std::vector<Value>& values, const Particle& particle, Value otherwise) {
    if (values.empty()) return otherwise;
    const float place = InverseLerp(particle.Lifetime, 0, particle.RemainingLifetime) * (values.size() - 1);
    const auto index = static_cast<std::size_t>(std::max(ToInt(place), 0));
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], place - index);
}

}  // namespace

template <class Action>
void ParticleSystem::ForEach(WithChildren children, Action action) {
    if (children == WithChildren::Yes && HasObject())
        GetObject().ForEachComponentInChildren<ParticleSystem>(Include::Active, action);
    else
        action(*this);
}

void ParticleSystem::Play(WithChildren children) {
    ForEach(children, [](ParticleSystem& system) { system.Start(); });
}

void ParticleSystem::Stop(WithChildren children, StopBehaviour behaviour) {
    ForEach(children, [](ParticleSystem& system) { system._isEmitting = false; });
    if (behaviour == StopBehaviour::StopEmittingAndClear) Clear(children);
}

void ParticleSystem::Clear(WithChildren children) {
    ForEach(children, [](ParticleSystem& system) { system._particles.clear(); });
}

void ParticleSystem::Start() {
    if (_isEmitting) return;
    _isEmitting = true;
    _time = Delay > 0 ? -Delay : 0;
    _owed = 0;
}

void ParticleSystem::OnPlayChanged(bool isInPlay) {
    Renderer::OnPlayChanged(isInPlay);
    if (!isInPlay) return Stop(WithChildren::No, StopBehaviour::StopEmittingAndClear);

    if (_particles.capacity() == 0) MakeRoom();
    if (PlayOnShow) Start();
}

/// For as many as live at once, so that a pooled effect allocates when it is built and not when it is first needed.
void ParticleSystem::MakeRoom() {
    float most = Rate * Lifetime.Max + 1;
    for (const Burst& burst : Bursts) most += burst.Count.Max;
    _particles.reserve(static_cast<std::size_t>(std::max(0, std::min(RoundToInt(most) + 1, MaxParticles))));
}

void ParticleSystem::OnLateFrame() {
    const float seconds = Clock::FrameTime();
    if (seconds <= 0) return;
    if (!_particles.empty()) Move(seconds);
    if (_isEmitting) EmitFor(seconds);
}

void ParticleSystem::Move(float seconds) {
    Vector3 fall = Gravity != 0 ? Physics::Gravity() * (Gravity * seconds) : Vector3{};
    if (!InWorldSpace) fall = GetTransform().DirectionToLocal(fall);
    const float kept = std::max(0.f, 1 - Drag * seconds);
    for (Particle& particle : _particles) {
        particle.Velocity = particle.Velocity * kept + fall;
        particle.Position += particle.Velocity * seconds;
        particle.Roll += particle.Spin * seconds;
        particle.RemainingLifetime -= seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0; });
}

void ParticleSystem::EmitFor(float seconds) {
    const float round = std::max(Duration, k_shortestRound);
    for (float end = _time + seconds;; end -= round) {
        const bool endsRound = end >= round;
        for (const Burst& burst : Bursts) {
            const float moment = std::min(burst.Time, round);
            if (_time <= moment && (moment < end || endsRound)) Emit(RoundToInt(Pick(burst.Count)));
        }
        _owed += Rate * std::max(0.f, std::min(end, round) - std::max(_time, 0.f));
        Emit(FloorToInt(_owed));
        _owed -= std::floor(_owed);

        _time = endsRound ? 0 : end;
        if (endsRound) _isEmitting = Loop;
        if (!endsRound || !Loop) return;
    }
}

void ParticleSystem::Emit(int count) {
    const int most = std::min(MaxParticles, k_mostParticles);
    for (; count > 0 && std::ssize(_particles) < most; --count) _particles.push_back(NewParticle());
}

Particle ParticleSystem::NewParticle() const {
    const Vector3 direction = LeavingDirection(Shape, Angle);
    const float lifetime = Pick(Lifetime);
    Particle particle{.Position = Radius > 0 ? direction * (Radius * std::sqrt(Pick({0, 1}))) : Vector3{},
                      .Velocity = direction * Pick(StartSpeed) + Drift,
                      .Lifetime = lifetime,
                      .RemainingLifetime = lifetime,
                      .Size = Pick(StartSize),
                      .Roll = Pick(StartRoll),
                      .Spin = Pick(Spin)};
    if (!Colours.empty()) particle.Colour = Colours[Global<ParticleChance>().Index(Colours.size())];
    if (InWorldSpace) {
        const Quaternion turn = GetTransform().Rotation();
        const float scale = ObjectScale();
        particle.Position = GetTransform().Position() + turn * particle.Position * scale;
        particle.Velocity = turn * particle.Velocity * scale;
    }
    return particle;
}

float ParticleSystem::ObjectScale() const {
    return ScalesWithObject ? std::abs(GetTransform().Scale().x) : 1;
}

float ParticleSystem::LargestGrowth() const {
    return ObjectScale() * (SizeOverLife.empty() ? 1 : *std::max_element(SizeOverLife.begin(), SizeOverLife.end()));
}

Vector3 ParticleSystem::WorldPositionOf(const Particle& particle) const {
    if (InWorldSpace) return particle.Position;
    return GetTransform().Position() + GetTransform().DirectionToWorld(particle.Position) * ObjectScale();
}

Bounds ParticleSystem::WorldBounds() const {
    if (_particles.empty()) return {GetTransform().Position(), {}};

    Vector3 min = WorldPositionOf(_particles[0]), max = min;
    float largest = 0;
    for (const Particle& particle : _particles) {
        const Vector3 position = WorldPositionOf(particle);
        min = Min(min, position);
        max = Max(max, position);
        largest = std::max(largest, particle.Size);
    }
    return Bounds::FromCorners(min, max).Grown(largest * LargestGrowth() + RingWidth);
}

void ParticleSystem::Draw(Brush& brush) const {
    const Paint common = GetPaint();
    const float scale = ObjectScale(), largestGrowth = LargestGrowth();
    for (const Particle& particle : _particles) {
        const float size = particle.Size * scale * AtAge(SizeOverLife, particle, 1.f);
        if (!(size > 0)) continue;

        const Paint paint{common.Tint * particle.Colour * AtAge(ColourOverLife, particle, Colour::White()),
                          common.Flash};
        const Vector3 heading = InWorldSpace ? particle.Velocity : GetTransform().DirectionToWorld(particle.Velocity);
        const FlatPlace where = brush.Place(WorldPositionOf(particle), Facing, heading).Rolled(particle.Roll);
        if (Sprite) {
            const float width = Sprite->Size().x;
            brush.Picture(*Sprite, 0, where.Stretched(Vector2::One() * (size / width)),
                          particle.Size * largestGrowth / width, paint);
        } else if (RingWidth > 0) {
            brush.Ring(where, std::max(0.f, size - RingWidth) / 2, (size + RingWidth) / 2, 360, paint);
        } else {
            brush.Spot(where.Stretched(Vector2::One() * (size / 2)), paint);
        }
    }
}

}  // namespace Orvane
