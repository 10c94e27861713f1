#pragma once

// What can be pressed. A control that is not interactable looks grey; one whose component is disabled keeps its look
// and does not move; both still catch the press. However small it is drawn, it can be hit within 96 by 96 units.

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Widget.h"

namespace Orvane {

/// The plate of a control: a face on a lower edge, in a rim that lies outside the rectangle.
struct ControlPlate {
    Colour Face = Colour::FromRgb(0x2F6675);
    Colour Edge = Colour::FromRgb(0x193F4A);
    Colour RimColour = Colour::FromRgb(0x0A2029);
    Colour GreyFace = Colour::FromRgb(0x3A4E56);
    Colour GreyText = Colour::FromRgb(0xB4C3C7);
    Colour GreyVeil = Colour::FromRgb(0x7C8E94).WithAlpha(0.7f);  ///< lies over its pictures while it is grey
    float Corner = 22;
    float Rim = 5;
    float EdgeHeight = 8;
    float Sink = 6;           ///< how far face and children go down while pressed
    float Whitening = 0.18f;  ///< while pressed

    ORVANE_MEMBERS(ControlPlate, (), Face, Edge, RimColour, GreyFace, GreyText, GreyVeil, Corner, Rim, EdgeHeight, Sink,
                   Whitening)
};

class ControlLook : public Asset, public ControlPlate {
    ORVANE_MEMBERS(ControlLook, (Asset, ControlPlate))
};

class Control : public Widget, public IPointerListener {
public:
    static constexpr float SmallestTouchSize = 96;

    /// Its own flag. A `WidgetGroup` above it can also make it grey.
    bool IsInteractable() const { return _interactable; }
    void SetInteractable(bool interactable) { _interactable = interactable; }
    /// Whether a press would do something now: shown, enabled and not grey.
    bool IsResponsive() const;
    bool IsPressed() const { return _pointer.has_value() && IsResponsive(); }
    /// Lets go of the press, and of the keyboard.
    virtual void Deselect();

    /// Null: it has no plate of its own, and only its pictures and texts show its state.
    ControlLook* Look() const { return _look; }
    void SetLook(ControlLook* look) { _look = look; }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void Draw(WidgetBrush& brush, const Rect& area) override;
    bool CatchesPointers() const override { return true; }
    virtual bool WidensTouchArea() const { return true; }

protected:
    /// A press has ended over the control.
    virtual void OnTapped() {}
    virtual bool SinksWhenPressed() const { return true; }

private:
    bool _interactable = true;
    ControlLook* _look = nullptr;
    std::optional<int> _pointer;

    ORVANE_MEMBERS(Control, (Widget), _interactable, _look)
};

}  // namespace Orvane
