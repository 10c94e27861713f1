/*
 * Rewrites lists of nullable values through JSON and checks when such a value counts as present.
 */
#include <gtest/gtest.h>

#include "framework/datacontainers/SerialisableNullable.h"

namespace Veskar::Framework::DataContainers {
namespace {

template <class T>
std::string Rewritten(const std::string& json) {
    return ToJson(FromJson<std::vector<SerialisableNullable<T>>>(json).value());
}

TEST(SerialisableNullable, KeepsItsValueThroughJson) {
    // A zero stays a value; input of another kind, such as "7" or 2.5 for an int, turns into null.
    EXPECT_EQ(Rewritten<int>(R"([7, 0, null, "7", 2.5, {"a": 1}])"), "[7,0,null,null,null,null]");
    EXPECT_EQ(Rewritten<float>("[2.5, 3, null]"), "[2.5,3.0,null]");
    EXPECT_EQ(Rewritten<double>(R"([3, "NaN", null])"), R"([3.0,"NaN",null])");
    EXPECT_EQ(Rewritten<bool>("[false, 1]"), "[false,null]");
    // One above the largest 32-bit int is still a whole number, so it throws and does not become
    // null.
    EXPECT_THROW(Rewritten<int>("[2147483648]"), JsonMismatchError);
}

TEST(SerialisableNullable, SettingTheValueLeavesItEmpty) {
    SerialisableNullable<int> lives;
    lives.SetValue(5);
    EXPECT_EQ(lives.Value(), 5);
    EXPECT_EQ(lives.GetValueOrFallback(9), 9);
    EXPECT_TRUE(lives != 5);
    EXPECT_EQ(std::optional<int>(lives), std::nullopt);

    // Assignment does fill it, and 0 counts as present.
    lives = 0;
    EXPECT_EQ(std::optional<int>(lives), 0);
}

}  // namespace
}  // namespace Veskar::Framework::DataContainers
