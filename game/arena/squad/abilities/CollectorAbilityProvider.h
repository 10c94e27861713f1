#pragma once

#include "game/arena/squad/states/IAbilityProvider.h"
#include "game/arena/troopers/AbilityData.h"
#include "game/combat/drops/CharacterCollectController.h"

namespace Veskar::Mirel::Game::Squads::Providers {

/// Claims the pick-up of his kinds nearest to the hero. On the way there his collect controller draws in all that he
/// passes; when he gives up, what is still in flight drops for anybody to take.
class CollectorAbilityProvider final : public IAbilityProvider {
public:
    /// `transform` is the trooper's own.
    CollectorAbilityProvider(Ref<Transform> playerTransform, const CollectorAbilityData& data,
                             std::shared_ptr<CharacterCollectController> collectController, Transform& transform);

    AbilityState GetUpdatedState() override;
    Transform* GetTarget() const override;
    void Activate() override {}
    void Deactivate() override { GiveUp(); }
    void OnNext(const DestroyObserverParams&) override { GiveUp(); }

private:
    ICollectable* FindCollectable() const;
    AbilityState GiveUp();

    Ref<Transform> _playerTransform;
    const CollectorAbilityData& _collectorAbilityData;
    std::shared_ptr<CharacterCollectController> _characterCollectController;
    Ref<Transform> _transform;
    CollectablesContainerData* _collectablesContainerData;
    Ref<ICollectable> _currentCollectable;  // none once it has left the arena
    float _initialDelayLeft;
};

}  // namespace Veskar::Mirel::Game::Squads::Providers
