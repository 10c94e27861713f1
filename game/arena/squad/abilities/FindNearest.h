#pragma once

#include <vector>

#include "engine/scene/Transform.h"

namespace Veskar::Mirel::Game::Squads::Providers {

/// Which of two entries at the same distance is taken.
enum class Tie { Earlier, Later };

/// The entry nearest to the hero, no further than `radius`, for which `isWanted` holds. None without a hero.
template <class T, class Filter>
T* FindNearest(const std::vector<Ref<T>>& entries, const Ref<Transform>& hero, float radius, Tie tie, Filter isWanted) {
    if (!hero) return nullptr;

    const Vector3 centre = hero->Position();
    T* nearest = nullptr;
    float least = radius * radius;
    for (const Ref<T>& entry : entries) {
        if (!entry || !isWanted(*entry)) continue;
        const float distance = SquaredDistance(entry->GetTransform().Position(), centre);
        if (distance > least || (distance == least && nearest && tie == Tie::Earlier)) continue;
        nearest = entry.Get();
        least = distance;
    }
    return nearest;
}

/// Whether the place is `radius` or more from the hero. Never without a hero.
inline bool IsOutOfReach(const Transform& place, const Ref<Transform>& hero, float radius) {
    return hero && SquaredDistance(place.Position(), hero->Position()) >= radius * radius;
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
