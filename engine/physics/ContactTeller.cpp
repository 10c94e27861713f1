#include "engine/physics/ContactTeller.h"

#include "engine/base/Log.h"
#include "engine/physics/ContactListener.h"

namespace Orvane {
namespace {

constexpr std::size_t k_pairsInBatch = 32;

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

    TellAll(_left, &ContactTeller::TellLeft);
    TellAll(_entered, &ContactTeller::TellEntered);
    _colliders.ReleaseRetired(retiredBefore);
}

void ContactTeller::TellOfDestroyed() {
    const auto isDestroyed = [&](ShapeId id) { return IsDestroyed(id); };
    while (std::ranges::any_of(_colliders.Retired(), isDestroyed)) {
        _book.EndEarly([&](ShapePair pair) { return isDestroyed(pair.First) || isDestroyed(pair.Second); }, _left);
        if (_left.empty()) return;
        TellAll(_left, &ContactTeller::TellLeft);
    }
}

void ContactTeller::TellAll(std::span<const ShapePair> pairs, void (ContactTeller::*tell)(ShapePair)) {
    while (!pairs.empty()) {
        const std::span batch = pairs.first(std::min(pairs.size(), k_pairsInBatch));
        Prefetch(batch);
        for (const ShapePair pair : batch) (this->*tell)(pair);
        pairs = pairs.subspan(batch.size());
    }
}

/// From an id to a listener is a chain of far-flung reads. Taken link by link for many ids, their waits overlap.
void ContactTeller::Prefetch(std::span<const ShapePair> batch) const {
    std::array<const Collider*, 2 * k_pairsInBatch> colliders;
    std::size_t count = 0;
    for (const ShapePair pair : batch) {
        for (const ShapeId id : {pair.First, pair.Second}) {
            if (const Collider* collider = _colliders.ColliderOf(id)) colliders[count++] = collider;
        }
    }
    const std::span found(colliders.data(), count);
    for (const Collider* collider : found) collider->GetObject().PrefetchComponentList();
    for (const Collider* collider : found) {
        collider->GetObject().ForEachComponent<IContactListener>(
            [](auto& listener) { Orvane::Prefetch<2>(&listener); });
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
