#pragma once

#include "game/arena/actions/CoverSlot.h"
#include "game/arena/squad/states/IAbilityProvider.h"
#include "game/arena/troopers/AbilityData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
class GameplaySequencer;
}

namespace Veskar::Mirel::Game::Squads::Providers {

/// Claims the free cover slot nearest to the hero, and keeps it until the hero has left it behind.
class CoverAbilityProvider final : public IAbilityProvider {
public:
    /// Without slots he finds no cover; without a sequencer no objective is ever being fought.
    CoverAbilityProvider(Ref<Transform> playerTransform, const CoverAbilityData& data, CoverSlotsContainerData* slots,
                         Ref<GameplaySequencing::GameplaySequencer> gameplaySequencer);

    AbilityState GetUpdatedState() override;
    Transform* GetTarget() const override { return _currentSlot ? &_currentSlot->GetTransform() : nullptr; }
    void Activate() override {}
    void Deactivate() override { ReleaseSlot(); }
    void OnNext(const DestroyObserverParams&) override { ReleaseSlot(); }

private:
    /// Null while he takes no cover at all.
    const CoverData* CoverDataInForce() const;
    void ReleaseSlot();

    Ref<Transform> _playerTransform;
    const CoverAbilityData& _coverAbilityData;
    CoverSlotsContainerData* _slotsToProcess;
    Ref<GameplaySequencing::GameplaySequencer> _gameplaySequencer;
    Ref<CoverSlot> _currentSlot;
};

}  // namespace Veskar::Mirel::Game::Squads::Providers
