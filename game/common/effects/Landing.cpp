#include "game/common/effects/Landing.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"

namespace Veskar::Mirel::Game {

void Landing::TriggerLandingVfx() {
    const auto* effect = Assets::Load<Template>(particleEffectPath);
    if (!effect) return Log::Warning("Failed to load particle effect prefab. Check the path.");

    effect->Instantiate({.Position = GetTransform().Position(), .Rotation = Quaternion()});
}

}  // namespace Veskar::Mirel::Game
