#pragma once

// Lets a shot destroy pick-ups that it crosses: each is marked by chance, and every `delay` seconds those that no
// collector has drawn meanwhile go back to their pools. After `duration` seconds it does no more.

#include <vector>

#include "engine/base/Random.h"
#include "game/combat/damage/Interactions.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

class CollectableController;

class CollectableStayDamageDealer final : public Interactions::Maskable, public Interactions::ITriggerEnter {
public:
    /// The stat lies in an asset. Unlike other dealers, this one passes over the layers of its mask.
    CollectableStayDamageDealer(const Stat& probability, float delay, float duration, LayerMask layerMask)
        : Maskable(layerMask), _probability(probability), _delay(delay), _duration(duration) {}

    void OnEnter(Collider& other) override;
    void OnFixedUpdate(float deltaTime);
    /// For the next flight.
    void Reset();

private:
    const Stat& _probability;
    float _delay;
    float _duration;
    float _timer = 0;
    float _totalTimer = 0;
    RandomGenerator _random;
    std::vector<Ref<CollectableController>> _collectableControllers;  // each for one use
};

}  // namespace Veskar::Mirel::Game
