/*
 * Plays effects by their path at the object's position, moved if need be by an offset that the
 * event carries as an asset.
 */
#include "game/arena/cutscenes/AnimationVfxTrigger.h"

#include "engine/base/Casts.h"
#include "game/common/effects/VfxTrigger.h"

namespace Veskar::Mirel::Game {

Vector3 PositionWithOffset(const Transform& origin, const OperationEvent& event) {
    // An object of another type gives null, so the effect stays at the origin.
    const auto* offset = As<Vector3Variable>(event.Object);
    return origin.Position() + (offset ? origin.DirectionToWorld(offset->Value) : Vector3::Zero());
}

void AnimationVfxTrigger::Play(const std::string& vfxPath) {
    VfxTrigger::Play(vfxPath, GetTransform().Position());
}

void AnimationVfxTrigger::PlayWithOffset(const OperationEvent& event) {
    VfxTrigger::Play(event.Text, PositionWithOffset(GetTransform(), event));
}

}  // namespace Veskar::Mirel::Game
