#include "game/arena/squad/beacons/SquadZoneSpawner.h"

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Casts.h"
#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/physics/Collider.h"
#include "engine/render/ParticleSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/drops/DroppableController.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Squads {

Event<const std::vector<TrooperData*>&>& SquadZoneSpawner::OnSquadObtained() {
    struct OfferEvent : Event<const std::vector<TrooperData*>&> {};
    return Global<OfferEvent>();
}

void SquadZoneSpawner::Initialize(SquadService& squadService, DroppableController& droppable,
                                  const Drops::Data::SquadDropData& data) {
    _squadService = squadService;
    _droppableController = &droppable;
    _squadData = &data;
    _playerLayer = LayerMask::Named({"Player"});
    if (const auto* ring = Assets::Load<Template>(data.SquadSpawnVfxPath))
        _ring = ring->Instantiate({.Parent = &GetObject(), .Active = false});
    droppable.DestroyObservers().Subscribe(this);
}

bool SquadZoneSpawner::Notices(const Collider& other) const {
    return _playerLayer.Contains(other.GetObject().Layer()) && _squadService && _squadService->IsThereSpace();
}

void SquadZoneSpawner::OnContactEntered(Collider& other) {
    if (!Notices(other)) return;
    _insideZone = true;
    if (_squadData->BeaconProgressingSfx) _squadData->BeaconProgressingSfx->PlaySfx();
    if (!_ring) return;
    _ring->SetActive(true);
    if (auto* particles = _ring->GetComponent<ParticleSystem>()) particles->Play();
}

void SquadZoneSpawner::OnContactLeft(Collider& other) {
    if (_playerLayer.Contains(other.GetObject().Layer())) Reset();
}

void SquadZoneSpawner::OnFrame() {
    if (!_insideZone || !_squadService) return;
    _timer += Clock::FrameTime();
    if (_timer < _squadData->Duration) return;

    Reset();
    CallTrooper();
    _squadService->SetUsedSpawnBeacon(true);
    _squadService->DisableBeacon(*_droppableController);
}

void SquadZoneSpawner::Reset() {
    // All beacons share the sound: one that is idle must not silence another.
    if (!std::exchange(_insideZone, false)) return;
    _timer = 0;
    if (_squadData->BeaconProgressingSfx) _squadData->BeaconProgressingSfx->StopSfx();
    if (_ring) _ring->SetActive(false);
}

void SquadZoneSpawner::CallTrooper() {
    if (_squadData->TriggerSquadSelectorScreen) return TriggerSquadSelector(_squadData->SquadSelectorOptions);
    if (_squadData->IsRandomTrooper) return _squadService->SpawnRandomTrooper();
    if (auto* kind = As<TrooperData>(_squadData->Trooper)) _squadService->SpawnTrooper(*kind);
}

void SquadZoneSpawner::TriggerSquadSelector(int amount) const {
    const std::vector<TrooperData*> offer = _squadService->GetUnlockedTrooperSelection(amount);
    if (!offer.empty()) OnSquadObtained().Raise(offer);
}

}  // namespace Veskar::Mirel::Game::Squads
