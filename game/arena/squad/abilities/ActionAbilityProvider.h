#pragma once

#include "game/arena/actions/Progressable.h"
#include "game/arena/squad/states/IAbilityProvider.h"
#include "game/arena/troopers/AbilityData.h"

namespace Veskar::Mirel::Game::Squads {
class FollowTransformMover;
}

namespace Veskar::Mirel::Game::Squads::Providers {

/// Chooses the untouched quarry or vines of his kind nearest to the hero. On the way there he turns back when the hero
/// leaves; once he works, he stays. He claims nothing: two may walk to the same work, and the later one turns back.
class ActionAbilityProvider final : public IAbilityProvider {
public:
    ActionAbilityProvider(Ref<Transform> playerTransform, const ActionAbilityData& data, const TrooperData& trooperData,
                          std::shared_ptr<FollowTransformMover> mover, ActionsContainerData& actions);

    AbilityState GetUpdatedState() override;
    /// Where he stands to work; the action itself if its template names no place.
    Transform* GetTarget() const override;
    void Activate() override;
    void Deactivate() override;
    void OnNext(const DestroyObserverParams&) override {}

private:
    bool ShouldTurnBack() const;

    Ref<Transform> _playerTransform;
    const ActionAbilityData& _actionAbilityData;
    const TrooperData& _trooperData;
    std::shared_ptr<FollowTransformMover> _followTransformMover;
    ActionsContainerData& _actionsContainerData;
    Ref<Progressable> _currentProgressAction;  // for one use: back in its pool, it is none
    bool _hasSetToWork = false;                // on that one
};

}  // namespace Veskar::Mirel::Game::Squads::Providers
