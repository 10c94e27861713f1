/*
 * Checks how a single roll chooses drops from lists of chances. Within a category the chances are
 * added up from the last entry towards the first, and the first sum that reaches the roll wins; a
 * crate's list is summed from the front instead. Entries numbers what it builds, so that the picks
 * can be told apart.
 */
#include "game/combat/drops/DropPicker.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using GameplaySequencing::DropWithChanceData;

/// Each bears its place as its index.
std::vector<DropWithChanceData> Entries(std::initializer_list<std::pair<const char*, float>> chances) {
    std::vector<DropWithChanceData> entries;
    for (const auto& [category, chance] : chances) {
        DropWithChanceData& entry = entries.emplace_back();
        entry.Category = category;
        entry.Chance = chance;
        entry.Index = static_cast<int>(entries.size()) - 1;
    }
    return entries;
}

TEST(DropPicker, WalksEachCategoryBackwards) {
    const auto entries = Entries({{"Loot", 0.25f}, {"Xp", 0.5f}, {"Xp", 0.5f}, {"Loot", 0.25f}, {"Xp", 0.75f}});
    // At 0.26, Loot has 0.25 with entry 3, too little, and 0.5 with entry 0, which is picked. At
    // 0.76, Xp has 0.75 with entry 4 and 1.25 with entry 2, so entry 1 is out of reach.
    const std::pair<double, std::vector<int>> cases[] = {{0, {3, 4}}, {0.25, {3, 4}}, {0.26, {0, 4}},
                                                         {0.51, {4}}, {0.76, {2}},    {0.999, {2}}};
    for (const auto& [roll, expected] : cases) {
        std::vector<int> picked;
        DropPicker::Pick(entries, roll, [&](const DropWithChanceData& it) { picked.push_back(it.Index); });
        EXPECT_THAT(picked, testing::UnorderedElementsAreArray(expected)) << roll;
    }
}

TEST(DropPicker, RollsOnceForAllCategories) {
    TestWorld world;
    DropPicker picker;
    const auto entries = Entries({{"Loot", 0.5f}, {"", 0.5f}});
    int callsByCount[3] = {};
    for (int call = 0; call < 1000; ++call) {
        int count = 0;
        picker.GetRandomDrop(entries, [&](const auto&) { ++count; });
        ++callsByCount[count];
    }
    // Both have the same chance, so one shared roll picks both or neither; separate rolls would
    // pick one alone about half the time.
    EXPECT_EQ(callsByCount[1], 0);
    EXPECT_NEAR(callsByCount[2], 500, 60);
}

TEST(DropPicker, ACratesListIsWalkedForwardsAndMayYieldNothing) {
    const auto entries = Entries({{"", 0.3f}, {"", 0.3f}});
    EXPECT_EQ(Drops::FirstReaching(entries, 0.2), &entries[0]);
    EXPECT_EQ(Drops::FirstReaching(entries, 0.45), &entries[1]);
    // The chances add up to 0.6, and a roll beyond that finds no entry.
    EXPECT_EQ(Drops::FirstReaching(entries, 0.75), nullptr);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
