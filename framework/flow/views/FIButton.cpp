/*
 * Brings clicks, presses from code and shortcut keys together in `OnPressed`, which sends them on
 * as one kind of message.
 */
#include "framework/flow/views/FIButton.h"

#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "engine/input/Input.h"

namespace Veskar::Framework::Flow {

void FIButton::Integrate() {
    // A second subscription would send two messages for one click.
    if (_integrated) return;
    if (!_button) _button = GetComponent<Button>();
    // `_integrated` stays false here, so a later call can look again.
    if (!_button) return;

    _button->OnClick().Subscribe(this, &FIButton::OnPressed);
    OnEffectiveStateChanged();
    _integrated = true;
}

void FIButton::ForcePress() {
    if (EffectiveState() == FlowInputState::Interactive) OnPressed();
}

void FIButton::OnPressed() {
    SendMessage(std::make_shared<ButtonPressedMessage>(*this));
}

void FIButton::OnEffectiveStateChanged() {
    if (_button) ShowEffectiveState(*_button);
}

void FIButtonShortcut::OnFrame() {
    if (_button && Input::KeyWentDown(KeyCode()) && !Global<DebugKeys>().IsGameCovered) _button->ForcePress();
}

}  // namespace Veskar::Framework::Flow
