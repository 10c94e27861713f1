#include "engine/ui/Layouts.h"

#include <algorithm>
#include <numeric>

#include "engine/ui/Canvas.h"

namespace Orvane {
namespace {

constexpr float k_mostColumns = 10'000;

float Sum(const std::vector<float>& lengths) {
    return std::accumulate(lengths.begin(), lengths.end(), 0.f);
}

/// The top left corner of something of that size, aligned in the room. What is too large still begins at the top left.
Vector2 TopLeftIn(const Rect& room, Vector2 size, Vector2 alignment) {
    const Vector2 spare = Max(room.Size() - size, Vector2::Zero());
    return {room.x + spare.x * alignment.x, room.Max().y - spare.y * (1 - alignment.y)};
}

}  // namespace

bool SlotLayout::Places(const Rectangle& child) const {
    return child.GetObject().IsActiveSelf() && !child.IgnoresLayout();
}

std::vector<Rectangle*> SlotLayout::Children() {
    std::vector<Rectangle*> children;
    children.reserve(GetObject().ChildCount());
    for (int i = 0; i < GetObject().ChildCount(); ++i) {
        Rectangle& child = Rectangle::Of(GetObject().Child(i));
        if (Places(child)) children.push_back(&child);
    }
    return children;
}

float LineLayout::ContentWidth() {
    const std::vector<Rectangle*> children = Children();
    float width = RunsAcross() ? Gaps(children.size()) : 0;
    for (Rectangle* child : children)
        width = RunsAcross() ? width + child->WantedWidth() : std::max(width, child->WantedWidth());
    return width + Padding().Total().x;
}

float LineLayout::ContentHeight(float width) {
    const std::vector<Rectangle*> children = Children();
    const float room = std::max(width - Padding().Total().x, 0.f);
    float height = 0;
    if (RunsAcross()) {
        const std::vector<float> widths = Lengths(children, {room, 0});
        for (std::size_t i = 0; i < children.size(); ++i)
            height = std::max(height, children[i]->WantedHeight(widths[i]));
    } else {
        for (Rectangle* child : children) height += child->WantedHeight(room);
        height += Gaps(children.size());
    }
    return height + Padding().Total().y;
}

void LineLayout::Arrange(const Rect& area) {
    const std::vector<Rectangle*> children = Children();
    const Rect room = Padding().Inside(area);
    const std::vector<float> lengths = Lengths(children, room.Size());
    const int axis = RunsAcross() ? 0 : 1;

    Vector2 size = room.Size();
    size[axis] = Sum(lengths) + Gaps(children.size());
    Vector2 corner = TopLeftIn(room, size, PointOf(Alignment()));
    for (std::size_t i = 0; i < children.size(); ++i) {
        size[axis] = lengths[i];
        children[i]->PlaceInSlot({corner.x, corner.y - size.y, size.x, size.y}, PointOf(Alignment()));
        corner[axis] += (lengths[i] + _spacing) * (axis == 0 ? 1 : -1);
    }
}

bool LineLayout::RunsAcross() const {
    return IsRow() != (_turnsWhenWide && Canvas::IsScreenWide());
}

float LineLayout::Gaps(std::size_t childCount) const {
    return childCount > 1 ? _spacing * (childCount - 1) : 0;
}

std::vector<float> LineLayout::Lengths(const std::vector<Rectangle*>& children, Vector2 room) const {
    const int axis = RunsAcross() ? 0 : 1;
    const auto wanted = [&](Rectangle& child) { return axis == 0 ? child.WantedWidth() : child.WantedHeight(room.x); };
    std::vector<float> lengths(children.size());
    float shares = 0;
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (children[i]->Grow() > 0)
            shares += children[i]->Grow();
        else
            lengths[i] = wanted(*children[i]);
    }

    const float spare = std::max(room[axis] - Sum(lengths) - Gaps(children.size()), 0.f);
    for (std::size_t i = 0; i < children.size(); ++i) {
        if (children[i]->Grow() > 0) lengths[i] = spare * children[i]->Grow() / shares;
        if (children[i]->GrowsToFit(axis)) lengths[i] = std::min(lengths[i], wanted(*children[i]));
    }
    return lengths;
}

Vector2 GridLayout::CellSize() const {
    return Canvas::IsScreenWide() ? _wideCellSize.value_or(_cellSize) : _cellSize;
}

Vector2 GridLayout::Spacing() const {
    return Canvas::IsScreenWide() ? _wideSpacing.value_or(_spacing) : _spacing;
}

void GridLayout::SetRows(int rows) {
    Change(_columns, 0);
    Change(_rows, rows);
}

float GridLayout::ContentWidth() {
    return SizeOf(CountCells(static_cast<int>(Children().size()), Infinity)).x + Padding().Total().x;
}

float GridLayout::ContentHeight(float width) {
    return SizeOf(CountCells(static_cast<int>(Children().size()), width - Padding().Total().x)).y + Padding().Total().y;
}

void GridLayout::Arrange(const Rect& area) {
    const std::vector<Rectangle*> children = Children();
    const Rect room = Padding().Inside(area);
    const int count = static_cast<int>(children.size());
    const Vector2Int cells = CountCells(count, room.width);
    const Vector2 corner = TopLeftIn(room, SizeOf(cells), PointOf(Alignment()));
    const Vector2 step = CellSize() + Spacing();
    for (int i = 0; i < count; ++i) {
        const Vector2 min{corner.x + i % cells.x * step.x, corner.y - i / cells.x * step.y - CellSize().y};
        children[i]->PlaceInSlot(Rect::FromSize(min, CellSize()), {0.5f, 0.5f});
    }
}

Vector2Int GridLayout::CountCells(int children, float width) const {
    const auto lines = [&](int each) { return (children + each - 1) / each; };
    if (_columns <= 0 && _rows > 0) return {std::max(lines(_rows), 1), std::min(children, _rows)};

    const float fitting = (width + Spacing().x + 0.01f) / std::max(CellSize().x + Spacing().x, 1.f);
    int columns = std::max(_columns > 0 ? _columns : fitting < k_mostColumns ? ToInt(fitting) : children, 1);
    if (_gathers) columns = std::clamp(children, 1, columns);
    return {columns, lines(columns)};
}

Vector2 GridLayout::SizeOf(Vector2Int cells) const {
    return Max(Scaled(cells.ToFloats(), CellSize() + Spacing()) - Spacing(), Vector2::Zero());
}

void OneOf::Arrange(const Rect&) {
    for (SceneObject* child : GetObject().Children()) child->SetActive(child->Name() == _shown);
}

}  // namespace Orvane
