// Whatever class a data file picks, its owner may come and go: nothing of him hurts once he has left, and every life
// of his begins as the first. The classes are those that are registered, so a new one is tried here by itself.

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/setup/CombatServices.h"
#include "game/combat/setup/PoolPlan.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/combat/weapons/data/ModifierData.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "tests/support/TestWorld.h"
#include "tests/support/game/Dummy.h"
#include "tests/support/game/FixedView.h"

namespace Veskar::Mirel::Game {
namespace {

// Pieces of JSON from which the designs below are put together. Some contain others, and strings
// at namespace scope are initialised from top to bottom, so a piece must stand below those it
// uses.
const std::string k_damage = R"({ "$type": "Stat", "DefaultValue": 1 })";
const std::string k_ball = R"({ "$type": "ColliderInteractionData", "Type": "Sphere", "Size": 4 })";
const std::string k_nearest = R"({ "$type": "NearestTargetData" })";
const std::string k_straightOn = R"({ "$type": "ForwardData", "Target": )" + k_nearest + " }";
// A list of members without braces around it, to be set into an object that has others as well,
// such as the weapon Plain or a sub-projectile.
const std::string k_shot = R"("TargetLayer": "Player", "Speed": 1, "MoveType": { "$type": "TransformData" },
    "Damage": { "$type": "StaticDamageData", "Layer": "Player", "Damage": )" +
                           k_damage + R"(, "Interaction": )" + k_ball + R"( },
    "Durability": { "Durability": [{ "$type": "LifetimeData", "Duration": 0.6 }] }, "Direction": )" +
                           k_straightOn;

/// What a member gets, in whichever class it is, where its default would do nothing.
const std::pair<std::string_view, std::string> k_soundMembers[] = {
    {"Amount", "1"},
    {"Angle", "45"},
    {"BurstFireRate", "10"},
    {"Capacity", "2"},
    {"ColliderType", R"("Sphere")"},
    {"Count", "1"},
    {"Damage", k_damage},
    {"Delay", "0.2"},
    {"DelayStamp", "0.4"},
    {"Distance", "4"},
    {"Duration", "0.6"},
    {"FireRate", "5"},
    {"Force", "1"},
    {"HorizontalForce", "8"},
    {"Interaction", k_ball},
    {"Layer", R"("Player")"},
    {"MagCapacity", "3"},
    {"MovementSpeed", "3"},
    {"PrefabPath", R"("Prefabs/Shots/BurningGround")"},
    {"Priority", "1"},
    {"Radius", "1.5"},
    {"Range", "5"},
    {"ReloadTime", "0.2"},
    {"ShockWaves", R"([{ "PrefabPath": "Prefabs/Shots/ShockWave", "Scale": 2, "Delay": 0.2, "LifeTime": 0.5,
                         "Layer": "Player", "Damage": )" +
                       k_damage + " }]"},
    {"ShotsPerBurst", "3"},
    {"Size", "4"},
    {"Splits", "2"},
    {"StateId", R"("First")"},
    {"Step", "200"},
    {"SubProjectiles", R"([{ "Behaviour": { "$type": "SubProjectileHitBehaviourData", "Count": 1 },
                             "Projectile": { "PrefabPath": "Shot", )" +
                           k_shot + " } }]"},
    {"Target", k_nearest},
    {"TargetLayer", R"("Player")"},
    {"Tolerance", "-1"},
    {"Transition", R"({ "$type": "DurationTransitionData", "StateDuration": 0.5, "NextStateId": "Second" })"},
    {"VerticalForce", "20"},
    {"Weapons", R"([{ "WeaponData": "@Plain", "IsPrimary": true }])"},
};

/// Members of a weapon or an enemy that try out one class.
struct Design {
    // Names the class in a failure's trace and plays no part in the fight.
    std::string Class;
    // JSON members without outer braces, such as "Limiters": [{ ... }]. Set beside "Template",
    // they take the place of that part of the plain weapon or enemy.
    std::string Members;
};

// Gathers designs through chained calls of Try. It is an aggregate, so a list can begin with
// designs written by hand, as EveryWeapon does for HierarchyData.
class Designs {
public:
    /// One for each class that can be picked for a `Base`, authored between `before` and `after`.
    template <class Base>
    Designs& Try(std::string_view before, std::string_view after = "") {
        for (const RegisteredType* type : Global<TypeRegistry>().AllDerivedFrom(typeid(Base))) {
            // What cannot be created cannot be picked, and a class that does nothing could fail
            // the demand for harm in each life.
            if (!type->Info->Create || type->DoesNothing) continue;
            // The object stays open here, since members are still to be added. Its closing brace
            // comes from the }} in the format below, which stands for a single one.
            std::string choice = R"({ "$type": ")" + type->Info->FullName + '"';
            // Members are matched by name alone, whatever class declares them. A class with Count
            // and Delay becomes { "$type": "...", "Count": 1, "Delay": 0.2 }, and a member that is
            // not in the table keeps its default.
            for (const auto& [member, value] : k_soundMembers)
                if (type->Info->FindMember(member)) choice += Format(R"(, "{0}": {1})", member, value);
            All.push_back({type->Info->Name, Format("{0}{1} }}{2}", before, choice, after)});
        }
        return *this;
    }

    std::vector<Design> All;
};

std::vector<Design> EveryWeapon() {
    // Needed for the registry while the list is made. The designs own their strings, so this world
    // can end with the function, before the first Fight builds its own.
    const TestWorld world({.Registrations = {RegisterAllTypes}});
    // Goes in front of the durability, so those designs replace two parts of the plain weapon and
    // their shots circle instead of flying straight on.
    const std::string orbiting = R"("Direction": { "$type": "OrbitData", "Step": 200, "Radius": 1.5 }, )";
    return Designs{{{"HierarchyData", R"("Hierarchy": { "IsChild": true })"}}}
        .Try<Weapon::IBehaviourData>(R"("Behaviour": )")
        .Try<Weapon::ILimiterData>(R"("Limiters": [)", "]")
        .Try<Weapons::Data::Spawn::ISpawnData>(R"("Spawn": )")
        .Try<Weapon::IDirectionData>(R"("Direction": )")
        .Try<Weapon::ITargetData>(R"("Direction": { "$type": "ForwardData", "Target": )", "}")
        .Try<Weapons::Data::IMoveData>(R"("MoveType": )")
        .Try<Weapon::IDurabilityData>(orbiting + R"("Durability": { "Durability": [)", "] }")
        .Try<Weapons::Data::Damage::DamageData>(R"("Damage": )")
        .Try<Weapon::IInteractionData>(R"("Damage": { "$type": "StaticDamageData", "Layer": "Player", "Damage": )" +
                                           k_damage + R"(, "Interaction": )",
                                       "}")
        .Try<Weapons::Data::IModifierData>(R"("Modifiers": [)", "]")
        .Try<Weapons::Data::ISubProjectileBehaviourData>(
            R"("Modifiers": [{ "$type": "SubProjectileModifierData", "SubProjectiles": [{ "Behaviour": )",
            R"(, "Projectile": { "PrefabPath": "Shot", )" + k_shot + " } }] }]")
        .All;
}

std::vector<Design> EveryEnemy() {
    const TestWorld world({.Registrations = {RegisterAllTypes}});
    // A state that is tried gets the id First and a transition to Second from the table, if it has
    // those members. Second is a plain ranged attack that leads back to First, so the tried state
    // is entered again and harm comes even if it does none itself.
    return Designs()
        .Try<Enemies::IMoverData>(R"("MoverData": )")
        .Try<Enemies::Data::Damage::IDamageData>(R"("DamageData": )")
        .Try<Enemies::IModifierData>(R"("Modifiers": [)", "]")
        .Try<Enemies::FSM::Data::IEnemyStateData>(R"("HasStateSequence": true, "States": [)", R"(,
            { "$type": "EnemyRangeAttackStateData", "StateId": "Second", "Weapons": [{ "WeaponData": "@Plain" }],
              "Transition": { "$type": "DurationTransitionData", "StateDuration": 1, "NextStateId": "First" } }])")
        .All;
}

/// A fight as the game puts it together, and somebody to hurt who stands still at the origin.
class Fight : public TestWorld, public FixedView {
public:
    // The world is the first base, so the types are registered before the members need them. The
    // victim is built last, as he joins the targets of the finished services.
    Fight()
        : TestWorld({.Registrations = {RegisterAllTypes}}),
          FixedView({24, 10, 24}),
          _pools(std::make_shared<Mirel::Services::PoolingService>()),
          _combat({.Pooling = _pools, .ViewBounds = *this, .TimeScale = &_timeScale, .ShowsNumbers = false}),
          _victim(_combat.Targets(), {}, "Player") {
        // 10'000 health against blows of 1, so that he outlasts the fight and his loss can be
        // compared between lives.
        _victim.Receiver.SetMaxHealth(_health);
        Assets::AddFile("Shot.json", R"({ "Name": "Shot", "Layer": "EnemyShot", "Components": [
            { "$type": "Body", "IsKinematic": true }, { "$type": "TransformProjectileSizeScaler" },
            { "$type": "ParticleSystem", "Loop": true, "Rate": 400, "MaxParticles": 400, "Shape": "Circle",
              "StartSpeed": 3 },
            { "$type": "ParticleInteractionTrigger" }] })");
        // The template under the tried weapons. It works by itself, so a design has to name just
        // the part it tries.
        Assets::AddFile("Plain.json", R"({ "$type": "WeaponData", "Resources": { "ProjectileModelPath": "Shot" },
            "Behaviour": { "$type": "InstantData", "Capacity": 2 },
            "Spawn": { "$type": "DefaultSpawnData" }, )" +
                                          k_shot + " }");
        Assets::AddFile("Ball.json", R"({ "Name": "Ball", "Components": [{ "$type": "EnemyView" }] })");
        Assets::AddFile("PlainEnemy.json", R"({ "$type": "EnemyData", "ArtPath": "Ball", "Layer": "Enemy",
            "Health": 10, "Rigidbody": { "Mass": 1 }, "MoverData": { "$type": "StaticMoverData" },
            "DamageData": { "$type": "StaticDamageData", "ColliderType": "Sphere", "Radius": 1.5, "Layer": "Player",
                            "Damage": )" + k_damage +
                                               " } }");
    }

    // Lays the members over Plain. Call it while a Fight exists, since the constructor adds Plain,
    // and before something loads @Tried.
    static WeaponData& DesignWeapon(const std::string& members) {
        Assets::AddFile("Tried.json", R"({ "$type": "WeaponData", "Template": "Plain", )" + members + "}");
        return *Assets::Load<WeaponData>("Tried");
    }

    /// Whoever is armed, and comes and goes: the hero's crew, a turret.
    void LetAnActorLive(WeaponData& weapon) {
        // The plan tells the pools which shots to make, so it has to be complete and started
        // before the actor is armed.
        const auto plan = std::make_shared<PoolPlan>();
        plan->AddShot(weapon);
        Start(plan);

        SceneObject& actor = SceneObject::Create("Actor");
        actor.GetTransform().SetPosition(k_place);
        auto& arms = actor.AddComponent<ActorWeaponsController>();
        arms.Initialise(nullptr, {*_pools, *this});
        arms.SetPrimaryWeapon(weapon);
        // Armed first and then switched off, so that the first life begins by the same step as the
        // later ones.
        actor.SetActive(false);
        // The actor leaves the same way each time, so the flag is ignored.
        LiveThrice([&] { actor.SetActive(true); }, [&](bool) { actor.SetActive(false); });
    }

    /// Beside the victim, and close enough for all that is authored here to reach him.
    void LetAnEnemyLive(const std::string& members) {
        Assets::AddFile("TriedEnemy.json", R"({ "$type": "EnemyData", "Template": "PlainEnemy", )" + members + "}");
        auto& data = *Assets::Load<EnemyData>("TriedEnemy");
        const auto plan = std::make_shared<PoolPlan>();
        plan->AddEnemy(data);
        Start(plan);

        // Shared by both callbacks: each spawn sets it anew, so leaving acts on the enemy of that
        // life. He is either killed through his damage receiver or culled.
        Ref<Enemy> enemy;
        LiveThrice([&] { enemy = _combat.GetEnemySpawner().Spawn(data, nullptr, nullptr, k_place, data.Layer); },
                   [&](bool isKilled) { isKilled ? enemy->GetDamageReceiver().Destroy() : enemy->Cull(); });
    }

private:
    static constexpr Vector3 k_place{1.6f, 0, 0};

    // The plan must be set before the pools are created from it.
    void Start(std::shared_ptr<PoolPlan> plan) {
        _pools->Set(std::move(plan), _combat.Items(), _timeScale);
        _pools->CreateAllPools();
    }

    // Lets the owner come and go three times. Each life has to harm the victim, and by exactly as
    // much as the first, which would fail if a counter or a cooldown were carried over. After each
    // life the shots have to be free again and the harm has to stop.
    template <class Appear, class Leave>
    void LiveThrice(Appear appear, Leave leave) {
        float firstHarm = 0;
        for (int life = 1; life <= 3; ++life) {
            const std::string where = Format(" in life {0}", life);
            appear();
            const float harm = HarmWithin(2.5);
            if (life == 1) firstHarm = harm;
            EXPECT_GT(harm, 0) << "no volley came" << where;
            EXPECT_EQ(harm, firstHarm) << where;

            // Lives 1 and 3 end in a kill and life 2 does not, so life 2 follows a kill and life 3
            // the other way of leaving.
            leave(life != 2);
            Run(2);  // what was in the air may still hit, and burning ground burns out
            EXPECT_EQ(CountShotsInUse(), 0) << where;
            // Watches for a further second, since a timer left behind may fire after the count,
            // when no shot was in the air.
            EXPECT_EQ(HarmWithin(1), 0) << "by somebody who had left" << where;
        }
    }

    float HarmWithin(double seconds) {
        const float before = _victim.Receiver.Health();
        Run(seconds);
        return before - _victim.Receiver.Health();
    }

    static int CountShotsInUse() {
        int count = 0;
        // Inactive objects are searched too, so a shot that was switched off without being freed
        // is still found. Each bool adds 0 or 1.
        for (SceneObject* root : Scenes::Roots())
            root->ForEachComponentInChildren<Projectile>(Include::Inactive,
                                                         [&](const Projectile& shot) { count += !shot.IsFree(); });
        return count;
    }

    Stat _health = 10'000;
    // The services take the address of the time scale and share the pools, so both are declared
    // above them and are destroyed after them.
    Services::TimeScaleService _timeScale;
    std::shared_ptr<Mirel::Services::PoolingService> _pools;
    CombatServices _combat;
    Dummy _victim;
};

TEST(EveryChoice, OfAWeaponServesAllLivesOfItsOwner) {
    // The same weapon is tried in three hands: an actor's, an enemy's through his damage data, and
    // an enemy's through an attack state.
    const std::string slots = R"("Weapons": [{ "WeaponData": "@Tried", "IsPrimary": true }])";
    const std::string ranged = R"("DamageData": { "$type": "RangeDamageData", )" + slots + "}";
    // The one state leads back to itself, so the attack starts over after each second.
    const std::string scripted = R"("HasStateSequence": true, "States": [{ "$type": "EnemyRangeAttackStateData",
        "StateId": "Only", "Transition": { "$type": "DurationTransitionData", "StateDuration": 1,
                                           "NextStateId": "Only" }, )" +
                                 slots + "}]";
    // Each try gets a Fight of its own, so the pools, the victim's health and the asset named
    // Tried start afresh.
    for (const Design& design : EveryWeapon()) {
        SCOPED_TRACE(design.Class + ": " + design.Members);
        {
            SCOPED_TRACE("carried by an actor");
            Fight fight;
            fight.LetAnActorLive(Fight::DesignWeapon(design.Members));
        }
        for (const std::string& enemy : {ranged, scripted}) {
            SCOPED_TRACE(enemy);
            Fight fight;
            // The result is not needed, since the enemy finds the weapon by the name @Tried. The
            // file has to be there before he is loaded.
            Fight::DesignWeapon(design.Members);
            fight.LetAnEnemyLive(enemy);
        }
    }
}

TEST(EveryChoice, OfAnEnemyServesAllItsLives) {
    // Here the weapon stays plain and the enemy's own parts vary.
    for (const Design& design : EveryEnemy()) {
        SCOPED_TRACE(design.Class + ": " + design.Members);
        Fight fight;
        fight.LetAnEnemyLive(design.Members);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
