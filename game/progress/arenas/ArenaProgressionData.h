#pragma once

// The arenas in the order in which a player unlocks them, and the one that a new player begins in. An arena's place in
// the list is its index in the account. Everybody shares the one asset, so an override holds for all until the program
// ends; keep no pointer to an entry.

#include <string>
#include <vector>

#include "game/common/loot/Currency.h"
#include "game/economy/account/SettingsAsset.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}

namespace Veskar::Mirel::Game {

struct ArenaEntryData {
    std::string DisplayName;
    std::string ArenaDataPath;
    std::string MenuBannerPath;
    std::string MenuBadgePath;
    std::string LightingDataPath;
    int SquadSize = 4;
    bool UseGlobalEntryCost = false;  // the energy service's price, in place of the two below
    int EntryCurrencyCost = 0;
    CurrencyType EntryCurrencyType = CurrencyType::Energy;

    ORVANE_MEMBERS(ArenaEntryData, (), DisplayName, ArenaDataPath, MenuBannerPath, MenuBadgePath, LightingDataPath,
                   SquadSize, UseGlobalEntryCost, EntryCurrencyCost, EntryCurrencyType)
    static void Describe(RulesOf<ArenaEntryData>& rules);
};

struct ArenaProgressionDataModel {
    /// Gives each arena the light and the squad size of its entry. A light that does not load leaves the arena its own.
    void OverwriteArenaFiles() const;

    std::vector<ArenaEntryData> ArenaEntryList;
    ArenaEntryData ComingSoonArenaDisplay;  // shown past the last arena
    std::string FtueArenaDataPath;
    std::string FtueLightingDataPath;
    int FtueSquadSize = 4;

    ORVANE_MEMBERS(ArenaProgressionDataModel, (), ArenaEntryList, ComingSoonArenaDisplay, FtueArenaDataPath,
                   FtueLightingDataPath, FtueSquadSize)
    static void Describe(RulesOf<ArenaProgressionDataModel>& rules);
};

struct ArenaProgressionSettingsDataModel
    : SettingsModel<ArenaProgressionSettingsDataModel, MirelSettingsDataModel<ArenaProgressionDataModel>> {
    static constexpr const char* Key = "corvale.arenaprogression-settings-model.v1";

    ORVANE_MEMBERS(ArenaProgressionSettingsDataModel, (MirelSettingsDataModel<ArenaProgressionDataModel>))
    static void Describe(RulesOf<ArenaProgressionSettingsDataModel>& rules) {
        rules.FullName("Veskar.Game.Arena.ArenaProgressionSettingsDataModel");
    }
};

struct ArenaProgressionData : SettingsAsset<ArenaProgressionSettingsDataModel, ArenaProgressionDataModel> {
    using ArenaData = GameplaySequencing::ArenaData;

    static constexpr const char* ResourcePath = "Data/Settings/ArenaProgressionData";

    /// Replaces the model whole. Only what the game cannot start without is kept, with a warning: the list where
    /// `other` has no arenas, and the first-time arena where its path names none. An entry that would pay the
    /// player for entering gets the global price.
    void ApplyOverride(ArenaProgressionDataModel other);

    /// Its first place in the list, else -1.
    int IndexOf(const ArenaData& arena) const;
    ArenaData& FtueArena() const;
    /// Whether a run there is the one that teaches a new player, and cannot be lost.
    bool IsFtueArena(const ArenaData& played, int maxUnlockedArena) const;
    /// The last of the unlocked entries that names an arena; without one, the first-time arena.
    ArenaData& FurthestUnlockedArena(int maxUnlockedArena) const;

    ORVANE_MEMBERS(ArenaProgressionData, (SettingsAsset<ArenaProgressionSettingsDataModel, ArenaProgressionDataModel>))
};

}  // namespace Veskar::Mirel::Game
