#pragma once

#include "engine/animation/AnimatorGraph.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {

/// The part of a hero's or a trooper's animation that hangs on his primary weapon, whichever that is at the time.
class AimAnimator final : public Referable, public IObserver<PrimaryWeaponChangedParams> {
public:
    static inline const AnimatorId HorizontalAim{"Horizontal_Aim"};
    static inline const AnimatorId VerticalAim{"Vertical_Aim"};
    static inline const AnimatorId HasShot{"HasShot"};
    static inline const AnimatorId IsAiming{"IsAiming"};
    static inline const AnimatorId IsAimOppositeInput{"IsAimOppositeInput"};
    static inline const AnimatorId IsStrafing{"IsStrafing"};
    static inline const AnimatorId IsTarget{"IsTarget"};

    /// He strafes when his way and his aim agree by less than 1 - `tolerance`.
    void Initialise(Ref<Animator> animator, float tolerance, IPrimaryWeaponProvider& primaryWeaponProvider);

    bool HasWeapon() const { return static_cast<bool>(_primaryWeaponController); }
    /// For one who stands at `position` and moves along `way` on the ground. True when he has something to aim at.
    bool Show(Vector3 position, Vector2 way) const;

    void OnNext(const PrimaryWeaponChangedParams& change) override;

private:
    Ref<Animator> _animator;
    float _tolerance = 0;
    Ref<WeaponController> _primaryWeaponController;
};

}  // namespace Veskar::Mirel::Game
