#pragma once

#include "engine/ui/controls/Control.h"

namespace Orvane {

/// A handle in a track, which it draws itself. It is not there while the handle would fill the track.
class ScrollBar : public Control, public IDragListener {
public:
    /// From 0 at the left or the bottom to 1.
    float Value() const { return _value; }
    void SetValue(float value);
    void SetValueSilently(float value) { _value = Clamp01(value); }
    Event<float>& OnValueChanged() { return _onValueChanged; }

    /// The share of the whole that is in view.
    void SetHandleShare(float share) { _handleShare = Clamp01(share); }
    bool IsVertical() const { return _vertical; }

    void OnPointerDown(const PointerEvent& event) override;
    bool OnDragBegan(const PointerEvent&) override { return IsPressed(); }
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnded(const PointerEvent&) override {}
    void Draw(WidgetBrush& brush, const Rect& area) override;
    bool CatchesPointers() const override { return _handleShare < 1; }
    bool WidensTouchArea() const override { return false; }

private:
    Rect HandleIn(const Rect& area) const;

    float _value = 1;
    float _handleShare = 0.25f;
    bool _vertical = true;
    Colour _trackColour = Colour::FromRgb(0x0A2029);
    Colour _handleColour = Colour::FromRgb(0x6C8F98);
    float _grip = 0;  // from the handle's lower end to where it is held
    Event<float> _onValueChanged;

    ORVANE_MEMBERS(ScrollBar, (Control), _value, _handleShare, _vertical, _trackColour, _handleColour)
};

}  // namespace Orvane
