#pragma once

// Sparks, drops, flames and rings: many small pictures that are born by a rate or in bursts, fly, and are gone.
// They move after the frame's callbacks, in scaled time, with or without a window. Hiding the object clears them.
//
//     { "$type": "ParticleSystem", "Duration": 0.25, "Bursts": [ { "Count": 7 } ], "Shape": "Circle",
//       "Lifetime": 0.25, "StartSpeed": [3, 5], "StartSize": [0.15, 0.3], "SizeOverLife": [1, 1, 0],
//       "Tint": "#FF7D66" }

#include <span>
#include <vector>

#include "engine/render/Facing.h"
#include "engine/render/Renderer.h"

namespace Orvane {

/// A value drawn anew for each particle. Authored as a number, or as [min, max].
struct Spread {
    float Min = 0;
    float Max = Min;

    bool IsConstant() const { return Min == Max; }
    Spread operator*(float factor) const { return {Min * factor, Max * factor}; }

    ORVANE_MEMBERS(Spread, (), Min, Max)
    static void Describe(RulesOf<Spread>& rules);
};

struct Burst {
    float Time = 0;  ///< seconds into each round
    Spread Count{1};

    ORVANE_MEMBERS(Burst, (), Time, Count)
};

/// Where particles are born, within `Radius`, and which way they leave.
enum class EmitterShape {
    Sphere,  ///< to all sides
    Dome,    ///< to all sides and upwards
    Circle,  ///< to all sides, level
    Fan,     ///< level, at most `Angle` from the object's forward
    Cone,    ///< at most `Angle` from the object's forward
};
ORVANE_ENUM(EmitterShape, Sphere, Dome, Circle, Fan, Cone)

struct Particle {
    Vector3 Position;  ///< in the world, or in the object's space if that is where the system plays
    Vector3 Velocity;
    float Lifetime = 1;
    float RemainingLifetime = 1;
    float Size = 1;
    float Roll = 0;
    float Spin = 0;
    Orvane::Colour Colour{1, 1, 1, 1};
};

enum class WithChildren { No, Yes };
enum class StopBehaviour { StopEmitting, StopEmittingAndClear };

class ParticleSystem : public Renderer {
public:
    ParticleSystem() { Layer = DrawLayer::Effects; }

    float Duration = 1;  ///< seconds of one round of emitting
    float Delay = 0;     ///< before the first round
    bool Loop = false;
    bool PlayOnShow = true;
    int MaxParticles = 200;
    float Rate = 0;  ///< particles a second
    std::vector<Burst> Bursts;

    EmitterShape Shape = EmitterShape::Sphere;
    float Radius = 0;
    float Angle = 25;
    bool InWorldSpace = true;      ///< otherwise they move with the object
    bool ScalesWithObject = true;  ///< lengths and speeds grow with the object's scale

    Spread Lifetime{1};
    Spread StartSpeed{0};
    Spread StartSize{1};  ///< metres across
    Spread StartRoll{0};  ///< degrees
    Spread Spin{0};       ///< degrees a second
    Vector3 Drift;        ///< metres a second, added to each start velocity
    float Gravity = 0;    ///< share of the world's
    float Drag = 0;       ///< share of the speed lost in a second

    Orvane::Sprite* Sprite = nullptr;  ///< none: a disc, or a ring
    float RingWidth = 0;               ///< metres; it stays the same while the ring grows
    Orvane::Facing Facing = Facing::Camera;
    std::vector<Colour> Colours;         ///< each particle takes one of them
    std::vector<float> SizeOverLife;     ///< factors, spread evenly from birth to death
    std::vector<Colour> ColourOverLife;  ///< the same

    /// Starts from the beginning, unless it is emitting already. On a hidden object it waits until that is shown.
    void Play(WithChildren children = WithChildren::Yes);
    void Stop(WithChildren children = WithChildren::Yes, StopBehaviour behaviour = StopBehaviour::StopEmitting);
    void Clear(WithChildren children = WithChildren::Yes);
    /// At once, playing or not, as far as `MaxParticles` allows.
    void Emit(int count);

    bool IsEmitting() const { return _isEmitting; }
    /// Emitting, or with particles still alive.
    bool IsPlaying() const { return _isEmitting || !_particles.empty(); }

    /// The live ones, oldest first, to read and to change.
    std::span<Particle> Particles() { return _particles; }
    std::span<const Particle> Particles() const { return _particles; }
    Vector3 WorldPositionOf(const Particle& particle) const;

    Bounds WorldBounds() const override;
    void Draw(Brush& brush) const override;

    void OnLateFrame() override;
    void OnPlayChanged(bool isInPlay) override;

private:
    template <class Action>
    void ForEach(WithChildren children, Action action);
    void MakeRoom();
    void Start();
    void Move(float seconds);
    void EmitFor(float seconds);
    Particle NewParticle() const;
    float ObjectScale() const;
    float LargestGrowth() const;

    std::vector<Particle> _particles;
    float _time = 0;  // in the round; below 0 during the delay
    float _owed = 0;  // the fraction of a particle that the rate has not yet paid out
    bool _isEmitting = false;

    ORVANE_MEMBERS(ParticleSystem, (Renderer), Duration, Delay, Loop, PlayOnShow, MaxParticles, Rate, Bursts, Shape,
                   Radius, Angle, InWorldSpace, ScalesWithObject, Lifetime, StartSpeed, StartSize, StartRoll, Spin,
                   Drift, Gravity, Drag, Sprite, RingWidth, Facing, Colours, SizeOverLife, ColourOverLife)
};

}  // namespace Orvane
