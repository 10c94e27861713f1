#pragma once

// The record of one run, and the payloads of its two events. Enemies, pick-ups and the timeline report to it through
// the small interfaces that they own; screens and rewards write its members. Only the attempts and the wins of an arena
// outlive it, in the account.

#include <optional>
#include <span>

#include "engine/base/DateTime.h"
#include "game/arena/squad/ISquadTelemetry.h"
#include "game/arena/timeline/Neighbours.h"
#include "game/combat/enemies/IEnemyTelemetry.h"
#include "game/combat/pickups/PickupServices.h"
#include "game/common/loot/GearQuality.h"
#include "game/economy/account/PersistentTelemetry.h"
#include "game/economy/events/IArenaTelemetry.h"
#include "game/progress/telemetry/ArenaWaveTelemetry.h"

namespace Veskar::Mirel::Game::Objectives {
struct ObjectiveData;
}

namespace Veskar::Game::Services::Analytics {

struct HeldSkill {
    std::string Name;
    int StarLevel = 0;
};

struct AwardedGear {
    std::string GearId;
    Mirel::Game::GearQualityType Quality{};
    int Level = 0;
};

struct TrooperLifetime {
    std::string DisplayName;
    float Seconds = 0;
};

class ArenaTelemetry final : public ITelemetryPersistentData,
                             public IArenaStartTelemetry,
                             public IArenaAccountTelemetry,
                             public Mirel::Game::Enemies::IEnemyTelemetry,
                             public Mirel::Game::IPickupTelemetry,
                             public Mirel::Game::Squads::ISquadTelemetry,
                             public Mirel::Game::GameplaySequencing::ISequenceTelemetry {
public:
    /// From a second of the arena's clock to the first value that was logged for it.
    using Buildup = OrderedMap<int, int>;

    static constexpr const char* MainProgressionMode = "MainProgression";
    static constexpr const char* FtueMode = "FTUE";

    /// A new player's first arena has the index -1.
    ArenaTelemetry(int arenaIndex, std::string arenaMode, std::string arenaDataFile,
                   Inventory::CurrencyType entryCurrencyType, int entryCurrencySpent, int startingSquadMembers);

    void LogArenaCurrencyAwards(Inventory::CurrencyType type, int quantity);
    void LogArenaGearAwards(std::span<const AwardedGear> gear);
    void LogGoldAtTimeStamp(int second, int amount) { GoldBuildup.emplace(second, amount); }
    void LogXPAtTimeStamp(int second, int amount) { ArenaXpBuildup.emplace(second, amount); }
    void LogLevelAtTimeStamp(int second, int level);
    void LogObjectiveCompletionTime(std::string_view objectiveName, float seconds);
    void LogAvailableObjectives(std::span<Mirel::Game::Objectives::ObjectiveData* const> objectives);

    void SetFPSMonitor(FPSMonitorService& monitor) { _fpsMonitor = monitor; }
    /// Closes that wave, with the monitor's figures since the last closing. Spawns count for the next from here on.
    void AddWaveTelemetry(int waveIndex, float arenaTimer, int currentAliveEnemies, float sequenceTimestamp,
                          float sequenceDuration);
    const WaveTable& WaveTelemetry() const { return _waves; }

    std::string EntryName() const override;
    PropertyTable GetPersistentKeys() const override;
    void LoadPersistentKeys(const PropertyTable& data) override;
    PropertyTable ToStartDictionary() const override;
    PropertyTable ToAccountDictionary() const override;

    void TrackEnemySpawn(const Mirel::Game::Enemies::EnemyData& data) override;
    void TrackEliteEnemyDeath() override { ++EliteEnemiesDefeated; }
    void Count(Mirel::Game::PickupCounter counter) override;
    void LogProgress(int seconds, int experience, std::uint32_t level) override;
    void TrackElitePhase() override { ++EliteEnemyCount; }
    void TrackObjectiveSpawned() override { ++ObjectivesSpawned; }
    void TrackObjectiveAttempted() override { ++ObjectivesAttempted; }
    void TrackObjectiveCompleted(std::string_view name, float seconds) override;
    void TrackSquadMemberSelected(std::string_view name) override { SquadMembersSelected.emplace_back(name); }
    void TrackSquadMemberActiveTime(std::string_view name, float seconds) override {
        SquadMemberActiveTime.push_back({std::string(name), seconds});
    }

    const int ArenaId;  // the index plus 1
    const std::string ArenaMode;
    const std::string ArenaDataFile;
    const Inventory::CurrencyType EntryCurrencyType;
    const int EntryCurrencySpent;

    // At the start.
    DateTime StartTime;  // UTC
    int StartingSquadMembers;
    int ArenaTotalAttempts = 0;  // this one included
    std::string PrimaryWeapon;
    int PlayerAttackStat = 0;
    int PlayerHealthStat = 0;
    int ObjectivesCount = 0;
    std::string ObjectivesList;

    // As the run goes on.
    std::optional<int> GoldGathered;  // none before the first coin
    int RevivesUsed = 0;
    int MagnetsUsed = 0;
    int BombsUsed = 0;
    int HealthPacksUsed = 0;
    int GoldChestsOpened = 0;
    int ArenaPowerReached = 0;
    Buildup ArenaPowerBuildup;
    Buildup ArenaXpBuildup;
    Buildup GoldBuildup;
    int EliteEnemyCount = 0;
    int EliteEnemiesDefeated = 0;
    int ObjectivesSpawned = 0;
    int ObjectivesAttempted = 0;
    int ObjectivesCompleted = 0;
    std::vector<std::string> ObjectivesClearTimes;
    std::vector<std::string> SquadMembersSelected;
    std::vector<TrooperLifetime> SquadMemberActiveTime;

    // At every pause, death and win.
    int TimeTaken = 0;  // seconds since `StartTime`
    int ArenaTime = 0;
    int TotalArenaXP = 0;
    int CurrentCharacterLevel = 0;
    std::vector<HeldSkill> ActiveSkills;
    std::vector<HeldSkill> PassiveSkills;

    // At the end.
    Analytics::EndReason EndReason = Analytics::EndReason::PlayerWon;
    int ArenaTotalWins = 0;
    int GoldAdded = 0;
    int GemsAdded = 0;
    CountTable BlueprintsAdded;
    CountTable RewardAdded;
    CountTable GearAdded;
    CountTable SquadMemberTokensAdded;

private:
    void OpenWave(int index);

    WaveTable _waves;
    std::ptrdiff_t _activeWave = 0;  // its place in the table
    Ref<FPSMonitorService> _fpsMonitor;
};

}  // namespace Veskar::Game::Services::Analytics
