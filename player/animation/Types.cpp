/*
 * Registers the animation components, and with some of them the methods that can be called by name
 * as operations.
 */
#include "player/animation/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/animation/AttractAnimationMono.h"
#include "player/animation/FlashAnimatorProxy.h"
#include "player/animation/OrvaneEventAnimationTimelineListener.h"
#include "player/animation/UnscaledTimeAnimation.h"

namespace Veskar::Framework::Animation {

void RegisterTypes(TypeRegistry& types) {
    using Listener = Game::Scene::Animations::OrvaneEventAnimationTimelineListener;

    // The strings are separate from the method names: renaming a method leaves authored calls
    // working, while changing a string breaks them. `TryGoToState` is not offered, so authored
    // calls cannot set a speed or a start time.
    types.Add<AnimationFSMMono>()
        .Operation("GoToState", &AnimationFSMMono::GoToState)
        .Operation("SkipToStateEnd", &AnimationFSMMono::SkipToStateEnd);
    types.Add<AttractAnimationMono>().Operation("ResetCountdown", &AttractAnimationMono::ResetCountdown);
    types.Add<FlashAnimatorProxy>();
    types.Add<Listener>().Operation("TriggerEvent", &Listener::TriggerEvent);
    // Lives in another namespace but is registered here with the rest.
    types.Add<Mirel::Common::UnscaledTimeAnimation>();
}

}  // namespace Veskar::Framework::Animation
