/*
 * Enters the cutscene components and the offset asset in the type registry, and ties operation
 * names to the methods that they call. The bases AnimatableMono and CutsceneMono get no entry of
 * their own here.
 */
#include "game/arena/cutscenes/Types.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Timeline.h"
#include "engine/reflect/TypeRegistry.h"
#include "game/arena/cutscenes/AnimationVfxTrigger.h"
#include "game/arena/cutscenes/CameraSizeAnimator.h"
#include "game/arena/cutscenes/CeremonySignals.h"
#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/cutscenes/ObjectiveAnimationSequence.h"

namespace Veskar::Mirel::Game {

void RegisterCutscenesTypes(TypeRegistry& types) {
    // The operation "Initialise" runs OnSignal, not the method called Initialise, which code calls
    // to hand over the subject.
    types.Add<AnimationFSMMonoSignal>().Operation("Initialise", &AnimationFSMMonoSignal::OnSignal);
    types.Add<AnimationMono>();
    // PlayWithOffset takes the whole event because it needs the object as well as the text.
    types.Add<AnimationVfxTrigger>()
        .Operation("Play", &AnimationVfxTrigger::Play)
        .Operation("PlayWithOffset", &AnimationVfxTrigger::PlayWithOffset);
    types.Add<AnimatorMono>();
    types.Add<CameraSizeAnimator>();
    types.Add<CeremonyCutsceneMono>();
    types.Add<ObjectiveAnimationSequence>();
    types.Add<ObjectiveCutsceneMono>();
    types.Add<PlayerSignal>().Operation("Initialise", &PlayerSignal::OnSignal);
    types.Add<Vector3Variable>();
}

}  // namespace Veskar::Mirel::Game
