#pragma once

#include "engine/ui/controls/Toggle.h"
#include "framework/flow/views/FlowInput.h"

namespace Veskar::Framework::Flow {

class FIToggle : public FlowInput {
public:
    struct ToggleChangedMessage : InputFlowMessage {
        ToggleChangedMessage(FIToggle& toggle, bool value) : InputFlowMessage(&toggle), Value(value) {}

        const bool Value;
    };

    /// False until a toggle has been found and bound.
    bool Integrated() const { return _integrated; }
    void Integrate() override;

protected:
    virtual void OnValueChanged(bool value);
    void OnEffectiveStateChanged() override;

    Ref<Toggle> _toggle;  ///< none: the one on its own object

private:
    bool _integrated = false;

    ORVANE_MEMBERS(FIToggle, (FlowInput), _toggle)
};

}  // namespace Veskar::Framework::Flow
