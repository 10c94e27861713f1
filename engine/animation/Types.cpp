/*
 * Adds the animation types to the given registry, where the "$type" of an authored file is looked
 * up.
 */
#include "engine/animation/Types.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Timeline.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {

void RegisterAnimationTypes(TypeRegistry& types) {
    types.Add<AnimationClip>();
    types.Add<Animator>();
    types.Add<AnimatorGraph>();
    types.Add<ClipPlayer>();
    types.Add<Timeline>();
}

}  // namespace Orvane
