#pragma once

#include <functional>
#include <vector>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Orvane {

class Collider;

struct ParticleReport {
    struct Touch {
        int Particle;  ///< its place in `ParticleSystem::Particles()`
        Ref<Orvane::Collider> Collider;
    };

    std::vector<Touch> Inside;  ///< by particle; one that is in several colliders comes several times
    int OutsideCount = 0;
};

/// Tests the particles of its object's `ParticleSystem`, as points, against the colliders that its owner chooses.
class ParticleProbe : public Component {
public:
    /// Asked about each collider near the particles, and about no other.
    std::function<bool(const Collider&)> IsConcerned;

    /// Raised late in each frame in which time has passed and particles live.
    Event<const ParticleReport&> OnReport;

    void OnLateFrame() override;

private:
    std::vector<Collider*> _near;
    ParticleReport _report;

    ORVANE_MEMBERS(ParticleProbe, ())
};

}  // namespace Orvane
