#pragma once

// Where a widget is. Every object below a canvas has a rectangle, which drives its transform; one that was authored
// without is given one that fills its parent. Lengths are units of the canvas, x right and y up.
//
//     { "$type": "Rectangle", "Anchor": "TopRight", "Offset": [-8, 0], "Width": 72, "Height": 72 }
//     { "$type": "Rectangle", "Anchor": "Bottom", "Height": 128, "Margins": [24, 0] }
//
// The parent gives a frame: all of itself, less the margins. An axis without a length stretches across the frame, one
// with a length stands at the anchor. In a row, column or grid the frame is the child's slot.
//
// Whatever is asked of a rectangle is up to date, also headless and on objects that were never shown. Its transform
// follows by the end of the frame, and may be moved by code and clips: the rectangle then moves along.

#include <optional>

#include "engine/base/Bounds.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/IMemberListener.h"
#include "engine/ui/Anchor.h"

namespace Orvane {

class Canvas;
struct ScreenMap;

/// Authored as one number, as [left and right, top and bottom], as [left, top, right, bottom], or by name.
struct Edges {
    float Left = 0, Top = 0, Right = 0, Bottom = 0;

    static constexpr Edges All(float width) { return {width, width, width, width}; }
    constexpr Vector2 Total() const { return {Left + Right, Top + Bottom}; }
    constexpr Rect Inside(const Rect& outer) const {
        return Rect::FromSize(outer.Min() + Vector2{Left, Bottom}, Max(outer.Size() - Total(), Vector2::Zero()));
    }

    bool operator==(const Edges&) const = default;

    ORVANE_MEMBERS(Edges, (), Left, Top, Right, Bottom)
    static void Describe(RulesOf<Edges>& rules);
};

/// The axes on which a rectangle is as large as what it shows: its text, its sprite, its row of children.
/// A length that it also has is then the least. If it grows too, its share of the room is the most.
enum class Fit { None, Width, Height, Both };
ORVANE_ENUM(Fit, None, Width, Height, Both)

/// What differs on a screen that is wider than high.
struct WidePlacement {
    std::optional<Orvane::Anchor> Anchor;
    std::optional<Vector2> Offset;
    std::optional<float> Width;
    std::optional<float> Height;
    std::optional<Edges> Margins;
    std::optional<bool> IgnoresLayout;

    ORVANE_MEMBERS(WidePlacement, (), Anchor, Offset, Width, Height, Margins, IgnoresLayout)
};

class Rectangle : public Component, public IMemberListener {
public:
    /// The object's rectangle, which is added if it has none.
    static Rectangle& Of(SceneObject& object);

    Anchor GetAnchor() const;
    /// Narrows the frame to a part of the parent, from (0, 0) to (1, 1). Both may be the same point.
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    const Edges& Margins() { return ActiveMargins(); }
    void SetMargins(const Edges& margins);

    /// The anchored position: how far it stands from where its anchor puts it.
    Vector2 Offset();
    void SetOffset(Vector2 offset);

    Vector2 Size() { return Area().Size(); }
    void SetSize(Vector2 size);
    /// None stretches.
    void SetWidth(std::optional<float> width) { SetLength(0, width); }
    void SetHeight(std::optional<float> height) { SetLength(1, height); }

    /// Degrees, anticlockwise.
    float Rotation() const;
    void SetRotation(float degrees);

    /// Its share of the room that is left over in a row or column.
    float Grow() const { return _grow; }
    /// Whether it takes no more of that share than what it shows needs.
    bool GrowsToFit(int axis) const { return _grow > 0 && Fits(axis); }
    /// Whether a row, column or grid passes it over, as it should a badge.
    bool IgnoresLayout() const;
    void SetIgnoresLayout(bool ignores);

    /// In its own space, where the pivot is the origin.
    Rect Area();
    /// The upright box around it, in pixels of the screen.
    Rect ScreenArea();
    /// Brings a pixel of the screen into its own space. None when it is seen edge-on or has shrunk to nothing.
    std::optional<Vector2> FromScreen(Vector2 screenPoint);
    bool ContainsScreenPoint(Vector2 screenPoint);

    /// The outermost canvas at or above it, or null.
    Canvas* GetCanvas() const;

    /// Raised when the frame's layout has given it another size.
    Event<>& OnSizeChanged() { return _onSizeChanged; }

    // For widgets that arrange their children or draw. Wanted sizes include the margins.
    float WantedWidth();
    float WantedHeight(float slotWidth);
    void PlaceInSlot(const Rect& slot, Vector2 alignment);
    /// As `Area`, without bringing it up to date.
    Rect PlacedArea() const { return Rect::FromSize(-Scaled(_pivot, _placedSize), _placedSize); }

    /// Places it and all below it, for components that read their transforms as they wake. Not so in a list, which
    /// would be laid out once more for every entry that is added.
    void SettleAsItWakes();

    /// Whether its size hangs on what it shows.
    bool FollowsContent() const;

    void OnWake() override;
    void OnMemberWritten() override { RequestLayout(); }

private:
    friend class Layout;

    const WidePlacement* Wide() const;
    Edges& ActiveMargins();
    Vector2& ActiveOffset();
    std::optional<float>& ActiveLength(int axis);
    void SetLength(int axis, std::optional<float> length);
    bool Fits(int axis) const;
    bool IsInSlot() const;
    void RequestLayout() const;
    std::optional<ScreenMap> Map();
    float ContentWidth();
    float ContentHeight(float width);
    float WidthIn(float frameWidth);

    void PlaceInParent(Rect parentArea);
    Vector2 Resize(const Rect& frame, Vector2 alignment);
    void MoveTo(Vector2 place, bool isInSlot);

    Anchor _anchor = Anchor::Centre;
    Vector2 _offset;
    std::optional<float> _width;
    std::optional<float> _height;
    Edges _margins;
    Fit _fit = Fit::None;
    Vector2 _pivot{0.5f, 0.5f};  // where the transform sits, and so what it turns and grows about; this is the middle
    Vector2 _anchorMin{0, 0};
    Vector2 _anchorMax{1, 1};
    bool _inSafeArea = false;  // for a child of something that fills the screen: keeps off the screen's edges
    float _grow = 0;
    bool _ignoresLayout = false;
    std::optional<WidePlacement> _wide;

    // Where layout last put the transform. Listed, so that a copy can tell that from a move by code.
    Vector2 _placedAt;
    Ref<Transform> _placedBelow;
    Vector2 _placedSize;
    Vector2 _toldSize;
    bool _hasPlacedChildren = false;
    Event<> _onSizeChanged;

    ORVANE_MEMBERS(Rectangle, (), _anchor, _offset, _width, _height, _margins, _fit, _pivot, _anchorMin, _anchorMax,
                   _inSafeArea, _grow, _ignoresLayout, _wide, _placedAt)
};

}  // namespace Orvane
