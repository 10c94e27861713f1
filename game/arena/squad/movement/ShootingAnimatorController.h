#pragma once

#include <memory>

#include "engine/animation/Animator.h"
#include "game/arena/squad/movement/FollowTransformMover.h"
#include "game/combat/hero/AimAnimator.h"

namespace Veskar::Mirel::Game::Squads {

/// Tells a trooper's animator where his primary weapon aims and when it fires. Without one it tells nothing.
class ShootingAnimatorController final : public IUpdateable {
public:
    ShootingAnimatorController(std::shared_ptr<const IInputProvider> inputProvider, Transform& character,
                               Animator* animator, float tolerance, IPrimaryWeaponProvider& primaryWeaponProvider)
        : _inputProvider(std::move(inputProvider)), _characterTransform(character) {
        _aim.Initialise(animator, tolerance, primaryWeaponProvider);
    }

    void OnUpdate(float) override {
        if (_inputProvider && _characterTransform && _aim.HasWeapon())
            _aim.Show(_characterTransform->Position(), _inputProvider->Input().XZ());
    }

private:
    std::shared_ptr<const IInputProvider> _inputProvider;
    Ref<Transform> _characterTransform;
    AimAnimator _aim;
};

}  // namespace Veskar::Mirel::Game::Squads
