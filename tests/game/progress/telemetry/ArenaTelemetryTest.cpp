#include "engine/assets/Assets.h"
#include "engine/base/Clock.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "services/account/BufferedContainers.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Game::Services::Analytics {
namespace {

struct ArenaTelemetryTest : testing::Test {
    void Sample(float frameTime, int times = 1) {
        while (times-- > 0) {
            Clock::PassTime(0.2);
            monitor.Calculate(frameTime);
        }
    }

    TestWorld world;
    Mirel::Game::Services::TimeScaleService timeScale;
    FPSMonitorService monitor{timeScale};
    ArenaTelemetry run{-1, "FTUE", "Shore", Inventory::CurrencyType::Empty, 0, 0};
};

TEST_F(ArenaTelemetryTest, AttemptsAndWinsAreKeptForEachArena) {
    Framework::Account::BufferedDictionary<std::string> accountStrings;
    PersistentTelemetry stored(accountStrings);
    accountStrings.Set("telemetry_arena_0", R"({"total_attempts": 4})");
    stored.LoadEntry(run);
    ++run.ArenaTotalWins;
    stored.SaveEntry(run);
    EXPECT_EQ(accountStrings.GetValueOrDefault("telemetry_arena_0"), R"({"total_attempts":4,"total_wins":1})");
}

TEST_F(ArenaTelemetryTest, AWaveHoldsTheSpawnsAndFramesSinceTheLastClosing) {
    auto& crab = Assets::Make<Mirel::Game::Enemies::EnemyData>();
    crab.SetName("Crab");
    run.SetFPSMonitor(monitor);
    for (int count = 0; count < 3; ++count) run.TrackEnemySpawn(crab);
    Sample(1 / 60.f, 2);
    Sample(1 / 30.f);
    monitor.AppLostFocus();
    run.AddWaveTelemetry(0, 12.9f, 2, 1.5f, 10.5f);
    run.TrackEnemySpawn(crab);
    run.AddWaveTelemetry(1, 20, 0, 12, 8);

    const JsonValue waves = ToDictionary(run.WaveTelemetry());
    EXPECT_EQ(waves["wave_0"].ToJson(), JsonValue::Parse(R"({"arena_timer": 12, "alive_enemies": 2, "wave_timestamp": 1,
        "wave_duration": 10, "current_fps": 30, "average_fps": 50, "one_percent_fps": 50, "zero_one_percent_fps": 30,
        "has_lost_app_focus": true, "spawned_enemies": {"Crab": 3}})")
                                            .ToJson());
    EXPECT_EQ(waves["wave_1"]["spawned_enemies"].ToJson(), R"({"Crab":1})");
    EXPECT_EQ(run.WaveTelemetry().at("wave_1").FrameRate, FPSSample{});
    EXPECT_EQ(run.WaveTelemetry().size(), 3u);
}

TEST_F(ArenaTelemetryTest, TheMonitorKeepsItsLatestSamplesAndRestsWithTheGame) {
    for (const auto& [frameTime, rate] : {std::pair{0.4f, 2}, {2.f, 0}, {0.f, 0}, {1e-9f, 32767}}) {
        Sample(frameTime);
        EXPECT_EQ(monitor.GetSampleAndReset().CurrentFPS, rate) << frameTime;
    }

    Sample(1, 5);
    Sample(1 / 20.f, 5);
    Sample(1 / 60.f, 1019);
    monitor.Calculate(1);  // too soon
    EXPECT_EQ(monitor.GetSampleAndReset(), (FPSSample{60, 59, 40, 20}));

    world.Run(1);
    monitor.VeryLateUpdate();
    monitor.StartMonitoring();
    timeScale.AddPauseReason(Mirel::Game::Services::PauseReason::UI);
    monitor.VeryLateUpdate();
    EXPECT_EQ(monitor.GetSample(), FPSSample{});
}

}  // namespace
}  // namespace Veskar::Game::Services::Analytics
