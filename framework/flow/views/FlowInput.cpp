#include "framework/flow/views/FlowInput.h"

#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/ui/controls/Control.h"

namespace Veskar::Framework::Flow {

Event<const InputFlowMessage&>& FlowInput::GlobalMessageEvent() {
    struct AllMessages : Event<const InputFlowMessage&> {};
    return Global<AllMessages>();
}

std::string FlowInput::Name() const {
    return Trim(InputName).empty() ? Component::Name() : InputName;
}

void FlowInput::ChangeState(FlowInputState& stored, FlowInputState state) {
    const FlowInputState before = EffectiveState();
    stored = state;
    if (EffectiveState() != before) OnEffectiveStateChanged();
}

void FlowInput::ShowEffectiveState(Control& widget) const {
    widget.SetInteractable(EffectiveState() != FlowInputState::Grey);
    widget.SetEnabled(EffectiveState() != FlowInputState::Unresponsive);
}

void FlowInput::SendMessage(std::shared_ptr<const InputFlowMessage> message) {
    if (_parentView) _parentView->SendMessageToParentFlowState(message);
    GlobalMessageEvent().Raise(*message);
}

}  // namespace Veskar::Framework::Flow
