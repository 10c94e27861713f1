#pragma once

// A state and a view that tell a listener of every hook they pass, before doing their usual work.

#include "framework/flow/FSBase.h"
#include "framework/flow/FlowMessages.h"
#include "framework/flow/FlowView.h"

namespace Veskar::Framework::Flow {

using HookListener = std::function<void(const std::string& hook)>;

#define PROBE_HOOK(Hook)   \
    void Hook() override { \
        Tell(#Hook);       \
        Base::Hook();      \
    }
#define PROBE_STAGE(Stage) PROBE_HOOK(StateEntry_##Stage) PROBE_HOOK(StateUpdate_##Stage) PROBE_HOOK(StateExit_##Stage)
#define PROBE_TRANSITION(From, Name, To) PROBE_HOOK(TransitionAction_##Name)

/// Takes some updates for each step, as an animation would.
class SlowView : public FlowViewBasicPresentation {
public:
    int UpdatesPerStep = 0;

protected:
#define SLOW_STAGE(Stage)                                                         \
    void StateEntry_##Stage() override {                                          \
        _updatesLeft = UpdatesPerStep;                                            \
        if (_updatesLeft == 0) FlowViewBasicPresentation::StateEntry_##Stage();   \
    }                                                                             \
    void StateUpdate_##Stage() override {                                         \
        if (--_updatesLeft == 0) FlowViewBasicPresentation::StateEntry_##Stage(); \
    }
    SLOW_STAGE(Initializing)
    SLOW_STAGE(Presenting)
    SLOW_STAGE(Backgrounding)
    SLOW_STAGE(Foregrounding)
    SLOW_STAGE(Dismissing)

private:
    int _updatesLeft = 0;
};

class ProbeView : public SlowView {
public:
    HookListener OnHook;

private:
    using Base = SlowView;
    void Tell(const char* hook) const {
        if (OnHook) OnHook(hook);
    }

    PROBE_HOOK(OnWillForeground)
    FLOW_VIEW_STAGES(PROBE_STAGE)
    FLOW_VIEW_TRANSITIONS(PROBE_TRANSITION)
};

class ProbeScreen : public FSBase {
public:
    explicit ProbeScreen(std::string name, std::shared_ptr<ProbeView> view = std::make_shared<ProbeView>())
        : _name(std::move(name)) {
        _view = std::move(view);
    }

    std::string Name() const override { return _name; }
    ProbeView& View() const { return *ViewAs<ProbeView>(); }
    void Send(std::string text) { ReceiveMessage(std::make_shared<StringFlowMessage>(std::move(text))); }

    HookListener OnHook;
    std::vector<std::string> Processed;

private:
    using Base = FSBase;
    void Tell(const char* hook) const {
        if (OnHook) OnHook(hook);
    }

    /// A text that ends in "!" is actioned exclusively.
    ProcessResult ProcessMessage(const IFlowMessage& message) override {
        Tell("ProcessMessage");
        Processed.push_back(message.AsString());
        return Processed.back().ends_with('!') ? ProcessResult::OK_ActionedExclusive : ProcessResult::OK_Actioned;
    }

    PROBE_HOOK(OnWillAttach)
    PROBE_HOOK(OnWillForeground)
    PROBE_HOOK(OnViewProvided)
    FLOW_STATE_STAGES(PROBE_STAGE)
    FLOW_STATE_TRANSITIONS(PROBE_TRANSITION)

    std::string _name;
};

}  // namespace Veskar::Framework::Flow
