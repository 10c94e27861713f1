// The timelines run by time, and name enemies, objectives and drops by their places in lists. Both are checked on
// loading.

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/arena/timeline/data/PhaseData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

class TimelineCheck {
public:
    /// Whatever follows a late item waits for it.
    void ExpectOrder(const auto& sequence, const std::string& owner = "") {
        for (std::size_t item = 1; item < sequence.size(); ++item) {
            const float before = sequence[item - 1].Timestamp, time = sequence[item].Timestamp;
            if (time < before)
                AddFault(Format("\"Timestamp\" {0} follows {1} (at Sequence[{2}]{3})", time, before, item, owner));
        }
    }

    void ExpectIndex(std::string_view member, int index, std::size_t count, const std::string& place) {
        if (index < 0 || static_cast<std::size_t>(index) >= count)
            AddFault(Format("\"{0}\" {1} is not among the {2} listed (at {3})", member, index, count, place));
    }

    void ThrowIfFaulty() const {
        if (!_faults.empty()) throw Error(_faults);
    }

private:
    void AddFault(const std::string& fault) { _faults += (_faults.empty() ? "" : "; ") + fault; }

    std::string _faults;
};

/// `visit` gets each phase of a timeline, and where it stands.
void ForEachPhase(const auto& sequence, const auto& visit) {
    for (std::size_t item = 0; item < sequence.size(); ++item) {
        for (std::size_t spawn = 0; spawn < sequence[item].Spawns.size(); ++spawn) {
            if (const auto& phase = sequence[item].Spawns[spawn])
                visit(*phase, Format("Sequence[{0}].Spawns[{1}]", item, spawn));
        }
    }
}

}  // namespace

void ArenaData::CheckTimelines() const {
    TimelineCheck check;
    check.ExpectOrder(Sequence);
    ForEachPhase(Sequence, [&](const IArenaPhaseData& phase, const std::string& place) {
        if (const auto* enemies = As<IEnemyPhaseData>(&phase))
            check.ExpectIndex("EnemyIndex", enemies->EnemyIndex, Enemies.size(), place);
        if (const auto* goal = As<ObjectivePhaseData>(&phase))
            check.ExpectIndex("Index", goal->Index, Objectives.size(), place);
    });
    for (const ObjectiveData* objective : Objectives) {
        if (!objective) continue;
        const std::string owner = " of " + objective->Name();
        check.ExpectOrder(objective->Sequence, owner);
        ForEachPhase(objective->Sequence, [&](const IEnemyPhaseData& phase, const std::string& place) {
            check.ExpectIndex("EnemyIndex", phase.EnemyIndex, Enemies.size(), place + owner);
        });
    }
    check.ThrowIfFaulty();
}

void DropSequenceData::OnLoaded() {
    TimelineCheck check;
    check.ExpectOrder(Sequence);
    ForEachPhase(Sequence, [&](const IDropPhaseData& phase, const std::string& place) {
        for (const DropWithChanceData& drop : phase.DropsWithChance)
            check.ExpectIndex("Index", drop.Index, Drops.size(), place);
    });
    check.ThrowIfFaulty();
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
