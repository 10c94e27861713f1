#pragma once

// One gate at a time, for moves through the navigation map. Its owner calls `UpdateActiveGate` each frame, and leads
// its events to the priority processor.

#include <functional>

#include "content/delivery/ContentGate.h"

namespace Veskar::Framework::Content {

class ContentGatingSystem : public Referable {
public:
    // At most one of the two is called, once, while its gate is still the active one. A gate that is cancelled early
    // has no dependency.
    using GatePassedDelegate = std::function<void(const ResolvedDependency& entryDependency)>;
    using GateCancelledDelegate = GatePassedDelegate;

    explicit ContentGatingSystem(const IContentDLCService& contentDLCService) : _contentDLCService(contentDLCService) {}

    /// Also for a gate that is then refused.
    Event<ContentGate&> OnTryOpenGate;
    /// For a gate that did not open at once.
    Event<ContentGate&> OnGateBumped;
    Event<ContentGate&> OnGateRetryRequested;

    ContentGate* ActiveGate() const { return _activeGate.get(); }
    bool GateIsActive() const { return _activeGate != nullptr; }
    bool CanCancelActiveGate() const { return _activeGateCancelledDelegate != nullptr; }

    /// False, with an error, while another is active. With its content there, the gate passes inside the call.
    bool TryOpenGate(std::shared_ptr<ContentGate> gate, GatePassedDelegate passedDelegate,
                     GateCancelledDelegate cancelledDelegate);
    bool TryOpenGate(std::string name, VirtualContentDependency dependency, GatePassedDelegate passedDelegate,
                     GateCancelledDelegate cancelledDelegate);

    void UpdateActiveGate();
    void RetryGate();
    /// The gate itself keeps its state.
    void CancelGate() { Conclude(_activeGateCancelledDelegate); }

private:
    /// By value, as it outlives the member or the subscription that it came from.
    void Conclude(GatePassedDelegate callback);

    const IContentDLCService& _contentDLCService;
    std::shared_ptr<ContentGate> _activeGate;
    GateCancelledDelegate _activeGateCancelledDelegate;
};

}  // namespace Veskar::Framework::Content
