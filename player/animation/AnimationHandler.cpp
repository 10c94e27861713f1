/*
 * Collects settings through chained setters and plays one clip with them as a coroutine.
 * `PlayAsync` starts the clip, reports progress once a frame while the player is playing, and
 * finishes with 1, the completion and a reset. `Reset` raises a counter, by which a running task
 * sees that its settings are gone.
 */
#include "player/animation/AnimationHandler.h"

#include "engine/base/Tasks.h"

namespace Veskar::Game::Scene::Animations {
namespace {

constexpr float k_blendWeight = 0.5f;

/// By way of a copy, for the callback may reset the handler that holds it.
template <class Function, class... Arguments>
void CallIfSet(Function callback, Arguments... arguments) {
    if (callback) callback(arguments...);
}

}  // namespace

bool AnimationHandler::HasAnimationState(std::string_view name) const {
    return _animation && _animation->FindClip(name);
}

AnimationHandler& AnimationHandler::SetAnimationState(ClipState* state) {
    _settings.State = state;
    return *this;
}

AnimationHandler& AnimationHandler::SetAnimationState(std::string_view name) {
    // Without a player the state is null, and `PlayAsync` then goes straight to 1 and the
    // completion.
    return SetAnimationState(_animation ? _animation->FindState(name) : nullptr);
}

AnimationHandler& AnimationHandler::SetDurationRatio(float ratio) {
    _settings.DurationRatio = ratio;
    return *this;
}

AnimationHandler& AnimationHandler::SetBlendTime(float blendTime) {
    _settings.BlendTime = blendTime;
    return *this;
}

AnimationHandler& AnimationHandler::SetUpdateCallback(OnAnimationUpdate callback) {
    _settings.Update = std::move(callback);
    return *this;
}

AnimationHandler& AnimationHandler::SetCompleteCallback(OnAnimationComplete callback) {
    _settings.Complete = std::move(callback);
    return *this;
}

Task<> AnimationHandler::PlayAsync() {
    // Remembers the count at the start. A reset during the task, or the end of the handler, makes
    // this false for good.
    const auto isWanted = [self = Ref(this), resets = _resets] { return self && self->_resets == resets; };

    // A reference of its own, since a reset empties the settings while the task is suspended.
    if (const Ref<ClipState> state = _settings.State; state && _animation) {
        Start(*state);
        while (isWanted() && state && _animation && _animation->IsPlaying()) {
            CallIfSet(_settings.Update, state->NormalisedTime());
            co_await NextFrame();
        }
    }

    // Asked again before each step, because either callback may reset or destroy the handler. If
    // the update with 1 does so, no completion follows.
    if (isWanted()) CallIfSet(_settings.Update, 1.f);
    if (isWanted()) CallIfSet(_settings.Complete);
    if (isWanted()) Reset();
}

void AnimationHandler::Reset() {
    _settings = {};
    ++_resets;
}

void AnimationHandler::Start(ClipState& state) {
    // A ratio of 2 gives a speed of 0.5. A ratio of 0 is not divided by and gives a speed of 0.
    // The speed stays on the state after the play.
    state.Speed = _settings.DurationRatio != 0 ? 1 / _settings.DurationRatio : 0;
    if (_settings.BlendTime > 0) {
        _animation->CrossFade(state.Clip(), _settings.BlendTime, k_blendWeight);
    } else {
        _animation->Play(state.Clip());
    }
}

}  // namespace Veskar::Game::Scene::Animations
