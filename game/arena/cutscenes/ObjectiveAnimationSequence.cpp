/*
 * Stages a named state across groups of pieces. The plain Play sends the pieces to it in one pass,
 * while the routine starts a child routine for each group, which in turn starts one for each
 * piece, so that groups and pieces overlap in time. Waiting runs back up the same way: a group
 * ends when its pieces have, and the outer routine, if asked to wait, when its groups have.
 */
#include "game/arena/cutscenes/ObjectiveAnimationSequence.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace Veskar::Mirel::Game::Components::Objectives {
namespace {

Wait Seconds(const ObjectiveAnimationSequenceElement& state, float seconds) {
    return state.HasUnscaledTime ? Wait::UnscaledSeconds(seconds) : Wait::Seconds(seconds);
}

/// One that was stopped has ended too, so nobody waits for ever on a state that another has cut short.
Routine UntilAllHaveEnded(std::vector<RoutineHandle> routines) {
    while (std::ranges::any_of(routines, &RoutineHandle::IsRunning)) co_yield Wait::NextFrame();
}

// The state is a reference into _animationsSequence, so that list must not change while routines
// run.
Routine PlayPiece(const ObjectiveAnimationSequenceElement& state, Ref<AnimatableMono> piece, float delay) {
    co_yield Seconds(state, delay);
    // The piece can be destroyed during any wait, hence a test after each.
    if (!piece) co_return;
    piece->GoToState(state.StateId);

    // An animator can only tell the length of a transition that has begun.
    if (IsExactly<AnimatorMono>(piece)) co_yield Wait::EndOfFrame();
    if (!piece) co_return;
    if (const auto duration = piece->TryGetDurationOfState(state.StateId)) co_yield Seconds(state, *duration);
}

}  // namespace

void ObjectiveAnimationSequence::Play(std::string_view stateId) {
    const State* state = FindState(stateId);
    if (!state) return;

    for (const ObjectiveAnimationData& element : state->AnimationSequence) {
        for (std::size_t index = 0; index < element.Animators.size(); ++index) {
            if (AnimatableMono* piece = element.Animators[index].Get())
                piece->GoToState(stateId);
            else
                WarnOfMissingPiece(index, *state);
        }
    }
}

// The name is taken by value because a coroutine can outlive the text that its caller passed.
Routine ObjectiveAnimationSequence::Play(std::string stateId, bool waitForCompletion) {
    const State* state = FindState(stateId);
    if (!state) co_return;

    // Comes after the lookup, so an unknown name leaves the current staging alone, and before the
    // new routines start, or it would end those too.
    StopRoutines();
    std::vector<RoutineHandle> elements;
    for (const ObjectiveAnimationData& element : state->AnimationSequence)
        elements.push_back(StartRoutine(PlayElement(*state, element)));
    if (waitForCompletion) co_yield UntilAllHaveEnded(std::move(elements));
}

const ObjectiveAnimationSequence::State* ObjectiveAnimationSequence::FindState(std::string_view stateId) const {
    // Searching from the back makes the later of two equal names win.
    const auto last = std::find_if(_animationsSequence.rbegin(), _animationsSequence.rend(),
                                   [&](const State& state) { return state.StateId == stateId; });
    return last == _animationsSequence.rend() ? nullptr : &*last;
}

Routine ObjectiveAnimationSequence::PlayElement(const State& state, const ObjectiveAnimationData& element) {
    co_yield Seconds(state, element.Delay);

    std::vector<RoutineHandle> pieces;
    for (std::size_t index = 0; index < element.Animators.size(); ++index) {
        if (!element.Animators[index]) {
            WarnOfMissingPiece(index, state);
            continue;
        }
        // Counts from the end of the group's delay: with a Delay of 0.3 and a range of 0 to 0.2, a
        // draw of 0.05 starts the piece 0.35 s into the state.
        const float delay = Random::Range(element.ElementsMinDelay, element.ElementsMaxDelay);
        pieces.push_back(StartRoutine(PlayPiece(state, element.Animators[index], delay)));
    }
    co_yield UntilAllHaveEnded(std::move(pieces));
}

void ObjectiveAnimationSequence::WarnOfMissingPiece(std::size_t index, const State& state) const {
    Log::Warning(Format("Element {0} for {1}, object: {2} was null!", index, state.StateId, Name()), this);
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
