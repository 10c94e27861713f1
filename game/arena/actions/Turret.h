#pragma once

#include "game/arena/actions/ActionItem.h"
#include "game/common/actors/ContainerData.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game {
class ActorWeaponsController;
}

namespace Veskar::Mirel::Game::Controllers::Weapons {
class WeaponController;
}

namespace Veskar::Mirel::Game::Interactables {

struct TurretsContainerData;

class TurretState final : public IActionState {
public:
    explicit TurretState(int capacity) : _capacity(capacity) {}

    bool IsCompleted() const override { return FiredBullets >= _capacity; }
    float SpentShare() const { return IsCompleted() ? 1 : static_cast<float>(FiredBullets) / _capacity; }

    int FiredBullets = 0;

private:
    int _capacity;
};

/// Fires by itself while it is manned, until its shots are spent. The model of its weapon has an animator with the
/// state "Spawn" and the triggers "isActivated", "isShooting", "isDeactivated" and "isDisposed".
class Turret final : public ActionItem {
public:
    using ActionItem::Setup;

    /// The data has a weapon. The provider outlives the turret.
    void Initialise(const TurretData& data, ActionUIController& display, const IViewBoundsProvider& viewBounds);

    void Acquire() override;
    void Setup(const std::shared_ptr<IActionState>& state, Vector3 position) override;
    void Activate() override;
    /// The trooper leaves. A turret that is used up goes on with its farewell.
    void Deactivate();
    float GetProgress() const override { return _turretState ? _turretState->SpentShare() : 0; }
    bool IsCompleted() const override { return _turretState && _turretState->IsCompleted(); }

    void OnFrame() override;

    bool IsOccupied = false;  ///< a trooper has claimed it, and may still be on his way

private:
    void OnReturning() override;
    void OnFired();
    void CeaseFire();
    Routine OpenFire();
    Routine Dispose();

    std::shared_ptr<TurretState> _turretState;
    TurretsContainerData* _turretsContainerData = nullptr;
    Ref<ActorWeaponsController> _actorWeaponsController;
    Ref<Controllers::Weapons::WeaponController> _primaryWeaponController;
    Ref<Animator> _primaryWeaponAnimator;
    Vector3 _startScale;

    // The weapon's present turn, which begins anew in every frame that has a target.
    Quaternion _startRotation;
    Quaternion _stopRotation;
    float _rotationTimer = 0;
};

struct TurretsContainerData : ContainerData<Turret> {
    static constexpr const char* ResourcePath = "Variables/TurretsContainer";

    ORVANE_MEMBERS(TurretsContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game::Interactables

namespace Veskar::Mirel::Game {
using Interactables::Turret;
using Interactables::TurretsContainerData;
}  // namespace Veskar::Mirel::Game
