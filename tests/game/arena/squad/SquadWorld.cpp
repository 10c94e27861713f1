/*
 * Sets up a squad and a fight around the hero, and offers the moves that tests repeat. The
 * constructor prepares the kinds and their upgrade states, and Begin builds the service from them,
 * then the combat, then plays an arena. Call begins the run when there is none yet, and Land
 * builds on Call, whereas AddEnemy and IsTarget use the combat directly and need a run that has
 * begun. The world hands itself and its audio to the service, which is how telemetry and sounds
 * reach the tests.
 */
#include "tests/game/arena/squad/SquadWorld.h"

#include "engine/base/Text.h"
#include "engine/physics/Collider.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/HealthBars.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"

namespace Veskar::Mirel::Game::Squads {

SquadWorld::SquadWorld() {
    Hero->GetCollider().SetEnabled(true);
    for (TrooperData* kind : Assets::LoadAll<TrooperData>("Data/Squads")) {
        // Without weapons a trooper takes nothing from an enemy by shooting, so the damage of a
        // landing can be counted exactly.
        kind->Weapons.clear();
        kind->HasAbilities = false;
        Squad.push_back({kind, std::make_shared<SquadMemberUpgradeState>(SquadMemberUpgradeState{.IsUnlocked = true})});
    }
}

void SquadWorld::Begin(const std::vector<std::pair<std::string, int>>& beacons) {
    // The combat and the arena's setting both take the address of the service inside the optional,
    // so it has to be there before them.
    Crew.emplace(SquadSetting{Hero->GetTransform(), *Pools, *View, Squad, Indicators, &Audio, Toasts, this});
    Combat.emplace(CombatSetting{.Pooling = Pools, .ViewBounds = *View, .Player = Hero, .Squad = &*Crew});
    Setting.Squad = &*Crew;

    std::vector<std::string> drops, phases;
    for (const auto& [beacon, x] : beacons) {
        // The index is the number of drops so far, so the phase has to be written before its drop
        // is added. Two beacons at 4 and -2 give index 0 at x 4 and index 1 at x -2.
        phases.push_back(Format(R"({{ "$type": "DefaultDropPhaseData", "PositionSourceType": "World",
            "Position": [{0}, 0, 0], "DropsWithChance": [{{ "Index": {1}, "Chance": 1, "Count": 1 }}] }})",
                                x, drops.size()));
        drops.push_back(Format(R"("@Data/Drops/{0}")", beacon));
    }
    Play(R"("DropSequence": { "$type": "DropSequenceData", "Drops": [)" + Join(drops, ",") +
         R"(], "Sequence": [{ "Spawns": [)" + Join(phases, ",") + "] }] }");
    RunSteps(3);
}

TrooperController& SquadWorld::Call(const std::string& kind) {
    if (!Crew) Begin();
    Crew->SpawnTrooper(Kind(kind));
    // This relies on the newest being last. When the squad takes nobody, it is whoever came
    // before, so a test that counts on a new trooper needs a free place.
    return *Crew->Troopers().back();
}

TrooperController& SquadWorld::Land(const std::string& kind) {
    TrooperController& trooper = Call(kind);
    // Long enough to be past the landing, which comes before 1.4 seconds.
    RunSeconds(1.5f);
    return trooper;
}

DamageReceiver& SquadWorld::AddEnemy(Vector3 position) {
    EnemyData& thorn = *Assets::Load<EnemyData>("Data/Enemy/Thorn");
    Enemy* enemy = Combat->GetEnemySpawner().Spawn(thorn, nullptr, nullptr, position, Layers::Find("Enemy"));
    enemy->GetDamageReceiver().SetMaxHealth(_enemyHealth);
    return enemy->GetDamageReceiver();
}

void SquadWorld::Hurt(TrooperController& trooper, float damage) {
    trooper.GetDamageReceiver().Receive(damage, nullptr, {});
}

bool SquadWorld::IsTarget(const TrooperController& trooper) const {
    return Combat->Targets().Contains(trooper.Parts().Target);
}

bool SquadWorld::Fights(const TrooperController& trooper) const {
    // The weapons set the standard, and the other three are compared with them. A mismatch fails
    // the test but does not stop it, and the answer is still that of the weapons.
    const bool isArmed = trooper.Parts().Weapons->IsEnabled();
    EXPECT_EQ(trooper.GetDamageReceiver().IsEnabled(), isArmed);
    EXPECT_EQ(trooper.GetObject().GetComponentInChildren<HpView>() != nullptr, isArmed);
    EXPECT_EQ(IsTarget(trooper), isArmed);
    return isArmed;
}

}  // namespace Veskar::Mirel::Game::Squads
