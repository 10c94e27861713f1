#pragma once

// What all components that live on a canvas share. A widget answers and takes values from its authored members alone:
// it need never have woken. It is drawn before its children, and they in their order, so the last one is on top.

#include "engine/base/Bounds.h"
#include "engine/reflect/Members.h"
#include "engine/scene/IMemberListener.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

class Rectangle;
class WidgetBrush;

class Widget : public Component, public IMemberListener {
public:
    Rectangle& GetRectangle() const;

    /// The room that what it shows would like, for fitting and for rows and columns.
    virtual float ContentWidth() { return 0; }
    virtual float ContentHeight(float /*width*/) { return 0; }

    /// Called by layout when the widget's own rectangle is settled and those of its children are not yet.
    virtual void Arrange(const Rect& /*area*/) {}
    /// Whether `Arrange` puts this child into a slot; else it goes by its anchor.
    virtual bool Places(const Rectangle& /*child*/) const { return false; }

    /// What is changed on the brush's `Style` holds for the object's later components and all below it.
    virtual void Draw(WidgetBrush& /*brush*/, const Rect& /*area*/) {}

    /// Whether a press on its rectangle stops here instead of reaching what lies beneath.
    virtual bool CatchesPointers() const { return false; }
    /// Whether its children are seen and pressed only within its rectangle.
    virtual bool Clips() const { return false; }

    void OnPlayChanged(bool isInPlay) override;
    void OnMemberWritten() override { RequestLayout(); }

    ORVANE_MEMBERS(Widget, ())

protected:
    /// To be called when something has changed that may move or resize a rectangle.
    void RequestLayout() const;
    /// Sets a member of that kind.
    template <class T>
    void Change(T& member, const std::type_identity_t<T>& value) {
        if (member == value) return;
        member = value;
        RequestLayout();
    }
};

/// Visits the enabled widgets of an object, shown or not, in their order.
template <class Visit>
void ForEachWidget(const SceneObject& object, Visit&& visit) {
    object.ForEachComponent<Widget>([&](Widget& widget) {
        if (widget.IsEnabled()) visit(widget);
    });
}

/// Fades or switches off everything on and below its object.
class WidgetGroup : public Widget {
public:
    float Alpha = 1;
    float AlphaOverClearing = 1;  ///< the share of it that is left where it lies over a `LabelClearing`
    bool Interactable = true;     ///< false: the controls are grey
    bool BlocksPointers = true;   ///< false: presses go through

    void Draw(WidgetBrush& brush, const Rect& area) override;

    ORVANE_MEMBERS(WidgetGroup, (Widget), Alpha, AlphaOverClearing, Interactable, BlocksPointers)
};

/// Cuts its children off at its rectangle.
class Clipper : public Widget {
public:
    bool Clips() const override { return true; }

    ORVANE_MEMBERS(Clipper, (Widget))
};

}  // namespace Orvane
