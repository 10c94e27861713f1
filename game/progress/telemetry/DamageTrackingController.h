#pragma once

// Sits on the hero of "Scenes/GameScene" and keeps the books that designers balance weapons by: each weapon's damage
// at regular times, and the sum of all at every level. At the end of a run they go to the log as comma-separated
// tables, and nowhere else.

#include <deque>
#include <memory>

#include "game/arena/skills/SkillEntry.h"
#include "game/combat/hero/Player.h"
#include "game/common/variables/Variables.h"
#include "game/economy/events/IArenaTelemetry.h"
#include "game/progress/telemetry/TrackedWeapon.h"

namespace Veskar::Mirel::Game {
class SkillSystem;
}

namespace Veskar::Game::Services::Analytics {

struct CharacterLevelTelemetry {
    Core::Analytics::PropertyTable ToDictionary() const;

    float TimeStamp = 0;  // of the arena's clock
    float Damage = 0;
    float EffectiveDamage = 0;
    std::string SkillSelected = "N/A";
    int SkillStarLevel = 0;
};

class DamageTrackingController final : public Component, public Mirel::Game::IDamageTracker {
public:
    /// Tracks the primary weapon, and every weapon that is added until this is disabled.
    void Initialise(Mirel::Game::ActorWeaponsController& weapons,
                    const std::shared_ptr<Mirel::Game::ISkillSystem>& skillSystem) override;
    void OnDisabled() override;

    /// Notes the skill that was chosen on reaching `playerLevel`.
    void UpdateSkillUpgradeForEntry(const Mirel::Game::SkillEntry& skill, std::uint32_t playerLevel);
    /// Takes a last snapshot, and logs all tables.
    void LogRunData(EndReason reason);

    float TotalDamage() const;
    float EffectiveDamage() const;
    const std::deque<TrackedWeapon>& TrackedWeapons() const { return _trackedWeapons; }

    std::string GetWeaponsDamageTelemetryAsText() const;
    std::string GetWeaponsDamageTelemetryAsCsv() const;
    std::string GetLevelTelemetryAsCsv() const;
    /// The latest star level of each skill.
    Core::Analytics::CountTable GetSkillTelemetryAsDictionary() const;

    static void Describe(RulesOf<DamageTrackingController>& rules);

private:
    void OnWeaponAdded(Mirel::Game::WeaponController& weapon);
    void OnTimeUpdate();
    void AddEntryForLevel();

    // All null before `Initialise`.
    Ref<Mirel::Game::Variables::FloatVariable> _arenaTimer;
    Ref<Mirel::Game::Variables::UIntVariable> _playerLevel;
    Ref<Mirel::Game::ActorWeaponsController> _weaponsController;
    std::shared_ptr<Mirel::Game::SkillSystem> _skillSystem;  // stays null in a fight without skills

    float _timeBetweenLogsInSeconds = 30;
    float _nextLogTime = 0;
    std::deque<TrackedWeapon> _trackedWeapons;
    OrderedMap<std::uint32_t, CharacterLevelTelemetry> _damageAtLevel;  // by the level as it is shown, from 1

    ORVANE_MEMBERS(DamageTrackingController, (), _timeBetweenLogsInSeconds)
};

}  // namespace Veskar::Game::Services::Analytics
