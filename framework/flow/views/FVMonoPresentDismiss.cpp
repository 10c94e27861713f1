#include "framework/flow/views/FVMonoPresentDismiss.h"

#include "engine/animation/ClipPlayer.h"

namespace Veskar::Framework::Flow {

void FVMonoPresentDismiss::PresentAnimation(const std::string& animationName, float crossFadeLength) {
    SetObjectActive(true);
    PlayAnimationSequence(animationName, TransitionEnum::CompletePresentation, crossFadeLength);
}

void FVMonoPresentDismiss::BackgroundAnimation(const std::string& animationName, float crossFadeLength) {
    PlayAnimationSequence(animationName, TransitionEnum::CompleteBackgrounding, crossFadeLength);
}

void FVMonoPresentDismiss::ForegroundAnimation(const std::string& animationName, float crossFadeLength) {
    SetObjectActive(true);
    PlayAnimationSequence(animationName, TransitionEnum::CompleteForegrounding, crossFadeLength);
}

void FVMonoPresentDismiss::DismissAnimation(const std::string& animationName, float crossFadeLength) {
    PlayAnimationSequence(animationName, TransitionEnum::CompleteDismissal, crossFadeLength);
}

void FVMonoPresentDismiss::PlayAnimationSequence(const std::string& animationName, TransitionEnum completion,
                                                 float crossFadeLength) {
    _player = GetAnimationComponent();
    _completion = completion;
    if (_player && crossFadeLength > 0) {
        _player->CrossFade(animationName, crossFadeLength);
    } else if (_player) {
        _player->Play(animationName);
    }
    CompleteWhenClipHasEnded();
}

void FVMonoPresentDismiss::CompleteWhenClipHasEnded() {
    if (!_completion || (_player && _player->IsPlaying() && !SkipAnimation())) return;
    _fsm.TryLatentTransition(*std::exchange(_completion, std::nullopt));
}

void FVMonoPresentDismiss::Withdraw() {
    _completion.reset();
    FVMonoBase::Withdraw();
}

}  // namespace Veskar::Framework::Flow
