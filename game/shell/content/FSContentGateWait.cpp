#include "game/shell/content/FSContentGateWait.h"

#include "framework/flow/views/ViewProviders.h"

namespace Veskar::Game {
namespace {

namespace Content = Framework::Content;

constexpr const char* k_closeMessage = "Close";

}  // namespace

FSContentGateWait::FSContentGateWait(const Content::IContentDLCService& contentDlcService,
                                     Content::VirtualContentDependency virtualContentDependency,
                                     FlowStateCreationDelegate createDelegate, const std::string& name)
    : _gateName(name + "_" + virtualContentDependency.Name()),
      _dependency(std::move(virtualContentDependency)),
      _createDelegate(std::move(createDelegate)),
      _contentGater(contentDlcService) {
    _contentGater.Init(_gateName, _dependency);
}

void FSContentGateWait::StateEntry_Attaching() {
    _gateImmediateCompletes = _contentGater.Resolved();
    if (_gateImmediateCompletes)
        _fsm.TryLatentTransition(TransitionEnum::CompleteAttachment);
    else
        FSBase::StateEntry_Attaching();
}

void FSContentGateWait::StateEntry_Active() {
    // Back from under another state: the old gate will never open.
    if (std::exchange(_isGateCancelled, false)) _contentGater.Init(_gateName, _dependency);
    FSBase::StateEntry_Active();
}

void FSContentGateWait::StateUpdate_Active() {
    // Once it has left, a "Close" of the same frame would pop the state below.
    if (!TryContinueToNextState()) FSBase::StateUpdate_Active();
}

bool FSContentGateWait::TryContinueToNextState() {
    if (!_contentGater.Resolved()) {
        _contentGater.UpdateGate();
        return false;
    }

    if (const auto next = _createDelegate ? _createDelegate() : nullptr)
        _stack->Swap(next);
    else
        _stack->Pop();
    return true;
}

void FSContentGateWait::StateEntry_Deactivated() {
    FSBase::StateEntry_Deactivated();
    _isGateCancelled = !_contentGater.Resolved();
    if (_isGateCancelled) _contentGater.Cancel();
}

void FSContentGateWait::StateEntry_Detaching() {
    if (_gateImmediateCompletes)
        _fsm.TryLatentTransition(TransitionEnum::CompleteDetachment);
    else
        FSBase::StateEntry_Detaching();
}

FSContentGateWaitPopup::FSContentGateWaitPopup(const Content::IContentDLCService& contentDlcService,
                                               Content::VirtualContentDependency virtualContentDependency,
                                               FlowStateCreationDelegate createDelegate, const std::string& name)
    : FSContentGateWait(contentDlcService, std::move(virtualContentDependency), std::move(createDelegate), name) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMContentGateWaitPopup>>();
}

FSContentGateWaitPopup::ProcessResult FSContentGateWaitPopup::ProcessMessage(
    const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() != k_closeMessage) return FSContentGateWait::ProcessMessage(message);

    _stack->Pop();
    return ProcessResult::OK_ActionedExclusive;
}

}  // namespace Veskar::Game
