#include "framework/flow/views/SceneObjectViews.h"

#include "engine/base/Casts.h"

namespace Veskar::Framework::Flow {

std::vector<IFlowInput*> FVSceneObjectBase::FindEmbeddedInputs() {
    if (!_sceneObject) return {};
    return _sceneObject->GetComponentsInChildren<IFlowInput>(Include::Inactive);
}

void FVSceneObjectBase::Withdraw() {
    FlowView::Withdraw();
    SetObjectActive(false);
}

void FVSceneObjectBase::SetObjectActive(bool isActive) {
    if (_sceneObject) _sceneObject->SetActive(isActive);
}

void FVSceneObjectBasicPresentation::StateEntry_Initializing() {
    _fsm.TryLatentTransition(TransitionEnum::CompleteInitialization);
}

void FVSceneObjectBasicPresentation::StateEntry_Presenting() {
    SetObjectActive(true);
    _fsm.TryLatentTransition(TransitionEnum::CompletePresentation);
}

void FVSceneObjectBasicPresentation::StateEntry_Backgrounding() {
    SetObjectActive(_remainActiveInBackground);
    _fsm.TryLatentTransition(TransitionEnum::CompleteBackgrounding);
}

void FVSceneObjectBasicPresentation::StateEntry_Foregrounding() {
    SetObjectActive(true);
    _fsm.TryLatentTransition(TransitionEnum::CompleteForegrounding);
}

void FVSceneObjectBasicPresentation::StateEntry_Dismissing() {
    SetObjectActive(false);
    _fsm.TryLatentTransition(TransitionEnum::CompleteDismissal);
}

FVMonoBase::FVMonoBase(IFlowViewMono& fm)
    : FVSceneObjectBasicPresentation(nullptr), _fm(RefToInterface(&fm)), _mono(As<Component>(&fm)) {
    if (_mono && _mono->HasObject()) _sceneObject = _mono->GetObject();
}

std::vector<IFlowInput*> FVMonoBase::FindEmbeddedInputs() {
    if (!_fm) return {};
    return _fm->GetEmbeddedInputs();
}

}  // namespace Veskar::Framework::Flow
