#pragma once

// How an objective looks in each of its states ("Spawn", "Activation", "Idling", "Win", "Failure", "Removal"): groups
// of pieces that go to the state of that name, each group after a delay, each piece after a random one of its own.
//
//     { "$type": "ObjectiveAnimationSequence", "AnimationsSequence": [
//       { "StateId": "Spawn", "AnimationSequence": [
//         { "Animators": ["@./Bowl"] },
//         { "Delay": 0.3, "ElementsMaxDelay": 0.2, "Animators": ["@./Left", "@./Right"] } ] } ] }

#include <string>
#include <vector>

#include "game/arena/cutscenes/AnimatableMono.h"

namespace Veskar::Mirel::Game::Components::Objectives {

struct ObjectiveAnimationData {
    float Delay = 0;  // seconds from the start of the state
    float ElementsMinDelay = 0;
    float ElementsMaxDelay = 0;
    std::vector<Ref<AnimatableMono>> Animators;

    ORVANE_MEMBERS(ObjectiveAnimationData, (), Delay, ElementsMinDelay, ElementsMaxDelay, Animators)
};

struct ObjectiveAnimationSequenceElement {
    std::string StateId;
    bool HasUnscaledTime = false;  // its waits go on while the game is paused
    std::vector<ObjectiveAnimationData> AnimationSequence;

    ORVANE_MEMBERS(ObjectiveAnimationSequenceElement, (), StateId, HasUnscaledTime, AnimationSequence)
};

/// A state that is not authored does nothing, and takes no time. Of two with one name the later counts.
class ObjectiveAnimationSequence final : public Component {
public:
    /// All pieces at once, without delays. What is under way goes on.
    void Play(std::string_view stateId);
    /// For the caller to run. It ends the staging of earlier states; its own goes on when the caller's routine stops.
    Routine Play(std::string stateId, bool waitForCompletion);

private:
    using State = ObjectiveAnimationSequenceElement;

    const State* FindState(std::string_view stateId) const;
    Routine PlayElement(const State& state, const ObjectiveAnimationData& element);
    void WarnOfMissingPiece(std::size_t index, const State& state) const;

    std::vector<ObjectiveAnimationSequenceElement> _animationsSequence;

    ORVANE_MEMBERS(ObjectiveAnimationSequence, (), _animationsSequence)
};

}  // namespace Veskar::Mirel::Game::Components::Objectives

namespace Veskar::Mirel::Game {
using Components::Objectives::ObjectiveAnimationSequence;
}
