// How hard the arenas are, and what they pay. As a rule each is played once at par, for gross faults alone.
// `SOAK=1 ./test Balance` plays every case with 40 seeds and prints its line of the table in docs/balance.md;
// `SOAK=12` takes twelve.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

#include <gtest/gtest.h>

#include "tests/balance/Ladder.h"
#include "tests/support/ArenaNames.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game::Balance {
namespace {

const Rung& k_proving = k_ladder[4];  // where builds are compared

struct Case {
    std::string Name;
    Trial Played;
    float LeastWins = 0;  // shares of the runs
    float MostWins = 1;
    float LeastSeconds = 0;  // of the median run
};

int SeedCount() {
    if (!IsSoaking()) return 1;
    const int asked = std::atoi(std::getenv("SOAK"));
    return asked > 1 ? asked : 40;
}

void PrintTo(const Case& played, std::ostream* out) {
    *out << played.Name;
}

/// The bounds are the aims of docs/balance.md, widened by what chance does to forty runs.
std::vector<Case> Cases() {
    std::vector<Case> cases = {{"Slipway_AtPar", {"Slipway"}, 1},
                               {"Slipway_Still", {.Arena = "Slipway", .StandsStill = true}, 1}};
    for (const Rung* rung = k_ladder + 1; rung != std::end(k_ladder); ++rung) {
        const std::string arena = rung->Arena;
        cases.push_back({arena + "_AtPar", {arena, rung->Par}, 0.25f, 0.9f, rung->Seconds / 2});
        cases.push_back({arena + "_Still", {.Arena = arena, .Account = rung->Par, .StandsStill = true}, 0, 0.1f});
        if (rung < k_ladder + 2) continue;
        cases.push_back({arena + "_RungBelow", {arena, rung[-1].Par}, 0, 0.3f, rung->Seconds / 2});
        cases.push_back({arena + "_NewAccount", {arena}, 0, 0.1f});
    }

    const std::pair<std::string, std::vector<std::string>> builds[] = {
        {"Gunner", {"Repeater", "QuickHands", "Hailstorm", "GlassFloat", "DryPowder"}},
        {"Whirl", {"Repeater", "Blades", "WideWick", "Maelstrom", "Breakers", "HotSoup"}},
        {"Firewalker",
         {"Repeater", "LampOil", "SlowMatch", "SeaOfFire", "SignalBuoy", "OldChart", "EelStorm", "SeaLegs"}},
        {"Captain", {"Harpoon", "Breakers", "Foghorn", "SpringTide", "BosunsWhistle"}},
    };
    for (const auto& [name, skills] : builds)
        cases.push_back({"Build_" + name, {k_proving.Arena, k_proving.Par, skills}, 0.45f});
    for (const std::string weapon : {"Blades", "Breakers", "LampOil", "GlassFloat", "SignalBuoy", "Foghorn"})
        cases.push_back({"Without_" + weapon, {k_proving.Arena, k_proving.Par, {}, weapon}, 0.25f, 0.9f});
    return cases;
}

using Figure = float RunFigures::*;

float Median(std::vector<RunFigures> runs, Figure figure) {
    std::ranges::sort(runs, {}, figure);
    return runs.empty() ? 0 : runs[runs.size() / 2].*figure;
}

float Mean(const std::vector<RunFigures>& runs, Figure figure) {
    float mean = 0;
    for (const RunFigures& run : runs) mean += run.*figure / runs.size();
    return mean;
}

void PrintFalls(const std::vector<RunFigures>& runs) {
    std::map<std::pair<float, std::string>, int> falls;
    for (const RunFigures& run : runs)
        if (!run.IsWon) ++falls[run.LastPhase];
    for (const auto& [phase, count] : falls)
        std::printf("  %2d fell after %3.0f s, \"%s\"\n", count, phase.first, phase.second.c_str());
}

/// From the level on, it tells of the won runs.
void PrintLine(const std::string& name, const std::vector<RunFigures>& runs, const std::vector<RunFigures>& won) {
    using R = RunFigures;
    std::printf(
        "| %-21s | won %2zu/%zu | lasts %3.0f s | cards %2.0f s | wait %2.0f s | goals %.1f/%.1f | crowd %3.0f "
        "| level %2.0f | gold %4.0f | blueprints %4.1f | gems %4.1f | gear %.1f |\n",
        name.c_str(), won.size(), runs.size(), Median(runs, &R::Seconds), Median(runs, &R::FirstCards),
        Median(runs, &R::LongestWait), Mean(runs, &R::GoalsMet), Mean(runs, &R::Goals), Mean(runs, &R::Crowd),
        Mean(won, &R::Level), Mean(won, &R::Gold), Mean(won, &R::Blueprints), Mean(won, &R::Gems), Mean(won, &R::Gear));
}

using Balance = testing::TestWithParam<Case>;

TEST_P(Balance, Holds) {
    const Case& expected = GetParam();
    if (!IsSoaking() && !expected.Name.ends_with("AtPar")) GTEST_SKIP() << "only with SOAK=1";

    std::vector<RunFigures> runs;
    for (int seed = 1; seed <= SeedCount(); ++seed) runs.push_back(Play(expected.Played, seed));
    std::vector<RunFigures> won = runs;
    std::erase_if(won, [](const RunFigures& run) { return !run.IsWon; });
    PrintLine(expected.Name, runs, won);
    PrintFalls(runs);

    if (!IsSoaking()) {
        // Only what holds for any seed.
        EXPECT_LE(runs[0].FirstCards, 15);
        EXPECT_GE(runs[0].Seconds, 45);
        EXPECT_GE(won.size(), std::floor(expected.LeastWins));
        return;
    }
    const float wins = static_cast<float>(won.size()) / runs.size();
    EXPECT_GE(wins, expected.LeastWins);
    EXPECT_LE(wins, expected.MostWins);
    EXPECT_GE(Median(runs, &RunFigures::Seconds), expected.LeastSeconds);
}

INSTANTIATE_TEST_SUITE_P(, Balance, testing::ValuesIn(Cases()), [](const auto& info) { return info.param.Name; });

TEST(Ladder, HasARungForEveryArena) {
    for (const std::string& arena : ArenaNames())
        EXPECT_EQ(std::ranges::count(k_ladder, arena, &Rung::Arena), 1) << arena;
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Balance
