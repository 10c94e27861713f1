#pragma once

#include <memory>
#include <string>

#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Flow {

struct IFlowState;

enum class FlowStackOperationType { Push, Pop, Swap };
ORVANE_ENUM(FlowStackOperationType, Push, Pop, Swap)

enum class FlowStackRequestResponseEnum { AcceptedImmediate, AcceptedPending, Rejected };

enum class FlowStackFSMStateEnum { Ready, Pushing, Popping, Swapping, Backgrounding, Backgrounded, Foregrounding };

/// Travels with a request; the stack never asks it.
struct IFlowStateFilter {
    virtual ~IFlowStateFilter() = default;
    virtual bool StatePassesFilter(const IFlowState& state) const = 0;
};

struct FlowStackRequest {
    FlowStackOperationType Type = FlowStackOperationType::Push;
    std::shared_ptr<IFlowState> State;  ///< to push or swap in; null for a pop
    std::shared_ptr<IFlowStateFilter> Filter;
};

struct FlowStackRequestResponse {
    FlowStackRequest Request;
    FlowStackRequestResponseEnum Response = FlowStackRequestResponseEnum::Rejected;

    bool Accepted() const { return Response != FlowStackRequestResponseEnum::Rejected; }
};

/// A stack goes with its scene, so whoever may outlive that holds it by `Ref`.
struct IFlowStack : Referable {
    virtual ~IFlowStack() = default;

    virtual std::string Name() const = 0;
    virtual FlowStackFSMStateEnum State() const = 0;
    /// Null on an empty stack. A pushed state becomes the top when it has arrived; a popped one ceases to be at once.
    virtual IFlowState* Top() const = 0;
    virtual FlowStackRequestResponse RequestOperation(FlowStackRequest request) = 0;
    virtual void Update() = 0;

    FlowStackRequestResponse Push(std::shared_ptr<IFlowState> state, std::shared_ptr<IFlowStateFilter> filter = {}) {
        return RequestOperation({FlowStackOperationType::Push, std::move(state), std::move(filter)});
    }
    FlowStackRequestResponse Pop(std::shared_ptr<IFlowStateFilter> filter = {}) {
        return RequestOperation({FlowStackOperationType::Pop, nullptr, std::move(filter)});
    }
    FlowStackRequestResponse Swap(std::shared_ptr<IFlowState> state, std::shared_ptr<IFlowStateFilter> filter = {}) {
        return RequestOperation({FlowStackOperationType::Swap, std::move(state), std::move(filter)});
    }
};

}  // namespace Veskar::Framework::Flow
