#pragma once

// Turns a trooper's ability records into transitions of his state machine. Each ability gets a mover of its own and a
// provider, which the conditions ask anew every time. Asking is not free of effect: it takes and gives up targets.

#include <span>
#include <vector>

#include "game/arena/squad/states/TrooperStateMachine.h"

namespace Orvane {
class Animator;
class CapsuleMover;
}  // namespace Orvane

namespace Veskar::Mirel::Game {
struct EnemiesContainerData;
struct EnemyTrapsContainerData;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::GameplaySequencing {
class GameplaySequencer;
}
namespace Veskar::Mirel::Game::Interactables {
struct ActionsContainerData;
struct TurretsContainerData;
}  // namespace Veskar::Mirel::Game::Interactables

namespace Veskar::Mirel::Game::Squads {
class CharacterControllerCollisionDetector;
struct CoverSlotsContainerData;
struct FollowTransformMoverData;
struct IAbilityData;
class ShootingAnimatorController;
class TrooperController;
struct TrooperData;
}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game::Squads::Factories {

/// The trooper whose abilities are built. His controller has been initialised.
struct AbilityOwner {
    const TrooperData& Data;
    Transform& TransformToMove;
    Transform& TransformToRotate;
    CapsuleMover& CharacterController;
    Orvane::Animator* Animator = nullptr;
    std::shared_ptr<ShootingAnimatorController> ShootingAnimator;
    float Speed = 0;
    TrooperController& Controller;
    const FollowTransformMoverData& MoverData;
    CharacterControllerCollisionDetector* CollisionDetector = nullptr;
    bool ShouldRotateManually = false;  // he has no primary weapon, whose aim would turn him
};

class AbilityFactory {
public:
    AbilityFactory(Transform& heroTransform, EnemiesContainerData& enemies,
                   Interactables::TurretsContainerData& turrets, Interactables::ActionsContainerData& actions,
                   EnemyTrapsContainerData& enemyTraps);

    /// A trooper who is built before this call never takes cover.
    void BindGameplaySequencer(CoverSlotsContainerData& coverSlots, GameplaySequencing::GameplaySequencer& sequencer);

    /// The transitions of all records, in their order. The records lie in an asset.
    std::vector<TrooperStateTransition> GetAbilities(std::span<const IAbilityData* const> abilities,
                                                     const AbilityOwner& owner) const;
    /// Throws `ArgumentOutOfRangeError` for null, and for a record of an unknown class.
    std::vector<TrooperStateTransition> ConstructAbility(const IAbilityData* abilityData,
                                                         const AbilityOwner& owner) const;

private:
    Ref<Transform> _playerTransform;
    EnemiesContainerData& _enemiesContainerData;
    EnemyTrapsContainerData& _enemyTrapsContainerData;
    Interactables::TurretsContainerData& _turretsContainerData;
    Interactables::ActionsContainerData& _actionsContainerData;
    CoverSlotsContainerData* _slotsToProcess = nullptr;
    Ref<GameplaySequencing::GameplaySequencer> _gameplaySequencer;
};

}  // namespace Veskar::Mirel::Game::Squads::Factories

namespace Veskar::Mirel::Game::Squads {
using Factories::AbilityFactory;
using Factories::AbilityOwner;
}  // namespace Veskar::Mirel::Game::Squads
