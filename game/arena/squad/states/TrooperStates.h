#pragma once

// What a trooper can be doing. The states belong to the machine on his root, and go when he goes.

#include "engine/animation/AnimatorGraph.h"
#include "engine/base/Event.h"
#include "game/arena/squad/states/IAbilityProvider.h"
#include "game/arena/squad/states/TrooperStateMachine.h"
#include "game/common/actors/Updateable.h"
#include "game/common/view/IViewBoundsProvider.h"

namespace Orvane {
class Animator;
}

namespace Veskar::Mirel::Game::Squads {

class FollowTransformMover;
class TrooperController;

using Updates = std::vector<std::shared_ptr<IUpdateable>>;
using FixedUpdates = std::vector<std::shared_ptr<IFixedUpdateable>>;

/// Ticks its lists in their order. As the default state it keeps him in the formation.
class UpdateTrooperState : public ITrooperState {
public:
    UpdateTrooperState(Updates updates, FixedUpdates fixedUpdates)
        : _updates(std::move(updates)), _fixedUpdates(std::move(fixedUpdates)) {}

    void OnUpdate(float deltaTime) override;
    void OnFixedUpdate(float deltaTime) override;
    Routine Exit() override;

private:
    Updates _updates;
    FixedUpdates _fixedUpdates;
};

/// After each step it asks anew where the mover is to go.
class MoveToTrooperState final : public UpdateTrooperState {
public:
    MoveToTrooperState(Updates updates, FixedUpdates fixedUpdates, std::function<Transform*()> getTarget,
                       std::shared_ptr<FollowTransformMover> mover)
        : UpdateTrooperState(std::move(updates), std::move(fixedUpdates)),
          _getTargetCallback(std::move(getTarget)),
          _followTransformMover(std::move(mover)) {}

    void OnFixedUpdate(float deltaTime) override;
    Routine Exit() override;

    /// From now on its lists are not ticked.
    Event<> OnLeft;

private:
    std::function<Transform*()> _getTargetCallback;
    std::shared_ptr<FollowTransformMover> _followTransformMover;
};

/// Whoever is left behind drops in beside the hero, as he did when he was called. So neither a rock nor a fast pair of
/// boots ever costs the crew a hand.
class RejoinTrooperState final : public ITrooperState {
public:
    /// The last is his place in the formation. All of it outlives him.
    RejoinTrooperState(TrooperController& trooper, const Transform& hero, const IViewBoundsProvider& view,
                       const Transform& place)
        : _trooperController(trooper), _hero(hero), _view(view), _place(place) {}

    /// To be asked once in each step, whatever he is doing.
    bool IsDue();

    void Enter() override;
    Routine Exit() override;

private:
    TrooperController& _trooperController;
    const Transform& _hero;
    const IViewBoundsProvider& _view;
    const Transform& _place;
    float _secondsBehind = 0;
};

/// He is out of the fight and out of sight, as in a turret.
class AbilityToggledTrooperState final : public ITrooperState {
public:
    AbilityToggledTrooperState(TrooperController& trooper, std::shared_ptr<IAbilityProvider> provider)
        : _trooperController(trooper), _abilityProvider(std::move(provider)) {}

    void Enter() override;
    Routine Exit() override;

private:
    TrooperController& _trooperController;
    std::shared_ptr<IAbilityProvider> _abilityProvider;
};

/// He is out of the fight, and is seen to work at the provider's target.
class AbilityAnimatedTrooperState final : public ITrooperState {
public:
    /// He fights again `finishDelay` seconds after the second trigger.
    AbilityAnimatedTrooperState(TrooperController& trooper, Animator* animator,
                                std::shared_ptr<FollowTransformMover> mover, std::shared_ptr<IAbilityProvider> provider,
                                AnimatorId startedTrigger, AnimatorId finishedTrigger, float finishDelay);

    void Enter() override;
    Routine Exit() override;

private:
    TrooperController& _trooperController;
    Ref<Animator> _trooperAnimator;
    std::shared_ptr<FollowTransformMover> _followTransformMover;
    std::shared_ptr<IAbilityProvider> _abilityProvider;
    AnimatorId _trooperActionStartedHash;
    AnimatorId _trooperActionFinishedHash;
    float _finishDelay;
};

}  // namespace Veskar::Mirel::Game::Squads
