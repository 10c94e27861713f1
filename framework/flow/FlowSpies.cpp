#include "framework/flow/FlowSpies.h"

#include <algorithm>

#include "framework/flow/FlowService.h"

namespace Veskar::Framework::Flow {

void FlowServiceListenerBase::RegisterWithFlowService(FlowService* service) {
    if (service == _flowService.Get()) return;
    if (_flowService) DeregisterFromFlowService(_flowService.Get());
    _flowService = service;
    if (service) OnRegisteredWithFlowService();
}

void FlowServiceListenerBase::DeregisterFromFlowService(FlowService* service) {
    if (!service || service != _flowService.Get()) return;
    OnDeregisteringFromFlowService();
    _flowService = nullptr;
}

void FlowSpyBase::OnRegisteredWithFlowService() {
    FlowStack& stack = _flowService->Stack();
    if (ListenToStack()) stack.FlowStackTopStateChangedEvent.Subscribe(this, &FlowSpyBase::OnFlowStackTopStateChanged);
    if (ListenToStates()) stack.FlowStateFSMChangedEvent.Subscribe(this, &FlowSpyBase::OnFlowStateFSMStateChanged);
    if (ListenToMessages()) stack.FlowMessageProcessedEvent.Subscribe(this, &FlowSpyBase::OnFlowMessageProcessed);
}

void FlowSpyBase::OnDeregisteringFromFlowService() {
    FlowStack& stack = _flowService->Stack();
    if (ListenToStack()) OnFlowStackTopStateChanged(nullptr);
    stack.FlowStackTopStateChangedEvent.UnsubscribeAll(this);
    stack.FlowStateFSMChangedEvent.UnsubscribeAll(this);
    stack.FlowMessageProcessedEvent.UnsubscribeAll(this);
}

void FlowSpyService::AddFlowSpy(FlowSpyBase& spy) {
    std::erase_if(_flowSpies, [](const Ref<FlowSpyBase>& known) { return !known; });
    if (std::find(_flowSpies.begin(), _flowSpies.end(), Ref<FlowSpyBase>(&spy)) != _flowSpies.end()) return;
    _flowSpies.emplace_back(&spy);
    if (_flowService) spy.RegisterWithFlowService(_flowService.Get());
}

void FlowSpyService::RemoveFlowSpy(FlowSpyBase& spy) {
    if (std::erase(_flowSpies, Ref<FlowSpyBase>(&spy)) > 0) spy.DeregisterFromFlowService(_flowService.Get());
}

void FlowSpyService::OnRegisteredWithFlowService() {
    for (const Ref<FlowSpyBase>& spy : std::vector(_flowSpies)) {
        if (spy) spy->RegisterWithFlowService(_flowService.Get());
    }
}

void FlowSpyService::OnDeregisteringFromFlowService() {
    for (const Ref<FlowSpyBase>& spy : std::vector(_flowSpies)) {
        if (spy) spy->DeregisterFromFlowService(_flowService.Get());
    }
}

}  // namespace Veskar::Framework::Flow
