#pragma once

#include "engine/input/Key.h"
#include "engine/ui/controls/Button.h"
#include "framework/flow/views/FlowInput.h"

namespace Veskar::Framework::Flow {

class FIButton : public FlowInput {
public:
    struct ButtonPressedMessage : InputFlowMessage {
        explicit ButtonPressedMessage(FIButton& button) : InputFlowMessage(&button) {}
    };

    /// False until a button has been found and bound.
    bool Integrated() const { return _integrated; }
    void Integrate() override;
    /// Presses it from code, if it is interactive.
    void ForcePress();

protected:
    virtual void OnPressed();
    void OnEffectiveStateChanged() override;

    Ref<Button> _button;  ///< none: the one on its own object

private:
    bool _integrated = false;

    ORVANE_MEMBERS(FIButton, (FlowInput), _button)
};

/// Presses the `FIButton` beside it when a key goes down.
class FIButtonShortcut : public Component {
public:
    virtual Key KeyCode() const = 0;

    void OnWake() override { _button = GetComponent<FIButton>(); }
    void OnFrame() override;

private:
    Ref<FIButton> _button;

    ORVANE_MEMBERS(FIButtonShortcut, (Component))
};

class FIButtonKeycodeShortcut : public FIButtonShortcut {
public:
    Key KeyCode() const override { return static_cast<Key>(_keyCode); }
    void SetKeyCode(Key key) { _keyCode = static_cast<int>(key); }

private:
    int _keyCode = 0;  // scenes store the number of a `Key`

    ORVANE_MEMBERS(FIButtonKeycodeShortcut, (FIButtonShortcut), _keyCode)
};

/// The back key of a phone arrives as escape.
class FIButtonEscapeShortcut : public FIButtonShortcut {
public:
    Key KeyCode() const override { return Key::Escape; }

    ORVANE_MEMBERS(FIButtonEscapeShortcut, (FIButtonShortcut))
};

}  // namespace Veskar::Framework::Flow
