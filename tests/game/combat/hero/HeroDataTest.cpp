/*
 * Checks two pieces of hero data without a hero: the experience that levels cost, and which
 * primary weapon a player holds. Each case sets up its own TestWorld before it touches Assets.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/Types.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(ExperienceFormula, GoesOnInAStraightLineBeyondItsLastLevel) {
    TestWorld world({.Registrations = {RegisterHeroTypes}});
    Assets::AddFile("Formula.json", R"({ "$type": "ExperienceFormulaData", "Base": 10, "Limiter": 5,
                                         "Augumentation": 1, "Exponential": 2, "MaxFormulaLevel": 3 })");
    const auto& formula = *Assets::Load<ExperienceFormulaData>("Formula");

    // Level 3 is the last on the curve. From there each level adds a flat 10, so 34 becomes 44 at
    // level 4 and 54 at level 5.
    for (const auto& [level, required] : {std::pair{0u, 0.f}, {1, 16}, {3, 34}, {4, 44}, {5, 54}})
        EXPECT_FLOAT_EQ(formula.GetRequiredExperience(level), required) << level;
    EXPECT_FLOAT_EQ(formula.ExperienceForRequiredForLevel(0), 10);
    EXPECT_FLOAT_EQ(formula.ExperienceForRequiredForLevel(5), 60);
}

TEST(ExperienceFormula, TheShippedOneRisesWithEveryLevel) {
    TestWorld world({.Registrations = {RegisterHeroTypes}});
    const auto& formula = *Assets::Load<ExperienceFormulaData>(ExperienceFormulaData::ResourcePath);

    for (std::uint32_t level = 0; level < 200; ++level)
        ASSERT_GT(formula.GetRequiredExperience(level + 1), formula.GetRequiredExperience(level)) << level;
}

TEST(PlayerData, FallsBackOnTheDefaultWeapon) {
    TestWorld world;
    auto& data = Assets::Make<PlayerData>();
    data.DefaultWeapon = &Assets::Make<Weapon::WeaponData>();
    // Held by a unique_ptr, unlike the default weapon, so that it can be destroyed below while
    // still equipped.
    auto harpoon = std::make_unique<Weapon::WeaponData>();
    EXPECT_EQ(data.GetEquippedPrimaryWeapon(), data.DefaultWeapon);

    data.EquipPrimaryWeapon(harpoon.get());
    EXPECT_EQ(data.GetEquippedPrimaryWeapon(), harpoon.get());
    // Null is a valid argument and means that nothing is equipped.
    data.EquipPrimaryWeapon(nullptr);
    EXPECT_EQ(data.GetEquippedPrimaryWeapon(), data.DefaultWeapon);

    data.EquipPrimaryWeapon(harpoon.get());
    // The weapon dies without being unequipped, and the getter must then give the default instead
    // of a dangling pointer.
    harpoon.reset();
    EXPECT_EQ(data.GetEquippedPrimaryWeapon(), data.DefaultWeapon);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
