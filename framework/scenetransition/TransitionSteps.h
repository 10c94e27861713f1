#pragma once

// The blocking steps that a scene transition is made of. Any other frame-stepped sequence may use them too.

#include "framework/sequence/RoutineSequence.h"

namespace Veskar::Framework::SceneTransition {

using Utils::Coroutine::Sequence::BaseSequenceStep;
using Utils::Coroutine::Sequence::Sequence;
using Utils::Coroutine::Sequence::SequenceStep;

/// Holds its sequence until it has been unlocked as often as it was locked.
class TransitionLock : public SequenceStep {
public:
    TransitionLock();

    void Lock() { ++_lockCount; }
    void Unlock() { --_lockCount; }
    void Dispose() { Unlock(); }

private:
    Routine WaitForRelease();

    int _lockCount = 0;
};

/// Waits in scaled time: at a time scale of 0 it never ends.
class TransitionDelay : public SequenceStep {
public:
    explicit TransitionDelay(float seconds, std::string name = "TransitionDelay");
};

/// Asks for the scene, which comes at the end of the frame, and finishes at once.
class WaitSceneLoader : public SequenceStep {
public:
    explicit WaitSceneLoader(std::string sceneName);
};

}  // namespace Veskar::Framework::SceneTransition
