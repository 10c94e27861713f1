/*
 * Checks what becomes of enemies that leave the view: one controller returns them to their pool,
 * another brings them back in a band ahead of where the stick points, on the sides that a locked
 * axis allows. An enemy is watched from Cull on and judged in OnUpdate, so the tests call them in
 * that order.
 */
#include <set>

#include <gtest/gtest.h>

#include "game/combat/enemies/CullingController.h"
#include "player/joystick/InputVariable.h"
#include "tests/game/combat/enemies/EnemyField.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

constexpr Vector3 k_farAway{100, 0, 0};

EnemyData& DefineStone(EnemyField& field) {
    return field.Define(
        R"("MoverData": { "$type": "StaticMoverData" }, "DamageData": { "$type": "StaticDamageData" })");
}

/// The band from 10 to 15 metres around the origin.
struct FixedBand : ISpawnBoundsProvider {
    const Bounds& InnerBounds() const override { return Inner; }
    const Bounds& OuterBounds() const override { return Outer; }
    void OnUpdate(float) override {}

    Bounds Inner{{}, {10, 1, 10}};
    Bounds Outer{{}, {15, 1, 15}};
};

TEST(CullingController, ReturnsThoseOutOfViewAndWatchesEachForOneLife) {
    EnemyField field;
    EnemyData& data = DefineStone(field);
    CullingController culling(field);
    Enemy& seen = field.Spawn(data, {5, 0, 0});
    Enemy& lost = field.Spawn(data, k_farAway);
    // The lost one is handed over twice, which must not make it be returned twice.
    for (Enemy* enemy : {&lost, &seen, &lost}) culling.Cull(*enemy);
    culling.OnUpdate(0);
    EXPECT_FALSE(seen.IsFree());
    EXPECT_TRUE(lost.IsFree());

    // It is judged by where it is born, not by where it was culled.
    ASSERT_EQ(&field.Spawn(data, {}), &lost);
    culling.Cull(lost);
    // It dies of the 10 and is born again out of view without a new Cull, so it stays only if the
    // watch ended with its former life.
    field.Hit(seen, 10);
    ASSERT_EQ(&field.Spawn(data, k_farAway), &seen);
    culling.OnUpdate(0);
    EXPECT_FALSE(lost.IsFree());
    EXPECT_FALSE(seen.IsFree());
    EXPECT_EQ(culling.WatchedCount(), 1);
}

TEST(TranslateCullingController, ChoosesTheZoneThatTheStickPointsAt) {
    using enum BoundsZone;
    // No input gives Top. The borders are not those of equal eighths, which would lie at 22.5
    // degrees: (-1, 0.5), 27 degrees off the axis, is still Left, and (-1, 0.7), 35 degrees off,
    // is TopLeft.
    const std::pair<Vector3, BoundsZone> cases[] = {
        {{}, Top},          {{0.2f, 0}, Right},    {{-1, 0.5f}, Left},     {{0, -1}, Bottom},
        {{1, 1}, TopRight}, {{-1, 0.7f}, TopLeft}, {{1, -1}, BottomRight}, {{-1, -1}, BottomLeft},
    };
    for (const auto& [input, zone] : cases) EXPECT_EQ(TranslateCullingController::GetTranslateZone(input), zone);
}

TEST(TranslateCullingController, BringsThemBackAheadWithinWhatTheLockAllows) {
    const struct {
        Axis Lock;
        Vector3 Input;
        std::set<std::string> Sides;
    } cases[] = {
        {Axis::None, {1, 0}, {"right"}}, {Axis::X, {1, 0}, {"top", "bottom"}}, {Axis::X, {-1, -1}, {"bottom"}},
        {Axis::Y, {-1, 1}, {"left"}},    {Axis::Y, {}, {"left", "right"}},
    };
    for (const auto& [lock, stick, expected] : cases) {
        EnemyField field;
        Core::Template::Joystick::InputVariable input;
        input.SetValue(stick);
        AxisLockedTranslateCullingController culling(field, &input, std::make_unique<FixedBand>(), lock);
        Enemy& enemy = field.Spawn(DefineStone(field), {});
        culling.Cull(enemy);

        std::set<std::string> sides;
        // Where two sides are allowed, both have to turn up; were they equally likely, 20 rounds
        // would miss one about twice in a million. Cull was called just once, so an enemy brought
        // back must stay watched.
        for (int round = 0; round < 20; ++round) {
            enemy.Translate(k_farAway);
            culling.OnUpdate(0);
            const Vector3 at = enemy.Position();
            // Being out of view is asked first, since an enemy left far out at positive x would
            // otherwise read as right.
            sides.insert(field.ShouldBeCulled(at) ? "lost"
                         : std::abs(at.x) > 10    ? (at.x > 0 ? "right" : "left")
                         : at.z > 0               ? "top"
                                                  : "bottom");
        }
        EXPECT_EQ(sides, expected);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Enemies
