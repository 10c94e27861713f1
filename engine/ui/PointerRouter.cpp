#include "engine/ui/PointerRouter.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiSystem.h"

namespace Orvane {
namespace {

constexpr float k_dragThreshold = 12;  // units

/// The nearest object at or above this one that has such a listener, enabled or not.
template <class Listener>
SceneObject* OwnerOf(SceneObject* object) {
    while (object && !object->GetComponent<Listener>()) object = object->Parent();
    return object;
}

template <class Listener>
bool IsInPlay(const Ref<Listener>& listener) {
    const auto* component = dynamic_cast<const Component*>(listener.Get());
    return component && component->IsInPlay();
}

template <class Listener>
std::vector<Ref<Listener>> ListenersOn(const SceneObject& object) {
    std::vector<Ref<Listener>> listeners;
    object.ForEachComponent<Listener>([&](Listener& it) { listeners.push_back(RefToInterface(&it)); });
    std::erase_if(listeners, [](const Ref<Listener>& it) { return !IsInPlay(it); });
    return listeners;
}

/// Asks the listeners at and above the object, until one takes what it is offered.
template <class Listener, class Offer>
Ref<Listener> FirstTaker(SceneObject* object, const Offer& isTakenBy) {
    for (; object; object = object->Parent()) {
        for (const Ref<Listener>& listener : ListenersOn<Listener>(*object)) {
            bool isTaken = false;
            Guarded([&] { isTaken = isTakenBy(*listener); });
            if (isTaken) return listener;
        }
    }
    return {};
}

}  // namespace

void PointerRouter::Update() {
    for (const Touch& touch : Input::Touches()) {
        if (touch.Phase == TouchPhase::Began)
            Begin({.Pointer = touch.Finger,
                   .Position = touch.Position,
                   .PressPosition = touch.Position,
                   .TakesOver = touch.TakesOver});
        Move(touch.Finger, touch.Position);
        if (touch.IsOver()) End(touch.Finger, touch.Phase == TouchPhase::Cancelled);
    }

    const Mouse& mouse = Input::GetMouse();
    if (mouse.WentDown) Begin({.Position = mouse.Position, .PressPosition = mouse.Position});
    Move(PointerEvent::MousePointer, mouse.Position);
    if (mouse.WentUp) End(PointerEvent::MousePointer, mouse.IsCancelled);
    if (!mouse.Wheel.IsZero()) TurnWheel(mouse.Position, mouse.Wheel);
}

PointerRouter::Press* PointerRouter::Find(int pointer) {
    const auto press =
        std::find_if(_presses.begin(), _presses.end(), [&](const Press& it) { return it.Event.Pointer == pointer; });
    return press == _presses.end() ? nullptr : &*press;
}

void PointerRouter::Begin(const PointerEvent& event) {
    End(event.Pointer, true);
    SceneObject* hit = _ui.ObjectAt(event.Position);
    if (!hit) return;

    Press& press = _presses.emplace_back(Press{event, hit, OwnerOf<IPointerListener>(hit)});
    if (!press.Target) return;
    press.Told = ListenersOn<IPointerListener>(*press.Target);
    for (const Ref<IPointerListener>& listener : press.Told) Guarded([&] { listener->OnPointerDown(press.Event); });
}

void PointerRouter::Move(int pointer, Vector2 position) {
    Press* press = Find(pointer);
    if (!press) return;
    PointerEvent& event = press->Event;
    event.Movement = position - std::exchange(event.Position, position);
    if (event.Movement.IsZero()) return;

    if (press->MayBecomeDrag && Distance(position, event.PressPosition) > k_dragThreshold * Canvas::PixelsPerUnit())
        OfferDrag(*press);
    if (IsInPlay(press->Dragged)) Guarded([&] { press->Dragged->OnDrag(event); });
}

void PointerRouter::End(int pointer, bool isCancelled) {
    Press* found = Find(pointer);
    if (!found) return;
    Press press = std::move(*found);
    _presses.erase(_presses.begin() + (found - _presses.data()));

    Release(press, isCancelled);
    press.Event.IsCancelled = isCancelled;
    if (press.Dragged) Guarded([&] { press.Dragged->OnDragEnded(press.Event); });
}

void PointerRouter::OfferDrag(Press& press) {
    press.MayBecomeDrag = false;
    press.Dragged =
        FirstTaker<IDragListener>(press.Hit.Get(), [&](IDragListener& it) { return it.OnDragBegan(press.Event); });
    const auto* taker = dynamic_cast<const Component*>(press.Dragged.Get());
    if (taker && press.Target && press.Target != &taker->GetObject() && press.Target->IsWithin(taker->GetObject()))
        Release(press, true);
}

void PointerRouter::Release(Press& press, bool isCancelled) {
    if (press.Told.empty()) return;
    PointerEvent event = press.Event;
    event.IsInside = press.Target && press.Target == OwnerOf<IPointerListener>(_ui.ObjectAt(event.Position));
    for (const Ref<IPointerListener>& listener : std::exchange(press.Told, {})) {
        event.IsCancelled = isCancelled || !IsInPlay(listener);
        if (listener) Guarded([&] { listener->OnPointerUp(event); });
    }
}

void PointerRouter::TurnWheel(Vector2 position, Vector2 notches) {
    FirstTaker<IWheelListener>(_ui.ObjectAt(position), [&](IWheelListener& it) { return it.OnWheel(notches); });
}

}  // namespace Orvane
