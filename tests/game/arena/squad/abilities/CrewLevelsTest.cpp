/*
 * Measures troopers in simulated fights and compares the numbers with what their levels promise. A
 * Measure gets a fight and a trooper who has landed, lets time pass and returns one number.
 * Measured makes a new fight for each number, so that neither levels nor damage carry over from
 * one measurement to the next. Two tests run through tables of kinds and levels, and the last one
 * adds a piece of gear before the trooper is called.
 */
#include "game/combat/hero/PlayerData.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/economy/gear/GearService.h"
#include "tests/game/arena/squad/abilities/CrewFight.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

/// Something that a trooper does in a fight, as a number.
using Measure = std::function<float(CrewFight&, TrooperController&)>;

// Ahead means along the world's z axis and aside along x, whichever way the trooper is facing.
Vector3 Ahead(const TrooperController& trooper, float metres, float aside = 0) {
    return CrewFight::PlaceOf(trooper) + Vector3{aside, 0, metres};
}

WeaponController& WeaponOf(const TrooperController& trooper) {
    return *trooper.GetObject().GetComponentInChildren<WeaponController>();
}

float Health(CrewFight&, TrooperController& trooper) {
    return trooper.GetDamageReceiver().Health();
}

// Takes the maximum, so the result does not depend on how many hits land. Five seconds suffice for
// the slowest job too: at 0.4 volleys a second, one comes every 2.5 s. Without a hit the result is
// 0, as an empty list has no maximum.
float HardestHit(CrewFight& fight, TrooperController& trooper) {
    const CrewFight::Post& post = fight.AddPost(Ahead(trooper, 3.6f));
    fight.RunSeconds(5);
    return post.Hits.empty() ? 0 : std::ranges::max(post.Hits);
}

float VolleysASecond(CrewFight& fight, TrooperController& trooper) {
    fight.AddPost(Ahead(trooper, 3.6f));
    // The first two seconds are not counted, so that the time he needs to start firing does not
    // lower the rate.
    fight.RunSeconds(2);
    // The counter is shared with the subscription, which outlives this function.
    const auto volleys = std::make_shared<float>();
    WeaponOf(trooper).OnFired.Subscribe([volleys] { ++*volleys; });
    // A long run keeps the rounding small: 0.4 a second gives 40 volleys, and one more or less
    // shifts the result by 2.5%, within the 8% that the test allows.
    fight.RunSeconds(100);
    return *volleys / 100;
}

/// Of the next volley: the hits on posts at these places, which are given as metres aside and ahead.
Measure HitsOfAVolley(std::vector<Vector2> places, float seconds) {
    // Everything is captured by copy, because the Measure runs after the arguments are gone.
    return [=](CrewFight& fight, TrooperController& trooper) {
        std::vector<const CrewFight::Post*> posts;
        for (const Vector2 place : places) posts.push_back(&fight.AddPost(Ahead(trooper, place.y, place.x)));
        const auto hasFired = std::make_shared<bool>();
        WeaponOf(trooper).OnFired.Subscribe([hasFired] { *hasFired = true; });
        EXPECT_TRUE(fight.RunUntil([&] { return *hasFired; }));
        // Stops a second volley from adding to the count, while what is already in flight or
        // burning gets the given seconds to hit.
        trooper.Parts().Weapons->SetEnabled(false);
        fight.RunSeconds(seconds);

        float hits = 0;
        // Counts hits and not posts, so one post struck three times adds 3.
        for (const CrewFight::Post* post : posts) hits += static_cast<float>(post->Hits.size());
        return hits;
    };
}

/// Posts one behind the other, as near as an evading trooper bears them.
Measure Pierced(int posts) {
    // The farthest post comes first: ten posts stand from 4.0 m down to 2.2 m, 0.2 m apart.
    std::vector<Vector2> places;
    while (posts-- > 0) places.emplace_back(0, 2.2f + 0.2f * static_cast<float>(posts));
    return HitsOfAVolley(places, 1);
}

/// Hits on a post that stands beside a crab, after the crab is shot.
float Splinters(CrewFight& fight, TrooperController& trooper) {
    const Ref<Enemy> crab = fight.AddCrab(Ahead(trooper, 5));
    EXPECT_TRUE(fight.RunUntil([&] { return !crab->GetDamageReceiver().IsAlive(); }));
    // From here on he cannot shoot the posts himself, so a hit on the ring comes from the shot
    // that killed the crab.
    trooper.Parts().Weapons->SetEnabled(false);
    std::vector<const CrewFight::Post*> ring;
    // Twelve posts, 30 degrees apart, stand 2.5 m around the place where the crab died. They are
    // added after its death, so earlier shots cannot have touched them.
    for (int degrees = 0; degrees < 360; degrees += 30)
        ring.push_back(
            &fight.AddPost(CrewFight::PlaceOf(*crab).Flat() + Quaternion::Euler(0, degrees, 0) * Vector3{0, 0, 2.5f}));
    fight.RunSeconds(1);
    // A post counts once however often it is hit.
    return static_cast<float>(std::ranges::count_if(ring, [](auto* post) { return !post->Hits.empty(); }));
}

/// For each of 300 crabs that he kills.
Measure DropsOf(std::string drop) {
    return [=](CrewFight& fight, TrooperController& trooper) {
        // At a chance of 0.15, 300 crabs give about 45 drops with a standard deviation of about 6,
        // or 0.02 of the crabs. The tolerance of 0.06 is thus about three deviations.
        constexpr int k_crabs = 300;
        const Vector3 place = Ahead(trooper, 3.9f);
        int drops = 0;
        Assets::Load<CollectablesContainerData>(CollectablesContainerData::ResourcePath)
            ->OnAdded.Subscribe(&trooper, [&](ICollectable* it) { drops += it->GetCollectData()->Name() == drop; });
        for (int crabs = 0; crabs < k_crabs; ++crabs) {
            const Ref<Enemy> crab = fight.AddCrab(place);
            EXPECT_TRUE(fight.RunUntil([&] { return !crab->GetDamageReceiver().IsAlive(); }));
            // Heals him after each crab, so that he lasts through all of them.
            trooper.GetDamageReceiver().Increment(100, nullptr);
        }
        return static_cast<float>(drops) / k_crabs;
    };
}

// Levels are bought before Call, because Call begins the run.
float Measured(const char* kind, int levels, const Measure& measure) {
    CrewFight fight;
    fight.BuyLevels(kind, levels);
    return measure(fight, fight.Call(kind));
}

// The values of a trooper without levels of his own. Health leaves out the leader's tenth, which
// the test adds.
struct Job {
    const char* Kind;
    float Damage, Health, VolleysASecond;
};

constexpr Job k_jobs[] = {{"Sharpshooter", 30, 120, 1}, {"Burner", 4, 200, 6},         {"Scavenger", 20, 140, 0.8f},
                          {"Medic", 20, 140, 1},        {"Shotgunner", 5, 260, 0.83f}, {"Fragger", 25, 140, 0.4f}};

// The leader's first level has added a tenth to everybody's health.
TEST(CrewLevels, RaiseDamageHealthAndRateOfEveryJob) {
    for (const auto& [kind, damage, health, rate] : k_jobs) {
        SCOPED_TRACE(kind);
        EXPECT_FLOAT_EQ(Measured(kind, 0, HardestHit), damage);
        EXPECT_FLOAT_EQ(Measured(kind, 1, HardestHit), damage * 1.2f);
        EXPECT_FLOAT_EQ(Measured(kind, 2, Health), health * 1.1f);
        // Bonuses add up and do not multiply: a Sharpshooter goes from 120 * 1.1 = 132 to 120 *
        // 1.4 = 168, where 1.1 * 1.3 would give 171.6.
        EXPECT_FLOAT_EQ(Measured(kind, 3, Health), health * 1.4f);
        EXPECT_FLOAT_EQ(Measured(kind, 5, HardestHit), damage * 1.5f);
        // Compared as a ratio, so that the same tolerance suits slow and fast weapons. Level 5
        // must leave the rate alone, and level 6 raises it by a quarter.
        EXPECT_NEAR(Measured(kind, 5, VolleysASecond) / rate, 1, 0.08f);
        EXPECT_NEAR(Measured(kind, 6, VolleysASecond) / rate, 1.25f, 0.08f);
    }
}

// The knacks that are abilities have their own test.
TEST(CrewLevels, KnacksAndBetterWeaponsDoWhatTheySay) {
    // Before is measured one level below Level and After at it, so a knack that came too early or
    // too late would fail. A tolerance of 0 asks for the exact count.
    struct Case {
        const char* Kind;
        int Level;
        Measure What;
        float Before, After, Tolerance = 0;
    };
    const Case cases[] = {
        {"Sharpshooter", 2, Pierced(10), 1, 3},
        {"Sharpshooter", 4, Splinters, 0, 6, 2},
        {"Burner", 2, Pierced(10), 4, 7},
        {"Burner", 4, HitsOfAVolley({{0, 3}}, 3), 1, 5, 1},
        {"Scavenger", 4, HitsOfAVolley({{0, 3}, {1.5f, 3}, {-1.5f, 3}}, 1), 1, 3},
        {"Medic", 4, DropsOf("Bandage"), 0.15f, 0.3f, 0.06f},
        {"Shotgunner", 4, HitsOfAVolley({{0, 1.1f}, {0, 1.2f}}, 1), 7, 22},
        {"Fragger", 2, HitsOfAVolley({{0, 4.5f}, {2.6f, 4.5f}, {-2.6f, 4.5f}}, 1), 1, 3},
        {"Fragger", 4, HitsOfAVolley({{0, 4.5f}}, 1), 1, 3},
    };
    for (const auto& [kind, level, what, before, after, tolerance] : cases) {
        EXPECT_NEAR(Measured(kind, level - 1, what), before, tolerance) << kind << " before " << level;
        EXPECT_NEAR(Measured(kind, level, what), after, tolerance) << kind << " at " << level;
    }
    // Tested apart from the table because he has this knack without any level, so there is nothing
    // to compare it with.
    EXPECT_NEAR(Measured("Scavenger", 0, DropsOf("Gold")), 0.15f, 0.06f);
}

TEST(CrewLevels, RopeGlovesLiftEveryJob) {
    for (const Job& job : k_jobs) {
        SCOPED_TRACE(job.Kind);
        CrewFight fight;
        GameAccount& account = *fight.Accounts.ActiveAccount();
        // Works on the same modifier system as the levels of the fight, so the bonuses of both
        // meet in one trooper.
        GearService gear(*Assets::Load<GearGlobalData>("Data/Gear/GearGlobalData"), account.Inventory,
                         Stats::StatModifierSystem::GetInstance(), account.GearAccountInventory,
                         fight.Hero->GetPlayerData());
        const auto gloves = GearPiece::Create(*gear.GetGearPieceDataById("rope_gloves"), GearQualityType::Purple, 1);
        gear.AddGear({gloves});
        gear.EquipGear(*gloves.State, false);
        // Read after the gloves are on. The ratio to 10 scales a trooper's damage, and the check
        // below makes sure that the gloves have at least doubled it.
        const float baseDamages = fight.Hero->GetPlayerData().BaseDamage.GetValue() / 10;
        ASSERT_GE(baseDamages, 2);

        TrooperController& trooper = fight.Call(job.Kind);
        EXPECT_FLOAT_EQ(Health(fight, trooper), job.Health * (1.1f + 0.25f));
        // The bonuses are summed before they multiply: with a ratio of 2, a Sharpshooter hits for
        // 30 * 2 * 1.4 = 84.
        EXPECT_FLOAT_EQ(HardestHit(fight, trooper), job.Damage * baseDamages * (1 + 0.1f + 0.3f));
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
