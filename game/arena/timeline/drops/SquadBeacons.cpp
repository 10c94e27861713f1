#include "game/arena/timeline/drops/SquadBeacons.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

DroppableController* SquadBeacons::Place(DropData& beacon, Vector3 position) {
    if (!IsThereSpace()) return nullptr;

    DroppableController* replaced = nullptr;
    if (_setting.Squad->IsMaxAmountOfSquadBeaconsSpawned()) {
        replaced = FarthestBeyond(position);
        if (!replaced) return nullptr;
    }

    DroppableController* placed = _setting.Drops.Spawn(&beacon, position);
    if (!placed) return nullptr;

    if (replaced) {
        // A pool that steals may have handed out the very one.
        if (replaced != placed) replaced->Return();
        Remove(*replaced);
    }
    _beacons.emplace_back(placed);
    _locations.push_back(position);
    return placed;
}

DroppableController* SquadBeacons::FarthestBeyond(Vector3 position) const {
    const Vector3 player = _setting.Player->Position();
    float greatest = Distance(player, position);
    DroppableController* farthest = nullptr;
    for (const Ref<DroppableController>& beacon : _beacons) {
        const float distance = beacon ? Distance(player, beacon->GetTransform().Position()) : 0;
        if (distance <= greatest) continue;
        greatest = distance;
        farthest = beacon.Get();
    }
    return farthest;
}

void SquadBeacons::Clear() {
    _beacons.clear();
    _locations.clear();
}

void SquadBeacons::Remove(const DroppableController& beacon) {
    const auto found = std::ranges::find(_beacons, &beacon, &Ref<DroppableController>::Get);
    if (found == _beacons.end()) return;

    _locations.erase(_locations.begin() + (found - _beacons.begin()));
    _beacons.erase(found);
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
