#include "engine/physics/SmoothedMotion.h"

#include "engine/physics/PhysicsSystem.h"

namespace Orvane {

void SmoothedMotion::Restart() {
    _earlier = _latest = _shown = GetTransform().LocalPosition();
}

void SmoothedMotion::OnPlayChanged(bool isInPlay) {
    if (isInPlay) Restart();
    ThePhysics().SetSmoothed(*this, isInPlay);
}

void SmoothedMotion::ShowTruePlace() {
    if (GetTransform().LocalPosition() != _shown) return Restart();
    GetTransform().SetLocalPosition(_shown = _latest);
}

void SmoothedMotion::RecordStep() {
    _earlier = std::exchange(_latest, GetTransform().LocalPosition());
    _shown = _latest;
}

void SmoothedMotion::ShowPlaceBetween(float share) {
    GetTransform().SetLocalPosition(_shown = Lerp(_earlier, _latest, share));
}

}  // namespace Orvane
