#pragma once

// The small modifiers. Those that leave shock waves, further shots or drops have files of their own.

#include "game/combat/weapons/modifiers/AreaOfEffectModifier.h"
#include "game/combat/weapons/modifiers/ModifierFactory.h"

namespace Veskar::Mirel::Game::Weapons::Modifiers {

/// Leaves an area at every hit.
class AreaOnHitDamageOverTimeMode final : public IModifierProvider,
                                          public General::AreaOfEffectModifier,
                                          public Referable {
public:
    AreaOnHitDamageOverTimeMode(const Data::AreaOnHitDamageOverTimeModiferData& data, const ModifierHost& host);
};

class KnockbackModifierMode final : public IModifierProvider {
public:
    KnockbackModifierMode(const Data::KnockbackModifierData& data, const ModifierHost& host);
};

/// Keeps the shot on screen: the edges of the view are its walls.
class EdgeBounceModifierMode final : public IModifierProvider {
public:
    EdgeBounceModifierMode(const Data::EdgeBounceModifierData& data, const ModifierHost& host)
        : _data(data), _projectile(host.Shot), _viewBoundsProvider(host.Services.ViewBounds) {}

    void OnFixedUpdate(float deltaTime) override;

private:
    Vector3 Bounce(Vector3 forward, Vector3 normal) const;

    const Data::EdgeBounceModifierData& _data;
    Projectile& _projectile;
    const IViewBoundsProvider& _viewBoundsProvider;
};

}  // namespace Veskar::Mirel::Game::Weapons::Modifiers
