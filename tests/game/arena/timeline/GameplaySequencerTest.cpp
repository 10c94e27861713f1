#include "game/common/stats/StatModifierSystem.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

float ShownTime() {
    return Assets::Load<Variables::FloatVariable>(Variables::ArenaTimerPath)->Value;
}

const std::string k_crowd = R"({ "$type": "RegularEnemyPhaseData", "MaxAlive": 40, "MinAlive": 39, "Duration": 0.5 })";

TEST(GameplaySequencer, StartsOneItemAStepOnceItsTimeHasPassed) {
    TestArena arena;
    arena.Play(R"("Sequence": [{ "Timestamp": 0.02 }, { "Timestamp": 0.02 }, { "Timestamp": 4 }])");
    arena.RunSteps(1);
    EXPECT_THAT(arena.StartedItems, IsEmpty());
    arena.RunSteps(1);
    EXPECT_THAT(arena.StartedItems, ElementsAre(0));
    arena.RunSteps(1);
    EXPECT_THAT(arena.StartedItems, ElementsAre(0, 1));
    arena.RunSteps(1);
    EXPECT_FLOAT_EQ(arena.Setting.Arena->Sequence[1].Duration, 3.98f);
}

TEST(GameplaySequencer, CanBeginASecondBeforeALaterItem) {
    for (const auto& [index, time, started] : {std::tuple{1, 29.f, 1}, {2, 0.f, 0}, {-1, 0.f, 0}}) {
        TestArena arena;
        arena.Setting.StartingWaveIndex = index;
        arena.Play(R"("Sequence": [{ "Timestamp": 1 }, { "Timestamp": 30 }])");
        EXPECT_EQ(arena.Sequencer->Timer(), time);
        arena.RunSeconds(2);
        EXPECT_NEAR(ShownTime(), time + 2, 0.01f);
        EXPECT_THAT(arena.StartedItems, ElementsAre(started));
    }
}

TEST(GameplaySequencer, AnnouncesAnItemOnceInEveryRun) {
    TestArena arena;
    ArenaData& data = arena.Define(R"("Sequence": [{ "Timestamp": 3,
        "ToastData": { "$type": "SequenceToastData", "ToastText": "Crabs", "TimelineOffset": 2 } }])");
    for (const std::size_t runsBefore : {0u, 1u}) {
        arena.Play(data);
        arena.RunSeconds(0.9f);
        EXPECT_EQ(arena.ShownToasts.size(), runsBefore);
        arena.RunSeconds(0.2f);
        EXPECT_EQ(arena.ShownToasts.size(), runsBefore + 1);
        arena.RunSeconds(3);
    }
    EXPECT_THAT(arena.ShownToasts, ElementsAre("Crabs", "Crabs"));
}

TEST(GameplaySequencer, AnnouncesAnItemWithItsStartAtTheLatest) {
    for (const int offset : {0, -3}) {
        TestArena arena;
        arena.Play(Format(R"("Sequence": [{{ "Timestamp": 1,
            "ToastData": {{ "$type": "SequenceToastData", "TimelineOffset": {0} }} }}, {{ "Timestamp": 2 }}])",
                          offset));
        ASSERT_TRUE(arena.RunUntil([&] { return !arena.StartedItems.empty(); }));
        EXPECT_EQ(arena.ShownToasts.size(), 1u) << offset;
    }
}

TEST(GameplaySequencer, ReportsProgressAndElites) {
    TestArena arena;
    arena.Play(R"("Sequence": [{}, { "Timestamp": 30 },
                               { "Timestamp": 61, "Spawns": [{ "$type": "SingleEnemyPhaseData", "EnemyIndex": 2 }] }])");
    arena.RunSeconds(62);
    EXPECT_THAT(arena.Heard, ElementsAre("progress 0", "progress 61", "elite"));
}

TEST(GameplaySequencer, ClearsSixtyEnemiesASecondAndSparesTheNextLifeOfOneThatHasGone) {
    TestArena arena;
    arena.Play(R"("Sequence": [{ "Spawns": [)" + k_crowd + R"(] },
                               { "Timestamp": 1, "DestroyAllEnemiesOnPhaseStart": true }])");
    ASSERT_TRUE(arena.RunUntil([&] { return arena.StartedItems.size() == 2; }));
    arena.RunFrames(2);
    ASSERT_EQ(arena.HordeSize(), 37);
    Clock::PassTime(0.1);
    arena.RunFrames(1);
    ASSERT_EQ(arena.HordeSize(), 30) << "a long frame clears as many as seven short ones";

    Enemy* culled = arena.Horde()[0].Get();
    culled->Cull();
    arena.Sequencer->SpawnEnemy(culled->Data(), 5);
    arena.RunFrames(40);
    ASSERT_EQ(arena.HordeSize(), 1);
    EXPECT_EQ(arena.Horde()[0].Get(), culled);
    EXPECT_NEAR(culled->Position().Length(), 5, 0.01f);
}

TEST(GameplaySequencer, EndsOnceAStepAfterTheWinTime) {
    TestArena arena;
    int outros = 0;
    GameplaySequencer::OnArenaOutro().Subscribe(&arena, [&](bool isWon) { outros += isWon; });
    arena.Play(R"("Sequence": [{ "Spawns": [{ "$type": "RegularEnemyPhaseData", "MaxAlive": 9, "MinAlive": 5 }] }])");
    arena.RunSeconds(1);
    arena.Sequencer->DebugWinViaTimer();
    arena.RunSteps(1);
    EXPECT_EQ(outros, 0);
    arena.RunSteps(1);
    EXPECT_EQ(outros, 1);

    arena.RunSeconds(1);
    EXPECT_EQ(outros, 1);
    EXPECT_EQ(arena.HordeSize(), 0);
    EXPECT_EQ(arena.Sequencer->Timer(), 0);
}

std::string Plus(int amount) {
    return Format(R"("StatModifiers": [{{ "Value": {{ "Mode": "BaseValue", "BaseValue": {0} }},
                                          "GroupTags": ["@Data/Stats/Groups/Damage"] }}])",
                  amount);
}

TEST(GameplaySequencer, SwitchesEveryModifierOfAnItemAndTakesOffOnlyWhatItPutOn) {
    const std::pair<int, std::vector<float>> cases[] = {{0, {11, 1101, 1001}}, {1, {1101, 1001}}, {2, {1}}};
    for (const auto& [firstItem, expected] : cases) {
        TestArena arena;
        arena.Setting.StartingWaveIndex = firstItem;
        arena.Play(R"("Sequence": [{ "Timestamp": 1 }, { "Timestamp": 2 }, { "Timestamp": 3 }], "SequenceModifiers": [
                      { "ApplyAtIndex": 0, "RemoveAtIndex": 1, )" +
                   Plus(10) + R"(},
                      { "ApplyAtIndex": 1, "RemoveAtIndex": 2, )" +
                   Plus(100) + R"(},
                      { "ApplyAtIndex": 1, "RemoveAtIndex": 1, )" +
                   Plus(1000) + "}], " + Plus(1));
        const std::vector<int> hashes = arena.Setting.Arena->StatModifiers[0].GetTagHashes();
        arena.RunSeconds(0.5f);
        for (const float sum : expected) {
            arena.RunSeconds(1);
            EXPECT_EQ(Stats::StatModifierSystem::GetInstance().GetStatValue(hashes, 0), sum) << firstItem;
        }
    }
}

TEST(GameplaySequencer, ARampStepsUpWithTheFirstItemOfEachPeriodUntilItsLastStep) {
    TestArena arena;
    arena.Play(R"("Sequence": [{ "Timestamp": 1 }, { "Timestamp": 2 }, { "Timestamp": 3 }, { "Timestamp": 5 },
                               { "Timestamp": 6 }], "Ramps": [{ "Seconds": 2, "MaxSteps": 2, )" +
               Plus(10) + "}], " + Plus(1));
    const std::vector<int> hashes = arena.Setting.Arena->StatModifiers[0].GetTagHashes();
    arena.RunSeconds(0.5f);
    for (const float sum : {1, 11, 11, 11, 21, 21}) {
        arena.RunSeconds(1);
        EXPECT_EQ(Stats::StatModifierSystem::GetInstance().GetStatValue(hashes, 0), sum);
    }
}

TEST(GameplaySequencer, ABadEntryIsLoggedOnceAndTheTimelineGoesOn) {
    struct Case {
        std::string Entry, Message;
        int Enemies;
    };
    const Case cases[] = {
        {"null", "No phase for data: null, index: 1", 2},
        {R"({ "$type": "ObjectivePhaseData", "Index": 3 })", "No objective sequence was spawned", 2},
        {R"({ "$type": "GroupEnemyPhaseData" })", "A formation needs a shape", 2},
        {R"({ "$type": "RegularEnemyPhaseData", "EnemyIndex": 7, "MaxAlive": 9 })",
         "No enemy found for phase: RegularEnemyPhaseData index: 7", 3},
    };
    const std::string one = R"({ "$type": "SingleEnemyPhaseData", "Offset": [0, 0, 9] })";
    for (const Case& it : cases) {
        TestArena arena;
        arena.AllowAnyLog();
        arena.Play(Format(R"("Sequence": [{{ "Spawns": [{0}, {1}, {0}] }}, {{ "Timestamp": 1, "Spawns": [{0}] }}])",
                          one, it.Entry));
        arena.RunSeconds(2);
        EXPECT_EQ(arena.CountLogged(it.Message), 1) << arena.LogText();
        EXPECT_THAT(arena.StartedItems, ElementsAre(0, 1));
        EXPECT_EQ(arena.HordeSize(), it.Enemies) << it.Entry;
    }
}

TEST(GameplaySequencer, AnEnemyThatCannotBeHadIsLoggedOnceAndTheRunIsWonInTime) {
    // The first is not used, for the second the pool has nothing.
    const std::pair<const char*, const char*> cases[] = {
        {R"("ArtPath": "Prefabs/Enemies/Runner")", "MoverData not set on enemy"},
        {R"("ArtPath": "Prefabs/Nowhere", "MoverData": "StaticMoverData", "DamageData": "StaticDamageData")",
         "Error loading CharacterView"},
    };
    for (const auto& [enemy, message] : cases) {
        TestArena arena;
        arena.AllowAnyLog();
        int outros = 0;
        GameplaySequencer::OnArenaOutro().Subscribe(&arena, [&](bool isWon) { outros += isWon; });
        arena.Play(Format(R"("WinTimeSeconds": 2, "Enemies": [{{ "Enemy": {{ {0} }} }}],
                             "Sequence": [{{ "Spawns": [{1}] }}])",
                          enemy, k_crowd));
        arena.RunSeconds(2.1f);
        EXPECT_EQ(arena.CountLogged(message), 1) << arena.LogText();
        EXPECT_EQ(outros, 1);
    }
}

TEST(ArenaData, KeepsItsLightWhenTheNewOneIsMissing) {
    TestArena arena;
    ArenaData data;
    data.ArenaEntryOverwrite("Data/Lighting/Evening", 3);
    data.ArenaEntryOverwrite("Data/Lighting/Nowhere", 4);
    EXPECT_NE(data.Lighting, nullptr);
    EXPECT_EQ(data.MaxSquadSize, 4);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
