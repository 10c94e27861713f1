#include "engine/ui/controls/Toggle.h"

namespace Orvane {

void Toggle::SetOn(bool isOn) {
    if (isOn == _isOn) return;
    SetOnSilently(isOn);
    _onValueChanged.Raise(isOn);
}

void Toggle::SetOnSilently(bool isOn) {
    _isOn = isOn;
    ShowState();
}

void Toggle::Arrange(const Rect&) {
    ShowState();
}

void Toggle::ShowState() {
    if (_shownWhenOn) _shownWhenOn->SetActive(_isOn);
    if (_shownWhenOff) _shownWhenOff->SetActive(!_isOn);
}

}  // namespace Orvane
