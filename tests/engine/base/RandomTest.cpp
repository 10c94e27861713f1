/*
 * Checks random numbers for repeatability under one seed, for their bounds and for even spread.
 * Counts are compared with a tolerance, and the fixed seeds give the same draws on each run.
 */
#include <climits>
#include <map>

#include <gmock/gmock.h>

#include "engine/base/Global.h"
#include "engine/base/Random.h"

namespace Orvane {
namespace {

TEST(Random, OneSeedGivesOneRunAlsoInGeneratorsOfTheirOwn) {
    const auto run = [](int seed) {
        Random::Seed(seed);
        return RandomGenerator().NewId();
    };
    EXPECT_EQ(run(5), run(5));
    EXPECT_NE(run(5), run(6));
    EXPECT_THAT(run(5), testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    DropGlobals();
}

TEST(Random, WholeNumbersAreEvenAndLeaveOutTheUpperBound) {
    RandomGenerator random(1);
    std::map<int, int> counts;
    for (int draw = 0; draw < 3000; ++draw) ++counts[random.Range(-1, 2)];
    EXPECT_EQ(counts.size(), 3u);
    for (const int number : {-1, 0, 1}) EXPECT_NEAR(counts[number], 1000, 100);
    EXPECT_EQ(random.Range(4, 4), 4);
    // The width of this range does not fit into an int.
    EXPECT_LT(random.Range(INT_MIN, INT_MAX), INT_MAX);
}

TEST(Random, PointsFillTheCircleEvenly) {
    RandomGenerator random(1);
    int inner = 0;
    for (int draw = 0; draw < 4000; ++draw) {
        const float radius = random.InsideUnitCircle().Length();
        ASSERT_LE(radius, 1);
        // Half the radius covers a quarter of the area, so 1000 of 4000 points; drawing the radius
        // evenly would give 2000.
        inner += radius < 0.5f;
    }
    EXPECT_NEAR(inner, 1000, 100);
}

}  // namespace
}  // namespace Orvane
