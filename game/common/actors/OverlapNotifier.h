#pragma once

#include <span>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace Orvane {
class Collider;
}

namespace Veskar::Mirel::Game {

/// Finds the colliders around a transform, and none once that is gone. Each search is true when it found any.
class OverlapNotifier {
public:
    OverlapNotifier(Ref<Transform> transform, LayerMask layerMask) : _transform(transform), _layerMask(layerMask) {}

    /// As many as fit; the slots after them are null.
    bool TryFixedLengthOverlap(float range, std::span<Collider*> results) const;
    bool TryFixedLengthOverlap(float range, int size, std::vector<Collider*>& results) const;
    /// All of them. A list that the caller keeps allocates nothing once it has had its size.
    bool TryOverlap(float range, std::vector<Collider*>& results) const;

private:
    Ref<Transform> _transform;
    LayerMask _layerMask;
};

}  // namespace Veskar::Mirel::Game
