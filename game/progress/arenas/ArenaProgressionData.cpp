#include "game/progress/arenas/ArenaProgressionData.h"

#include <algorithm>

#include "engine/assets/AssetPath.h"
#include "engine/assets/Require.h"
#include "engine/reflect/TypeOf.h"
#include "framework/logging/LogUtils.h"
#include "game/arena/timeline/data/ArenaData.h"

namespace Veskar::Mirel::Game {

using Framework::Logging::LogUtils;

void ArenaEntryData::Describe(RulesOf<ArenaEntryData>& rules) {
    for (const auto path : {&ArenaEntryData::ArenaDataPath, &ArenaEntryData::MenuBannerPath,
                            &ArenaEntryData::MenuBadgePath, &ArenaEntryData::LightingDataPath})
        rules.Member(path).Form(AssetPath::Read);
}

void ArenaProgressionDataModel::Describe(RulesOf<ArenaProgressionDataModel>& rules) {
    rules.Member(&ArenaProgressionDataModel::FtueArenaDataPath).Form(AssetPath::Read);
    rules.Member(&ArenaProgressionDataModel::FtueLightingDataPath).Form(AssetPath::Read);
}

void ArenaProgressionDataModel::OverwriteArenaFiles() const {
    for (const ArenaEntryData& entry : ArenaEntryList) {
        if (auto* arena = Assets::Load<ArenaData>(entry.ArenaDataPath)) {
            arena->ArenaEntryOverwrite(entry.LightingDataPath, entry.SquadSize);
        } else {
            LogUtils::WarningLog("Arena Path is not valid: " + entry.ArenaDataPath);
        }
    }
    if (auto* arena = Assets::Load<ArenaData>(FtueArenaDataPath))
        arena->ArenaEntryOverwrite(FtueLightingDataPath, FtueSquadSize);
}

void ArenaProgressionData::ApplyOverride(ArenaProgressionDataModel other) {
    if (other.ArenaEntryList.empty()) {
        LogUtils::WarningLog("The remote settings list no arenas: the present ones stay");
        other.ArenaEntryList = std::move(DataModel.ArenaEntryList);
    }
    if (!Assets::Load<ArenaData>(other.FtueArenaDataPath)) {
        LogUtils::WarningLog(Format("The remote settings' first-time arena \"{0}\" is none: {1} stays",
                                    other.FtueArenaDataPath, DataModel.FtueArenaDataPath));
        other.FtueArenaDataPath = std::move(DataModel.FtueArenaDataPath);
    }
    for (ArenaEntryData& entry : other.ArenaEntryList) {
        if (entry.UseGlobalEntryCost || entry.EntryCurrencyCost >= 0) continue;

        LogUtils::WarningLog(Format("{0} has a negative price: the usual one holds", entry.ArenaDataPath));
        entry.UseGlobalEntryCost = true;
    }
    DataModel = std::move(other);
}

int ArenaProgressionData::IndexOf(const ArenaData& arena) const {
    const auto& entries = DataModel.ArenaEntryList;
    const auto found = std::ranges::find(entries, arena.Path(), &ArenaEntryData::ArenaDataPath);
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}

ArenaData& ArenaProgressionData::FtueArena() const {
    return Assets::Require<ArenaData>(DataModel.FtueArenaDataPath);
}

bool ArenaProgressionData::IsFtueArena(const ArenaData& played, int maxUnlockedArena) const {
    return maxUnlockedArena < 0 && played.Path() == DataModel.FtueArenaDataPath;
}

ArenaData& ArenaProgressionData::FurthestUnlockedArena(int maxUnlockedArena) const {
    const auto& entries = DataModel.ArenaEntryList;
    for (int index = std::min(maxUnlockedArena, static_cast<int>(entries.size()) - 1); index >= 0; --index)
        if (auto* arena = Assets::Load<ArenaData>(entries[index].ArenaDataPath)) return *arena;
    return FtueArena();
}

}  // namespace Veskar::Mirel::Game
