#include "engine/render/ParticleProbe.h"

#include "engine/base/Clock.h"
#include "engine/physics/Physics.h"
#include "engine/render/ParticleSystem.h"

namespace Orvane {

void ParticleProbe::OnLateFrame() {
    const ParticleSystem* system = GetComponent<ParticleSystem>();
    if (!IsConcerned || !system || system->Particles().empty() || Clock::FrameTime() <= 0) return;

    const Bounds cloud = system->WorldBounds();
    Physics::CollectCollidersInSphere(cloud.Centre, cloud.Extents.Length(), LayerMask::All(), _near);
    std::erase_if(_near, [&](const Collider* collider) { return !IsConcerned(*collider); });

    _report.Inside.clear();
    _report.OutsideCount = 0;
    for (int index = 0; index < std::ssize(system->Particles()); ++index) {
        const Vector3 point = system->WorldPositionOf(system->Particles()[index]);
        const std::size_t before = _report.Inside.size();
        for (Collider* collider : _near)
            if (collider->ClosestPoint(point) == point) _report.Inside.push_back({index, collider});
        _report.OutsideCount += _report.Inside.size() == before;
    }
    OnReport.Raise(_report);
}

}  // namespace Orvane
