#include <map>
#include <set>

#include "framework/utils/CollectionUtils.h"
#include "framework/utils/ListUtils.h"
#include "framework/utils/StandardSingleton.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils {
namespace {

using testing::ElementsAre;

TEST(ListUtils, ShuffleReachesEveryOrderEquallyOften) {
    TestWorld world;
    std::map<std::vector<int>, int> counts;
    for (int round = 0; round < 6000; ++round) {
        std::vector list{1, 2, 3};
        ListUtils::Shuffle(list);
        ++counts[list];
    }
    EXPECT_EQ(counts.size(), 6u);
    for (const auto& [order, count] : counts) EXPECT_NEAR(count, 1000, 100);
}

TEST(ListUtils, PicksOnlyWhatIsThere) {
    TestWorld world;
    const std::vector list{1, 2, 3};
    EXPECT_EQ(ListUtils::PickRandomWithPredicate(list, [](int number) { return number == 2; }), 2);
    EXPECT_EQ(ListUtils::PickRandomWithPredicate(list, [](int number) { return number > 3; }), 0);
    EXPECT_THROW(ListUtils::PickRandom(std::set<int>()), ArgumentOutOfRangeError);

    int found = 0;
    EXPECT_FALSE(ListUtils::TryGetElement(
        list, [](int number) { return number > 3; }, -1, found));
    EXPECT_EQ(found, -1);
    EXPECT_THAT(ListUtils::DistinctBy(list, [](int number) { return number % 2; }), ElementsAre(1, 2));
}

TEST(ListUtils, KeepsSortedListsAndHistories) {
    std::vector list{1, 2, 4};
    EXPECT_EQ(ListUtils::InsertSorted(list, 2), 1);
    ListUtils::RemoveSortedElementsFromSortedList(list, {2, 3, 9});
    EXPECT_THAT(list, ElementsAre(1, 2, 4));

    ListUtils::TryAddToHistory(list, 5, 1);
    int removed = 0;
    EXPECT_TRUE(ListUtils::TryRemove(list, 1, removed));
    EXPECT_EQ(removed, 4);
    EXPECT_THAT(list, ElementsAre(2, 5));
}

TEST(DictionaryUtils, LaterMapsWinAndValuesKeepTheirType) {
    using Settings = std::map<std::string, std::any>;
    const Settings merged = DictionaryUtils::MergeLeft(Settings{{"a", 1}}, Settings{{"a", 2}, {"b", true}});
    int value = 0;
    EXPECT_TRUE(DictionaryUtils::TryGetValueAs(merged, "a", value, 7));
    EXPECT_EQ(value, 2);
    EXPECT_THROW(DictionaryUtils::TryGetValueAs(merged, "b", value, 7), std::bad_cast);
}

TEST(EnumFlagUtils, RefusesFlagsThatDoNotFit) {
    enum class Flags { All = -1, First = 1, Both = 3 };
    EXPECT_EQ(EnumFlagUtils::SetFlag(Flags::Both, Flags::First, false), 2u);
    EXPECT_THROW(EnumFlagUtils::SetFlag(Flags::All, Flags::First, true), ArgumentOutOfRangeError);
}

TEST(StandardSingleton, LivesUntilItIsDestroyedOrTheWorldEnds) {
    using Counter = Singleton::StandardSingleton<int>;
    {
        TestWorld world;
        EXPECT_EQ(Counter::PeekInstance(), nullptr);
        ++Counter::GetInstance();
        EXPECT_EQ(Counter::GetInstance(), 1);
        Counter::DestroySingleton();
        EXPECT_EQ(Counter::GetInstance(), 0);
    }
    EXPECT_EQ(Counter::PeekInstance(), nullptr);
}

}  // namespace
}  // namespace Veskar::Framework::Utils
