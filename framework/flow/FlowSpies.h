#pragma once

// A spy watches a stack without taking part in it. Given to the application's `FlowSpyService`, it follows the stack
// of whichever scene is current.

#include <vector>

#include "framework/flow/IFlowState.h"
#include "framework/service/IService.h"

namespace Veskar::Framework::Flow {

class FlowService;

struct IFlowServiceListener {
    virtual ~IFlowServiceListener() = default;
    virtual void RegisterWithFlowService(FlowService* service) = 0;
    virtual void DeregisterFromFlowService(FlowService* service) = 0;
};

/// Is registered with one flow service at most.
class FlowServiceListenerBase : public IFlowServiceListener, public Referable {
public:
    /// Leaves the service it had first.
    void RegisterWithFlowService(FlowService* service) override;
    /// Any service but its own is ignored.
    void DeregisterFromFlowService(FlowService* service) override;

protected:
    virtual void OnRegisteredWithFlowService() = 0;
    virtual void OnDeregisteringFromFlowService() = 0;

    Ref<FlowService> _flowService;
};

struct IFlowSpy {
    virtual ~IFlowSpy() = default;
    virtual bool ListenToStack() const = 0;
    virtual bool ListenToStates() const = 0;
    virtual bool ListenToMessages() const = 0;

    /// Null for an empty stack, and when the spy leaves a stack.
    virtual void OnFlowStackTopStateChanged(IFlowState* top) = 0;
    virtual void OnFlowStateFSMStateChanged(IFlowState& state, FlowStateFSMStateEnum newState) = 0;
    virtual void OnFlowMessageProcessed(const IFlowMessage& message, IFlowState& state,
                                        IFlowMessage::ProcessResult result) = 0;
};

class FlowSpyBase : public FlowServiceListenerBase, public IFlowSpy {
public:
    bool ListenToStack() const override { return true; }
    bool ListenToStates() const override { return true; }
    bool ListenToMessages() const override { return true; }

protected:
    void OnRegisteredWithFlowService() override;
    void OnDeregisteringFromFlowService() override;
};

class FlowSpyService : public FlowServiceListenerBase, public Service::IService {
public:
    /// The spy stays its maker's, and leaves by itself when it ends.
    void AddFlowSpy(FlowSpyBase& spy);
    void RemoveFlowSpy(FlowSpyBase& spy);

protected:
    void OnRegisteredWithFlowService() override;
    void OnDeregisteringFromFlowService() override;

private:
    std::vector<Ref<FlowSpyBase>> _flowSpies;
};

}  // namespace Veskar::Framework::Flow
