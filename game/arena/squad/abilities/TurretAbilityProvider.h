#pragma once

#include "game/arena/actions/Turret.h"
#include "game/arena/squad/states/IAbilityProvider.h"
#include "game/arena/troopers/AbilityData.h"

namespace Veskar::Mirel::Game::Squads {
class FollowTransformMover;
}

namespace Veskar::Mirel::Game::Squads::Providers {

/// Claims the free turret of his kind nearest to the hero. If the hero leaves before he has manned it, it stays his,
/// and he goes on when the hero is back.
class TurretAbilityProvider final : public IAbilityProvider {
public:
    TurretAbilityProvider(Ref<Transform> playerTransform, const TurretAbilityData& data, const TrooperData& trooperData,
                          std::shared_ptr<FollowTransformMover> mover, TurretsContainerData& turrets);

    AbilityState GetUpdatedState() override;
    Transform* GetTarget() const override { return _currentTurret ? &_currentTurret->GetTransform() : nullptr; }
    void Activate() override;
    void Deactivate() override { ReleaseTurret(); }
    void OnNext(const DestroyObserverParams&) override { ReleaseTurret(); }

private:
    Turret* FindTurret() const;
    void ReleaseTurret();

    Ref<Transform> _playerTransform;
    const TurretAbilityData& _turretAbilityData;
    const TrooperData& _trooperData;
    std::shared_ptr<FollowTransformMover> _followTransformMover;
    TurretsContainerData& _turretsContainerData;
    Ref<Turret> _currentTurret;  // for one use: back in its pool, it is none
};

}  // namespace Veskar::Mirel::Game::Squads::Providers
