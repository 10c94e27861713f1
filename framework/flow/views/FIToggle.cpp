/*
 * Binds a toggle to the flow: a change of its value goes out as a message, and the effective input
 * state is shown on it.
 */
#include "framework/flow/views/FIToggle.h"

namespace Veskar::Framework::Flow {

void FIToggle::Integrate() {
    if (_integrated) return;
    if (!_toggle) _toggle = GetComponent<Toggle>();
    // Leaves `_integrated` false, so a later call can look again.
    if (!_toggle) return;

    _toggle->OnValueChanged().Subscribe(this, &FIToggle::OnValueChanged);
    OnEffectiveStateChanged();
    _integrated = true;
}

void FIToggle::OnValueChanged(bool value) {
    SendMessage(std::make_shared<ToggleChangedMessage>(*this, value));
    _toggle->Deselect();
}

void FIToggle::OnEffectiveStateChanged() {
    if (_toggle) ShowEffectiveState(*_toggle);
}

}  // namespace Veskar::Framework::Flow
