#include "engine/ui/Rectangle.h"

#include <algorithm>

#include "engine/base/Global.h"
#include "engine/json/Json.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScreenMap.h"
#include "engine/ui/UiSystem.h"

namespace Orvane {

void Edges::Describe(RulesOf<Edges>& rules) {
    rules.ShortForm([](JsonReader& reader, Edges& edges) {
        std::vector<float> numbers(1);
        if (reader.Token() == JsonToken::StartArray)
            reader.ReadInto(numbers);
        else
            reader.ReadInto(numbers.front());

        const std::size_t count = numbers.size();
        if (count != 1 && count != 2 && count != 4) reader.Fail("edges are one, two or four numbers");
        edges = {numbers[0], numbers[1 % count], numbers[2 % count], numbers[3 % count]};
    });
}

Rectangle& Rectangle::Of(SceneObject& object) {
    if (Rectangle* rectangle = object.GetComponent<Rectangle>()) return *rectangle;
    // Whoever asks for it is about to place it, so waking has nothing to do.
    return object.AddComponent<Rectangle>([](Rectangle& it) { it._hasPlacedChildren = true; });
}

Anchor Rectangle::GetAnchor() const {
    return Wide() ? _wide->Anchor.value_or(_anchor) : _anchor;
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max) {
    if (min == _anchorMin && max == _anchorMax) return;
    _anchorMin = min;
    _anchorMax = max;
    RequestLayout();
}

void Rectangle::SetMargins(const Edges& margins) {
    if (std::exchange(ActiveMargins(), margins) != margins) RequestLayout();
}

Vector2 Rectangle::Offset() {
    if (_placedBelow != GetTransform().Parent()) Layout::Settle(*this);
    return ActiveOffset() + GetTransform().LocalPosition().XY() - _placedAt;
}

// An offset moves nothing else, so what follows a target in every frame needs no layout.
void Rectangle::SetOffset(Vector2 offset) {
    _placedAt += offset - std::exchange(ActiveOffset(), offset);
    GetTransform().SetLocalPosition(Vector3::FromXY(_placedAt));
}

void Rectangle::SetSize(Vector2 size) {
    SetWidth(size.x);
    SetHeight(size.y);
}

float Rectangle::Rotation() const {
    return Repeat(SignedAngle(Vector2::Right(), (GetTransform().LocalRotation() * Vector3::Right()).XY()), 360);
}

void Rectangle::SetRotation(float degrees) {
    GetTransform().SetLocalRotation(Quaternion::Euler(0, 0, degrees));
}

bool Rectangle::IgnoresLayout() const {
    return Wide() ? _wide->IgnoresLayout.value_or(_ignoresLayout) : _ignoresLayout;
}

void Rectangle::SetIgnoresLayout(bool ignores) {
    if (std::exchange(_ignoresLayout, ignores) != ignores) RequestLayout();
}

Rect Rectangle::Area() {
    Layout::Settle(*this);
    return PlacedArea();
}

Rect Rectangle::ScreenArea() {
    const std::optional<ScreenMap> map = Map();
    return map ? map->ToScreen(PlacedArea()) : Rect{};
}

std::optional<Vector2> Rectangle::FromScreen(Vector2 screenPoint) {
    const std::optional<ScreenMap> map = Map();
    return map ? map->FromScreen(screenPoint) : std::nullopt;
}

bool Rectangle::ContainsScreenPoint(Vector2 screenPoint) {
    const std::optional<Vector2> point = FromScreen(screenPoint);
    return point && PlacedArea().Contains(*point);
}

Canvas* Rectangle::GetCanvas() const {
    Canvas* outermost = nullptr;
    for (const SceneObject* object = &GetObject(); object; object = object->Parent()) {
        if (Canvas* canvas = object->GetComponent<Canvas>()) outermost = canvas;
    }
    return outermost;
}

float Rectangle::WantedWidth() {
    const std::optional<float> width = ActiveLength(0);
    return (width && !Fits(0) ? *width : std::max(ContentWidth(), width.value_or(0))) + Margins().Total().x;
}

float Rectangle::WantedHeight(float slotWidth) {
    const std::optional<float> height = ActiveLength(1);
    if (height && !Fits(1)) return *height + Margins().Total().y;
    return std::max(ContentHeight(WidthIn(slotWidth)), height.value_or(0)) + Margins().Total().y;
}

void Rectangle::PlaceInSlot(const Rect& slot, Vector2 alignment) {
    MoveTo(Resize(slot, GetAnchor() == Anchor::Centre ? alignment : PointOf(GetAnchor())), true);
}

bool Rectangle::FollowsContent() const {
    return _fit != Fit::None || (!(_width && _height) && IsInSlot());
}

void Rectangle::OnWake() {
    RequestLayout();
    const SceneObject* parent = GetObject().Parent();
    if (!_hasPlacedChildren && parent && parent->GetComponent<Rectangle>()) SettleAsItWakes();
}

void Rectangle::SettleAsItWakes() {
    for (const SceneObject* object = &GetObject(); object; object = object->Parent()) {
        const Rectangle* rectangle = object->GetComponent<Rectangle>();
        if (rectangle && rectangle->IsInSlot()) return;
    }
    Layout::Settle(*this);
    Layout::SettleBelow(*this);
}

const WidePlacement* Rectangle::Wide() const {
    return _wide && Canvas::IsScreenWide() ? &*_wide : nullptr;
}

Edges& Rectangle::ActiveMargins() {
    return Wide() && _wide->Margins ? *_wide->Margins : _margins;
}

Vector2& Rectangle::ActiveOffset() {
    return Wide() && _wide->Offset ? *_wide->Offset : _offset;
}

std::optional<float>& Rectangle::ActiveLength(int axis) {
    if (Wide()) {
        std::optional<float>& wide = axis == 0 ? _wide->Width : _wide->Height;
        if (wide) return wide;
    }
    return axis == 0 ? _width : _height;
}

void Rectangle::SetLength(int axis, std::optional<float> length) {
    if (std::exchange(ActiveLength(axis), length) != length) RequestLayout();
}

bool Rectangle::Fits(int axis) const {
    return _fit == Fit::Both || _fit == (axis == 0 ? Fit::Width : Fit::Height);
}

bool Rectangle::IsInSlot() const {
    bool isInSlot = false;
    if (const SceneObject* parent = GetObject().Parent())
        ForEachWidget(*parent, [&](const Widget& widget) { isInSlot |= widget.Places(*this); });
    return isInSlot;
}

void Rectangle::RequestLayout() const {
    if (HasObject() && GetObject().IsActive()) Global<UiSystem>().RequestLayout();
}

std::optional<ScreenMap> Rectangle::Map() {
    Layout::Settle(*this);
    const Canvas* canvas = GetCanvas();
    return canvas ? canvas->MapOf(GetTransform()) : ScreenMap::Of(GetTransform().LocalToWorld());
}

float Rectangle::ContentWidth() {
    float width = 0;
    ForEachWidget(GetObject(), [&](Widget& widget) { width = std::max(width, widget.ContentWidth()); });
    return width;
}

float Rectangle::ContentHeight(float width) {
    float height = 0;
    ForEachWidget(GetObject(), [&](Widget& widget) { height = std::max(height, widget.ContentHeight(width)); });
    return height;
}

float Rectangle::WidthIn(float frameWidth) {
    float width = ActiveLength(0) || Fits(0) ? WantedWidth() : frameWidth;
    if (GrowsToFit(0)) width = std::min(width, frameWidth);
    return std::max(width - Margins().Total().x, 0.f);
}

void Rectangle::PlaceInParent(Rect parentArea) {
    if (_inSafeArea) parentArea = Canvas::SafeMargins().Inside(parentArea);
    const Rect frame = Rect::FromCorners(parentArea.Min() + Scaled(_anchorMin, parentArea.Size()),
                                         parentArea.Min() + Scaled(_anchorMax, parentArea.Size()));
    MoveTo(Resize(frame, PointOf(GetAnchor())), false);
}

/// Returns the place of the pivot.
Vector2 Rectangle::Resize(const Rect& frame, Vector2 alignment) {
    float height = ActiveLength(1) || Fits(1) ? WantedHeight(frame.width) : frame.height;
    if (GrowsToFit(1)) height = std::min(height, frame.height);
    _placedSize = {WidthIn(frame.width), std::max(height - Margins().Total().y, 0.f)};

    const Vector2 spare = frame.Size() - Margins().Total() - _placedSize;
    const Vector2 corner = frame.Min() + Vector2{Margins().Left, Margins().Bottom} + Scaled(spare, alignment);
    return corner + Scaled(_pivot, _placedSize) + ActiveOffset();
}

void Rectangle::MoveTo(Vector2 place, bool isInSlot) {
    Transform& transform = GetTransform();
    const Vector3 now = transform.LocalPosition();
    const bool hasNewParent = _placedBelow != transform.Parent();
    if (!hasNewParent && place == _placedAt) return;

    // What code or a clip has moved keeps its distance from its place. Under a new parent it stays where it was put.
    // Only a slot takes it back.
    const bool wasMoved = !isInSlot && SquaredDistance(now.XY(), _placedAt) > 1e-6f;
    if (!wasMoved)
        transform.SetLocalPosition(Vector3::FromXY(place));
    else if (!hasNewParent)
        transform.SetLocalPosition(now + Vector3::FromXY(place - _placedAt));
    _placedAt = place;
    _placedBelow = transform.Parent();
}

}  // namespace Orvane
