/*
 * Decides which pick-up the trooper goes for, and marks it as found so that other collectors pass
 * it over. GetUpdatedState first checks whatever would stop him, then keeps or renews his claim,
 * and searches only when he has none. Each refusal goes through GiveUp, so that no claim is left
 * behind when he is Unavailable.
 */
#include "game/arena/squad/abilities/CollectorAbilityProvider.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "game/arena/squad/abilities/FindNearest.h"

namespace Veskar::Mirel::Game::Squads::Providers {

CollectorAbilityProvider::CollectorAbilityProvider(Ref<Transform> playerTransform, const CollectorAbilityData& data,
                                                   std::shared_ptr<CharacterCollectController> collectController,
                                                   Transform& transform)
    : _playerTransform(playerTransform),
      _collectorAbilityData(data),
      _characterCollectController(std::move(collectController)),
      _transform(transform),
      _collectablesContainerData(Assets::Load<CollectablesContainerData>(CollectablesContainerData::ResourcePath)),
      _initialDelayLeft(data.InitialCollectDelaySeconds) {}

AbilityState CollectorAbilityProvider::GetUpdatedState() {
    if (!_playerTransform) return GiveUp();
    // Counts down by a frame's time per call, not by a clock of its own: a delay of 1 at frames of
    // 0.02 takes about 50 calls. It runs once in the provider's life and is not set anew.
    if (_initialDelayLeft > 0) {
        _initialDelayLeft -= Clock::FrameTime();
        return GiveUp();
    }
    // This is the trooper's own distance from the hero, whereas the search measures that of the
    // pick-up.
    if (IsOutOfReach(*_transform, _playerTransform, _collectorAbilityData.LeaveRadius)) return GiveUp();
    if (_currentCollectable && _currentCollectable->IsFound()) return AbilityState::Playing;

    // Whoever draws a pick-up in takes the mark off it. He marks it again, and follows it until it has arrived.
    if (!_currentCollectable) {
        ICollectable* found = FindCollectable();
        if (!found) return GiveUp();
        _currentCollectable = found->UntilReturned();
    }
    _currentCollectable->SetFound(true);
    return AbilityState::Found;
}

Transform* CollectorAbilityProvider::GetTarget() const {
    return _currentCollectable ? &_currentCollectable->GetTransform() : nullptr;
}

ICollectable* CollectorAbilityProvider::FindCollectable() const {
    if (!_collectablesContainerData) return nullptr;

    const auto isWanted = [this](const ICollectable& collectable) {
        // Skipping what is marked or already being drawn in keeps two collectors from setting out
        // for the same pick-up.
        return std::ranges::count(_collectorAbilityData.Collectables, collectable.GetCollectData()) > 0 &&
               !collectable.IsBeingCollected() && !collectable.IsFound();
    };
    return FindNearest(_collectablesContainerData->Find(), _playerTransform, _collectorAbilityData.SearchRadius,
                       Tie::Later, isWanted);
}

AbilityState CollectorAbilityProvider::GiveUp() {
    // The claim is emptied as it is read, so giving up again, as happens on every idle call, does
    // not clear a mark that another has set since.
    if (const Ref collectable = std::exchange(_currentCollectable, nullptr)) collectable->SetFound(false);
    _characterCollectController->LetGo();
    return AbilityState::Unavailable;
}

}  // namespace Veskar::Mirel::Game::Squads::Providers
