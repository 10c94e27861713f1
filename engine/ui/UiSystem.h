#pragma once

// The part that widgets take in a frame. A frame in which nothing is pressed, changed or drawn costs a few tests.

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"

namespace Orvane {

class WidgetBrush;
class Canvas;
class LabelClearing;
class Painter;
class PointerRouter;
class Rectangle;
class SceneObject;
class WorldLabel;

/// There is one: `Global<UiSystem>()`.
class UiSystem : public Referable {
public:
    UiSystem();
    ~UiSystem();

    /// Turns the frame's touches and mouse into pointer and widget events. Comes after input is read.
    void SendPointerEvents();
    /// Settles the rectangles of all shown canvases, if anything has changed. Comes after the late callbacks.
    void UpdateLayout();
    void RequestLayout() { _needsLayout = true; }

    /// The object on which a press at that pixel would land, or null. Layout is settled first.
    SceneObject* ObjectAt(Vector2 screenPoint);
    /// One that would answer to the press.
    bool HasControlAt(Vector2 screenPoint);
    /// Those that are shown, inner ones too, in the order in which they are drawn.
    std::vector<Canvas*> CanvasesFromBottom() const;

    void Add(Canvas& canvas);
    void Remove(Canvas& canvas);
    void Add(WorldLabel& label);
    void Remove(WorldLabel& label);
    void Add(const LabelClearing& clearing) { _clearings.push_back(&clearing); }
    void Remove(const LabelClearing& clearing) { std::erase(_clearings, &clearing); }
    /// How much of an area of the screen lies in a clearing, as of the frame that is being drawn.
    float ShareInClearing(const Rect& pixels) const;

private:
    struct Watched {
        Ref<SceneObject> Parent;
        std::uint32_t ChildrenStamp = 0;
    };

    bool NeedsLayout() const;
    void LayOut();
    void WarnOfRenderer(SceneObject& object);
    void Draw(Painter& painter);
    void FindClearings();
    void DrawWorldLabels(WidgetBrush& brush);

    std::vector<Ref<Canvas>> _canvases;
    std::vector<Watched> _watched;
    std::vector<Ref<Rectangle>> _resized;
    std::vector<Ref<SceneObject>> _warnedOf;
    std::vector<WorldLabel*> _worldLabels;
    std::vector<const LabelClearing*> _clearings;
    std::vector<Rect> _clearingsOnScreen;
    std::uint64_t _worldLabelsShown = 0;
    std::size_t _worldLabelsKnown = 0;
    std::unique_ptr<PointerRouter> _router;
    bool _needsLayout = false;
    Vector2Int _screenSize;
};

}  // namespace Orvane
