#include "game/arena/squad/abilities/TurretAbilityProvider.h"

#include "game/arena/squad/abilities/ActionApproach.h"
#include "game/arena/squad/abilities/FindNearest.h"

namespace Veskar::Mirel::Game::Squads::Providers {

TurretAbilityProvider::TurretAbilityProvider(Ref<Transform> playerTransform, const TurretAbilityData& data,
                                             const TrooperData& trooperData,
                                             std::shared_ptr<FollowTransformMover> mover, TurretsContainerData& turrets)
    : _playerTransform(playerTransform),
      _turretAbilityData(data),
      _trooperData(trooperData),
      _followTransformMover(std::move(mover)),
      _turretsContainerData(turrets) {}

AbilityState TurretAbilityProvider::GetUpdatedState() {
    if (_currentTurret) {
        const float leaveRadius = _turretAbilityData.TurretCoverData.LeaveRadius;
        if (IsOutOfReach(_currentTurret->GetTransform(), _playerTransform, leaveRadius))
            return AbilityState::Unavailable;
        return StateOfApproach(*_currentTurret, *_followTransformMover);
    }

    Turret* found = FindTurret();
    if (!found) return AbilityState::Unavailable;

    _currentTurret = {found, found->ThisUse()};
    found->IsOccupied = true;
    return SetOut(*_followTransformMover);
}

void TurretAbilityProvider::Activate() {
    if (_currentTurret) _currentTurret->Activate();
}

Turret* TurretAbilityProvider::FindTurret() const {
    const float radius = _turretAbilityData.TurretCoverData.SearchRadius;
    return FindNearest(_turretsContainerData.Find(), _playerTransform, radius, Tie::Later, [&](const Turret& turret) {
        // Unlike the other searches, this one leaves out the very edge of its circle.
        return turret.SupportedTrooper() == &_trooperData && turret.IsProcessed() && !turret.IsOccupied &&
               !turret.IsCompleted() && !IsOutOfReach(turret.GetTransform(), _playerTransform, radius);
    });
}

void TurretAbilityProvider::ReleaseTurret() {
    const Ref turret = std::exchange(_currentTurret, nullptr);
    if (!turret) return;

    turret->IsOccupied = false;
    turret->Deactivate();
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
