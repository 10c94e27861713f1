#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/Event.h"
#include "engine/base/Vector.h"

namespace Veskar::Core::Template::Joystick {

/// Where the player steers: "Variables/InputVariable". The joystick writes it in every frame.
class InputVariable : public Asset {
public:
    /// x right and y up on the screen; of length 1, or zero for nowhere.
    Vector3 Value() const { return _input; }
    void SetValue(Vector3 direction) {
        _input = direction;
        _onChanged.Raise();
    }

    /// Raised by every write, also of the same value.
    Event<>& OnChanged() { return _onChanged; }

private:
    Vector3 _input;
    Event<> _onChanged;

    ORVANE_MEMBERS(InputVariable, (Asset), _input)
};

}  // namespace Veskar::Core::Template::Joystick
