/*
 * Takes a screen through presenting, interactive and dismissing by polling its animation. The
 * view's state handlers start clips through FMBaseUI, then try the next transition on each update
 * until the animation allows it. While the screen is interactive, an optional FirstGlance on the
 * same object decides whether inputs are held back.
 */
#include "player/ui/FMBaseUI.h"

#include "engine/input/Input.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/ui/FirstGlance.h"

namespace Veskar::Framework::Flow {

std::shared_ptr<IFlowView> FMBaseUI::GetFlowView() {
    return GetOrMakeView<FVBaseUI>(*this);
}

void FMBaseUI::OnWake() {
    _animationMono = GetComponent<Animation::AnimationFSMMono>();
}

void FMBaseUI::PlayAnimation(std::string_view animationName) {
    if (!_animationMono) return;

    _waitForIdle.Stop();
    _animationMono->GoToState(animationName);
    // Without an "Idle" state no wait is started: the clip simply ends, and the screen is at rest
    // because nothing plays.
    if (_animationMono->TryGetClipForState(ANIM_IDLE)) _waitForIdle = StartRoutine(WaitAnimationEnd(ANIM_IDLE));
}

void FMBaseUI::PlayExitAnimation() {
    // A wait left running would start "Idle" once "Exit" had ended, and the dismissal could then
    // miss its end.
    _waitForIdle.Stop();
    if (!_animationMono) return;

    // Where there is no "Exit", a looping "Idle" would keep the screen open for ever.
    if (!_animationMono->TryGoToState(ANIM_EXIT)) _animationMono->Stop();
}

bool FMBaseUI::IsPlayingAnimation() const {
    return _animationMono && _animationMono->IsPlaying();
}

bool FMBaseUI::IsPlayingAnimation(std::string_view animationId) const {
    return IsPlayingAnimation() && _animationMono->GetCurrentState() == animationId;
}

Routine FMBaseUI::WaitAnimationEnd(std::string_view nextAnimation) {
    while (IsPlayingAnimation()) co_yield Wait::EndOfFrame();
    if (_animationMono) _animationMono->GoToState(nextAnimation);
}

void FVBaseUI::StateEntry_Presenting() {
    SetObjectActive(true);
    if (_flowMono) _flowMono->PlayEnterAnimation();
}

void FVBaseUI::StateUpdate_Presenting() {
    // A playing "Idle" counts as rest here, since it may loop; dismissal instead waits until no
    // clip plays at all.
    if (IsAtRest()) _fsm.TryTransition(TransitionEnum::CompletePresentation);
}

void FVBaseUI::StateEntry_Interactive() {
    AwaitFirstGlance();
    FVMonoBase::StateEntry_Interactive();
}

void FVBaseUI::StateUpdate_Interactive() {
    FVMonoBase::StateUpdate_Interactive();
    FirstGlance* glance = GetFirstGlance();
    if (!glance) return;
    // Once over, the glance is no longer advanced, so a clip that plays later does not restart it
    // and block the inputs again.
    if (!glance->IsOver()) glance->Advance(IsAtRest());
    HoldBackInputs(!glance->IsOver());
}

void FVBaseUI::AwaitFirstGlance() {
    FirstGlance* glance = GetFirstGlance();
    if (!glance) return;
    glance->Restart();
    HoldBackInputs(true);
}

void FVBaseUI::OnInputStateChanged() {
    FVMonoBase::OnInputStateChanged();
    Input::LoosenTouches();
}

FirstGlance* FVBaseUI::GetFirstGlance() const {
    return _flowMono ? _flowMono->GetComponent<FirstGlance>() : nullptr;
}

void FVBaseUI::StateEntry_Dismissing() {
    if (_flowMono) _flowMono->PlayExitAnimation();
}

void FVBaseUI::StateUpdate_Dismissing() {
    if (!IsAnimating()) _fsm.TryTransition(TransitionEnum::CompleteDismissal);
}

void FVBaseUI::StateExit_Dismissing() {
    SetObjectActive(false);
    FVMonoBase::StateExit_Dismissing();
}

}  // namespace Veskar::Framework::Flow
