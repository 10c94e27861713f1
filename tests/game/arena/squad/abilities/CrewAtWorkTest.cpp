/*
 * Plays whole fights with the kinds and their abilities and checks what comes of them: turrets
 * emptied, jobs finished, loot fetched, cover taken and claims given back. Each test makes a
 * CrewFight of its own, and those that go through a list of kinds to compare make a fresh one per
 * case, so no claim or drop carries over. RunUntil tells whether its condition came true in time,
 * so most steps assert it before they look at the result. IsFighting is the common measure of
 * whether a trooper is in the fight or busy elsewhere.
 */
#include <map>

#include "engine/base/Random.h"
#include "game/arena/squad/TrooperView.h"
#include "game/arena/troopers/AbilityData.h"
#include "game/combat/drops/CurrencyCollectData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "tests/game/arena/squad/abilities/CrewFight.h"
#include "tests/support/Allocations.h"
#include "tests/support/Files.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

constexpr const char* k_allKinds[] = {"Sharpshooter", "Burner", "Scavenger", "Medic", "Shotgunner", "Fragger"};

// Both have to hold: one who is hidden and one who cannot be hit are each out of the fight.
bool IsFighting(const TrooperController& trooper) {
    return trooper.GetDamageReceiver().IsEnabled() && trooper.Parts().View->GetObject().IsActive();
}

TEST(CrewAtWork, GunnersManTheirTurretsUntilTheShotsAreSpent) {
    for (const auto& [kind, action] : {std::pair{"Sharpshooter", "Turret"}, {"Fragger", "Mortar"}}) {
        SCOPED_TRACE(action);
        CrewFight fight;
        const TrooperController& trooper = fight.Call(kind);
        const auto turret = fight.AddAction(action, {-4, 0, 3});
        ASSERT_TRUE(fight.RunUntil([&] { return turret->IsStarted(); }));
        EXPECT_FALSE(IsFighting(trooper));

        // The target appears once the turret is manned, so the gunner has nothing to shoot at here
        // while he walks over.
        const CrewFight::Post& post = fight.AddPost({3, 0, 6});
        ASSERT_TRUE(fight.RunUntil([&] { return turret->GetProgress() > 0.3f; }, 30));
        fight.RunSeconds(0.25f);
        LeavePicture(action);
        // The reference turns empty when the turret is used up and gone, so it may not be
        // dereferenced after this.
        ASSERT_TRUE(fight.RunUntil([&] { return !turret; }, 30));
        // A lower bound, because hits on the post are counted whoever fired them.
        EXPECT_GE(std::ssize(post.Hits), Assets::Load<TurretData>(Format("Data/Actions/{0}", action))->Capacity);
        EXPECT_TRUE(IsFighting(trooper));
    }
}

TEST(CrewAtWork, AGunnerLeavesHisTurretToFollowTheHero) {
    CrewFight fight;
    const TrooperController& trooper = fight.Call("Sharpshooter");
    const auto turret = fight.AddAction("Turret", {-4, 0, 3});
    ASSERT_TRUE(fight.RunUntil([&] { return turret->IsStarted(); }));

    // The turret is then more than 14 from the hero. The providers' tests show that a gunner still
    // holds his at 11 and no longer at 12.
    fight.MoveHero({10, 0, 0});
    fight.RunSeconds(5);
    EXPECT_FALSE(turret->IsStarted());
    EXPECT_TRUE(IsFighting(trooper));
    EXPECT_LT(Distance(fight.PlaceOf(trooper), {10, 0, 0}), 4);
}

TEST(CrewAtWork, WhoeverIsLeftBehindDropsInBesideTheHeroWhateverHeWasDoing) {
    for (const auto& [kind, action] :
         {std::pair{"Burner", "BurningVines"}, {"Scavenger", "Quarry"}, {"Sharpshooter", "Turret"}}) {
        for (const bool isAtWork : {false, true}) {
            SCOPED_TRACE(Format("{0}, at work {1}", action, isAtWork));
            CrewFight fight;
            const TrooperController& trooper = fight.Call(kind);
            const auto item = fight.AddAction(action, {7, 0, 0});
            // In the case that is not at work the condition holds from the start, so the hero
            // leaves before the trooper has got to his job.
            ASSERT_TRUE(fight.RunUntil([&] { return item->IsStarted() || !isAtWork; }));
            const auto isBack = [&] { return Distance(fight.PlaceOf(trooper), fight.PlaceOf(*fight.Hero)) < 4; };
            // The second leap comes while he is still in the air from the first, so he has to drop
            // in anew beside the hero's latest place.
            for (const float place : {80.f, 160.f}) {
                fight.MoveHero({place, 0, 0});
                ASSERT_TRUE(fight.RunUntil(isBack, 7)) << place;
                EXPECT_FALSE(IsFighting(trooper)) << "he is in the air";
            }
            // Time enough to land, after which he must be fighting again and must not have gone
            // back to the job he left.
            fight.RunSeconds(5);
            EXPECT_TRUE(isBack() && IsFighting(trooper));
        }
    }
}

TEST(CrewAtWork, WorkersWalkFromOneJobToTheNextAndFinishBoth) {
    for (const auto& [kind, action] : {std::pair{"Burner", "BurningVines"}, {"Scavenger", "Quarry"}}) {
        SCOPED_TRACE(action);
        CrewFight fight;
        const TrooperController& trooper = fight.Call(kind);
        // The nearer of the two, at 5 from the centre against about 6.4 for the second, so the
        // order of the jobs is settled.
        const auto first = fight.AddAction(action, {4, 0, 3});
        const auto second = fight.AddAction(action, {-4, 0, -5});
        ASSERT_TRUE(fight.RunUntil([&] { return first->GetProgress() > 0.5f; }));
        LeavePicture(action);
        EXPECT_FALSE(trooper.GetDamageReceiver().IsEnabled());

        Vector3 before;
        ASSERT_TRUE(fight.RunUntil(
            [&] {
                // Keeps his place from the last check before the second job starts. If he were set
                // down at the job instead of walking to it, the distance to where he is now would
                // be more than one check allows.
                if (!second->IsStarted()) before = fight.PlaceOf(trooper);
                return second->IsStarted();
            },
            20));
        EXPECT_LT(Distance(before, fight.PlaceOf(trooper)), 2.5f);

        ASSERT_TRUE(fight.RunUntil([&] { return !second; }));
        // The count is taken after both jobs are done, so it covers what the two left together.
        EXPECT_GE(fight.CountLying("ExperienceMedium"), 4);
        EXPECT_TRUE(IsFighting(trooper));
    }
}

TEST(CrewAtWork, OneWhoComesSecondLeavesTheJobToTheFirst) {
    CrewFight fight;
    const TrooperController* burners[] = {&fight.Call("Burner"), &fight.Call("Burner")};
    // A kind without a free slot sends another, so this makes sure that two burners really compete
    // for the vines.
    ASSERT_EQ(&burners[1]->GetTrooperData(), &fight.Kind("Burner"));
    // From here the vines are 14 away, which leaves the job to the first burner.
    burners[1]->GetTransform().SetPosition({-9, 0, 0});
    const auto vines = fight.AddAction("BurningVines", {5, 0, 0});

    ASSERT_TRUE(fight.RunUntil([&] { return vines->GetProgress() > 0.5f; }));
    EXPECT_FALSE(IsFighting(*burners[0]));
    EXPECT_TRUE(IsFighting(*burners[1]));
    EXPECT_GT(Distance(fight.PlaceOf(*burners[1]), fight.PlaceOf(*vines)), 2);
}

TEST(CrewAtWork, ACollectorWhoIsCalledAwayDropsWhatHeWasDrawing) {
    CrewFight fight;
    fight.Call("Scavenger");
    const auto gold = fight.AddDrop("Gold", {-6, 0.5f, 0});
    ASSERT_TRUE(fight.RunUntil([&] { return gold->IsBeingCollected(); }));

    const auto quarry = fight.AddAction("Quarry", {7, 0, 0});
    // Long enough for him to turn to the quarry and too short to reach it. The two asserts below
    // pin down that moment: the work has not begun, and the gold has not been collected either.
    fight.RunSeconds(0.5f);
    ASSERT_FALSE(quarry->IsStarted());
    ASSERT_TRUE(gold);
    EXPECT_FALSE(gold->IsBeingCollected()) << "it would hang in the air, out of the hero's reach";
}

TEST(CrewAtWork, EachFetchesWhatHisLevelsHaveTaughtHim) {
    struct Case {
        const char* Kind;
        int Levels;
        std::vector<std::string> Fetched;
    };
    // Fetched drops are gathered in this order and compared as lists, so the expected ones have to
    // follow it. Health is in none of them and must stay on the ground. The empty lists also show
    // that the hero does not pick these drops up himself.
    const std::pair<std::string, Vector3> drops[] = {{"Gold", {-4, 0.5f, -2}},
                                                     {"Gems", {6, 0.5f, 3}},
                                                     {"ExperienceMedium", {-5, 0.5f, 5}},
                                                     {"Bandage", {4, 0.5f, -5}},
                                                     {"Health", {0, 0.5f, 6}}};
    for (const auto& [kind, levels, expected] : {Case{"Scavenger", 1, {"Gold", "Gems"}},
                                                 {"Scavenger", 2, {"Gold", "Gems", "ExperienceMedium"}},
                                                 {"Medic", 1, {}},
                                                 {"Medic", 2, {"Bandage"}},
                                                 {"Shotgunner", 1, {}},
                                                 {"Shotgunner", 2, {"Gold"}}}) {
        CrewFight fight;
        fight.BuyLevels(kind, levels);
        fight.Call(kind);
        for (const auto& [drop, position] : drops) fight.AddDrop(drop, position);
        fight.RunSeconds(10);

        std::vector<std::string> fetched;
        for (const auto& [drop, position] : drops)
            if (fight.CountLying(drop) == 0) fetched.push_back(drop);
        EXPECT_EQ(fetched, expected) << kind << " with " << levels;
    }
}

// Each arena has drops of its own, and a collector knows a drop by its asset.
TEST(CrewAtWork, TheScavengerKnowsTheLootOfEveryArena) {
    CrewFight fight;
    const auto& known = As<CollectorAbilityData>(fight.Kind("Scavenger").Abilities[1])->Collectables;
    for (CollectData* drop : Assets::LoadAll<CollectData>("Data/Drops")) {
        const bool isLoot = As<Drops::Data::CurrencyCollectData>(drop) ||
                            As<Drops::Data::RandomCurrencyCollectData>(drop) ||
                            As<Drops::Data::RandomGearPieceCollectData>(drop);
        // The count is compared with 1 or 0, so loot that is listed twice fails as well as loot
        // that is missing, and anything that is not loot must not be listed at all.
        EXPECT_EQ(std::ranges::count(known, drop), isLoot) << drop->Path();
    }
}

TEST(CrewAtWork, ThoseWhoStayBackTakeCoverAndFreeItWhenTheyFall) {
    for (const auto& [kind, needsObjective] : {std::pair{"Sharpshooter", false}, {"Medic", true}, {"Fragger", true}}) {
        SCOPED_TRACE(kind);
        CrewFight fight;
        const TrooperController& trooper = fight.Call(kind);
        const CoverSlot& cover = fight.AddCover({-3.5f, 0, 1});
        const auto isInCover = [&] { return Distance(fight.PlaceOf(trooper), fight.PlaceOf(cover)) < 0.5f; };
        // Those who need an objective are expected to let the four seconds run out without going
        // to the cover, although it is less than 4 units away.
        EXPECT_EQ(fight.RunUntil(isInCover, 4), !needsObjective);

        fight.ReachObjective();
        const CrewFight::Post& post = fight.AddPost({-3.5f, 0, 6});
        // Seven seconds lie within the effect of the objective, which the providers' tests find
        // gone after twelve. He has to shoot from cover, not merely hide there.
        fight.RunSeconds(7);
        EXPECT_TRUE(isInCover());
        EXPECT_FALSE(post.Hits.empty());

        // The slot has to be free at once, with no further step run in between.
        trooper.GetDamageReceiver().Destroy();
        EXPECT_FALSE(cover.IsOccupied);
    }
}

TEST(CrewAtWork, TheSharpshooterGoesForShootersFirst) {
    CrewFight fight;
    fight.Call("Sharpshooter");
    EnemyData& data = *Assets::Load<EnemyData>("Data/Enemy/Shooter");
    Enemy& shooter = *fight.Combat->GetEnemySpawner().Spawn(data, nullptr, nullptr, {0, 0, 8}, data.Layer);
    // The post is 6 from the centre and the shooter 8, on opposite sides, so a choice by distance
    // alone would hit the post first.
    const CrewFight::Post& nearer = fight.AddPost({0, 0, -6});

    EXPECT_TRUE(fight.RunUntil([&] { return shooter.GetDamageReceiver().Health() < data.Health.GetValue(); }, 3));
    EXPECT_TRUE(nearer.Hits.empty());
}

// They fall with shots in the air, on their way to work and in the middle of a change of state.
TEST(CrewAtWork, ThoseWhoFallAtAnyMomentLeaveNoClaimAndNoPlaceBehind) {
    CrewFight fight;
    for (const char* kind : k_allKinds) {
        fight.BuyLevels(kind, 6);
        // A short revival lets the fallen leave soon, so that places free up during the rounds.
        fight.Kind(kind).ReviveTotalDuration = 0.5f;
    }
    fight.Begin();
    const CoverSlot& cover = fight.AddCover({-3, 0, -1});
    fight.AddPost({0, 0, 5});
    std::map<std::string, Ref<Interactables::ActionItem>> actions;
    const auto strike = [](const TrooperController& trooper) {
        // One who is hidden or cannot be hit is spared for now and struck at a later try.
        if (IsFighting(trooper)) trooper.GetDamageReceiver().Destroy();
    };
    const auto anywhere = [] { return Vector3{Random::Range(-5.f, 5.f), 0, Random::Range(-5.f, 5.f)}; };

    for (int round = 0; round < 120; ++round) {
        fight.Crew->SpawnRandomTrooper();
        // An action is laid out again once its reference is empty, which it also is in the first
        // round. So there is one of each for the crew to claim from then on.
        for (const char* action : {"Turret", "Mortar", "Quarry", "BurningVines"})
            if (!actions[action]) actions[action] = fight.AddAction(action, anywhere());
        fight.AddCrab(anywhere());
        fight.AddDrop("Gold", anywhere());
        // Pauses of random length make the blows fall at different points of a walk, a job or a
        // switch.
        fight.RunSeconds(Random::Range(0.1f, 1.f));
        // Three or fewer are left alone, so that there is still a crew to claim things.
        if (const auto& crew = fight.Crew->Troopers(); crew.size() > 3) strike(*crew[Random::Index(crew.size())]);
    }
    // The condition does the striking too: at each check it fells whoever is fighting, and those
    // at work are caught when they come back. The list is taken before the blows, so it comes out
    // empty at a later check, once the fallen are gone from the scene.
    ASSERT_TRUE(fight.RunUntil(
        [&] {
            const auto left = Scenes::FindComponents<TrooperController>();
            for (const TrooperController* trooper : left) strike(*trooper);
            return left.empty();
        },
        60));

    EXPECT_EQ(fight.Crew->GetCurrentSquadCount(), 0);
    EXPECT_FALSE(cover.IsOccupied);
    for (const Ref<Turret>& turret : Assets::Load<TurretsContainerData>(TurretsContainerData::ResourcePath)->Find())
        EXPECT_FALSE(turret->IsOccupied);
    // A kind whose slot was still held by a fallen trooper would send another in its stead, so
    // this shows that all six slots are free.
    for (const char* kind : k_allKinds) EXPECT_EQ(&fight.Call(kind).GetTrooperData(), &fight.Kind(kind));
}

TEST(CrewAtWork, AWholeCrewAtItsLastLevelAllocatesNothing) {
    if (!k_countsAllocations) GTEST_SKIP();
    CrewFight fight;
    for (const char* kind : k_allKinds) fight.BuyLevels(kind, 6);
    for (const char* kind : k_allKinds) fight.Call(kind);
    fight.AddCover({-3, 0, -1});
    fight.AddDrop("Health", {7, 0, 0});
    const CrewFight::Post& post = fight.AddPost({0, 0, 5});
    const auto runRounds = [&](int rounds) {
        long allocations = 0;
        while (rounds-- > 0) {
            for (const float x : {-5.f, 5.f}) fight.AddCrab({x, 0, 3});
            fight.AddDrop("Gold", {rounds % 2 ? 4.f : -4.f, 0.5f, 2});
            // Crabs and gold are added before the count is read, so what their making allocates is
            // left out and the two seconds of play alone are measured.
            const long before = AllocationsSoFar();
            fight.RunSeconds(2);
            allocations += AllocationsSoFar() - before;
        }
        return allocations;
    };

    // A minute of play whose count is thrown away, so that pools and buffers can grow to the size
    // they need before it matters.
    runRounds(30);
    const std::size_t hits = post.Hits.size();
    EXPECT_EQ(runRounds(10), 0);
    // More hits than before prove that the crew was shooting in the measured rounds, since an idle
    // crew would allocate nothing either.
    EXPECT_GT(post.Hits.size(), hits);
    // Of the 40 pieces of gold laid out, two at most may be left, so collecting went on as well.
    EXPECT_LE(fight.CountLying("Gold"), 2);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
