#pragma once

#include <functional>
#include <unordered_set>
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

/// Tests the particles of its object's `ParticleSystem`, as points, against the colliders it was given.
/// Only colliders near the particles cost anything, so a whole horde may be listed.
class ParticleProbe : public Component {
public:
    void AddCollider(Ref<Collider> collider) { _colliders.insert(collider); }
    void RemoveCollider(Ref<Collider> collider) { _colliders.erase(collider); }
    bool HasCollider(Ref<Collider> collider) const { return _colliders.contains(collider); }

    /// Optional: chooses further colliders among those near the particles, for a crowd that comes and goes.
    std::function<bool(const Collider&)> AlsoTests;

    /// Raised late in each frame in which time has passed and particles live.
    Event<const ParticleReport&> OnReport;

    void OnLateFrame() override;

private:
    std::unordered_set<Ref<Collider>> _colliders;
    std::vector<Collider*> _near;
    ParticleReport _report;

    ORVANE_MEMBERS(ParticleProbe, ())
};

}  // namespace Orvane
