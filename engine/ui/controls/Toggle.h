#pragma once

#include "engine/ui/controls/Control.h"

namespace Orvane {

class Toggle : public Control {
public:
    bool IsOn() const { return _isOn; }
    /// Raises `OnValueChanged` when it is a change.
    void SetOn(bool isOn);
    void SetOnSilently(bool isOn);
    Event<bool>& OnValueChanged() { return _onValueChanged; }

    void Arrange(const Rect& area) override;

protected:
    void OnTapped() override { SetOn(!_isOn); }
    bool SinksWhenPressed() const override { return Look() != nullptr; }

private:
    void ShowState();

    bool _isOn = false;
    Ref<SceneObject> _shownWhenOn;
    Ref<SceneObject> _shownWhenOff;
    Event<bool> _onValueChanged;

    ORVANE_MEMBERS(Toggle, (Control), _isOn, _shownWhenOn, _shownWhenOff)
};

}  // namespace Orvane
