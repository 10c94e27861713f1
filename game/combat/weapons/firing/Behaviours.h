#pragma once

// A firing behaviour is a weapon's clock and magazine. Rates and capacities are read from their stats at every use, so
// that gear and skills change a weapon while it fires.

#include <functional>
#include <memory>

#include "engine/base/Event.h"
#include "game/combat/weapons/data/FiringData.h"

namespace Veskar::Mirel::Game::Weapon {

class FiringBehaviour {
public:
    virtual ~FiringBehaviour() = default;

    /// `spawnCallback` is called for every shot.
    void Prepare(std::function<void()> spawnCallback) { _spawnCallback = std::move(spawnCallback); }

    /// Once in each physics step that no limiter blocks. True when the step counts as fired.
    virtual bool OnUpdate(float deltaTime) = 0;
    /// Unlike a new one, which fires at once, a behaviour with a rate then waits a whole interval.
    virtual void Reset() = 0;
    /// Seconds; negative when a shot is overdue.
    virtual float GetTimeToShoot() const = 0;
    /// The next volley would be larger than the last since a reset. Never true of a weapon that fires shot by shot.
    virtual bool HasVolleyGrown() const { return false; }

    /// With the seconds until the next shot.
    Event<float> OnWillFire;

protected:
    void SpawnShot() const { _spawnCallback(); }
    void AnnounceNextShot() const { OnWillFire.Raise(GetTimeToShoot()); }

private:
    std::function<void()> _spawnCallback;
};

/// The data must outlive it. None, or a class that no behaviour fits, raises an `ArgumentOutOfRangeError`.
std::unique_ptr<FiringBehaviour> MakeBehaviour(const IBehaviourData* data);

}  // namespace Veskar::Mirel::Game::Weapon
