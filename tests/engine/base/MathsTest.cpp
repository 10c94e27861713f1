/*
 * Checks the mathematics of the engine: rounding, curves, vectors, rotations, matrices, bounds and
 * colours. Some checks compare exact bits, so that results agree between processors; others use
 * Near, which allows a small distance. Seeded generators supply the random inputs, so a failure
 * can be repeated.
 */
#include <bit>
#include <climits>
#include <string_view>
#include <unordered_set>

#include <gtest/gtest.h>

#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"
#include "engine/base/Curves.h"
#include "engine/base/Format.h"
#include "engine/base/Matrix.h"
#include "engine/base/Random.h"

namespace Orvane {
namespace {

// The tolerance is a distance between the two points; a tolerance of 0 demands the same point.
testing::AssertionResult Near(Vector3 actual, Vector3 expected, float tolerance = 1e-4f) {
    if (Distance(actual, expected) <= tolerance) return testing::AssertionSuccess();
    return testing::AssertionFailure() << Format("{0:F5} is not {1:F5}", actual, expected);
}

TEST(Maths, WholeNumbersAreTheSameOnEveryProcessor) {
    EXPECT_EQ(ToInt(-2.9f), -2);
    EXPECT_EQ(ToInt(2147483647.5), INT_MAX);
    // A plain C++ cast of these values to int is undefined, so its result could depend on the
    // processor.
    for (const float misfit : {3e9f, -3e9f, Infinity, -Infinity, std::nanf("")}) EXPECT_EQ(ToInt(misfit), INT_MIN);
    EXPECT_EQ(RoundToInt(2.5f), 2);
    EXPECT_EQ(RoundToInt(3.5f), 4);
}

TEST(Maths, CurvesAndTurnsHaveTheSameBitsOnEveryProcessor) {
    // Example shows that a function is right, Digest that its results are the same to the last bit
    // over 100,000 inputs. Inputs are brought into range where a function needs it: x / 8 lies
    // between -1 and 1 for the arc cosine, and power and logarithm take the absolute value.
    const struct {
        std::string_view Name;
        float (*At)(float x, float y);
        float Example;  // for x = 2 and y = 0.5
        std::uint64_t Digest;
    } cases[] = {
        {"sine", [](float x, float) { return Sin(x); }, 0.90929743f, 0xE0ABF2D8D4E70A39},
        {"cosine", [](float x, float) { return Cos(x); }, -0.41614684f, 0x3BCD2D7E00A153CB},
        {"tangent", [](float x, float) { return Tan(x); }, -2.1850399f, 0xC460644FA7089C6F},
        {"arc cosine", [](float x, float) { return ArcCos(x / 8); }, 1.3181161f, 0xCDDE81C644172D9E},
        {"arc tangent", [](float x, float y) { return ArcTan(y, x); }, 0.24497866f, 0x1771FF34D75CE430},
        {"exponential", [](float x, float) { return Exp(x); }, 7.3890561f, 0x905126462A463F44},
        {"power", [](float x, float y) { return Pow(std::abs(x), y); }, 1.4142135f, 0xC449922EA163E8C7},
        {"logarithm", [](float x, float) { return Log2(std::abs(x)); }, 1, 0x0946779026B38E7E},
        {"turn", [](float x, float y) { return Quaternion::Euler(x, y, 0).EulerAngles().y; }, 0.5f, 0x33801F46377049E8},
        {"angle",
         [](float x, float y) {
             return Angle(Vector2{x, y}, {y, 1});
         },
         49.398705f, 0x800BE3B67159F4DD},
    };
    for (const auto& [name, at, example, expected] : cases) {
        EXPECT_FLOAT_EQ(at(2, 0.5f), example) << name;

        // A fresh generator for each function keeps a digest independent of the other cases and
        // their order.
        RandomGenerator random(1);
        std::uint64_t digest = 0;
        for (int draw = 0; draw < 100'000; ++draw) {
            // Declared one after the other, x is drawn before y; as two arguments of one call
            // their order would be unspecified.
            const float x = random.Range(-8.f, 8.f), y = random.Range(-8.f, 8.f);
            // Multiplying by an odd number loses no information, so a single differing result
            // always reaches the final digest. The order of the results counts too.
            digest = (digest ^ std::bit_cast<std::uint32_t>(at(x, y))) * 0x9E3779B97F4A7C15;
        }
        EXPECT_EQ(digest, expected) << name;
    }
}

TEST(Maths, AnglesAndCyclesWrapAround) {
    EXPECT_FLOAT_EQ(Repeat(-1, 5), 4);
    EXPECT_FLOAT_EQ(PingPong(7, 5), 3);
    EXPECT_FLOAT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_EQ(InverseLerp(3, 3, 3), 0);
}

TEST(Vector, WhatIsTinyCountsAsNothing) {
    EXPECT_EQ((Vector3{9e-6f, 0, 0}).Normalised().x, 0);
    EXPECT_EQ((Vector3{2e-5f, 0, 0}).Normalised(), Vector3::Right());
    EXPECT_EQ((Vector3{9e-6f, 0, 0}), Vector3::Zero());
    EXPECT_NE((Vector3{2e-5f, 0, 0}), Vector3::Zero());
    EXPECT_EQ(Angle(Vector3::Zero(), Vector3::Back()), 0);
    // 0 and -0 compare equal, so they must share a hash; the first two vectors count as one.
    EXPECT_EQ((std::unordered_set<Vector3>{{0, 1, 2}, {-0.f, 1, 2}, {2, 1, 0}}).size(), 2u);
}

TEST(Vector, MovesAndTurnsTowardsATargetAndStopsThere) {
    EXPECT_TRUE(Near(MoveTowards(Vector3{}, {3, 0, 4}, 2.5f), {1.5f, 0, 2}));
    EXPECT_TRUE(Near(MoveTowards(Vector3{}, {3, 0, 4}, 9), {3, 0, 4}, 0));
    EXPECT_FLOAT_EQ(SignedAngle(Vector3::Forward(), Vector3::Left(), Vector3::Up()), -90);
    EXPECT_TRUE(Near(Reflect(Vector3{1, 0, 1}, Vector3::Back()), {1, 0, -1}));
}

TEST(Quaternion, EulerAnglesApplyAboutZThenXThenY) {
    EXPECT_TRUE(Near(Quaternion::Euler(0, 90, 0) * Vector3::Forward(), Vector3::Right()));
    EXPECT_TRUE(Near(Quaternion::Euler(90, 0, 0) * Vector3::Forward(), Vector3::Down()));
    EXPECT_TRUE(Near(Quaternion::Euler(0, 0, 90) * Vector3::Right(), Vector3::Up()));
    // Z turns right into up, X turns up into forward, Y turns forward into right; a different
    // order would end elsewhere.
    EXPECT_TRUE(Near(Quaternion::Euler(90, 90, 90) * Vector3::Right(), Vector3::Right()));
    EXPECT_TRUE(Near(Quaternion::Euler(-10, -20, -30).EulerAngles(), {350, 340, 330}, 1e-3f));
    EXPECT_TRUE(Near(Quaternion::Euler(0, 360, 0).EulerAngles(), {}));
    // At a pitch of 90 the Y and Z turns share an axis and only their difference counts: 40 - 10 =
    // 30, given wholly to Y.
    EXPECT_TRUE(Near(Quaternion::Euler(90, 40, 10).EulerAngles(), {90, 30, 0}, 1e-3f));
}

TEST(Quaternion, AnyRotationSurvivesEveryDescriptionOfIt) {
    RandomGenerator random(7);
    for (int round = 0; round < 500; ++round) {
        const Quaternion rotation = Quaternion::AxisAngle(random.OnUnitSphere(), random.Range(0.f, 360.f));
        const Vector3 point = random.OnUnitSphere();
        ASSERT_EQ(Quaternion::Euler(rotation.EulerAngles()), rotation);
        ASSERT_EQ(Quaternion::LookRotation(rotation * Vector3::Forward(), rotation * Vector3::Up()), rotation);
        ASSERT_TRUE(Near(rotation.Inverse() * (rotation * point), point));
        // FromTo need not find the same rotation, since many carry one point to the other; only
        // where the point lands is compared.
        ASSERT_TRUE(Near(Quaternion::FromTo(point, rotation * point) * point, rotation * point));

        const Matrix4 matrix = Matrix4::Compose({1, 2, 3}, rotation, {2, 3, 4});
        ASSERT_TRUE(Near(matrix.ApplyToPoint(point), Vector3{1, 2, 3} + rotation * Scaled(point, {2, 3, 4})));
        ASSERT_TRUE(Near((matrix.Inverse() * matrix).ApplyToPoint(point), point));
    }
}

TEST(Quaternion, CopesWithDirectionsThatSettleNothing) {
    EXPECT_EQ(Quaternion::LookRotation({}), Quaternion::Identity());
    EXPECT_TRUE(Near(Quaternion::LookRotation(Vector3::Down()) * Vector3::Forward(), Vector3::Down()));
    // Opposite directions leave the axis of the half turn open, so only the result is checked.
    EXPECT_TRUE(Near(Quaternion::FromTo(Vector3::Up(), Vector3::Down()) * Vector3::Up(), Vector3::Down()));
    EXPECT_EQ(Quaternion::FromTo(Vector3::Up(), Vector3::Up()), Quaternion::Identity());
}

TEST(Quaternion, BlendsTheShorterWayRound) {
    // From 10 to 290 is 280 degrees one way and 80 the other. A quarter of 80 back from 10 is -10,
    // that is 350, and 30 degrees back is 340.
    const Quaternion from = Quaternion::Euler(0, 10, 0), to = Quaternion::Euler(0, 290, 0);
    EXPECT_EQ(Slerp(from, to, 0.25f), Quaternion::Euler(0, 350, 0));
    EXPECT_EQ(Slerp(from, to, 3), to);
    EXPECT_EQ(RotateTowards(from, to, 30), Quaternion::Euler(0, 340, 0));
    EXPECT_EQ(RotateTowards(from, to, 100), to);
}

TEST(Matrix, ProjectsTheViewOntoTheClipCubeAndBack) {
    const Matrix4 perspective = Matrix4::Perspective(90, 0.5f, 1, 10);
    // With a 90 degree view the half height equals the depth, and the half width is half of that:
    // at the near plane, depth 1, the corner is (0.5, 1).
    EXPECT_TRUE(Near(perspective.ProjectPoint({0.5f, 1, 1}), {1, 1, -1}));
    EXPECT_TRUE(Near(perspective.Inverse().ProjectPoint({-1, 1, 1}), {-5, 10, 10}));
    EXPECT_TRUE(Near(Matrix4::Orthographic(0, 4, 2, 8, 1, 3).ProjectPoint({4, 2, 3}), {1, -1, 1}));
    EXPECT_EQ(Matrix4::Compose({1, 1, 1}, {}, {}).Inverse().ApplyToPoint({1, 2, 3}), Vector3::Zero());
}

TEST(Bounds, EdgesAreInside) {
    const Bounds box = Bounds::FromSize({1, 0, 0}, {2, 2, 2});
    EXPECT_TRUE(box.Contains({2, 1, -1}));
    EXPECT_FALSE(box.Contains({2, 1, -1.01f}));
    EXPECT_EQ(box.ClosestPoint({5, 0.5f, -7}), (Vector3{2, 0.5f, -1}));
    EXPECT_EQ((Rect{0, 0, 4, 4}).Intersection({3, 1, 4, 1}), (Rect{3, 1, 1, 1}));
    EXPECT_TRUE((Rect{0, 0, 1, 1}).Intersection({3, 3, 1, 1}).IsEmpty());
}

TEST(Colour, ReadsAndWritesHex) {
    EXPECT_EQ(Colour::FromHex("#f80")->ToHex(), "#FF8800");
    EXPECT_EQ(Colour::FromHex("1A2B3C4D")->ToHex(), "#1A2B3C4D");
    // Red goes into the lowest byte and alpha into the highest.
    EXPECT_EQ(Colour::FromRgb(0x102030).Packed(), 0xFF302010);
    for (const char* wrong : {"", "#12345", "#12g456", "#-1-1-1"}) EXPECT_FALSE(Colour::FromHex(wrong)) << wrong;
}

}  // namespace
}  // namespace Orvane
