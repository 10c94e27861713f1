#include <climits>

#include "framework/utils/MathExtensions.h"
#include "framework/utils/RandomizableFloat.h"
#include "framework/utils/Range.h"
#include "framework/utils/SplineUtils.h"
#include "framework/utils/VectorUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils {
namespace {

using Maths::MathExtensions;

TEST(MathExtensions, WrapsAndSplitsWithoutOverflow) {
    EXPECT_EQ(MathExtensions::BetterModulo(INT_MIN, -1), 0);
    EXPECT_THROW(MathExtensions::WrapMax(3, 0), ArgumentOutOfRangeError);
    EXPECT_EQ(MathExtensions::Wrap(-1), INT_MAX - 1);
    EXPECT_EQ(MathExtensions::Wrap(3, 5, 10), 8);
    EXPECT_EQ(MathExtensions::Wrap(-1.f, 0.f, 10.f), -1);
    EXPECT_THAT(MathExtensions::SplitIntoIncrements(3, 10), testing::FieldsAre(3, 1));
    EXPECT_THAT(MathExtensions::SplitIntoIncrements(5, 3), testing::FieldsAre(1, 0));
    EXPECT_EQ(MathExtensions::Reciprocal(0.f), 0);
}

TEST(MathExtensions, AnglesAndDistancesHaveTheirSign) {
    EXPECT_FLOAT_EQ(MathExtensions::YawRelativeToDirection(10, Vector3::Right()), 100);
    EXPECT_FLOAT_EQ(Vector3Utils::PointIntersectsPerpendicularToLine({4, 0, -3}, {}, {0, 0, 2}), -3);
}

TEST(Range, IncludesItsEndsUnlessTheyAreCrossed) {
    const FloatRange ranges[] = {{10, 0}, {0, 10}, {10, 20}};
    EXPECT_EQ(RangeUtils::FindCorrectRange(ranges, 10.f), 1);
    EXPECT_EQ(RangeUtils::FindCorrectRange(ranges, std::nanf("")), -1);
    EXPECT_TRUE(ranges[1].IsInsideRange(ranges[1]));
    EXPECT_FALSE(ranges[1].ContainsRange(ranges[0]));
}

TEST(RandomizableFloat, StraysToBothSides) {
    TestWorld world;
    std::vector<float> values(200);
    for (float& value : values) value = RandomizableFloat{2, 0.1f}.Value();
    EXPECT_NEAR(std::ranges::min(values), 1.9f, 0.01f);
    EXPECT_NEAR(std::ranges::max(values), 2.1f, 0.01f);
}

const Vector3 k_corner[] = {{0, 0, 0}, {0, 0, 8}, {8, 0, 8}};

TEST(SplineUtils, PathsPassThroughTheirWaypointsAndSwingWide) {
    TestWorld world;
    Vector3 points[4];
    SplineUtils::BuildPathC1Continuity(k_corner, Vector3::Forward(), 2, 0.5f, points);
    EXPECT_THAT(points, testing::ElementsAre(Vector3{0, 0, 5.5f}, k_corner[1], Vector3{4, 0, 9.5f}, k_corner[2]));

    const float swing = 1.5f / std::sqrt(2.f);
    SplineUtils::BuildPathC2Continuity(k_corner, 2, 0.5f, points);
    EXPECT_THAT(points, testing::ElementsAre(Vector3{-swing, 0, 4 - swing}, k_corner[1],
                                             Vector3{4 + swing, 0, 8 + swing}, k_corner[2]));

    Vector3 joined[7];
    SplineUtils::CombinePathC1Continuity(0, k_corner, 0, 1, {}, 4, 0.5f, joined);
    EXPECT_EQ(joined[4], (Vector3{4, 0, 9.5f}));
    EXPECT_EQ(joined[6], k_corner[2]);
}

TEST(SplineUtils, NeverWritesBeyondItsTarget) {
    TestWorld world;
    Vector3 points[3];
    EXPECT_THROW(SplineUtils::BuildPathC2Continuity(k_corner, 2, 0.5f, points), ArgumentOutOfRangeError);
    world.ExpectError("target.Length = 3 - totalPoints = 4");
    world.ExpectError("Index 3 outside of array length 3!");
}

}  // namespace
}  // namespace Veskar::Framework::Utils
