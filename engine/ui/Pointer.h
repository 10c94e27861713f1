#pragma once

// How components hear of fingers and the mouse: by inheriting one of these interfaces.
//
// A press lands on the topmost object under it that catches pointers: one with a picture, a control, a scroll view or
// an `IPointerListener`, which needs nothing visible. From there it rises to the nearest object with a listener.
// A disabled listener still catches the press, but hears nothing.

#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace Orvane {

class SceneObject;

/// Positions are pixels from the bottom left of the screen.
struct PointerEvent {
    static constexpr int MousePointer = -1;

    int Pointer = MousePointer;  ///< or the finger
    Vector2 Position;
    Vector2 PressPosition;
    Vector2 Movement;          ///< since the last frame
    bool IsCancelled = false;  ///< ended by the system, by a drag that took over, or by hiding the listener
    bool IsInside = true;      ///< when it ends: whether it is still over the listener
    bool TakesOver = false;    ///< a finger that was down before, beside another: it drags, but presses no control
};

/// Whoever was told of a press is told of its end, wherever and however that comes.
struct IPointerListener {
    virtual ~IPointerListener() = default;
    virtual void OnPointerDown(const PointerEvent& event) = 0;
    virtual void OnPointerUp(const PointerEvent& event) = 0;
};

/// Hears of presses on and below its object once they have moved a little. That cancels a press of something below.
struct IDragListener {
    virtual ~IDragListener() = default;
    /// False leaves the drag to listeners further up.
    virtual bool OnDragBegan(const PointerEvent& event) = 0;
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnDragEnded(const PointerEvent& event) = 0;
};

struct IWheelListener {
    virtual ~IWheelListener() = default;
    /// False leaves the notches to listeners further up.
    virtual bool OnWheel(Vector2 notches) = 0;
};

/// While enabled, lets chosen points through its object and all below it.
struct IPointerFilter {
    virtual ~IPointerFilter() = default;
    /// False lets the press through to what lies beneath.
    virtual bool CatchesPointerAt(Vector2 screenPoint) = 0;
};

}  // namespace Orvane
