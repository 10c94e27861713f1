#include "game/common/actors/OverlapNotifier.h"

#include <algorithm>

#include "engine/physics/Physics.h"

namespace Veskar::Mirel::Game {

bool OverlapNotifier::TryFixedLengthOverlap(float range, std::span<Collider*> results) const {
    const int count = _transform ? Physics::CollidersInSphere(_transform->Position(), range, _layerMask, results) : 0;
    std::fill(results.begin() + count, results.end(), nullptr);
    return count > 0;
}

bool OverlapNotifier::TryFixedLengthOverlap(float range, int size, std::vector<Collider*>& results) const {
    results.resize(std::max(size, 0));
    return TryFixedLengthOverlap(range, results);
}

bool OverlapNotifier::TryOverlap(float range, std::vector<Collider*>& results) const {
    results.clear();
    if (_transform) Physics::CollectCollidersInSphere(_transform->Position(), range, _layerMask, results);
    return !results.empty();
}

}  // namespace Veskar::Mirel::Game
