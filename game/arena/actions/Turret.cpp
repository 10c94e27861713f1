/*
 * Runs a turret whose weapon fires while a trooper mans it. Activate starts a routine that enables
 * the weapons controller after a delay, OnFrame turns the weapon towards its target, and OnFired
 * counts shots in the lent state until the capacity is reached and Dispose takes over. Deactivate
 * and OnReturning both stop the fire through CeaseFire. The routines replace one another, so
 * whatever starts one stops the others first.
 */
#include "game/arena/actions/Turret.h"

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/arena/actions/ActionAnimator.h"
#include "game/arena/actions/ActionUIController.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Veskar::Mirel::Game::Interactables {
namespace {

// The builder turns the ring by 210 about the same axis, which cancels this; the two have to
// change together.
constexpr float k_heading = -210;  // degrees
constexpr Vector3 k_weaponPosition{0, 1.5f, 0};
constexpr float k_activateDuration = 0.85f;
constexpr float k_turretDisposeDuration = 1;
constexpr float k_ScaleDuration = 0.25f;
constexpr float k_rotationDuration = 0.1f;

const AnimatorId k_isDeactivated("isDeactivated");
const AnimatorId k_isShooting("isShooting");

}  // namespace

void Turret::Initialise(const TurretData& data, ActionUIController& display, const IViewBoundsProvider& viewBounds) {
    _data = &data;
    _actionUIProvider = display;
    _turretsContainerData = Assets::Load<TurretsContainerData>(TurretsContainerData::ResourcePath);
    _startScale = GetTransform().LocalScale();

    _actorWeaponsController = GetObject().AddComponent<ActorWeaponsController>();
    _actorWeaponsController->Initialise(&GetTransform(), viewBounds);
    // Stays off until OpenFire has waited out the activation.
    _actorWeaponsController->SetEnabled(false);

    WeaponController& weapon = _actorWeaponsController->SetPrimaryWeapon(*data.Weapon);
    _primaryWeaponController = weapon;
    weapon.GetTransform().SetLocalPosition(k_weaponPosition);
    weapon.OnFired.Subscribe(this, &Turret::OnFired);

    // Without a graph an animator does nothing, which suits a model that has none.
    _primaryWeaponAnimator = weapon.GetObject().GetComponentInChildren<Animator>();
    if (!_primaryWeaponAnimator) _primaryWeaponAnimator = weapon.GetObject().AddComponent<Animator>();
    _primaryWeaponAnimator->SetKeepsStateWhenHidden(true);
}

void Turret::Acquire() {
    PoolItem::Acquire();
    IsOccupied = false;
    if (_turretsContainerData) _turretsContainerData->Add(this);
    // Triggers left from the last use would otherwise carry the animator out of its spawn state at
    // once.
    for (AnimatorId leftOver : {ActionAnimator::IsActivated, k_isDeactivated, ActionAnimator::IsDisposed, k_isShooting})
        _primaryWeaponAnimator->ResetTrigger(leftOver);
    _primaryWeaponAnimator->Play(ActionAnimator::Spawn);
}

void Turret::Setup(const std::shared_ptr<IActionState>& state, Vector3 position) {
    _turretState = std::dynamic_pointer_cast<TurretState>(state);
    GetTransform().SetPosition(position);
    GetTransform().SetRotation(Quaternion::Euler(0, k_heading, 0));
    _primaryWeaponController->GetTransform().SetLocalRotation({});
    // With both ends of the turn equal, a turret that has no target yet holds its heading whatever
    // the timer says.
    _startRotation = _stopRotation = GetTransform().Rotation();
    _actionUIProvider->Activate();
}

void Turret::Activate() {
    if (!_turretState || IsCompleted()) return;

    _isStarted = true;
    StopRoutines();
    StartRoutine(OpenFire());
}

void Turret::Deactivate() {
    // On a used-up turret CeaseFire would stop Dispose, and the item would not reach its Return.
    if (!_isStarted || IsCompleted()) return;

    CeaseFire();
    _primaryWeaponAnimator->ResetTrigger(ActionAnimator::IsActivated);
    _primaryWeaponAnimator->ResetTrigger(k_isShooting);
    _primaryWeaponAnimator->SetTrigger(k_isDeactivated);
}

void Turret::OnFrame() {
    if (!_isStarted) return;

    Transform& weapon = _primaryWeaponController->GetTransform();
    // Each frame with a target starts a new turn from the present rotation, so the weapon eases
    // in: frames of 0.02 cover a fifth of the remaining angle, and 90 degrees become 72, then
    // 57.6. When the target is lost the timer runs on and the last turn is completed.
    if (const std::optional<Vector3> target = _primaryWeaponController->GetTarget()) {
        _startRotation = weapon.Rotation();
        // Flattened, so the weapon turns level whatever the height of its target.
        _stopRotation = Quaternion::LookRotation((*target - GetTransform().Position()).Flat());
        _rotationTimer = 0;
    }
    _rotationTimer += Clock::FrameTime();
    weapon.SetRotation(Slerp(_startRotation, _stopRotation, Clamp01(_rotationTimer / k_rotationDuration)));
}

void Turret::OnReturning() {
    // Fire has to stop before the state is let go, because OnFired writes to it unchecked.
    CeaseFire();
    IsOccupied = false;
    _turretState = nullptr;
    _actionUIProvider->Deactivate();
    if (_turretsContainerData) _turretsContainerData->Remove(this);
}

void Turret::OnFired() {
    // The count lives in the slot's state, not in the turret: with a capacity of 30 and 12 shots
    // fired, the next trooper has 18 left.
    ++_turretState->FiredBullets;
    _primaryWeaponAnimator->SetTrigger(k_isShooting);
    if (!IsCompleted()) return;

    StopRoutines();
    StartRoutine(Dispose());
}

// Stopping the routines also covers a trooper who leaves during the activation delay, when
// OpenFire has yet to enable the controller. Clearing _isStarted halts the turning in OnFrame and
// takes the display out of its progress state.
void Turret::CeaseFire() {
    _isStarted = false;
    StopRoutines();
    _primaryWeaponController->Reset();
    _actorWeaponsController->SetEnabled(false);
}

Routine Turret::OpenFire() {
    _primaryWeaponAnimator->ResetTrigger(k_isDeactivated);
    _primaryWeaponAnimator->SetTrigger(ActionAnimator::IsActivated);
    co_yield Wait::Seconds(k_activateDuration);
    _actorWeaponsController->SetEnabled(true);
}

Routine Turret::Dispose() {
    // _isStarted stays true during the farewell, so the display remains in progress with an empty
    // ring: 1 - 1 = 0.
    _actorWeaponsController->SetEnabled(false);
    _primaryWeaponAnimator->SetTrigger(ActionAnimator::IsDisposed);
    co_yield Wait::Seconds(k_turretDisposeDuration);

    for (float shrunk = 0; shrunk < k_ScaleDuration; shrunk += Clock::FrameTime()) {
        GetTransform().SetLocalScale(_startScale * (1 - shrunk / k_ScaleDuration));
        co_yield Wait::NextFrame();
    }
    Return();
}

}  // namespace Veskar::Mirel::Game::Interactables
