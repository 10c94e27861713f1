#include "qa/overlays/DebugWidgets.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/Operations.h"
#include "engine/ui/controls/Toggle.h"

namespace Veskar::Game::Debug {

void ControlCall::OnWake() {
    if (auto* button = GetComponent<Button>()) button->OnClick().Subscribe(this, [this] { Call(_value); });
    if (auto* toggle = GetComponent<Toggle>()) toggle->OnValueChanged().Subscribe(this, [this](bool on) { Call(on); });
    if (auto* slider = GetComponent<Slider>()) slider->OnValueChanged().Subscribe(this, &ControlCall::Call);
}

void ControlCall::Call(float value) {
    const OperationEvent event{
        .Operation = _operation, .Integer = ToInt(value), .Float = value, .RequiresReceiver = false};
    for (SceneObject* above = &GetObject(); above; above = above->Parent())
        if (CallOperation(*above, event)) return;
    Log::Error(Format("Nothing above {0} offers the operation \"{1}\".", GetObject().Path(), _operation));
}

void DebugButtonWithCallback::Init(std::function<void()> callback, const std::string& labelText) {
    GetObject().SetName(labelText);
    _label->SetText(labelText);
    _button->OnClick().Subscribe(this, std::move(callback));
}

void SliderWithLabel::Init(std::string labelText, float min, float max, bool wholeNumbers) {
    _labelText = std::move(labelText);
    GetObject().SetName(_labelText);
    _slider->SetRange(min, max);
    _slider->SetWholeNumbers(wholeNumbers);
    _slider->OnValueChanged().Subscribe(this, &SliderWithLabel::ShowValue);
    ShowValue();
}

void SliderWithLabel::ShowValue() {
    _label->SetText(Format("{0}: {1}", _labelText, GetValue()));
}

}  // namespace Veskar::Game::Debug
