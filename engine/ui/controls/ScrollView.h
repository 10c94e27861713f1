#pragma once

// A window on a larger child, moved by dragging, flinging and the wheel. Along an axis that scrolls, the content is as
// long as it wants (its own length, or that of its column, row or grid) and at least as long as the view. A view that
// shows all of it leaves the player's moves to one around it.

#include "engine/ui/Pointer.h"
#include "engine/ui/Widget.h"

namespace Orvane {

class ScrollBar;

class ScrollView : public Widget, public IDragListener, public IWheelListener {
public:
    /// The one it was given, else the first child; null without children.
    Rectangle* Content() const;

    /// Each axis in 0..1: (0, 1) shows the content's top left, (1, 0) its bottom right.
    Vector2 Position();
    void SetPosition(Vector2 position);
    /// Brings something of the content as near to the middle as it can come.
    void ScrollTo(Rectangle& item);

    /// Locked, it does not follow the player; code can still move it. So it is with a disabled component.
    bool IsLocked() const { return _locked; }
    void SetLocked(bool locked);
    void SetAxes(bool horizontal, bool vertical);

    bool OnDragBegan(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnded(const PointerEvent& event) override;
    bool OnWheel(Vector2 notches) override;

    float ContentWidth() override;
    float ContentHeight(float width) override;

    void OnWake() override;
    void OnFrame() override;
    void OnPlayChanged(bool isInPlay) override;
    void Arrange(const Rect& area) override;
    bool Places(const Rectangle& child) const override { return &child == Content(); }
    bool CatchesPointers() const override { return true; }
    bool Clips() const override { return true; }

private:
    Vector2 PlacedPosition() const;
    void MoveTo(Vector2 scrolled);
    void FollowBar(float value);

    Ref<Rectangle> _content;  // a child
    Ref<ScrollBar> _bar;
    bool _horizontal = false;
    bool _vertical = true;
    bool _locked = false;

    Vector2 _scrolled;  // units by which the view has gone right and down from the content's top left
    Vector2 _range;     // the most that can be
    Vector2 _speed;
    bool _isDragged = false;

    ORVANE_MEMBERS(ScrollView, (Widget), _content, _bar, _horizontal, _vertical, _locked)
};

}  // namespace Orvane
