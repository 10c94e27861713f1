/*
 * Checks the geometry of single shapes and pairs: whether they overlap, the shortest push that
 * parts them, and the point of a shape closest to a given one. The pair cases sit in one table
 * that runs through both FindPenetration and Overlap, so the two must agree.
 */
#include <gtest/gtest.h>

#include "engine/physics/core/Shape.h"

namespace Orvane {
namespace {

const Quaternion k_eighthTurn = Quaternion::Euler(0, 45, 0);
const Shape k_cube = Shape::Box({}, {1, 1, 1});
// The second vector runs from the centre to the end of the inner line, so the post reaches from
// -1.5 to 1.5 in height with its radius.
const Shape k_post = Shape::Capsule({}, {0, 1, 0}, 0.5f);

TEST(Shape, FindsTheShortestWayOutOrNone) {
    struct Case {
        const char* Name;
        Shape Moving, Obstacle;
        // The push that frees Moving while Obstacle stays put, or nothing if they do not overlap.
        std::optional<Vector3> WayOut;
    };
    // Some numbers traced: the sphere inside a box is 0.3 from the nearest face and needs its
    // radius as well, 0.8 in all. The box by its edge reaches √2 = 1.4142 towards the cube, so
    // 1.4142 + 1 - 2.3 = 0.1142. The box past a corner has overlapping bounds, but along the
    // diagonal 2.687 lies between the centres and the two reach only 2.414.
    const Case cases[] = {
        {"spheres", Shape::Sphere({1.5f, 0, 0}, 1), Shape::Sphere({}, 1), Vector3{0.5f, 0, 0}},
        {"sphere over a head", Shape::Sphere({0, 2.1f, 0}, 0.5f), k_post, {}},
        {"sphere at a shoulder", Shape::Sphere({0, 0.9f, -0.8f}, 0.5f), k_post, Vector3{0, 0, -0.2f}},
        {"parallel capsules", Shape::Capsule({0.7f, 1.5f, 0}, {0, 1, 0}, 0.5f), k_post, Vector3{0.3f, 0, 0}},
        {"crossed capsules", Shape::Capsule({2, 0.5f, 0.9f}, {3, 0, 0}, 0.5f), k_post, Vector3{0, 0, 0.1f}},
        {"sphere off a corner", Shape::Sphere({1.4f, 0, 1.4f}, 0.5f), k_cube, {}},
        {"sphere inside a box", Shape::Sphere({0.2f, 0, -0.7f}, 0.5f), k_cube, Vector3{0, 0, -0.8f}},
        {"box on a sphere", k_cube, Shape::Sphere({0, -1.25f, 0}, 0.5f), Vector3{0, 0.25f, 0}},
        {"leaning capsule, by its foot", Shape::Capsule({3.3f, 0.9f, 0}, {2, -0.5f, 0}, 0.25f), k_cube, {}},
        {"capsule across an edge", Shape::Capsule({2.2f, 0, 0.2f}, {-3, 0, 3}, 0.5f), k_cube,
         Vector3{0.1536f, 0, 0.1536f}},
        {"box by its edge", Shape::Box({2.3f, 0, 0}, {1, 1, 1}, k_eighthTurn), k_cube, Vector3{0.1142f, 0, 0}},
        {"box past a corner", Shape::Box({1.9f, 0, 1.9f}, {1, 1, 1}, k_eighthTurn), k_cube, {}},
    };
    for (const Case& it : cases) {
        const std::optional<Penetration> found = FindPenetration(it.Moving, it.Obstacle);
        ASSERT_EQ(found.has_value(), it.WayOut.has_value()) << it.Name;
        // The shapes are swapped on purpose: overlap must not depend on their order.
        EXPECT_EQ(Overlap(it.Obstacle, it.Moving), it.WayOut.has_value()) << it.Name;
        if (found) EXPECT_LT(Distance(found->Normal * found->Depth, *it.WayOut), 2e-3f) << it.Name;
    }
}

TEST(Shape, GivesTheClosestPointOrThePointInside) {
    EXPECT_EQ(ClosestPointOn(k_post, {0, 9, 0}), (Vector3{0, 1.5f, 0}));
    EXPECT_EQ(ClosestPointOn(k_post, {4, 0.3f, 0}), (Vector3{0.5f, 0.3f, 0}));
    // A point already inside comes back unchanged instead of being moved to the surface.
    EXPECT_EQ(ClosestPointOn(k_post, {0.1f, 0.3f, 0}), (Vector3{0.1f, 0.3f, 0}));
    EXPECT_EQ(ClosestPointOn(Shape::Box({}, {1, 1, 1}, k_eighthTurn), {5, 0.5f, 0}),
              (Vector3{std::sqrt(2.f), 0.5f, 0}));
}

}  // namespace
}  // namespace Orvane
