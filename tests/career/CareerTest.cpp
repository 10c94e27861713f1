// The shipped game from its first launch on: three runs, and with SOAK=1 all up to the last arena.

#include <cstdio>
#include <ctime>

#include "engine/device/Hardware.h"
#include "tests/career/Career.h"
#include "tests/support/Checkers.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_mostRuns = 200;
constexpr int k_runsToWarmUp = 10;
constexpr double k_mostMegabytes = ORVANE_HAS_CHECKER ? 2000 : 150;
constexpr double k_mostGrowth = 15;

bool GoesOn(Career& career) {
    if (IsSoaking()) return !career.HasWonEverything() && career.Runs().size() < k_mostRuns;
    return career.Runs().size() < 3;
}

double Megabytes() {
    return MemoryUse::Measure().Resident / 1e6;
}

/// What the test itself keeps of the game's log.
double LogMegabytes(const Launch& game) {
    std::size_t bytes = 0;
    for (const LogEntry& entry : game.Entries()) bytes += sizeof entry + entry.Message.size() + entry.Trace.size();
    return bytes / 1e6;
}

TEST(CareerTest, LeadsFromTheFirstLaunchToTheLastArena) {
    const Phone phone;
    Career career(phone);
    const std::clock_t start = std::clock();  // counts only the time that this process gets
    double warm = 0;
    while (GoesOn(career)) {
        career.PlayOneRun();
        career.SpendWhatItHas();
        EXPECT_LT(Megabytes(), k_mostMegabytes);
        if (career.Runs().size() == k_runsToWarmUp) warm = Megabytes() - LogMegabytes(career.Game());
    }
    if (!IsSoaking()) return;

    EXPECT_TRUE(career.HasWonEverything());
    EXPECT_LT(Megabytes() - LogMegabytes(career.Game()), warm + k_mostGrowth);
    const double seconds = static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
    std::printf("%zu runs, %.1f hours, %.0f times real time; %.0f MB, of which the log has %.0f, and %.0f early on\n",
                career.Runs().size(), career.SecondsPlayed() / 3600, career.SecondsPlayed() / seconds, Megabytes(),
                LogMegabytes(career.Game()), warm);
}

TEST(CareerTest, IsTheSameAfterARestartBetweenAnyTwoRuns) {
    const Phone phone;
    Career career(phone);
    while (GoesOn(career)) {
        career.PlayOneRun();
        career.SpendWhatItHas();
        const std::vector<std::string> before = career.Belongings();
        career.Restart();
        career.PlayUntil([&] { return career.Game().TopState() == "FSMainMenu"; });
        EXPECT_EQ(career.Belongings(), before);
    }
    EXPECT_TRUE(!IsSoaking() || career.HasWonEverything());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
