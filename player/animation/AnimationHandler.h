#pragma once

#include <functional>

#include "engine/animation/ClipPlayer.h"
#include "engine/base/Task.h"

namespace Veskar::Game::Scene::Animations {

/// Plays one clip as a task: `co_await handler.SetAnimationState("Open").SetDurationRatio(2).PlayAsync();`
class AnimationHandler : public Referable {
public:
    using OnAnimationUpdate = std::function<void(float normalisedTime)>;
    using OnAnimationComplete = std::function<void()>;

    explicit AnimationHandler(ClipPlayer& animation) : _animation(animation) {}

    bool HasAnimationState(std::string_view name) const;

    AnimationHandler& SetAnimationState(ClipState* state);
    AnimationHandler& SetAnimationState(std::string_view name);
    /// 2 takes twice as long.
    AnimationHandler& SetDurationRatio(float ratio);
    AnimationHandler& SetBlendTime(float blendTime);
    AnimationHandler& SetUpdateCallback(OnAnimationUpdate callback);
    AnimationHandler& SetCompleteCallback(OnAnimationComplete callback);

    /// Tells the progress in each frame, then 1, then the completion, and forgets all that was set.
    Task<> PlayAsync();

    /// Forgets all that was set. A task under way ends in the next frame, without a callback; the clip plays on.
    void Reset();
    void Abort() { Reset(); }

private:
    struct Settings {
        Ref<ClipState> State;
        OnAnimationUpdate Update;
        OnAnimationComplete Complete;
        float DurationRatio = 1;
        float BlendTime = 0;
    };

    void Start(ClipState& state);

    Ref<ClipPlayer> _animation;
    Settings _settings;
    int _resets = 0;
};

}  // namespace Veskar::Game::Scene::Animations
