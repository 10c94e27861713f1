#pragma once

#include "game/combat/weapons/data/ModifierData.h"
#include "game/combat/weapons/modifiers/ModifierFactory.h"
#include "game/combat/weapons/modifiers/Transient.h"

namespace Orvane {
class Template;
}

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// Grows to `Scale` times its size within `Delay` seconds, and by as much again in each that follows.
class ShockWaveController final : public General::Transient {
public:
    /// It moves along `direction` by `MoveSpeed` in every step. The data lies in an asset.
    void Initialise(const Data::ShockWaveData& data, Vector3 startScale, Vector3 direction);

    void OnPhysicsStep() override;

    std::shared_ptr<StandaloneDamageDealer> Dealer;

private:
    const Data::ShockWaveData* _data = nullptr;
    float _timer = 0;
    Vector3 _startScale, _targetScale, _diffScale;
    Vector3 _direction;
};

/// Sets off all its waves at every hit, each a copy of a template that brings its own trigger. They go the way that
/// the shot was heading.
class ShockWaveModifierMode final : public IModifierProvider, public Referable {
public:
    ShockWaveModifierMode(const Data::ShockWaveModifierData& data, const ModifierHost& host);

private:
    struct Wave {
        const Data::ShockWaveData& Settings;
        const Template& Model;
        std::shared_ptr<General::TransientShelf> Spares;
    };

    static ShockWaveController& Build(const Wave& wave);
    void OnHit(const HitParams& hit);

    const Transform& _shot;
    const DamageDealer& _shotDealer;
    std::vector<Wave> _waves;
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
