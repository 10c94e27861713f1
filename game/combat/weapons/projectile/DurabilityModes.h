#pragma once

// Durability modes judge when a flight is over; ending it is left to the shot, which does so once. They lie inside
// their pooled shot, and `Initialise` arms them for each flight.

#include <variant>
#include <vector>

#include "game/combat/weapons/data/Count.h"
#include "game/combat/weapons/data/FlightData.h"

namespace Veskar::Mirel::Game::Weapon {

/// Ends no flight. Each mode hides what it judges by.
struct DurabilityBase {
    void Initialise(Vector3 /*position*/) {}
    bool IsEndedByStep(Vector3 /*position*/, float /*deltaTime*/) { return false; }
    bool IsEndedByHit() { return false; }
};

/// Lasts until it is ended by force.
struct IndestructibleMode : DurabilityBase {};

class HitMode : public DurabilityBase {
public:
    explicit HitMode(const HitData& data) : _data(&data) {}

    void Initialise(Vector3) { _hitsLeft = std::max(CountOf(_data->Amount), 0); }
    bool IsEndedByHit() { return _data->IsInfinite || --_hitsLeft <= 0; }

private:
    const HitData* _data;
    int _hitsLeft = 0;
};

class DistanceMode : public DurabilityBase {
public:
    explicit DistanceMode(const DistanceData& data) : _data(&data) {}

    void Initialise(Vector3 position) { _beginPosition = position; }
    bool IsEndedByStep(Vector3 position, float) {
        return Distance(_beginPosition, position) > _data->Distance.GetValue();
    }

private:
    const DistanceData* _data;
    Vector3 _beginPosition;
};

class TimeMode : public DurabilityBase {
public:
    explicit TimeMode(const LifetimeData& data) : _data(&data) {}

    void Initialise(Vector3) { _lifeTime = 0; }
    bool IsEndedByStep(Vector3, float deltaTime) { return (_lifeTime += deltaTime) > _data->Duration.GetValue(); }

private:
    const LifetimeData* _data;
    float _lifeTime = 0;
};

using DurabilityMode = std::variant<IndestructibleMode, HitMode, DistanceMode, TimeMode>;

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game::Weapons::Factories {

struct DurabilityFactory {
    /// One for each entry. Raises an `ArgumentOutOfRangeError` for one that is empty or of no known kind.
    static std::vector<Weapon::DurabilityMode> GetProviders(const Weapon::DurabilityData& data);
};

}  // namespace Veskar::Mirel::Game::Weapons::Factories
