#include "game/arena/squad/SquadService.h"

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/base/ScopeExit.h"
#include "game/arena/squad/SquadBuilder.h"
#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/DroppableController.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

constexpr const char* k_TroopersDataPath = "Data/Squads";
constexpr int k_mostDraws = 100;

bool IsStanding(const Ref<TrooperController>& trooper) {
    return trooper && trooper->GetDamageReceiver().IsAlive();
}

}  // namespace

SquadService::SquadService(SquadSetting setting)
    : _setting(std::move(setting)),
      _squadBuilder(std::make_unique<SquadBuilder>(_setting, *this)),
      _catalogue(Assets::LoadAll<TrooperData>(k_TroopersDataPath)),
      _squadAliveTimers(_setting.Telemetry) {}

SquadService::~SquadService() = default;

void SquadService::BindGameplaySequencer(GameplaySequencing::GameplaySequencer& sequencer) {
    _squadBuilder->BindGameplaySequencer(sequencer);
}

void SquadService::BindDropSequencer(GameplaySequencing::ISquadBeaconsProvider& beacons) {
    _squadBeaconsProvider = &beacons;
}

void SquadService::SpawnTrooper(TrooperData& data) {
    if (IsThereSpace()) Enlist(data);
    if (IsFull()) DisableBeacons();
}

void SquadService::SpawnTrooper(std::string_view trooperType) {
    if (TrooperData* data = GetTrooperData(trooperType); data && IsThereSpace()) Enlist(*data);
}

void SquadService::SpawnRandomTrooper() {
    std::vector<TrooperData*> fitting = _catalogue;
    std::erase_if(fitting, [this](const TrooperData* kind) { return !HasSlotFor(*kind); });
    if (!fitting.empty()) SpawnTrooper(*fitting[Random::Index(fitting.size())]);
}

void SquadService::Enlist(TrooperData& data) {
    FormationSlot* slot = _squadBuilder->SlotProvider()->GetSlot(data.FollowTransformMoverData.MovementSlotType);
    if (!slot) return SpawnRandomTrooper();
    if (!Build(data, *slot)) return;

    ++_squadCount;
    if (_setting.Toasts) _setting.Toasts->ShowToast(data.ToastDataSpawn);
    if (_setting.Audio) _setting.Audio->Play(data.SpawnSfx);
}

TrooperController* SquadService::Build(TrooperData& data, FormationSlot& slot) {
    TrooperController* trooper = nullptr;
    const ScopeExit giveBack([&] {
        if (!trooper) _squadBuilder->SlotProvider()->AddSlot(slot);
    });
    trooper = _squadBuilder->Build(data, slot);
    if (!trooper) return nullptr;

    _troopers.emplace_back(trooper);
    std::erase_if(_crew, [](const Ref<TrooperController>& it) { return !it; });
    _crew.emplace_back(trooper);
    _receivers.reserve(_crew.size());
    if (_setting.Telemetry) _setting.Telemetry->TrackSquadMemberSelected(data.DisplayName);
    const int timerId = _squadAliveTimers.StartTracking(data);
    trooper->GetDamageReceiver().OnKilled().Subscribe(this, [this, fallen = Ref(trooper), timerId](IDamageReceiver&) {
        std::erase(_troopers, fallen);
        _squadAliveTimers.StopTracking(timerId);
    });
    return trooper;
}

TrooperData* SquadService::GetTrooperData(std::string_view trooperType) const {
    const auto found = std::ranges::find(_catalogue, trooperType, &TrooperData::Name);
    return found != _catalogue.end() ? *found : nullptr;
}

std::vector<TrooperData*> SquadService::GetUnlockedTrooperSelection(int selection) const {
    std::vector<TrooperData*> offer;
    if (_setting.Upgrades.empty()) return offer;
    for (int draw = 0; draw < k_mostDraws && std::ssize(offer) < selection; ++draw) {
        const auto& [kind, state] = _setting.Upgrades[Random::Index(_setting.Upgrades.size())];
        if (kind && state && state->IsUnlocked && HasSlotFor(*kind) && std::ranges::count(offer, kind) == 0)
            offer.push_back(kind);
    }
    return offer;
}

bool SquadService::Contains(const TrooperData& kind) const {
    return std::ranges::any_of(_crew, [&](const auto& it) { return IsStanding(it) && &it->GetTrooperData() == &kind; });
}

std::vector<Ref<TrooperController>> SquadService::StandingTroopers() const {
    std::vector<Ref<TrooperController>> standing;
    std::ranges::copy_if(_crew, std::back_inserter(standing), IsStanding);
    return standing;
}

const std::vector<DamageReceiver*>& SquadService::ReceiversOfLiveTroopers() {
    _receivers.clear();
    for (const Ref<TrooperController>& trooper : _crew)
        if (IsStanding(trooper)) _receivers.push_back(&trooper->GetDamageReceiver());
    return _receivers;
}

bool SquadService::IsThereSpace() const {
    const ISlotProvider* slots = _squadBuilder->SlotProvider();
    return !IsFull() && slots && slots->AnyAvailableSlots();
}

bool SquadService::HasSlotFor(const TrooperData& kind) const {
    const ISlotProvider* slots = _squadBuilder->SlotProvider();
    return slots && slots->DoesSlotExist(kind.FollowTransformMoverData.MovementSlotType);
}

void SquadService::AddBeaconZone(DroppableController& beacon, const Drops::Data::SquadDropData& data) {
    beacon.GetObject().AddComponent<SquadZoneSpawner>().Initialize(*this, beacon, data);
}

bool SquadService::IsMaxAmountOfSquadBeaconsSpawned() const {
    return _squadCount + (_squadBeaconsProvider ? std::ssize(_squadBeaconsProvider->Beacons()) : 0) >= _maxSquadSize;
}

void SquadService::DisableBeacon(DroppableController& beacon) {
    beacon.Return();
    if (_squadBeaconsProvider) _squadBeaconsProvider->Remove(beacon);
}

void SquadService::DisableBeacons() {
    if (!_squadBeaconsProvider) return;
    for (const Ref<DroppableController>& beacon : _squadBeaconsProvider->Beacons())
        if (beacon) beacon->Return();
    _squadBeaconsProvider->Clear();
}

}  // namespace Veskar::Mirel::Game::Squads
