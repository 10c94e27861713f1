#pragma once

// An input sits on a widget of a screen and turns the widget's event into a message for the screen's state. It
// responds only while both its view and the screen's own code allow it, and shows that on the widget.

#include "engine/scene/SceneObject.h"
#include "framework/flow/FlowMessages.h"
#include "framework/flow/IFlowView.h"

namespace Orvane {
class Control;
}

namespace Veskar::Framework::Flow {

class FlowInput : public Component, public IFlowInput {
public:
    /// Raised for every message that any input sends.
    static Event<const InputFlowMessage&>& GlobalMessageEvent();

    /// The text of its messages. Blank: the name of its object.
    std::string InputName;

    std::string Name() const override;
    std::string AsString() const override { return Name(); }

    FlowInputState ParentState() const final { return _parentState; }
    FlowInputState LocalState() const final { return _localInteractivityState; }
    FlowInputState EffectiveState() const final { return std::max(_parentState, _localInteractivityState); }
    void SetParentState(FlowInputState state) final { ChangeState(_parentState, state); }
    void SetLocalState(FlowInputState state) final { ChangeState(_localInteractivityState, state); }

    IFlowView* ParentView() const final { return _parentView.Get(); }
    void SetParentView(IFlowView* view) final { _parentView = view; }

    /// Called by the view, often before this component has woken, and by the input itself when it starts.
    void Integrate() override {}
    void OnStart() override { Integrate(); }

protected:
    virtual void OnEffectiveStateChanged() {}
    void ShowEffectiveState(Control& widget) const;
    void SendMessage(std::shared_ptr<const InputFlowMessage> message);

private:
    void ChangeState(FlowInputState& stored, FlowInputState state);

    FlowInputState _parentState = FlowInputState::Interactive;
    FlowInputState _localInteractivityState = FlowInputState::Interactive;
    Ref<IFlowView> _parentView;

    ORVANE_MEMBERS(FlowInput, (Component), InputName, _localInteractivityState)
};

}  // namespace Veskar::Framework::Flow
