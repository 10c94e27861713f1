#include "framework/flow/FSBase.h"

#include "engine/base/Errors.h"
#include "framework/flow/FlowUtils.h"

namespace Veskar::Framework::Flow {

void FSBase::StateEntry_Initializing() {
    if (_view) {
        TakeView();
    } else if (_viewProvider) {
        RequestViewFromProvider();
    } else {
        Complete(TransitionEnum::CompleteInitialization);
    }
}

void FSBase::RequestViewFromProvider() {
    if (_view || !_viewProvider) return;
    _viewProvider->Request([self = Ref<FSBase>(this)](const IFlowViewProviderRequestStatus& status) {
        if (self) self->OnViewProviderResult(status);
    });
}

void FSBase::OnViewProviderResult(const IFlowViewProviderRequestStatus& status) {
    if (FlowUtils::IsError(status.Status())) return FailTransition(status.ErrorMessage());
    _view = status.View();
    if (!_view) return FailTransition("The view provider gave no view");
    RunStep([this] { TakeView(); });
}

void FSBase::TakeView() {
    // Refused before it can write its own texts over those of the other.
    const IFlowState* other = _view->ParentFlowState();
    if (other && other != this && _view->CurrentState() > FlowViewFSMStateEnum::Dismissed)
        return FailTransition("Its screen is shown by " + other->Name());
    OnViewProvided();
}

void FSBase::OnViewProvided() {
    _view->SetParentFlowState(this);
    if (FlowUtils::IsInitialized(*_view)) {
        OnViewInitialized();
    } else {
        InitializeView();
    }
}

void FSBase::InitializeView() {
    _view->TryInitialize(WhenViewIsDone([this] { OnViewInitialized(); }));
}

void FSBase::OnViewInitialized() {
    _view->OnWillForeground();
    Complete(TransitionEnum::CompleteInitialization);
}

void FSBase::PresentView() {
    if (!_view) return Complete(TransitionEnum::CompleteAttachment);
    _isShowingView = _view->CurrentState() == FlowViewFSMStateEnum::Dismissed;
    if (_isShowingView) _view->SetParentFlowState(this);  // another state may have had it meanwhile
    _view->TryPresent(CompleteWhenViewIsDone(TransitionEnum::CompleteAttachment));
}

void FSBase::BeginInteractivity() {
    if (!_view) return;
    const bool isDue = _view->CurrentState() == FlowViewFSMStateEnum::Presented;
    const IFlowView::RequestStatus status = _view->TryBeginInteraction();
    if (isDue && FlowUtils::IsError(status->Status())) FailTransition(status->ErrorMessage());
}

bool FSBase::TryRestoreInput() {
    const auto takesInput = [this] {
        return _view->CurrentState() == FlowViewFSMStateEnum::Interactive &&
               _view->InputState() == FlowInputState::Interactive;
    };
    if (!_view || takesInput()) return true;

    if (_view->CurrentState() == FlowViewFSMStateEnum::Interactive) _view->TryEndInteraction();
    _view->TryBeginInteraction();
    return takesInput();
}

void FSBase::EndInteractivity() {
    if (_view) _view->TryEndInteraction();
}

void FSBase::BackgroundView() {
    if (!_view) return Complete(TransitionEnum::CompleteBackgrounding);
    _view->TryBackground(CompleteWhenViewIsDone(TransitionEnum::CompleteBackgrounding));
}

void FSBase::ForegroundView() {
    if (!_view) return Complete(TransitionEnum::CompleteForegrounding);
    _view->SetParentFlowState(this);
    _view->TryForeground(CompleteWhenViewIsDone(TransitionEnum::CompleteForegrounding));
}

void FSBase::DismissView() {
    if (!_view) return Complete(TransitionEnum::CompleteDetachment);
    _view->TryDismiss(WhenViewIsDone([this] {
        _isShowingView = false;
        Complete(TransitionEnum::CompleteDetachment);
    }));
}

void FSBase::DestroyView() {
    if (_view) _view->TryDestroy();
}

void FSBase::OnDropped() {
    FlowState::OnDropped();
    if (!_view) return;
    const bool failedToInitialise = _view->CurrentState() == FlowViewFSMStateEnum::Initializing;
    if (std::exchange(_isShowingView, false) || failedToInitialise) _view->Withdraw();
}

void FSBase::Complete(TransitionEnum completion) {
    _fsm.TryLatentTransition(completion);
}

IFlowView::ResultDelegate FSBase::WhenViewIsDone(std::function<void()> step) {
    return [self = Ref<FSBase>(this), step = std::move(step)](const FlowViewTransitionStatus& status) {
        if (!self) return;
        if (FlowUtils::IsError(status.Status())) return self->FailTransition(status.ErrorMessage());
        self->RunStep(step);
    };
}

IFlowView::ResultDelegate FSBase::CompleteWhenViewIsDone(TransitionEnum completion) {
    return WhenViewIsDone([this, completion] { Complete(completion); });
}

void FSBase::RunStep(const std::function<void()>& step) {
    try {
        step();
    } catch (...) {
        FailTransition(MessageOf(std::current_exception()));
    }
}

}  // namespace Veskar::Framework::Flow
