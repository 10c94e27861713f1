/*
 * Plays drop sequences written as JSON and checks when drops appear, where they lie and which are
 * left out. Phase, At and Item put the text together, and PlayDrops wraps it into an arena
 * definition and starts it. DropArena can also act as the ground and as the squad, but a test must
 * enter it in Setting before PlayDrops. Most results are read as the x coordinates of what is
 * lying about.
 */
#include "game/arena/ground/ArenaTypeData.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

// The values are indices into the list of drops in PlayDrops, so both must keep the same order.
// Unknown is 3, one past the end of that list.
enum Drop { Gold, ExperienceDrop, Beacon, Unknown };

// The type is the front part of the phase's class name, so "Interval" gives IntervalDropPhaseData.
// Doubled braces are how Format writes single ones. A chance of 1 and a count of 1 take the luck
// out of the number of drops.
std::string Phase(Drop drop, const std::string& members, const std::string& type = "Default") {
    return Format(R"({{ "$type": "{0}DropPhaseData", "DropsWithChance": [{{ "Index": {1}, "Chance": 1, "Count": 1 }}],
                        {2} }})",
                  type, static_cast<int>(drop), members);
}

std::string At(Drop drop, float x) {
    return Phase(drop, Format(R"("PositionSourceType": "World", "Position": [{0}, 2, 0])", x));
}

std::string Item(float timestamp, const std::string& phase) {
    return Format(R"({{ "Timestamp": {0}, "Spawns": [{1}] }})", timestamp, phase);
}

/// Its ground moves every drop 100 m to the right and has no slots for beacons. Its squad has room for one.
struct DropArena : TestArena, IChunkController, IArenaSquad {
    // The members go in front of the drop sequence, so text that is not empty has to end with a
    // comma.
    void PlayDrops(const std::vector<std::string>& items, const std::string& members = "") {
        Assets::AddFile("Beacon.json", R"({ "$type": "SquadDropData" })");
        ArenaData& arena = Define(members + R"("DropSequence": { "$type": "DropSequenceData",
            "Drops": ["@Data/Drops/Gold", "@Data/Drops/ExperienceSmall", "@Beacon"], "Sequence": [)" +
                                  Join(items, ",") + "] }");

        // Beacons are bare objects here; the rest is built as in the game.
        auto& rows = *Combat->Items();
        // Takes the usual rows out and leaves an empty table. The shared pointer keeps them alive
        // for the row below, which passes on whatever is not a beacon.
        const auto usualRows = std::make_shared<CombatServices::PoolItemBuilder>(std::exchange(rows, {}));
        rows.For<Drops::Data::SquadDropData>([this](auto&) { return &Add<DroppableController>("Beacon"); });
        rows.For<IPoolData>([usualRows](IPoolData& data) { return usualRows->Build(&data); });
        Play(arena);
    }

    static std::vector<float> Xs() {
        std::vector<float> xs;
        for (auto* drop : LyingDrops()) xs.push_back(drop->GetTransform().Position().x);
        // Sorted, so that expectations do not depend on the order in which the drops are listed.
        // Equal values stay in.
        std::ranges::sort(xs);
        return xs;
    }

    Vector3 GetEmptyChunk(float) override { return {}; }
    // Flattens the height as well as moving the place: (2, 2, 0) becomes (102, 0, 0).
    Vector3 ValidateDropSpawnAgainstChunk(Vector3 suggested, float, const IArenaTypeData*) override {
        return suggested.WithY(0) + Vector3{100, 0, 0};
    }
    Vector3 GetPositionForSquadSpawn(Vector3, Vector3, float, std::span<const Vector3>) override { return SquadSlot; }

    void BindGameplaySequencer(GameplaySequencer&) override {}
    void BindDropSequencer(ISquadBeaconsProvider& beacons) override { Beacons = &beacons; }
    bool IsThereSpace() const override { return HasSpace; }
    // One beacon is enough to fill the squad. The provider must have been bound before this is
    // asked.
    bool IsMaxAmountOfSquadBeaconsSpawned() const override { return !Beacons->Beacons().empty(); }

    // Zero stands for no slot at all.
    Vector3 SquadSlot;
    ISquadBeaconsProvider* Beacons = nullptr;
    bool HasSpace = true;
};

using testing::ElementsAre;
using testing::IsEmpty;

TEST(DropSequencer, BeginsAtTheItemOfTheArena) {
    DropArena arena;
    arena.Setting.StartingWaveIndex = 1;
    arena.PlayDrops({Item(1, At(Gold, 1)), Item(5, At(Gold, 2)), Item(10, At(Gold, 3))},
                    R"("Sequence": [{}, { "Timestamp": 10 }], )");
    // On a clock that started from 0, the item of 5 s could not lie here after 0.9 s, nor the item
    // of 10 s after 5.9 s. The item of 1 s is skipped and does not turn up late.
    arena.RunSeconds(0.9f);
    EXPECT_THAT(arena.Xs(), ElementsAre(2));
    arena.RunSeconds(5);
    EXPECT_THAT(arena.Xs(), ElementsAre(2, 3));
}

TEST(DropSequencer, AnIntervalPhaseRefillsToItsCapAndEndsWhenItHasBeenIdleTooLong) {
    DropArena arena;
    arena.PlayDrops({Item(0, Phase(Gold, R"("MaxAlive": 3, "SpawnInterval": 1, "Duration": 4)", "Interval"))});
    // Drops come at 0 s and 1 s; the third follows at 2 s and reaches the cap.
    arena.RunSeconds(1.5f);
    EXPECT_EQ(arena.LyingDrops().size(), 2u);
    arena.RunSeconds(3);
    ASSERT_EQ(arena.LyingDrops().size(), 3u);

    arena.LyingDrops()[0]->Return();
    // The interval has long passed, so a single step brings the replacement. This is at 4.5 s,
    // past the duration of 4, but the phase has been idle for just 2.5 s.
    arena.RunSteps(1);
    ASSERT_EQ(arena.LyingDrops().size(), 3u);

    // Now it stays at its cap for longer than 4 s and ends, so the next drop taken away is not
    // replaced.
    arena.RunSeconds(5);
    arena.LyingDrops()[0]->Return();
    arena.RunSeconds(3);
    EXPECT_EQ(arena.LyingDrops().size(), 2u);
}

TEST(DropSequencer, TheGroundMovesAllButPlainExperienceAndTheWallsHaveTheLastWord) {
    DropArena arena;
    arena.Setting.Chunks = &arena;
    arena.PlayDrops({Item(0, At(ExperienceDrop, 1) + "," + At(Gold, 2) + "," + Phase(Gold, R"("MaxDistance": 3)"))},
                    R"("ArenaType": { "$type": "ConfinedArenaTypeData", "EnvironmentBounds": [0, 0, 0, 9, 5, 60] }, )");
    arena.RunSteps(1);
    // The experience stays at 1. The gold from 2 is moved to 102 and then brought back to 8, a
    // metre inside the wall at 9.
    EXPECT_THAT(arena.Xs(), ElementsAre(1, 8, 8));
    std::vector<float> heights;
    for (auto* drop : arena.LyingDrops()) heights.push_back(drop->GetTransform().Position().y);
    // The ground returned a height of 0, yet drops with a world position keep the 2 that At gives
    // them.
    EXPECT_THAT(heights, testing::UnorderedElementsAre(2, 2, 0.5f));
}

TEST(DropSequencer, DropsLieAMetreInsideTheWallsAndFollowTheHeroWhereThereAreNone) {
    struct Case {
        std::string ArenaType;
        float FarthestFromWallsMiddle, FarthestFromHero;
    };
    // In each row one limit is meant to bite and the other is too wide to matter. Walls 3 m from
    // the middle leave 2 m for drops; without walls, a drop at most 30 m from the hero at 70
    // cannot lie beyond 100.
    const Case cases[] = {{R"("ConfinedArenaTypeData", "EnvironmentBounds": [0, 0, 0, 60, 5, 3])", 2, 100},
                          {R"("VerticalArenaTypeData", "EnvironmentBounds": [0, 0, 0, 60, 5, 0])", 100, 30},
                          {R"("InfiniteArenaTypeData")", 100, 30}};
    for (const auto& [type, fromMiddle, fromHero] : cases) {
        SCOPED_TRACE(type);
        DropArena arena;
        arena.PlayDrops({Item(1, Phase(Gold, R"("MinDistance": 29, "MaxDistance": 30)"))},
                        R"("ArenaType": { "$type": )" + type + "}, ");
        // Moved before the item's time of 1 s, so the drop has to be placed around where he is
        // now.
        arena.MoveHero({0, 0, 70});
        arena.RunSeconds(1.1f);
        ASSERT_EQ(arena.LyingDrops().size(), 1u);
        const float z = arena.LyingDrops()[0]->GetTransform().Position().z;
        EXPECT_LE(std::abs(z), fromMiddle);
        EXPECT_LE(std::abs(z - 70), fromHero);
    }
}

TEST(DropSequencer, BeaconsOfAFullSquadOnlyComeNearer) {
    DropArena arena;
    arena.Setting.Squad = &arena;
    arena.PlayDrops(
        {Item(0, At(Beacon, 40)), Item(1, At(Beacon, 50)), Item(2, At(Beacon, 25)), Item(3, At(Beacon, 5))});
    // The beacon at 50 is due by now but lies farther off than the one at 40, so it is left out.
    arena.RunSeconds(1.5f);
    EXPECT_THAT(arena.Xs(), ElementsAre(40));
    // The one at 25 is nearer and takes the place of the one at 40.
    arena.RunSeconds(1);
    EXPECT_THAT(arena.Xs(), ElementsAre(25));

    arena.HasSpace = false;
    // Takes the beacon off the list while its object stays lying. The squad is then below its
    // maximum of beacons but has no room, and so even the nearer one at 5 must not come.
    arena.Beacons->Remove(*arena.LyingDrops().at(0));
    arena.RunSeconds(1);
    EXPECT_THAT(arena.Xs(), ElementsAre(25));
    EXPECT_THAT(arena.Beacons->Beacons(), IsEmpty());
}

TEST(DropSequencer, ABeaconTakesASlotOfTheGroundIfThereIsOne) {
    // A slot is used as it is, without the shift of 100 m. Without one, the beacon from 40 ends up
    // at 140.
    for (const auto& [slot, x] : {std::pair{Vector3{7, 0, 0}, 7}, {Vector3{}, 140}}) {
        DropArena arena;
        arena.Setting.Squad = &arena;
        arena.Setting.Chunks = &arena;
        arena.SquadSlot = slot;
        arena.PlayDrops({Item(0, At(Beacon, 40))});
        arena.RunSteps(1);
        EXPECT_THAT(arena.Xs(), ElementsAre(x));
    }
}

TEST(DropSequencer, GoesOnAfterADropThatItDoesNotHave) {
    DropArena arena;
    // Both messages are announced before the arena is built and played.
    arena.ExpectWarning("3 is not among the 3 listed");
    arena.ExpectError("No drop found for phase: DefaultDropPhaseData index: 3");
    arena.PlayDrops({Item(0, At(Unknown, 1) + "," + At(Beacon, 2) + "," + At(Gold, 3))});
    arena.RunSeconds(1);
    // The gold comes although two drops before it do not: the unknown one, and the beacon, for
    // which no squad is set here.
    EXPECT_THAT(arena.Xs(), ElementsAre(3));
    EXPECT_EQ(arena.CountLogged("No drop found"), 1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
