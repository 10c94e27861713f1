/*
 * Checks how Crowd keeps walkers apart in settings from a dense throng to a single pair. The
 * caller writes the wished move into each Walker's Step, Separate changes those steps in place,
 * and the caller then adds them to the positions. Throng wraps this cycle and measures how tightly
 * the walkers stand.
 */
#include <random>

#include <gtest/gtest.h>

#include "engine/physics/core/Crowd.h"

namespace Orvane {
namespace {

constexpr float k_radius = 0.4f;

struct Throng {
    std::vector<Walker> Walkers;
    Crowd Tested;

    Throng(int count, float spread, Vector2 middle = {}) {
        // The fixed seed gives the same layout in every run, so the limits below do not flicker.
        std::mt19937 dice(3);
        std::uniform_real_distribution<float> offset(-1, 1);
        for (int i = 0; i < count; ++i) {
            Walkers.push_back({.Position = middle + Vector2{offset(dice), offset(dice)} * spread, .Radius = k_radius});
        }
    }

    void WalkTo(Vector2 goal, float pace, int steps) {
        while (steps-- > 0) {
            // The clamp lets a walker closer than the pace land on the goal instead of
            // overshooting. With pace 0 the wish is zero, and Separate alone moves anyone.
            for (Walker& walker : Walkers) walker.Step = ClampLength(goal - walker.Position, pace);
            Tested.Separate(Walkers);
            for (Walker& walker : Walkers) walker.Position += walker.Step;
        }
    }

    /// 1 when the walkers near a spot cover as much ground as there is.
    float DensityAround(Vector2 spot, float range) const {
        const auto isNear = [&](const Walker& walker) { return Distance(walker.Position, spot) < range; };
        // Ratio of the walkers' area to the circle's: at range 4 each walker counts (0.4 / 4)² =
        // 0.01, so 100 of them make 1. Only centres are tested, so walkers on the rim count whole
        // or not at all.
        return std::count_if(Walkers.begin(), Walkers.end(), isNear) * Square(k_radius / range);
    }
};

TEST(Crowd, ThousandsPressingOnOnePointNeitherCollapseNorTremble) {
    for (const auto& [count, pace] : {std::pair{10'000, 0.06f}, {2'000, 0.16f}}) {
        const Vector2 goal{700, -300};
        // The spread grows with the root of the count, so both throngs start equally loose, at a
        // density of about 0.62, and have to pack themselves.
        Throng throng(count, std::sqrt(count) * 0.45f, goal);
        throng.WalkTo(goal, pace, 500);
        const std::vector<Walker> before = throng.Walkers;
        throng.WalkTo(goal, pace, 1);

        float change = 0;
        // Compares the steps of two successive rounds after 500 to settle; walkers that shook to
        // and fro would show a large mean change.
        for (int i = 0; i < count; ++i) change += Distance(throng.Walkers[i].Step, before[i].Step);
        EXPECT_LT(change / count, 0.002f) << "at pace " << pace;
        EXPECT_LT(throng.DensityAround(goal, 4), 1.6f) << "at pace " << pace;
        EXPECT_GT(throng.DensityAround(goal, 12), 0.8f) << "at pace " << pace;
    }
}

TEST(Crowd, AHeapInOneSpotSpreadsOutWithoutFlingingAnyone) {
    // Spread 0 puts all of them on exactly the same point, where no direction leads from one to
    // another. The density within 3 starts at about 17.8.
    Throng throng(1000, 0);
    for (int step = 0; step < 750; ++step) {
        throng.WalkTo({}, 0, 1);
        for (const Walker& walker : throng.Walkers) ASSERT_LT(walker.Step.Length(), k_radius);
    }
    EXPECT_LT(throng.DensityAround({}, 3), 2.f);
}

TEST(Crowd, AGiantWadesThroughTheSmall) {
    Throng throng(400, 7);
    throng.Walkers.push_back({.Position = {0, -12}, .Radius = 3, .Mass = 100});
    for (int step = 0; step < 240; ++step) {
        // Mass picks out the giant, the only one that wishes to move. Unhindered it would cover
        // 240 * 0.05 = 12 and reach y = 0; it may lose at most 4 of that.
        for (Walker& walker : throng.Walkers) walker.Step = {0, walker.Mass > 1 ? 0.05f : 0};
        throng.Tested.Separate(throng.Walkers);
        for (Walker& walker : throng.Walkers) walker.Position += walker.Step;
    }
    const Walker giant = throng.Walkers.back();
    // The giant has to go before the count, or it would find itself at its own centre.
    throng.Walkers.pop_back();
    EXPECT_GT(giant.Position.y, -4);
    EXPECT_EQ(throng.DensityAround(giant.Position, 2.5f), 0);
}

TEST(Crowd, ThoseWhoFlyOverHeadsAreNotHeldUp) {
    // They are only 0.3 apart on the ground, so height alone keeps them from pushing each other.
    std::vector<Walker> walkers{{.Step = {0.1f, 0}, .Bottom = 2, .Top = 3}, {.Position = {0.3f, 0}}};
    Crowd().Separate(walkers);
    EXPECT_EQ(walkers[0].Step, (Vector2{0.1f, 0}));
    EXPECT_EQ(walkers[1].Step, Vector2{});
}

}  // namespace
}  // namespace Orvane
