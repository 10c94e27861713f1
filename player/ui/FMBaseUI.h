#pragma once

// The base of screens that open and close with a clip. The `AnimationFSMMono` on the screen's object plays "Enter",
// then "Idle" if it has that state, and at the end "Exit". The view counts as presented, or dismissed, only once
// nothing plays: so "Enter" and "Exit" must not loop.

#include <string>
#include <string_view>

#include "framework/flow/views/SceneObjectViews.h"

namespace Veskar::Framework::Animation {
class AnimationFSMMono;
}

namespace Veskar::Framework::Flow {

class FirstGlance;

class FMBaseUI : public FlowViewMono {
public:
    static constexpr std::string_view ANIM_ENTER = "Enter";
    static constexpr std::string_view ANIM_EXIT = "Exit";
    static constexpr std::string_view ANIM_IDLE = "Idle";

    /// A plain `FVBaseUI`, for screens that have nothing to fill in.
    std::shared_ptr<IFlowView> GetFlowView() override;

    void PlayEnterAnimation() { PlayAnimation(ANIM_ENTER); }
    /// "Idle" follows it.
    void PlayAnimation(std::string_view animationName);
    void PlayExitAnimation();

    bool IsPlayingAnimation() const;
    bool IsPlayingAnimation(std::string_view animationId) const;

    void OnWake() override;

private:
    Routine WaitAnimationEnd(std::string_view nextAnimation);

    Ref<Animation::AnimationFSMMono> _animationMono;  // none: it opens and closes at once
    RoutineHandle _waitForIdle;

    ORVANE_MEMBERS(FMBaseUI, (FlowViewMono))
};

/// Its screen stays in the scene, hidden, when it is discarded.
class FVBaseUI : public FVMonoBase {
public:
    explicit FVBaseUI(FMBaseUI& flowMono) : FVMonoBase(flowMono), _flowMono(&flowMono) {}

protected:
    void StateEntry_Presenting() override;
    void StateUpdate_Presenting() override;
    void StateEntry_Interactive() override;
    void StateUpdate_Interactive() override;
    void StateEntry_Dismissing() override;
    void StateUpdate_Dismissing() override;
    void StateExit_Dismissing() override;
    void OnInputStateChanged() override;

    /// Whoever puts other things on offer calls it: they are to be seen before they can be pressed (see `FirstGlance`).
    void AwaitFirstGlance();

    Ref<FMBaseUI> _flowMono;

private:
    bool IsAnimating() const { return _flowMono && _flowMono->IsPlayingAnimation(); }
    bool IsAtRest() const { return !IsAnimating() || _flowMono->IsPlayingAnimation(FMBaseUI::ANIM_IDLE); }
    FirstGlance* GetFirstGlance() const;
};

}  // namespace Veskar::Framework::Flow
