/*
 * Adds up what the weapons do in a run and renders it as text and comma-separated tables. Events
 * drive it: an added weapon gets its own TrackedWeapon, the arena's timer triggers snapshots of
 * all weapons, a new player level opens a row of totals, and a skill upgrade completes that row.
 * Initialise has to come first, since the handlers read the variables that it loads. LogRunData
 * takes the closing snapshot before it renders, so the tables end with the final figures.
 */
#include "game/progress/telemetry/DamageTrackingController.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/reflect/Enums.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Veskar::Game::Services::Analytics {
namespace {

template <class Table>
std::string RowOfKeys(std::string row, const Table& table) {
    for (const auto& entry : table) row += Format(",{0}", entry.first);
    return row + "\n";
}

// Walks the table in the same order as RowOfKeys, so each value stands under its key; the member
// pointer picks the row.
template <class Table, class Member>
std::string RowOfValues(std::string row, const Table& table, Member member) {
    for (const auto& entry : table) row += Format(",{0}", entry.second.*member);
    return row + "\n";
}

// Adds up in double and narrows once at the end, so that small amounts are not lost on the way.
float SumOver(const std::deque<TrackedWeapon>& weapons, double TrackedWeapon::*member) {
    double sum = 0;
    for (const TrackedWeapon& weapon : weapons) sum += weapon.*member;
    return static_cast<float>(sum);
}

}  // namespace

Core::Analytics::PropertyTable CharacterLevelTelemetry::ToDictionary() const {
    // The star level is not among these; GetSkillTelemetryAsDictionary tells it.
    return Core::Analytics::PropertyTable::Object({{"timestamp", TimeStamp},
                                                   {"damage", Damage},
                                                   {"effective_damage", EffectiveDamage},
                                                   {"skill", SkillSelected}});
}

void DamageTrackingController::Initialise(Mirel::Game::ActorWeaponsController& weapons,
                                          const std::shared_ptr<Mirel::Game::ISkillSystem>& skillSystem) {
    namespace Variables = Mirel::Game::Variables;
    _arenaTimer = Assets::Require<Variables::FloatVariable>(Variables::ArenaTimerPath);
    _playerLevel = Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath);
    _weaponsController = weapons;
    // Null for another kind of skill system too; the levels are then still logged, but no skill is
    // noted.
    _skillSystem = std::dynamic_pointer_cast<Mirel::Game::SkillSystem>(skillSystem);
    // Taken directly, as only weapons added after the subscription below come through
    // OnWeaponAdded.
    if (auto* primary = weapons.GetPrimary()) _trackedWeapons.emplace_back(*primary);

    weapons.OnWeaponAdded.Subscribe(this, &DamageTrackingController::OnWeaponAdded);
    _arenaTimer->OnChanged.Subscribe(this, &DamageTrackingController::OnTimeUpdate);
    _playerLevel->OnChanged.Subscribe(this, &DamageTrackingController::AddEntryForLevel);
    if (_skillSystem)
        _skillSystem->OnSkillUpgraded.Subscribe(this, &DamageTrackingController::UpdateSkillUpgradeForEntry);
}

void DamageTrackingController::OnDisabled() {
    // Each source is checked, since this can run without Initialise having filled them.
    if (_weaponsController) _weaponsController->OnWeaponAdded.UnsubscribeAll(this);
    if (_arenaTimer) _arenaTimer->OnChanged.UnsubscribeAll(this);
    if (_playerLevel) _playerLevel->OnChanged.UnsubscribeAll(this);
    if (_skillSystem) _skillSystem->OnSkillUpgraded.UnsubscribeAll(this);
}

/// Filled back to the start, so that the columns of all weapons are the same.
void DamageTrackingController::OnWeaponAdded(Mirel::Game::WeaponController& weapon) {
    // With an interval of 30 and the clock at 65, the newcomer gets empty entries at 0, 30 and 60,
    // where the others have theirs. A deque does not move its elements when it grows at the end,
    // which matters because each TrackedWeapon subscribes by its own address.
    _trackedWeapons.emplace_back(weapon).BackfillLogs(0, _arenaTimer->Value, _timeBetweenLogsInSeconds);
}

void DamageTrackingController::OnTimeUpdate() {
    if (_arenaTimer->Value < _nextLogTime) return;
    // Stamped with the time that was due and not with the clock: at 30.4 the entry goes under 30,
    // so all weapons share their keys. A jump over several intervals is caught up by one entry per
    // change of the timer.
    for (TrackedWeapon& weapon : _trackedWeapons) weapon.NewLogAtTime(_nextLogTime);
    _nextLogTime += _timeBetweenLogsInSeconds;
}

void DamageTrackingController::AddEntryForLevel() {
    // The variable is one below the level as shown, so a value of 4 opens row 5. The totals are
    // those at the moment of the change.
    _damageAtLevel.emplace(_playerLevel->Value + 1, {_arenaTimer->Value, TotalDamage(), EffectiveDamage()});
}

void DamageTrackingController::UpdateSkillUpgradeForEntry(const Mirel::Game::SkillEntry& skill,
                                                          std::uint32_t playerLevel) {
    // The same shift by one as in AddEntryForLevel. A choice for a level without a row is dropped,
    // and a second choice for the same level replaces the first.
    CharacterLevelTelemetry* entry = _damageAtLevel.Find(playerLevel + 1);
    if (!entry) return;
    entry->SkillSelected = skill.State->Id;
    entry->SkillStarLevel = skill.State->StarLevel;
}

void DamageTrackingController::LogRunData(EndReason reason) {
    // Uses the clock itself, so the last column may fall between two intervals, as in 0, 30, 60,
    // 74. If that time has an entry already, the earlier one stays.
    for (TrackedWeapon& weapon : _trackedWeapons) weapon.NewLogAtTime(_arenaTimer->Value);
    Log::Info("DamageTrackingController at End- RESULT " + EnumName(reason) + ":\n" + GetWeaponsDamageTelemetryAsCsv() +
              GetLevelTelemetryAsCsv());
}

float DamageTrackingController::TotalDamage() const {
    return SumOver(_trackedWeapons, &TrackedWeapon::Damage);
}

float DamageTrackingController::EffectiveDamage() const {
    return SumOver(_trackedWeapons, &TrackedWeapon::EffectiveDamage);
}

std::string DamageTrackingController::GetWeaponsDamageTelemetryAsText() const {
    std::string text;
    for (const TrackedWeapon& weapon : _trackedWeapons) text += weapon.ToString() + "\n";
    return text;
}

std::string DamageTrackingController::GetWeaponsDamageTelemetryAsCsv() const {
    using Entry = TrackedWeapon::TimeStampEntry;
    std::string text;
    for (const TrackedWeapon& weapon : _trackedWeapons) {
        const auto& snapshots = weapon.TimeStamps();
        // Each weapon is a block with its own row of times, closed by an empty line.
        text += weapon.Data().Name + "\n" + RowOfKeys("Time (in seconds)", snapshots) +
                RowOfValues("Damage at Time", snapshots, &Entry::Damage) +
                RowOfValues("Effective Damage at Time", snapshots, &Entry::EffectiveDamage) +
                RowOfValues("Level at Time", snapshots, &Entry::Level) + "\n";
    }
    return text;
}

std::string DamageTrackingController::GetLevelTelemetryAsCsv() const {
    using Entry = CharacterLevelTelemetry;
    return RowOfKeys("Level", _damageAtLevel) + RowOfValues("Time (seconds)", _damageAtLevel, &Entry::TimeStamp) +
           RowOfValues("Damage", _damageAtLevel, &Entry::Damage) +
           RowOfValues("Effective Damage", _damageAtLevel, &Entry::EffectiveDamage) +
           RowOfValues("Skill Selected", _damageAtLevel, &Entry::SkillSelected);
}

Core::Analytics::CountTable DamageTrackingController::GetSkillTelemetryAsDictionary() const {
    Core::Analytics::CountTable stars;
    // Higher levels come later and overwrite, so a skill taken with 1 star and then with 2 ends at
    // 2. Levels without a choice share the key "N/A" with 0.
    for (const auto& [level, entry] : _damageAtLevel) stars[entry.SkillSelected] = entry.SkillStarLevel;
    return stars;
}

}  // namespace Veskar::Game::Services::Analytics
