/*
 * Holds one active gate from `TryOpenGate` until `Conclude`, in which passing and cancelling both
 * end. An opening gate gets there through its `OnGateOpened`, a cancelled one through
 * `CancelGate`. A callback may destroy the system, so the code checks a `Ref` to itself before it
 * touches members again.
 */
#include "content/delivery/ContentGatingSystem.h"

#include "engine/base/ScopeExit.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

bool ContentGatingSystem::TryOpenGate(std::string name, VirtualContentDependency dependency,
                                      GatePassedDelegate passedDelegate, GateCancelledDelegate cancelledDelegate) {
    return TryOpenGate(std::make_shared<ContentGate>(std::move(name), std::move(dependency), _contentDLCService),
                       std::move(passedDelegate), std::move(cancelledDelegate));
}

bool ContentGatingSystem::TryOpenGate(std::shared_ptr<ContentGate> gate, GatePassedDelegate passedDelegate,
                                      GateCancelledDelegate cancelledDelegate) {
    if (!gate) return false;

    OnTryOpenGate.Raise(*gate);
    if (_activeGate) {
        Logging::LogUtils::ErrorLog("Can't set " + gate->Name() + " as active gate while gate " + _activeGate->Name() +
                                    " is still active");
        return false;
    }

    // The gate is stored and subscribed to before it is progressed, as it may open inside
    // `ProgressGate`, and `Conclude` does nothing without an active gate.
    _activeGate = gate;
    _activeGateCancelledDelegate = std::move(cancelledDelegate);
    gate->OnGateOpened.Subscribe(this, [this, passed = std::move(passedDelegate)] { Conclude(passed); });

    const Ref self(this);
    gate->ProgressGate();
    // Fails when the gate has already passed inside the call, or when its callback destroyed the
    // system.
    if (self && _activeGate == gate) OnGateBumped.Raise(*gate);
    return true;
}

void ContentGatingSystem::UpdateActiveGate() {
    if (_activeGate) _activeGate->ProgressGate();
}

void ContentGatingSystem::RetryGate() {
    if (const auto gate = _activeGate) OnGateRetryRequested.Raise(*gate);
}

void ContentGatingSystem::Conclude(GatePassedDelegate callback) {
    const auto gate = _activeGate;
    if (!gate) return;

    // Whatever the callback does, the gate has no second end.
    gate->OnGateOpened.UnsubscribeAll(this);
    _activeGateCancelledDelegate = nullptr;

    // The gate stays active while the callback runs, so a `TryOpenGate` from inside it is refused
    // unless `CancelGate` came first. In that case the comparison leaves the newer gate alone.
    const ScopeExit clear([self = Ref(this), &gate] {
        if (self && self->_activeGate == gate) self->_activeGate = nullptr;
    });
    if (callback) callback(gate->ResolvedContentDependency());
}

}  // namespace Veskar::Framework::Content
