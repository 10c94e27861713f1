#include "game/combat/enemies/fsm/EnemyStateFactory.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/effects/Rotators.h"

namespace Veskar::Mirel::Game::Enemies::FSM {
namespace {

const AnimatorId k_speedModifier("SpeedModifier");

/// What all states have: a name, and a way out that starts afresh each time.
class EnemyState : public IEnemyState {
public:
    EnemyState(const Data::IEnemyStateData& data, Animator* animator, SceneObject& root)
        : _animator(animator), _transition(TransitionFactory::GetProvider(data.Transition.get())), _id(data.StateId) {
        if (data.FacePlayer) root.GetOrAddComponent<PlayerTargetRotatorController>();
    }

    const std::string& StateId() const final { return _id; }
    const ITransitionInfoProvider& TransitionInfo() const final { return *_transition; }
    void Update(float deltaTime) final { _transition->Update(deltaTime); }
    void Exit() override { _transition->Reset(); }
    void Dispose() override { Exit(); }

protected:
    Ref<Animator> _animator;
    std::unique_ptr<ITransition> _transition;

private:
    const std::string& _id;
};

class EnemyIdleState final : public EnemyState {
public:
    EnemyIdleState(const Data::EnemyIdleStateData& data, Animator* animator, SceneObject& root)
        : EnemyState(data, animator, root), _triggerId(data.TriggerId) {}

    void Enter() override {
        if (_animator) _animator->SetTrigger(_triggerId);
    }

private:
    AnimatorId _triggerId;
};

/// Fires its weapons, and winds up before each shot of the primary one.
class EnemyRangeAttackState final : public EnemyState, public Referable {
public:
    EnemyRangeAttackState(const Data::EnemyRangeAttackStateData& data, Animator* animator, SceneObject& root,
                          const WeaponServices& services)
        : EnemyState(data, animator, root),
          _data(data),
          _animationState(data.AnimationStateId),
          _forceActiveWeapons(root.AddComponent<ActorWeaponsController>()),
          _varyingWeapons(root.AddComponent<ActorWeaponsController>()) {
        _varyingWeapons->SetEnabled(false);
        _forceActiveWeapons->Initialise(&root.GetTransform(), services);
        _varyingWeapons->Initialise(&root.GetTransform(), services);
        AddMissingWeapons();
    }

    void Enter() override {
        if (_primaryWeapon) {
            _primaryWeapon->Reset();
            _primaryWeapon->OnWillFire.Subscribe(this, &EnemyRangeAttackState::OnWillFire);
            OnWillFire(_primaryWeapon->GetTimeToShoot());
        }
        _varyingWeapons->SetEnabled(true);
    }

    void Exit() override {
        if (_primaryWeapon) _primaryWeapon->OnWillFire.UnsubscribeAll(this);
        _varyingWeapons->SetEnabled(false);
        EnemyState::Exit();
    }

    /// The varying weapons stay as they are: on while it is the current state, and else off.
    void OnMachineStarting() override {
        AddMissingWeapons();
        _forceActiveWeapons->SetEnabled(true);
    }

    void Dispose() override {
        Exit();
        _varyingWeapons->Dispose();
        _forceActiveWeapons->Dispose();
        _forceActiveWeapons->SetEnabled(false);
    }

private:
    void AddMissingWeapons() {
        const bool lacksForceActive = _forceActiveWeapons->GetWeapons().empty();
        const bool lacksVarying = _varyingWeapons->GetWeapons().empty();
        for (const Data::EnemyRangeStateWeaponData& weapon : _data.Weapons) {
            if (weapon.ForceActive && lacksForceActive) _forceActiveWeapons->AddListedWeapon({weapon.WeaponData});
            if (!weapon.ForceActive && lacksVarying)
                _varyingWeapons->AddListedWeapon({weapon.WeaponData, weapon.IsPrimary});
        }
        _primaryWeapon = _varyingWeapons->GetPrimary();
    }

    void OnWillFire(float timeToShoot) {
        if (!_animator || _transition->EndsWithin(timeToShoot)) return;

        // A shot that is due already still gets a step's worth of animation, and not an infinite speed.
        const float windUp = std::max(timeToShoot, static_cast<float>(Clock::StepLength));
        _animator->CrossFade(_animationState, _data.AnimationCrossFadeDuration);
        _animator->SetFloat(k_speedModifier, _data.AnimationDuration / windUp);
    }

    const Data::EnemyRangeAttackStateData& _data;
    AnimatorId _animationState;
    Ref<ActorWeaponsController> _forceActiveWeapons;
    Ref<ActorWeaponsController> _varyingWeapons;
    Ref<WeaponController> _primaryWeapon;
};

}  // namespace

std::unique_ptr<IEnemyState> EnemyStateFactory::GetProvider(const Data::IEnemyStateData* enemyStateData,
                                                            Animator* animator, SceneObject& root,
                                                            const WeaponServices& services) {
    if (IsExactly<Data::EnemyIdleStateData>(enemyStateData))
        return std::make_unique<EnemyIdleState>(*As<Data::EnemyIdleStateData>(enemyStateData), animator, root);
    if (IsExactly<Data::EnemyRangeAttackStateData>(enemyStateData)) {
        const auto& data = *As<Data::EnemyRangeAttackStateData>(enemyStateData);
        return std::make_unique<EnemyRangeAttackState>(data, animator, root, services);
    }
    throw ArgumentOutOfRangeError("enemyStateData");
}

}  // namespace Veskar::Mirel::Game::Enemies::FSM
