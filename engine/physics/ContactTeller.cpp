#include "engine/physics/ContactTeller.h"

#include "engine/base/Log.h"
#include "engine/physics/ContactListener.h"

namespace Orvane {
namespace {

void Tell(const Collider& own, void (IContactListener::*news)(Collider&), Collider& other) {
    const SceneObject& object = own.GetObject();
    object.ForEachComponent<IContactListener>([&](IContactListener& listener) {
        if (!object.IsDestroyed()) Guarded([&] { (listener.*news)(other); });
    });
}

}  // namespace

void ContactTeller::TellChanges() {
    // Those that the listeners retire in this round keep their ids until the next has ended their contacts.
    const std::size_t retiredBefore = _colliders.Retired().size();
    _colliders.GetSpace().FindTriggerPairs(_overlapping);
    _book.Update(_overlapping, _entered, _left);

    for (const ShapePair pair : _left) TellLeft(pair);
    for (const ShapePair pair : _entered) TellEntered(pair);
    _colliders.ReleaseRetired(retiredBefore);
}

void ContactTeller::TellOfDestroyed() {
    const auto isDestroyed = [&](ShapeId id) { return IsDestroyed(id); };
    while (std::ranges::any_of(_colliders.Retired(), isDestroyed)) {
        _book.EndEarly([&](ShapePair pair) { return isDestroyed(pair.First) || isDestroyed(pair.Second); }, _left);
        if (_left.empty()) return;
        for (const ShapePair pair : _left) TellLeft(pair);
    }
}

void ContactTeller::TellEntered(ShapePair pair) {
    if (_colliders.IsRetired(pair.First) || _colliders.IsRetired(pair.Second)) return _book.Forget(pair);

    Collider &first = *_colliders.ColliderOf(pair.First), &second = *_colliders.ColliderOf(pair.Second);
    Tell(first, &IContactListener::OnContactEntered, second);
    Tell(second, &IContactListener::OnContactEntered, first);
}

void ContactTeller::TellLeft(ShapePair pair) {
    Collider *first = _colliders.ColliderOf(pair.First), *second = _colliders.ColliderOf(pair.Second);
    if (!first || !second) return;

    const auto hasStayedInView = [&](ShapeId id, const Collider& collider) {
        return !_colliders.WasRetiredByHiding(id) && collider.GetObject().IsActive();
    };
    if (hasStayedInView(pair.First, *first)) Tell(*first, &IContactListener::OnContactLeft, *second);
    if (hasStayedInView(pair.Second, *second)) Tell(*second, &IContactListener::OnContactLeft, *first);
}

bool ContactTeller::IsDestroyed(ShapeId id) const {
    const Collider* retired = _colliders.IsRetired(id) ? _colliders.ColliderOf(id) : nullptr;
    return retired && retired->IsDestroyed();
}

}  // namespace Orvane
