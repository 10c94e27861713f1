#pragma once

#include <span>
#include <vector>

#include "game/arena/timeline/phases/PhaseSetting.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// The beacons that the drop timeline has placed. There are never more than the squad has room for: from then on a
/// new one only takes the place of one that lies farther from the hero, so that they follow him.
class SquadBeacons final : public ISquadBeaconsProvider {
public:
    explicit SquadBeacons(const PhaseSetting& setting) : _setting(setting) {}

    bool IsThereSpace() const { return _setting.Squad && _setting.Squad->IsThereSpace(); }
    /// Null when none is placed.
    DroppableController* Place(DropData& beacon, Vector3 position);
    std::span<const Vector3> Locations() const { return _locations; }

    const std::vector<Ref<DroppableController>>& Beacons() const override { return _beacons; }
    void Clear() override;
    void Remove(const DroppableController& beacon) override;

private:
    DroppableController* FarthestBeyond(Vector3 position) const;

    const PhaseSetting& _setting;
    std::vector<Ref<DroppableController>> _beacons;
    std::vector<Vector3> _locations;  // of each of them
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
