#pragma once

// Shots that release further shots. These start from the carrier, look for their own target at that moment, and then
// lead the life of any pooled shot; no weapon keeps track of them, but their damage is credited as the carrier's is.

#include "game/combat/weapons/data/Count.h"
#include "game/combat/weapons/data/ModifierData.h"
#include "game/combat/weapons/modifiers/ModifierFactory.h"
#include "game/combat/weapons/spawning/ProjectileSpawner.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// Releases the shots of one entry: after a delay, again and again, at each hit, or at the first kill.
class SubProjectileHandler : public Referable {
public:
    /// Raises an `ArgumentOutOfRangeError` for a behaviour that is missing or of no known kind.
    SubProjectileHandler(Data::SubProjectileData& data, const ModifierHost& host);

    void DoFixedUpdate(float deltaTime);
    void Reset();

private:
    enum class Timing { None, Single, Loop };

    void OnHit(const HitParams& hit) { Release(Count(), hit.Receiver); }
    void OnKill(const DestroyParams& kill);
    int Count() const { return CountOf(_behaviour->Count); }
    /// They neither aim at `ignored` nor hurt it.
    void Release(int count, const Collider* ignored = nullptr);

    const Projectile& _carrier;
    const Data::ISubProjectileBehaviourData* _behaviour;
    Timing _timing = Timing::None;
    float _delay = 0;
    float _timer = 0;
    int _released = 0;  // in this flight, by a single release
    bool _hasKilled = false;
    Weapon::UtilsController _utils;
    ProjectileSpawner _spawner;
};

class SubProjectileModifierMode final : public IModifierProvider {
public:
    SubProjectileModifierMode(Data::SubProjectileModifierData& data, const ModifierHost& host);

    void Reset() override;
    void OnFixedUpdate(float deltaTime) override;

private:
    std::vector<std::unique_ptr<SubProjectileHandler>> _subProjectileHandlers;
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
