/*
 * Checks a map that keeps its entries in the order of insertion, through changes, erasure and keys
 * added again.
 */
#include <memory>

#include <gmock/gmock.h>

#include "engine/base/OrderedMap.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

TEST(OrderedMap, KeepsTheOrderThroughChanges) {
    OrderedMap<std::string, int> map{{"c", 1}, {"a", 2}, {"b", 3}};
    map["a"] = 4;
    EXPECT_FALSE(map.try_emplace("b", 9).second);
    // The key passed is part of the entry being erased, so erase must be finished with it before
    // the entry goes. Adding "c" again puts it last.
    EXPECT_TRUE(map.erase(map.begin()->first));
    map["c"] = 5;

    EXPECT_THAT(map.Keys(), ElementsAre("a", "b", "c"));
    EXPECT_THAT(map.Values(), ElementsAre(4, 3, 5));
    EXPECT_EQ(map.at("b"), 3);
    EXPECT_EQ(map.Find("d"), nullptr);
    EXPECT_THROW(map.at("d"), ArgumentOutOfRangeError);
}

TEST(OrderedMap, EntriesMayBeErasedOnTheWay) {
    OrderedMap<int, std::unique_ptr<int>> map;
    for (int key = 9; key > 0; --key) map.emplace(key, std::make_unique<int>(key * 10));
    // erase returns the entry that follows, so stepping on after it would skip one.
    for (auto entry = map.begin(); entry != map.end();) entry = entry->first % 3 ? map.erase(entry) : entry + 1;

    EXPECT_THAT(map.Keys(), ElementsAre(9, 6, 3));
    EXPECT_EQ(*map.at(3), 30);
}

}  // namespace
}  // namespace Orvane
