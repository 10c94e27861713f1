/*
 * Collects the figures of one run and turns them into the property tables of its start event and
 * its account event. The log and track methods add to plain members, and the skills, build-ups and
 * troopers' times become text only when the payload is built. Enemy spawns go to whichever wave is
 * open: the constructor opens the first, and `AddWaveTelemetry` fills in one and opens the next.
 * The two lifetime counts take a separate path, in through `LoadPersistentKeys` and out through
 * `GetPersistentKeys`.
 */
#include "game/progress/telemetry/ArenaTelemetry.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Maths.h"
#include "engine/json/Json.h"
#include "engine/reflect/Enums.h"
#include "game/arena/objectives/data/ObjectiveData.h"

namespace Veskar::Game::Services::Analytics {
namespace {

using Inventory::CurrencyType;

// The key of a wave, "wave_3" for index 3. `OpenWave` and `AddWaveTelemetry` both use it, which is
// how the closing figures land beside the spawns already counted.
std::string WaveName(int index) {
    return Format("wave_{0}", index);
}

/// "1:20, 2:35"
template <class Key>
std::string ToAmplitudeString(const OrderedMap<Key, int>& table) {
    std::vector<std::string> pairs;
    for (const auto& [key, value] : table) pairs.push_back(Format("{0}:{1}", key, value));
    return Join(pairs, ", ");
}

/// "Fire_Ring:2 , Shield:1 "
std::string GetSkillDataAsString(const std::vector<HeldSkill>& skills) {
    std::vector<std::string> pieces;
    // Taken by value on purpose: the spaces are replaced in the copy, and the record keeps the
    // name as it was.
    for (HeldSkill skill : skills) {
        std::ranges::replace(skill.Name, ' ', '_');
        pieces.push_back(Format("{0}:{1} ", skill.Name, skill.StarLevel));
    }
    return Join(pieces, ", ");
}

/// "1_Medic:42.5, 2_Burner:10"
std::string GetSquadMemberActiveTimes(const std::vector<TrooperLifetime>& troopers) {
    std::vector<std::string> pieces;
    // The number is the place in the list, from 1, read before the piece is added. It keeps two
    // troopers of the same name apart.
    for (const auto& [name, seconds] : troopers)
        pieces.push_back(Format("{0}_{1}:{2}", pieces.size() + 1, name, seconds));
    return Join(pieces, ", ");
}

// Pieces that agree in id, quality and level get the same text, and so are counted together.
std::string GetGearDisplay(const AwardedGear& gear) {
    return Format("{0}_{1}_{2}", gear.GearId, EnumName(gear.Quality), gear.Level);
}

}  // namespace

// The id is one above the index, so a new player's first arena, with index -1, has the id 0.
ArenaTelemetry::ArenaTelemetry(int arenaIndex, std::string arenaMode, std::string arenaDataFile,
                               CurrencyType entryCurrencyType, int entryCurrencySpent, int startingSquadMembers)
    : ArenaId(arenaIndex + 1),
      ArenaMode(std::move(arenaMode)),
      ArenaDataFile(std::move(arenaDataFile)),
      EntryCurrencyType(entryCurrencyType),
      EntryCurrencySpent(entryCurrencySpent),
      StartingSquadMembers(startingSquadMembers) {
    // Spawns are written to the open wave without a check, so one must be open before the first
    // enemy appears.
    OpenWave(0);
}

void ArenaTelemetry::LogArenaCurrencyAwards(CurrencyType type, int quantity) {
    RewardAdded[EnumName(type)] += quantity;
    // Each award counts in `RewardAdded` and in at most one narrower total: 50 gold raises both
    // the Gold entry and `GoldAdded` by 50. The range test relies on the order of the enum, so a
    // new blueprint type has to be declared between these two.
    if (type >= CurrencyType::WeaponBluePrint && type <= CurrencyType::ShoesBluePrint)
        BlueprintsAdded[EnumName(type)] += quantity;
    else if (type == CurrencyType::Gold)
        GoldAdded += quantity;
    else if (type == CurrencyType::Gem)
        GemsAdded += quantity;
}

void ArenaTelemetry::LogArenaGearAwards(std::span<const AwardedGear> gear) {
    for (const AwardedGear& piece : gear) {
        const std::string key = GetGearDisplay(piece);
        // The same key goes into both tables, so two equal pieces make a 2 in each.
        ++GearAdded[key];
        ++RewardAdded[key];
    }
}

// The table keeps the first level logged for a second, while the maximum sees every one. Levels 4
// and 5, both logged in second 90, leave 90:4 in the table and 5 as the power reached.
void ArenaTelemetry::LogLevelAtTimeStamp(int second, int level) {
    ArenaPowerBuildup.emplace(second, level);
    ArenaPowerReached = std::max(ArenaPowerReached, level);
}

void ArenaTelemetry::LogObjectiveCompletionTime(std::string_view objectiveName, float seconds) {
    ObjectivesClearTimes.push_back(Format("{0}:{1}", objectiveName, seconds));
}

// Null entries are left out of the list and of the count, so three pointers with one null give 2.
// A later call replaces the earlier result.
void ArenaTelemetry::LogAvailableObjectives(std::span<Mirel::Game::Objectives::ObjectiveData* const> objectives) {
    std::vector<std::string> names;
    for (const auto* objective : objectives)
        if (objective) names.push_back(objective->ObjectiveName);
    ObjectivesList = Join(names, ", ");
    ObjectivesCount = static_cast<int>(names.size());
}

void ArenaTelemetry::AddWaveTelemetry(int waveIndex, float arenaTimer, int currentAliveEnemies, float sequenceTimestamp,
                                      float sequenceDuration) {
    ArenaWaveTelemetry& wave = _waves[WaveName(waveIndex)];
    wave.ArenaTimer = ToInt(arenaTimer);
    wave.CurrentAliveEnemies = currentAliveEnemies;
    wave.SequenceTimestamp = ToInt(sequenceTimestamp);
    wave.SequenceDuration = ToInt(sequenceDuration);
    // Reading the sample also resets the monitor, so it is read once for each closing and the next
    // wave starts from nothing.
    if (_fpsMonitor) wave.FrameRate = _fpsMonitor->GetSampleAndReset();
    // Comes after the last write through `wave`, since opening the next one may insert into the
    // same table.
    OpenWave(waveIndex + 1);
}

void ArenaTelemetry::OpenWave(int index) {
    // An entry that already exists is left as it is, so opening a wave again does not wipe its
    // figures.
    const auto wave = _waves.try_emplace(WaveName(index)).first;
    // Worked out afresh after every insertion, because the constructor and `AddWaveTelemetry` both
    // end by opening a wave. An insertion added elsewhere must do so too, or spawns may go to the
    // wrong entry.
    _activeWave = wave - _waves.begin();
}

void ArenaTelemetry::TrackEnemySpawn(const Mirel::Game::Enemies::EnemyData& data) {
    _waves.begin()[_activeWave].second.AddEnemySpawn(data);
}

void ArenaTelemetry::Count(Mirel::Game::PickupCounter counter) {
    using Mirel::Game::PickupCounter;
    // There is no default case: a new counter needs its own line here, or it is silently not
    // counted.
    switch (counter) {
        case PickupCounter::GoldChestsOpened: ++GoldChestsOpened; break;
        case PickupCounter::HealthPacksUsed: ++HealthPacksUsed; break;
        case PickupCounter::BombsUsed: ++BombsUsed; break;
        case PickupCounter::MagnetsUsed: ++MagnetsUsed; break;
    }
}

void ArenaTelemetry::LogProgress(int seconds, int experience, std::uint32_t level) {
    // Before the first coin no gold is logged, so the gold table starts later than those of
    // experience and level, which get an entry even for zero.
    if (GoldGathered) LogGoldAtTimeStamp(seconds, *GoldGathered);
    LogXPAtTimeStamp(seconds, experience);
    LogLevelAtTimeStamp(seconds, static_cast<int>(level));
}

// Raises the count and records the time together. `LogObjectiveCompletionTime` alone would leave
// the count behind the list.
void ArenaTelemetry::TrackObjectiveCompleted(std::string_view name, float seconds) {
    ++ObjectivesCompleted;
    LogObjectiveCompletionTime(name, seconds);
}

// Names the stored entry by arena alone: index 4 gives "arena_5". The mode is not part of it, so
// runs of one arena in different modes share their counts. Changing the text would cut arenas off
// from the counts already saved.
std::string ArenaTelemetry::EntryName() const {
    return Format("arena_{0}", ArenaId);
}

// These two keys must match those read in `LoadPersistentKeys`, and are also what existing saves
// hold.
PropertyTable ArenaTelemetry::GetPersistentKeys() const {
    return PropertyTable::Object({{"total_attempts", ArenaTotalAttempts}, {"total_wins", ArenaTotalWins}});
}

// Overwrites both counts, so anything added for the present run before this call is lost.
void ArenaTelemetry::LoadPersistentKeys(const PropertyTable& data) {
    ArenaTotalAttempts = StoredInteger(data["total_attempts"]);
    ArenaTotalWins = StoredInteger(data["total_wins"]);
}

// Holds only what the constructor was given, so it doesn't depend on anything logged later. The
// amount spent goes out without its currency type.
PropertyTable ArenaTelemetry::ToStartDictionary() const {
    return PropertyTable::Object({
        {"mode", ArenaMode},
        {"arena_id", ArenaId},
        {"arena_data", ArenaDataFile},
        {"energy_spent", EntryCurrencySpent},
        {"starting_squad_members", StartingSquadMembers},
    });
}

// Reads the members as they stand, so the totals, the times and the skills must be written before
// the event is made. `EndReason` starts out as a win, so the outcome is right only once `EndArena`
// has set it. The figures of the waves are not part of this payload; they are read through
// `WaveTelemetry`.
PropertyTable ArenaTelemetry::ToAccountDictionary() const {
    return PropertyTable::Object({
        {"mode", ArenaMode},
        {"arena_id", ArenaId},
        {"arena_data", ArenaDataFile},
        {"energy_spent", EntryCurrencySpent},
        {"start_time", StartTime.ToString()},
        {"time_taken", TimeTaken},
        {"arena_time", ArenaTime},
        {"outcome", EnumName(EndReason)},
        {"total_wins", ArenaTotalWins},
        {"total_attempts", ArenaTotalAttempts},
        {"primary_weapon", PrimaryWeapon},
        {"player_attack_stat", PlayerAttackStat},
        {"player_health_stat", PlayerHealthStat},
        {"character_level", CurrentCharacterLevel},
        {"revives_used", RevivesUsed},
        {"magnets_used", MagnetsUsed},
        {"bombs_used", BombsUsed},
        {"health_packs_used", HealthPacksUsed},
        {"arena_power_reached", ArenaPowerReached},
        {"arena_power_buildup", ToAmplitudeString(ArenaPowerBuildup)},
        {"active_skills_count", ActiveSkills.size()},
        {"active_skills", GetSkillDataAsString(ActiveSkills)},
        {"passive_skills_count", PassiveSkills.size()},
        {"passive_skills", GetSkillDataAsString(PassiveSkills)},
        {"skill_damage_output", nullptr},
        {"skill_damage_effect", nullptr},
        {"total_arena_xp", TotalArenaXP},
        {"arena_xp_buildup", ToAmplitudeString(ArenaXpBuildup)},
        {"gold_added", GoldAdded},
        {"gold_buildup", ToAmplitudeString(GoldBuildup)},
        {"gems_added", GemsAdded},
        {"blueprints_added", ToJsonValue(BlueprintsAdded)},
        {"reward_added", ToAmplitudeString(RewardAdded)},
        {"gear_added", ToJsonValue(GearAdded)},
        {"gold_chests_opened", GoldChestsOpened},
        {"elite_enemy_count", EliteEnemyCount},
        {"elite_enemies_defeated", EliteEnemiesDefeated},
        {"objectives_count", ObjectivesCount},
        {"objectives_list", ObjectivesList},
        {"objectives_spawned", ObjectivesSpawned},
        {"objectives_attempted", ObjectivesAttempted},
        {"objectives_completed", ObjectivesCompleted},
        {"objectives_clear_times", ToJsonValue(ObjectivesClearTimes)},
        {"squad_members_selected", ToJsonValue(SquadMembersSelected)},
        {"squad_member_active_time", GetSquadMemberActiveTimes(SquadMemberActiveTime)},
        {"squad_member_tokens_added", ToJsonValue(SquadMemberTokensAdded)},
    });
}

}  // namespace Veskar::Game::Services::Analytics
