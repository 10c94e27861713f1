/*
 * Builds, for each ability record, a mover, a provider and one or two states, and joins them into
 * transitions for the trooper's state machine. The provider is the hub: the conditions ask it for
 * the state of the ability, the walk asks it for the target, and the work state, where there is
 * one, gets it too. What differs between the kinds of ability is chosen in ConstructAbility by the
 * class of the record; the rest of the wiring is common to them. All parts are held by shared
 * pointers, as they live on in the transitions after the factory has returned.
 */
#include "game/arena/squad/abilities/AbilityFactory.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "game/arena/squad/TrooperController.h"
#include "game/arena/squad/abilities/ActionAbilityProvider.h"
#include "game/arena/squad/abilities/CollectorAbilityProvider.h"
#include "game/arena/squad/abilities/CoverAbilityProvider.h"
#include "game/arena/squad/abilities/TurretAbilityProvider.h"
#include "game/arena/squad/movement/FollowTransformRotator.h"
#include "game/arena/squad/movement/ShootingAnimatorController.h"
#include "game/arena/squad/states/TrooperStates.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/combat/damage/DamageReceiver.h"

namespace Veskar::Mirel::Game::Squads::Factories {
namespace {

using Providers::ActionAbilityProvider;
using Providers::CollectorAbilityProvider;
using Providers::CoverAbilityProvider;
using Providers::TurretAbilityProvider;

bool IsOnHisWay(AbilityState state) {
    return state == AbilityState::Found;
}

// Shares no state with IsOnHisWay, so walk and work cannot both hold for one answer of the
// provider. Completed, Stopped and Unavailable satisfy neither, and so end the ability.
bool IsAtWork(AbilityState state) {
    return state == AbilityState::Started || state == AbilityState::Playing;
}

bool IsOnHisWayOrAtWork(AbilityState state) {
    return IsOnHisWay(state) || IsAtWork(state);
}

/// Walks him to the provider's target, whatever that is at the moment. A `collector`, if any, works on the way.
std::shared_ptr<ITrooperState> MakeWalk(const AbilityOwner& owner, const std::shared_ptr<FollowTransformMover>& mover,
                                        const std::shared_ptr<IAbilityProvider>& provider,
                                        const std::shared_ptr<CharacterCollectController>& collector) {
    // Stays null when the aim of a weapon turns him; the lambda below checks for that.
    std::shared_ptr<FollowTransformRotator> rotator;
    if (owner.ShouldRotateManually)
        rotator = std::make_shared<FollowTransformRotator>(owner.MoverData, owner.TransformToRotate);

    // Asks the provider each time it is called, so a change of target reaches mover and rotator
    // together. The captures are copies because the walk state keeps the lambda after this
    // function has returned.
    const auto headForTarget = [provider, rotator] {
        Transform* target = provider->GetTarget();
        if (rotator) rotator->SetTarget(target);
        return target;
    };
    auto walk = std::make_shared<MoveToTrooperState>(Updates{owner.ShootingAnimator, rotator, collector},
                                                     FixedUpdates{mover}, headForTarget, mover);
    // However the walk ends, be it for a more urgent state or because nothing is left to collect,
    // the pick-ups in flight are let go. Otherwise the collector, which is updated with the walk,
    // would leave them hanging.
    if (collector) walk->OnLeft.Subscribe([collector] { collector->LetGo(); });
    return walk;
}

std::shared_ptr<CharacterCollectController> MakeCollectController(const CollectorAbilityData& data,
                                                                  const AbilityOwner& owner) {
    // The settings take stats by pointer, so the values are first stored with the controller. Its
    // list never moves its elements, and the pointers stay good while later abilities add stats of
    // their own.
    return std::make_shared<CharacterCollectController>(CharacterCollectController::Settings{
        .CollectRadius = &owner.Controller.OwnStat(data.CollectRadius),
        .MovementSpeed = &owner.Controller.OwnStat(owner.Speed),
        .Target = owner.TransformToMove,
        .Centre = owner.TransformToMove,
        .Mask = data.LayerMask,
        .PickupDistance = data.PickupDistance,
        .SpeedCurve = data.SpeedCurve,
        .SpeedModifier = data.SpeedModifier,
        .DropsToCollect = data.Collectables,
    });
}

}  // namespace

AbilityFactory::AbilityFactory(Transform& heroTransform, EnemiesContainerData& enemies, TurretsContainerData& turrets,
                               ActionsContainerData& actions, EnemyTrapsContainerData& enemyTraps)
    : _playerTransform(heroTransform),
      _enemiesContainerData(enemies),
      _enemyTrapsContainerData(enemyTraps),
      _turretsContainerData(turrets),
      _actionsContainerData(actions) {}

// Providers copy both values when they are built. With no slots bound, a cover provider answers
// Unavailable every time.
void AbilityFactory::BindGameplaySequencer(CoverSlotsContainerData& coverSlots, GameplaySequencer& sequencer) {
    _slotsToProcess = &coverSlots;
    _gameplaySequencer = sequencer;
}

std::vector<TrooperStateTransition> AbilityFactory::GetAbilities(std::span<const IAbilityData* const> abilities,
                                                                 const AbilityOwner& owner) const {
    std::vector<TrooperStateTransition> transitions;
    // One bad record throws out of the loop, and the transitions gathered so far are lost with it.
    for (const IAbilityData* ability : abilities)
        std::ranges::move(ConstructAbility(ability, owner), std::back_inserter(transitions));
    return transitions;
}

std::vector<TrooperStateTransition> AbilityFactory::ConstructAbility(const IAbilityData* abilityData,
                                                                     const AbilityOwner& owner) const {
    // The turret and action providers share this mover with the walk state. They judge his arrival
    // by the target distance of the mover that walks him, so a second mover here would leave them
    // with a distance that has nothing to do with his way.
    const auto mover = std::make_shared<FollowTransformMover>(
        owner.MoverData, owner.CharacterController, owner.TransformToMove, owner.Speed, _enemiesContainerData,
        _enemyTrapsContainerData, owner.Animator, owner.CollisionDetector);

    std::shared_ptr<IAbilityProvider> provider;
    std::shared_ptr<ITrooperState> work;  // none where walking there is all that he does
    std::shared_ptr<CharacterCollectController> collectController;
    // Cover is only a place to be, so there is no work state: the walk goes on holding while the
    // provider answers Playing, and he stays by his slot.
    if (const auto* cover = As<CoverAbilityData>(abilityData)) {
        provider =
            std::make_shared<CoverAbilityProvider>(_playerTransform, *cover, _slotsToProcess, _gameplaySequencer);
    } else if (const auto* turret = As<TurretAbilityData>(abilityData)) {
        provider = std::make_shared<TurretAbilityProvider>(_playerTransform, *turret, owner.Data, mover,
                                                           _turretsContainerData);
        work = std::make_shared<AbilityToggledTrooperState>(owner.Controller, provider);
    } else if (const auto* action = As<ActionAbilityData>(abilityData)) {
        provider = std::make_shared<ActionAbilityProvider>(_playerTransform, *action, owner.Data, mover,
                                                           _actionsContainerData);
        // Unlike the turret's state, this one is given the animator, the mover and the triggers
        // and duration from the record, as the work is played as an animation.
        work = std::make_shared<AbilityAnimatedTrooperState>(owner.Controller, owner.Controller.GetAnimator(), mover,
                                                             provider, AnimatorId(action->TrooperActionStartedTrigger),
                                                             AnimatorId(action->TrooperActionFinishedTrigger),
                                                             action->TrooperActionFinishedAnimationDuration);
    } else if (const auto* collector = As<CollectorAbilityData>(abilityData)) {
        // The same controller goes to the provider, which lets go of the pick-ups when it gives
        // up, and to the walk, which updates it on the way.
        collectController = MakeCollectController(*collector, owner);
        provider = std::make_shared<CollectorAbilityProvider>(_playerTransform, *collector, collectController,
                                                              owner.TransformToMove);
    } else {
        throw ArgumentOutOfRangeError("abilityData");
    }
    // Tells the provider of the trooper's destruction. The collector's uses this to take its mark
    // off a pick-up, which would otherwise stay closed to the others.
    owner.Controller.GetDamageReceiver().DestroyObservers().Subscribe(provider);

    // The outer lambda may capture by reference, as it is used only within this call. The
    // condition that it returns outlives the call and so holds provider and predicate by value.
    const auto transitionTo = [&](std::shared_ptr<ITrooperState> state, bool (*holds)(AbilityState)) {
        return TrooperStateTransition{[provider, holds] { return holds(provider->GetUpdatedState()); },
                                      abilityData->Priority, std::move(state)};
    };
    const auto walk = MakeWalk(owner, mover, provider, collectController);
    if (!work) return {transitionTo(walk, IsOnHisWayOrAtWork)};
    // Both carry the priority of the record. Say an action has an activation distance of 2: at 5
    // the provider answers Found and the walk holds; at 2 it answers Started and the work takes
    // over.
    return {transitionTo(walk, IsOnHisWay), transitionTo(work, IsAtWork)};
}

}  // namespace Veskar::Mirel::Game::Squads::Factories
