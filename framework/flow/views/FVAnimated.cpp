#include "framework/flow/views/FVAnimated.h"

namespace Veskar::Framework::Flow {

FVAnimated::FVAnimated(FMAnimated* fmMono)
    : FVSceneObjectBasicPresentation(fmMono ? &fmMono->GetObject() : nullptr), _fmMono(fmMono) {}

void FVAnimated::StateEntry_Presenting() {
    SetObjectActive(true);
    if (AnimationStatePlayer* player = Player()) player->GoToState(PresentAnimName());
}

void FVAnimated::StateUpdate_Presenting() {
    CompleteUnlessPlaying(TransitionEnum::CompletePresentation);
}

void FVAnimated::StateEntry_Dismissing() {
    if (AnimationStatePlayer* player = Player()) player->GoToState(DismissAnimName());
}

void FVAnimated::StateUpdate_Dismissing() {
    CompleteUnlessPlaying(TransitionEnum::CompleteDismissal);
}

void FVAnimated::StateExit_Dismissing() {
    SetObjectActive(false);
}

AnimationStatePlayer* FVAnimated::Player() const {
    return _fmMono ? _fmMono->AnimationFSMMono.Get() : nullptr;
}

void FVAnimated::CompleteUnlessPlaying(TransitionEnum completion) {
    const AnimationStatePlayer* player = Player();
    if (!player || !player->IsPlaying()) _fsm.TryTransition(completion);
}

}  // namespace Veskar::Framework::Flow
