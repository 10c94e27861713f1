/*
 * Sends a named state either to the state machine on the same object or, through a map from state
 * to trigger, to an animator. Both ways ignore a missing target and give no duration for it. With
 * an animator, callers go to the state first and ask for the duration afterwards.
 */
#include "game/arena/cutscenes/AnimatableMono.h"

#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "framework/debug/DebugManager.h"
#include "player/animation/AnimationFSMMono.h"

namespace Veskar::Mirel::Game {
namespace {

const auto k_animatorLog = Core::Debug::DebugManager::GetDebug<AnimatorMono>();

}  // namespace

using Framework::Animation::AnimationFSMMono;

void AnimationMono::GoToState(std::string_view stateName) {
    if (auto* states = GetComponent<AnimationFSMMono>()) states->GoToState(stateName);
}

std::optional<float> AnimationMono::TryGetDurationOfState(std::string_view stateName) {
    const auto* states = GetComponent<AnimationFSMMono>();
    return states ? states->TryGetDurationOfState(stateName) : std::nullopt;
}

void AnimatorMono::Initialise(Animator* animator) {
    _animator = animator;
}

void AnimatorMono::GoToState(std::string_view stateName) {
    const std::string* trigger = _stateTriggers.Find(std::string(stateName));
    if (_animator && trigger) _animator->SetTrigger(*trigger);
}

std::optional<float> AnimatorMono::TryGetDurationOfState(std::string_view stateName) {
    if (!_animator) return std::nullopt;

    // The name is only logged and plays no part in the sum. A transition of 0.25 s into a state of
    // 1.5 s gives 1.75 s.
    const float duration = _animator->TransitionDuration() + _animator->StateLength();
    k_animatorLog->DebugFormat("{0} {1}", stateName, duration);
    return duration;
}

}  // namespace Veskar::Mirel::Game
