#pragma once

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"
#include "game/combat/weapons/WeaponController.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

/// On the root of an enemy that hurts with weapons: sets the trigger "HasShot" in the steps in which it fires.
class EnemyAnimatorController final : public Component {
public:
    void Initialise(WeaponController& primaryWeapon);

private:
    void OnFired();
    void OnNotFired();

    Ref<Animator> _animator;

    ORVANE_MEMBERS(EnemyAnimatorController, (), _animator)
};

}  // namespace Veskar::Mirel::Game
