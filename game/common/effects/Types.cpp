#include "game/common/effects/Types.h"

#include "engine/animation/Animator.h"
#include "engine/assets/AssetPath.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Renderer.h"
#include "game/common/effects/Landing.h"
#include "game/common/effects/Looks.h"
#include "game/common/effects/Movers.h"
#include "game/common/effects/Rotators.h"
#include "game/common/effects/Vfx.h"

namespace Veskar::Mirel::Game {

void VFX::Data::VfxData::Describe(RulesOf<VfxData>& rules) {
    rules.Member(&VfxData::vfxPath).Form(AssetPath::Read);
}

void RegisterEffectsTypes(TypeRegistry& types) {
    types.Add<AirStrikeFromToMovementLerp>();
    types.Add<animator_trail>();
    types.Add<AreaOfEffectLineBasic>();
    types.Add<AroundRotator>();
    types.Add<AutoRotate>();
    types.Add<AxisMover>();
    types.Add<Landing>().Operation("TriggerLandingVfx", &Landing::TriggerLandingVfx);
    types.Add<ParentEulerRotationInverter>();
    types.Add<PingPongRotator>();
    types.Add<PlayerTargetRotatorController>();
    types.Add<RandomRotation>();
    types.Add<RationedFlash>();
    types.Add<VfxData>();
    types.Add<VfxPoolItem>();
}

}  // namespace Veskar::Mirel::Game
