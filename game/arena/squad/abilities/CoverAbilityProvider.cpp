/*
 * Finds the trooper a free cover slot near the hero and holds it for him by its IsOccupied flag.
 * Each update first settles which cover settings apply, then whether the held slot is still good,
 * and only then looks for another. The flag is shared by all who search these slots, so a slot
 * that he leaves has to pass through ReleaseSlot.
 */
#include "game/arena/squad/abilities/CoverAbilityProvider.h"

#include "game/arena/squad/abilities/FindNearest.h"
#include "game/arena/timeline/GameplaySequencer.h"

namespace Veskar::Mirel::Game::Squads::Providers {

CoverAbilityProvider::CoverAbilityProvider(Ref<Transform> playerTransform, const CoverAbilityData& data,
                                           CoverSlotsContainerData* slots, Ref<GameplaySequencer> gameplaySequencer)
    : _playerTransform(playerTransform),
      _coverAbilityData(data),
      _slotsToProcess(slots),
      _gameplaySequencer(gameplaySequencer) {}

AbilityState CoverAbilityProvider::GetUpdatedState() {
    const CoverData* cover = CoverDataInForce();
    if (!cover || !_slotsToProcess) {
        ReleaseSlot();
        return AbilityState::Unavailable;
    }
    // The radius comes from the settings in force now, so a change of phase can cost him a slot
    // that was near enough before.
    if (_currentSlot && IsOutOfReach(_currentSlot->GetTransform(), _playerTransform, cover->LeaveRadius)) {
        ReleaseSlot();
        // Ends the cover for this update; the next one may already find a new slot.
        return AbilityState::Stopped;
    }
    if (_currentSlot && _currentSlot->IsProcessed()) return AbilityState::Playing;

    // Runs while he still holds a slot that is no longer processed. Being marked occupied, it
    // cannot be found again.
    CoverSlot* found = FindNearest(_slotsToProcess->Find(), _playerTransform, cover->SearchRadius, Tie::Earlier,
                                   [](const CoverSlot& slot) { return !slot.IsOccupied && slot.IsProcessed(); });
    if (!found) return AbilityState::Unavailable;

    ReleaseSlot();
    _currentSlot = found;
    found->IsOccupied = true;
    return AbilityState::Found;
}

const CoverData* CoverAbilityProvider::CoverDataInForce() const {
    // In an objective phase an ability without objective settings gives no cover at all; it does
    // not fall back on the default ones. With no sequencer the default applies.
    if (_gameplaySequencer && _gameplaySequencer->IsObjectivePhaseActive())
        return _coverAbilityData.IsObjectiveSourceType() ? &_coverAbilityData.ObjectivesCoverData : nullptr;
    return _coverAbilityData.IsDefaultSourceType() ? &_coverAbilityData.DefaultCoverData : nullptr;
}

void CoverAbilityProvider::ReleaseSlot() {
    if (const Ref slot = std::exchange(_currentSlot, nullptr)) slot->IsOccupied = false;
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
