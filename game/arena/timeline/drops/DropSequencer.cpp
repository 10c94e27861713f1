#include "game/arena/timeline/drops/DropSequencer.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/timeline/Lookups.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

/// The ground answers with the zero vector when it has found no place.
bool IsAPlace(Vector3 position) {
    return Dot(position, position) >= 1e-10f;
}

}  // namespace

DropSequencer::DropSequencer(const DropSequenceData& data, const PhaseSetting& setting, int startingIndex, float timer)
    : _data(data),
      _setting(setting),
      _beacons(setting),
      _timer(timer),
      _currentSequenceItem(ItemAt(startingIndex)),
      _nextIndex(startingIndex + 1) {
    if (setting.Squad) setting.Squad->BindDropSequencer(_beacons);
}

const DropSequenceItem* DropSequencer::ItemAt(std::size_t index) const {
    return index < _data.Sequence.size() ? &_data.Sequence[index] : nullptr;
}

void DropSequencer::OnFixedUpdate(float deltaTime) {
    if (!_setting.Player) return;

    _timer += deltaTime;
    UpdateIntervalPhases(deltaTime);

    if (_currentSequenceItem && _timer > _currentSequenceItem->Timestamp)
        StartItem(*std::exchange(_currentSequenceItem, nullptr));

    if (const DropSequenceItem* next = ItemAt(_nextIndex); next && _timer > next->Timestamp) {
        _currentSequenceItem = next;
        ++_nextIndex;
    }
}

void DropSequencer::UpdateIntervalPhases(float deltaTime) {
    for (std::size_t index = _intervalPhases.size(); index-- > 0;) {
        IntervalPhase& phase = _intervalPhases[index];
        phase.Timer += deltaTime;
        std::erase(phase.Drops, nullptr);
        if (std::ssize(phase.Drops) >= phase.Data->MaxAlive) continue;

        if (phase.Timer > phase.Data->Duration) {
            _intervalPhases.erase(_intervalPhases.begin() + index);
        } else if (phase.Timer > phase.Data->SpawnInterval) {
            phase.Timer = 0;
            PlaceDrops(*phase.Data, phase.Drops);
        }
    }
}

void DropSequencer::StartItem(const DropSequenceItem& item) {
    for (const auto& phase : item.Spawns) {
        if (!phase) continue;

        LyingDrops placed;
        PlaceDrops(*phase, placed);
        if (const auto* interval = As<IntervalDropPhaseData>(phase))
            _intervalPhases.push_back({.Data = interval, .Drops = std::move(placed)});
    }
}

void DropSequencer::PlaceDrops(const IDropPhaseData& phase, LyingDrops& lying) {
    const std::size_t countBefore = lying.size();
    bool isBroken = false;
    _dropPicker.GetRandomDrop(phase.DropsWithChance, [&](const DropWithChanceData& entry) {
        if (isBroken) return;
        if (entry.Index < 0 || entry.Index >= std::ssize(_data.Drops) || !_data.Drops[entry.Index]) {
            Log::Error(Format("No drop found for phase: {0} index: {1}", ClassNameOf(&phase), entry.Index));
            isBroken = true;
            return;
        }
        for (int count = 0; count < entry.Count; ++count)
            if (DroppableController* drop = PlaceOne(phase, *_data.Drops[entry.Index]))
                lying.emplace_back(drop, drop->ThisUse());
    });
    if (isBroken) lying.resize(countBefore);
}

DroppableController* DropSequencer::PlaceOne(const IDropPhaseData& phase, DropData& drop) {
    const bool isBeacon = IsExactly<Drops::Data::SquadDropData>(&drop);
    if (isBeacon && !_beacons.IsThereSpace()) return nullptr;

    const Vector3 source = SourcePosition(phase);
    Vector3 place;
    if (isBeacon && _setting.Chunks) {
        place = _setting.Chunks->GetPositionForSquadSpawn(_setting.Player->Position(), source, phase.MinDistance,
                                                          _beacons.Locations());
    } else if (IsExactly<DefaultDropPhaseData>(&phase) && IsExactly<Enemies::ExperienceDrop>(&drop)) {
        place = source;
    }
    if (!IsAPlace(place)) place = FreePlaceNear(source, drop);

    place.y = source.y;
    return isBeacon ? _beacons.Place(drop, place) : _setting.Drops.Spawn(&drop, place);
}

Vector3 DropSequencer::SourcePosition(const IDropPhaseData& phase) const {
    switch (phase.PositionSourceType) {
        case PositionSourceType::Origin:
            return _setting.ViewBounds.GetWalls().Keep(
                DropSpawner::PlaceAround(_setting.Player->Position(), phase.MinDistance, phase.MaxDistance),
                DropSpawner::WallMargin);
        case PositionSourceType::World: return phase.Position;
        case PositionSourceType::Slot: return FindSlotPosition(phase.ID).value_or(Vector3{});
    }
    throw ArgumentOutOfRangeError("PositionSourceType");
}

Vector3 DropSequencer::FreePlaceNear(Vector3 source, const DropData& drop) const {
    if (!_setting.Chunks) return source;
    return _setting.Chunks->ValidateDropSpawnAgainstChunk(source, drop.DropColliderRadius,
                                                          _setting.Arena->ArenaType.get());
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
