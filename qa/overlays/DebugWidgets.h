#pragma once

// Small parts of the game's debug pages and overlays.

#include <functional>
#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"

namespace Veskar::Game::Debug {

/// Lets the button, toggle or slider of its object call an operation of the nearest object above that offers it. A
/// button passes `Value`, the others their own.
class ControlCall final : public Component {
public:
    void OnWake() override;

private:
    void Call(float value);

    std::string _operation;
    float _value = 0;

    ORVANE_MEMBERS(ControlCall, (), _operation, _value)
};

class DebugButtonWithCallback final : public Component {
public:
    /// The object takes the text as its name.
    void Init(std::function<void()> callback, const std::string& labelText);

private:
    Ref<Button> _button;
    Ref<Label> _label;

    ORVANE_MEMBERS(DebugButtonWithCallback, (), _button, _label)
};

class SliderWithLabel final : public Component {
public:
    /// The object takes the text as its name.
    void Init(std::string labelText, float min, float max, bool wholeNumbers);
    float GetValue() const { return _slider->Value(); }

private:
    void ShowValue();

    Ref<Slider> _slider;
    Ref<Label> _label;
    std::string _labelText;

    ORVANE_MEMBERS(SliderWithLabel, (), _slider, _label)
};

}  // namespace Veskar::Game::Debug
