// Whether a death is the player's own fault: whatever strikes the hero has been in sight before, and his crew keeps up.
// As a rule each arena is played once; `SOAK=1 ./test FairFight` plays 16 seeds of each, and as many on a tall phone.
// It names the first offenders by seed and arena time.

#include <algorithm>
#include <cstdio>

#include <gtest/gtest.h>

#include "tests/balance/Ladder.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game::Balance {
namespace {

constexpr unsigned k_firstSeed = 501;  // arenas are tuned by others
constexpr float k_longestAbsence = 10;

struct Fight {
    Rung Place;
    bool IsTall = false;  // the phone, which then shows little to the sides
};

void PrintTo(const Fight& fight, std::ostream* out) {
    *out << fight.Place.Arena << (fight.IsTall ? "_Tall" : "");
}

std::vector<Fight> Fights() {
    std::vector<Fight> fights;
    for (const Rung& rung : k_ladder) fights.insert(fights.end(), {{rung}, {rung, true}});
    return fights;
}

/// Those of all runs of one fight.
struct Offences {
    void Add(unsigned seed, const Incident& what) {
        constexpr int mostNamed = 5;
        if (++Count > mostNamed) return;
        std::printf("  seed %u, %3.0f s: %s %s %.2f s\n", seed, what.At, what.Who.c_str(), Kind, what.Seconds);
    }

    const char* Kind;
    unsigned Count = 0;
};

using FairFight = testing::TestWithParam<Fight>;

TEST_P(FairFight, Holds) {
    const Fight& fight = GetParam();
    if (!IsSoaking() && fight.IsTall) GTEST_SKIP() << "only with SOAK=1";

    Trial trial{.Arena = fight.Place.Arena, .Account = fight.Place.Par, .IsWitnessed = true};
    if (fight.IsTall) trial.Screen = {1080, 2340};
    Offences sudden{"struck, in sight for"}, lost{"left behind for"};
    int hits = 0;
    const unsigned runs = SoakSize(1, 16);
    for (unsigned seed = k_firstSeed; seed < k_firstSeed + runs; ++seed) {
        const Testimony seen = Play(trial, seed).Seen;
        hits += seen.Hits;
        for (const Incident& hit : seen.SuddenHits) sudden.Add(seed, hit);
        for (const Incident& absence : seen.Absences)
            if (absence.Seconds > k_longestAbsence) lost.Add(seed, absence);
    }
    std::printf("| %-15s | runs %2u | hits %4d, %3u of them sudden | sailors lost %2u |\n",
                testing::PrintToString(fight).c_str(), runs, hits, sudden.Count, lost.Count);
    if (IsSoaking()) EXPECT_GT(hits, 0);  // a single run of the Slipway may end without one
    EXPECT_EQ(sudden.Count, 0u);
    EXPECT_EQ(lost.Count, 0u);
}

INSTANTIATE_TEST_SUITE_P(, FairFight, testing::ValuesIn(Fights()),
                         [](const auto& info) { return testing::PrintToString(info.param); });

}  // namespace
}  // namespace Veskar::Mirel::Game::Balance
