// The timelines name enemies, objectives and drops by their places in lists. These are checked on loading.

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/arena/timeline/data/DropSequenceData.h"
#include "game/arena/timeline/data/PhaseData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

class IndexCheck {
public:
    void Expect(std::string_view member, int index, std::size_t count, const std::string& place) {
        if (index >= 0 && static_cast<std::size_t>(index) < count) return;
        _faults += Format("{0}\"{1}\" {2} is not among the {3} listed (at {4})", _faults.empty() ? "" : "; ", member,
                          index, count, place);
    }

    void ThrowIfFaulty() const {
        if (!_faults.empty()) throw Error(_faults);
    }

private:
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

void ArenaData::CheckIndices() const {
    IndexCheck check;
    ForEachPhase(Sequence, [&](const IArenaPhaseData& phase, const std::string& place) {
        if (const auto* enemies = As<IEnemyPhaseData>(&phase))
            check.Expect("EnemyIndex", enemies->EnemyIndex, Enemies.size(), place);
        if (const auto* goal = As<ObjectivePhaseData>(&phase))
            check.Expect("Index", goal->Index, Objectives.size(), place);
    });
    for (const ObjectiveData* objective : Objectives) {
        if (!objective) continue;
        ForEachPhase(objective->Sequence, [&](const IEnemyPhaseData& phase, const std::string& place) {
            check.Expect("EnemyIndex", phase.EnemyIndex, Enemies.size(), place + " of " + objective->Name());
        });
    }
    check.ThrowIfFaulty();
}

void DropSequenceData::OnLoaded() {
    IndexCheck check;
    ForEachPhase(Sequence, [&](const IDropPhaseData& phase, const std::string& place) {
        for (const DropWithChanceData& drop : phase.DropsWithChance)
            check.Expect("Index", drop.Index, Drops.size(), place);
    });
    check.ThrowIfFaulty();
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
