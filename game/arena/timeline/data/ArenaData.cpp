#include "game/arena/timeline/data/ArenaData.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/sceneservices/LightingData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

ArenaData::ArenaData() = default;
ArenaData::~ArenaData() = default;

const ArenaEnemyData* ArenaData::FindEnemy(int enemyIndex) const {
    if (enemyIndex < 0 || enemyIndex >= std::ssize(Enemies) || !Enemies[enemyIndex].Enemy) return nullptr;
    return &Enemies[enemyIndex];
}

std::vector<const SequenceModifier*> ArenaData::GetSequenceModifiers(int sequenceIndex) const {
    std::vector<const SequenceModifier*> found;
    for (const SequenceModifier& modifier : SequenceModifiers)
        if (modifier.IsAppliedAt(sequenceIndex) || modifier.IsRemovedAt(sequenceIndex)) found.push_back(&modifier);
    return found;
}

void ArenaData::ResetRuntimeValues() {
    for (GameplaySequenceItem& item : Sequence) item.HasShownToast = false;
}

void ArenaData::OnLoaded() {
    for (const Ramp& ramp : Ramps) AddSteps(ramp);
    CheckTimelines();
}

void ArenaData::AddSteps(const Ramp& ramp) {
    for (int step = 1; step <= ramp.MaxSteps; ++step) {
        const auto item = std::ranges::lower_bound(Sequence, step * ramp.Seconds, {}, &SequenceItem::Timestamp);
        if (item == Sequence.end()) return;
        SequenceModifiers.push_back(
            {.ApplyAtIndex = static_cast<int>(item - Sequence.begin()), .StatModifiers = ramp.StatModifiers});
    }
}

void ArenaData::ArenaEntryOverwrite(std::string_view lightingDataPath, int squadSize) {
    if (auto* lighting = Assets::Load<Mirel::Lighting::LightingData>(lightingDataPath)) OverwriteLighting(lighting);
    OverwriteSquad(squadSize);
}

}  // namespace Veskar::Mirel::Game::GameplaySequencing
