#pragma once

// Plays an arena's drop timeline: crates, coins and beacons at set times, some of them again and again. Its clock
// moves with that of the run, so it stands still while an objective holds the timeline.

#include <vector>

#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/arena/timeline/drops/SquadBeacons.h"
#include "game/combat/drops/DropPicker.h"
#include "game/common/actors/Updateable.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

class DropSequencer final : public IFixedUpdateable {
public:
    /// Begins with the item at `startingIndex`, and makes its beacons known to the squad.
    DropSequencer(const DropSequenceData& data, const PhaseSetting& setting, int startingIndex, float timer);
    DropSequencer(const DropSequencer&) = delete;
    DropSequencer& operator=(const DropSequencer&) = delete;

    void OnFixedUpdate(float deltaTime) override;

private:
    /// Each handle ends when its drop leaves the arena.
    using LyingDrops = std::vector<Ref<DroppableController>>;

    struct IntervalPhase {
        const IntervalDropPhaseData* Data;
        float Timer = 0;  // since it last placed
        LyingDrops Drops;
    };

    const DropSequenceItem* ItemAt(std::size_t index) const;
    void UpdateIntervalPhases(float deltaTime);
    void StartItem(const DropSequenceItem& item);

    void PlaceDrops(const IDropPhaseData& phase, LyingDrops& lying);
    DroppableController* PlaceOne(const IDropPhaseData& phase, DropData& drop);
    Vector3 SourcePosition(const IDropPhaseData& phase) const;
    Vector3 FreePlaceNear(Vector3 source, const DropData& drop) const;

    const DropSequenceData& _data;
    const PhaseSetting& _setting;
    DropPicker _dropPicker;
    SquadBeacons _beacons;

    float _timer;
    const DropSequenceItem* _currentSequenceItem;  // null once its drops are placed
    std::size_t _nextIndex;
    std::vector<IntervalPhase> _intervalPhases;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
