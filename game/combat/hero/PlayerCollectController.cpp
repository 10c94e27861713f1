#include "game/combat/hero/PlayerCollectController.h"

#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game {

void PlayerCollectController::Initialise(const Stat& collectRadius, const Stat& movementSpeed, Transform& target) {
    _characterCollectController.emplace(CharacterCollectController::Settings{
        .CollectRadius = &collectRadius,
        .MovementSpeed = &movementSpeed,
        .Target = target,
        .Centre = GetTransform(),
        .Mask = _layerMask,
        .PickupDistance = _pickupDistance,
        .SpeedCurve = _speedCurve,
        .SpeedModifier = _speedModifier,
    });
}

void PlayerCollectController::Cast(float range, float attractSpeed) {
    if (_characterCollectController) _characterCollectController->Cast(range, attractSpeed);
}

void PlayerCollectController::OnDisabled() {
    if (_characterCollectController) _characterCollectController->LetGo();
}

void PlayerCollectController::OnPhysicsStep() {
    if (_characterCollectController) _characterCollectController->OnUpdate(Clock::StepLength);
}

}  // namespace Veskar::Mirel::Game
