#include <gtest/gtest.h>

#include "game/arena/timeline/data/Shapes.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

constexpr Vector3 k_centre{10, 1, 20};

void ExpectAt(Vector3 position, float x, float z) {
    EXPECT_LT(Distance(position, k_centre + Vector3{x, 0, z}), 0.001f) << x << ", " << z;
}

TEST(Shapes, ACircleTurnsEverySecondRing) {
    CircleShapeData circle;
    circle.EnemiesDistribution = {0, 6, 12};
    circle.Spacing = 2;

    const auto positions = circle.GetPositions(k_centre);
    ASSERT_EQ(positions.size(), 19u);
    ExpectAt(positions[0], 0, 0);
    ExpectAt(positions[1], 1.5f, 2.598f);
    ExpectAt(positions[7], 0, 6);
    ExpectAt(positions[10], 6, 0);
    EXPECT_EQ(circle.GetBounds(), Vector2(6, 6));
}

TEST(Shapes, ASquareIsAlwaysFullAndStartsAtTheCentre) {
    SquareShapeData square;
    square.Spacing = {2, 3};
    for (const auto& [count, expected] : {std::pair{-1, 0u}, {0, 0u}, {4, 4u}, {5, 9u}}) {
        square.EnemiesCount = count;
        EXPECT_EQ(square.GetPositions(k_centre).size(), expected) << count;
    }
    ExpectAt(square.GetPositions(k_centre).front(), 0, 0);
    ExpectAt(square.GetPositions(k_centre).back(), 4, 6);
    EXPECT_EQ(square.GetBounds(), Vector2(4, 6));
}

TEST(Shapes, AFrameHasEachCellOfItsOutlineOnce) {
    const std::pair<Vector2, std::size_t> cases[] = {{{4, 3}, 10}, {{4.9f, 3.5f}, 10}, {{2, 2}, 4},    {{1, 5}, 5},
                                                     {{5, 1}, 5},  {{1, 1}, 1},        {{0.9f, 5}, 0}, {{3, -2}, 0}};
    FrameContourShapeData frame;
    frame.Spacing = {2, 2};
    for (const auto& [shape, count] : cases) {
        frame.Shape = shape;
        const auto positions = frame.GetPositions(k_centre);
        EXPECT_EQ(positions.size(), count) << shape.x << " by " << shape.y;
        for (const Vector3 position : positions) EXPECT_EQ(std::ranges::count(positions, position), 1);
    }
    frame.Shape = {4, 3};
    ExpectAt(frame.GetPositions(k_centre).front(), -4, -3);
    ExpectAt(frame.GetPositions(k_centre).back(), 0, 1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
