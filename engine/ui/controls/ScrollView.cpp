#include "engine/ui/controls/ScrollView.h"

#include "engine/base/Clock.h"
#include "engine/base/Curves.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/ScrollBar.h"

namespace Orvane {
namespace {

constexpr float k_unitsPerNotch = 80;
constexpr float k_speedLeftAfterASecond = 0.05f;
constexpr float k_slowest = 8;          // units a second
constexpr float k_speedMemory = 0.06f;  // seconds: a finger that rests before it lifts does not fling

}  // namespace

Rectangle* ScrollView::Content() const {
    if (_content) return _content.Get();
    return GetObject().ChildCount() > 0 ? &Rectangle::Of(GetObject().Child(0)) : nullptr;
}

Vector2 ScrollView::Position() {
    Arrange(GetRectangle().Area());
    return PlacedPosition();
}

void ScrollView::SetPosition(Vector2 position) {
    Arrange(GetRectangle().Area());
    _speed = {};
    MoveTo(Scaled({position.x, 1 - position.y}, _range));
}

void ScrollView::ScrollTo(Rectangle& item) {
    const std::optional<Vector2> middle = GetRectangle().FromScreen(item.ScreenArea().Centre());
    if (!middle) return;
    const Vector2 way = *middle - GetRectangle().PlacedArea().Centre();
    _speed = {};
    MoveTo(_scrolled + Vector2{way.x, -way.y});
}

void ScrollView::SetLocked(bool locked) {
    _locked = locked;
    _speed = {};
}

void ScrollView::SetAxes(bool horizontal, bool vertical) {
    Change(_horizontal, horizontal);
    Change(_vertical, vertical);
}

bool ScrollView::OnDragBegan(const PointerEvent& event) {
    const Vector2 way = event.Position - event.PressPosition;
    if (_locked || _isDragged || !(_range[std::abs(way.x) > std::abs(way.y) ? 0 : 1] > 0)) return false;
    _speed = {};
    return _isDragged = true;
}

void ScrollView::OnDrag(const PointerEvent& event) {
    const std::optional<Vector2> now = GetRectangle().FromScreen(event.Position);
    if (_locked || !now) return;

    const Vector2 way = *now - GetRectangle().FromScreen(event.Position - event.Movement).value_or(*now);
    const Vector2 step{-way.x, way.y};
    _speed += step / std::max(k_speedMemory, Clock::UnscaledFrameTime());
    MoveTo(_scrolled + step);
}

void ScrollView::OnDragEnded(const PointerEvent& event) {
    _isDragged = false;
    if (event.IsCancelled) _speed = {};
}

bool ScrollView::OnWheel(Vector2 notches) {
    if (_locked || _range.IsZero()) return false;
    _speed = {};
    MoveTo(_scrolled +
           (_vertical ? Vector2{notches.x, -notches.y} : Vector2{notches.x - notches.y, 0}) * k_unitsPerNotch);
    return true;
}

float ScrollView::ContentWidth() {
    return Content() ? Content()->WantedWidth() : 0;
}

float ScrollView::ContentHeight(float width) {
    return Content() ? Content()->WantedHeight(width) : 0;
}

void ScrollView::OnWake() {
    if (_bar) _bar->OnValueChanged().Subscribe(this, &ScrollView::FollowBar);
}

void ScrollView::OnFrame() {
    if (_speed.IsZero()) return;
    const float elapsed = Clock::UnscaledFrameTime();
    if (_isDragged) {
        _speed *= Exp(-elapsed / k_speedMemory);
        return;
    }

    const Vector2 before = _scrolled;
    MoveTo(_scrolled + _speed * elapsed);
    _speed *= Pow(k_speedLeftAfterASecond, elapsed);
    if (_scrolled == before || _speed.Length() < k_slowest) _speed = {};
}

void ScrollView::OnPlayChanged(bool isInPlay) {
    Widget::OnPlayChanged(isInPlay);
    _speed = {};
}

void ScrollView::Arrange(const Rect& area) {
    Rectangle* content = Content();
    if (!content) return;

    Vector2 size = area.Size();
    if (_horizontal) size.x = std::max(size.x, content->WantedWidth());
    if (_vertical) size.y = std::max(size.y, content->WantedHeight(size.x));
    _range = size - area.Size();
    _scrolled = Min(_scrolled, _range);
    content->PlaceInSlot({area.x - _scrolled.x, area.Max().y + _scrolled.y - size.y, size.x, size.y},
                         {_horizontal ? 0 : 0.5f, _vertical ? 1 : 0.5f});

    if (!_bar) return;
    const int axis = _bar->IsVertical() ? 1 : 0;
    _bar->SetHandleShare(size[axis] > 0 ? area.Size()[axis] / size[axis] : 1);
    _bar->SetValueSilently(PlacedPosition()[axis]);
}

Vector2 ScrollView::PlacedPosition() const {
    return {InverseLerp(0, _range.x, _scrolled.x), 1 - InverseLerp(0, _range.y, _scrolled.y)};
}

void ScrollView::MoveTo(Vector2 scrolled) {
    Change(_scrolled, Min(Max(scrolled, Vector2::Zero()), _range));
}

void ScrollView::FollowBar(float value) {
    Vector2 position = PlacedPosition();
    if (!_locked && IsEnabled()) position[_bar->IsVertical() ? 1 : 0] = value;
    SetPosition(position);
    RequestLayout();
}

}  // namespace Orvane
