#include "engine/ui/Layout.h"

#include <utility>

#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace Orvane {

void Layout::Settle(Rectangle& rectangle) {
    // Away from any canvas, the topmost rectangle is the root.
    SceneObject* parent = rectangle.GetObject().Parent();
    const bool isRoot = !parent || (!parent->GetComponentInParents<Canvas>() &&
                                    (!parent->GetComponent<Rectangle>() || rectangle.GetComponent<Canvas>()));
    if (isRoot) return PlaceRoot(rectangle);

    Rectangle& above = Rectangle::Of(*parent);
    Settle(above);
    PlaceChildren(above);
}

void Layout::SettleBelow(Rectangle& rectangle, const Visit& visit) {
    PlaceChildren(rectangle);
    const SceneObject& object = rectangle.GetObject();
    for (int i = 0; i < object.ChildCount(); ++i) {
        if (object.Child(i).IsActiveSelf()) SettleBelow(Rectangle::Of(object.Child(i)), visit);
    }
    if (visit) visit(rectangle);
}

bool Layout::TakeSizeChange(Rectangle& rectangle) {
    return std::exchange(rectangle._toldSize, rectangle._placedSize) != rectangle._placedSize;
}

void Layout::PlaceRoot(Rectangle& root) {
    const Canvas* canvas = root.GetComponent<Canvas>();
    Transform& transform = root.GetTransform();
    const auto setScale = [&](float scale) {
        if (transform.LocalScale() != Vector3::One() * scale) transform.SetLocalScale(Vector3::One() * scale);
    };

    if (!canvas) {
        root.Resize(Rect::FromSize({}, Canvas::ScreenSizeInUnits()), {});
    } else if (canvas->Space == CanvasSpace::World) {
        root.Resize({}, {});
        setScale(1 / std::max(canvas->UnitsPerMetre, 1e-3f));
    } else {
        root._placedSize = Canvas::ScreenSizeInUnits();
        setScale(Canvas::PixelsPerUnit());
        const Vector3 place = Vector3::FromXY(Scaled(root._pivot, Screen::Size().ToFloats()));
        if (transform.Position() != place) transform.SetPosition(place);
    }
}

void Layout::PlaceChildren(Rectangle& parent) {
    const SceneObject& object = parent.GetObject();
    const Rect area = parent.PlacedArea();
    parent._hasPlacedChildren = true;

    ForEachWidget(object, [&](Widget& widget) { widget.Arrange(area); });
    for (int i = 0; i < object.ChildCount(); ++i) {
        Rectangle& child = Rectangle::Of(object.Child(i));
        if (!child.IsInSlot()) child.PlaceInParent(area);
    }
}

}  // namespace Orvane
