#include "game/arena/cutscenes/AnimationVfxTrigger.h"

#include "engine/base/Casts.h"
#include "game/common/effects/VfxTrigger.h"

namespace Veskar::Mirel::Game {

void AnimationVfxTrigger::Play(const std::string& vfxPath) {
    VfxTrigger::Play(vfxPath, GetTransform().Position());
}

void AnimationVfxTrigger::PlayWithOffset(const OperationEvent& event) {
    Vector3 position = GetTransform().Position();
    if (const auto* offset = As<Vector3Variable>(event.Object))
        position += GetTransform().DirectionToWorld(offset->Value);
    VfxTrigger::Play(event.Text, position);
}

}  // namespace Veskar::Mirel::Game
