#pragma once

// Everything that a run of one arena plays, authored under "Data/Arena": ground and camera, light, the enemies and
// objectives that it may use, and the timeline that brings them. One asset serves every run of its arena.

#include <memory>
#include <string_view>
#include <vector>

#include "game/arena/objectives/data/SequenceItem.h"
#include "game/arena/timeline/data/ArenaEntrancePopupData.h"
#include "game/combat/drops/StaticDrop.h"
#include "game/combat/enemies/data/EnemyPhaseData.h"
#include "game/common/stats/StatModifier.h"
#include "game/common/toasts/ToastData.h"

namespace Veskar::Mirel::Lighting {
struct LightingData;
}
namespace Veskar::Mirel::Game {
class CeremonyCutsceneMono;
}
namespace Veskar::Mirel::Game::Enemies {
struct EnemyData;
}
namespace Veskar::Mirel::Game::Objectives {
struct ObjectiveData;
}
namespace Veskar::Mirel::Game::Squads {
struct TrooperData;
}
namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game::GameplaySequencing {

struct DropSequenceData;
struct IArenaTypeData;

struct ArenaEnemyData {
    Enemies::EnemyData* Enemy = nullptr;
    std::vector<StaticDrop> Drops;

    ORVANE_MEMBERS(ArenaEnemyData, (), Enemy, Drops)
};

struct GameplaySequenceItem : SequenceItem {
    bool EndExistingPhases = false;  // all but those of objectives
    bool DestroyAllEnemiesOnPhaseStart = false;
    std::vector<std::unique_ptr<IArenaPhaseData>> Spawns;
    SequenceToastData* ToastData = nullptr;

    // Written by the run.
    bool HasShownToast = false;
    float Duration = 0;  // seconds until the next item

    ORVANE_MEMBERS(GameplaySequenceItem, (SequenceItem), EndExistingPhases, DestroyAllEnemiesOnPhaseStart, Spawns,
                   ToastData)
};

/// Holds from one item of the timeline to another; to the end of the run, unless that other one comes later.
struct SequenceModifier {
    bool IsAppliedAt(int index) const { return index == ApplyAtIndex; }
    bool IsRemovedAt(int index) const { return index == RemoveAtIndex && ApplyAtIndex < RemoveAtIndex; }

    int ApplyAtIndex = 0;
    int RemoveAtIndex = 0;
    std::vector<Stats::StatModifier> StatModifiers;

    ORVANE_MEMBERS(SequenceModifier, (), ApplyAtIndex, RemoveAtIndex, StatModifiers)
};

/// A `SequenceModifier` again and again: with the first item that starts at or after each multiple of `Seconds`.
struct Ramp {
    float Seconds = 30;
    int MaxSteps = 100;
    std::vector<Stats::StatModifier> StatModifiers;

    ORVANE_MEMBERS(Ramp, (), Seconds, MaxSteps, StatModifiers)
};

struct ArenaData : Asset {
    ArenaData();
    ~ArenaData() override;

    /// The kinds of trooper that come in this run.
    const std::vector<Squads::TrooperData*>& GetTroopers() const { return _troopers; }
    void SetTroopers(std::vector<Squads::TrooperData*> troopers) { _troopers = std::move(troopers); }
    void SetDefaultTroopers() { _troopers = Troopers; }

    /// Null for an index outside `Enemies`, and for an entry without an enemy.
    const ArenaEnemyData* FindEnemy(int enemyIndex) const;
    /// All that are applied or removed when that item starts, in their order.
    std::vector<const SequenceModifier*> GetSequenceModifiers(int sequenceIndex) const;
    void ResetRuntimeValues();
    /// Adds the steps of its ramps to `SequenceModifiers`. Throws, naming each, if the timelines are out of order or
    /// hold indices beyond their lists.
    void OnLoaded() override;

    /// The light stays as it is when there is none at that path.
    void ArenaEntryOverwrite(std::string_view lightingDataPath, int squadSize);
    void OverwriteLighting(Mirel::Lighting::LightingData* lighting) { Lighting = lighting; }
    void OverwriteSquad(int squadSize) { MaxSquadSize = squadSize; }

    std::unique_ptr<IArenaTypeData> ArenaType;
    Mirel::Lighting::LightingData* Lighting = nullptr;
    DropSequenceData* DropSequence = nullptr;
    std::vector<Weapon::WeaponData*> Weapons;  // get pools too, though nothing here carries them
    Vector2 DelayBetweenTroopers;              // least and most seconds
    std::vector<Squads::TrooperData*> Troopers;
    std::vector<ArenaEnemyData> Enemies;
    std::vector<ArenaEnemyData> Bosses;  // not read
    std::vector<Game::Objectives::ObjectiveData*> Objectives;
    std::vector<GameplaySequenceItem> Sequence;  // by time
    std::vector<Stats::StatModifier> StatModifiers;
    std::vector<SequenceModifier> SequenceModifiers;
    std::vector<Ramp> Ramps;
    float WinTimeSeconds = 0;
    int MaxSquadSize = 5;
    bool HasEntrySequence = false;
    CeremonyCutsceneMono* EntrySequence = nullptr;
    bool HasArenaEntrancePopup = false;
    Game::ArenaEntrancePopupData* ArenaEntrancePopupData = nullptr;

private:
    void AddSteps(const Ramp& ramp);
    void CheckTimelines() const;

    std::vector<Squads::TrooperData*> _troopers;

    ORVANE_MEMBERS(ArenaData, (Asset), ArenaType, Lighting, DropSequence, Weapons, DelayBetweenTroopers, Troopers,
                   Enemies, Bosses, Objectives, Sequence, StatModifiers, SequenceModifiers, Ramps, WinTimeSeconds,
                   MaxSquadSize, HasEntrySequence, EntrySequence, HasArenaEntrancePopup, ArenaEntrancePopupData)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::ArenaData;
using GameplaySequencing::GameplaySequenceItem;
}  // namespace Veskar::Mirel::Game
