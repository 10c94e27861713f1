#pragma once

// The requests of one state or view: "take this transition, and tell me when you stand in that state". One is under
// way at a time, and it always ends. It completes; or the machine refuses it, a hook throws or the owner calls `Fail`,
// and it ends with `Error_InvalidTransition` and the reason. Private to this package.

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "framework/flow/FlowUtils.h"
#include "framework/fsm/ExecFSM.h"

namespace Veskar::Framework::Flow {

/// Whether the callback of a completed request may make the next request of the same owner.
enum class CallbackMayRequest { No, Yes };

template <class StateEnum, class TransitionEnum, class StatusEnum>
class LifecycleRequests {
public:
    using Status = TransitionStatus<StatusEnum>;
    using Callback = TransitionResultDelegate<StatusEnum>;

    LifecycleRequests(FSM::ExecFSM<StateEnum, TransitionEnum>& machine, CallbackMayRequest callbackMayRequest)
        : _machine(machine), _callbackMayRequest(callbackMayRequest) {}

    /// A request that ends before it has begun.
    static std::shared_ptr<const Status> Refuse(StatusEnum error, const std::string& reason, Callback onResult) {
        const auto request = std::make_shared<Request>(StateEnum{}, std::move(onResult));
        request->AddErrorMessage(reason);
        request->End(error);
        return request;
    }

    std::shared_ptr<const Status> Begin(TransitionEnum transition, StateEnum target, Callback onResult) {
        const StateEnum from = _machine.CurrentState();
        if (_active) {
            const auto inProgress = FSM::FSMTransitionRequestResult::Error_TransitionInProgress;
            return Refuse(StatusEnum::Error_TransitionInProgress, Refusal(transition, from, inProgress),
                          std::move(onResult));
        }

        const auto request = _active = std::make_shared<Request>(target, std::move(onResult));
        Attempt([&] {
            const auto result = _machine.TryTransition(transition);
            if (FlowUtils::IsError(result) && _active == request) Fail(Refusal(transition, from, result));
        });
        return request;
    }

    /// Runs work that calls hooks. What it throws ends the request under way, or else passes on.
    template <class Work>
    void Attempt(Work work) {
        const std::shared_ptr<Request> request = _active;
        try {
            work();
        } catch (...) {
            if (!request) throw;
            const bool somebodyIsTold = _active == request && request->OnResult;
            if (!somebodyIsTold) Log::Exception();
            if (_active == request) Fail(MessageOf(std::current_exception()));
        }
    }

    /// Ends the request under way; inside a transition, as soon as that is over and its hooks have returned.
    void Fail(std::string reason) {
        if (!_active) return;
        if (reason.ends_with('\n')) reason.pop_back();
        _active->AddErrorMessage(reason);
        if (!_machine.Transitioning()) EndInFailure();
    }

    /// For the owner to call after every transition of its machine.
    void OnTransitionComplete() {
        if (!_active) return;
        if (!_active->ErrorMessage().empty()) return EndInFailure();
        if (_machine.CurrentState() != _active->TargetState) return;

        const std::shared_ptr<Request> request = _active;
        if (_callbackMayRequest == CallbackMayRequest::Yes) _active.reset();
        request->End(StatusEnum::OK_Complete);
        if (_active == request) _active.reset();
    }

private:
    struct Request : Status {
        Request(StateEnum target, Callback onResult) : TargetState(target), OnResult(std::move(onResult)) {}

        void End(StatusEnum status) {
            if (this->Status() != StatusEnum::OK_InProgress) return;
            this->SetStatus(status);
            if (const Callback onResult = std::exchange(OnResult, {})) Guarded([&] { onResult(*this); });
        }

        StateEnum TargetState;
        Callback OnResult;
    };

    static std::string Refusal(TransitionEnum transition, StateEnum from, FSM::FSMTransitionRequestResult result) {
        return Format("Transition {0} from state {1} failed ({2})", transition, from, result);
    }

    void EndInFailure() { std::exchange(_active, nullptr)->End(StatusEnum::Error_InvalidTransition); }

    FSM::ExecFSM<StateEnum, TransitionEnum>& _machine;
    CallbackMayRequest _callbackMayRequest;
    std::shared_ptr<Request> _active;
};

}  // namespace Veskar::Framework::Flow
