#include <climits>
#include <memory>

#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Orvane {
namespace {

// Rarity{3} matches no name and is therefore written as its number.
enum class Rarity { Common = 1, Epic = 5 };
ORVANE_ENUM(Rarity, Common, Epic)

TEST(Format, FillsPlacesWithValuesOfEveryKind) {
    EXPECT_EQ(Format("{1} {0} {1} {{{0}}}", "a", std::string("b")), "b a b {a}");
    EXPECT_EQ(Format("{0} {1} {2}", true, 'x', std::uint8_t{7}), "True x 7");
    EXPECT_EQ(Format("[{0}{1}{2}]", std::optional<int>(), nullptr, static_cast<const char*>(nullptr)), "[]");
    EXPECT_EQ(Format("{0:D2} {1}", std::optional(4), std::make_shared<int>(5)), "04 5");
    EXPECT_EQ(Format("{0} {0:D} {1}", Rarity::Epic, Rarity{3}), "Epic 5 3");
    EXPECT_EQ(Format("{0} {1:mm:ss}", Vector3{1, 2, 3}, TimeSpan::FromSeconds(75)), "(1.00, 2.00, 3.00) 01:15");
    // Width counts characters, not bytes: é takes two bytes in UTF-8 and still gets two spaces of
    // padding.
    EXPECT_EQ(Format("{0,3}|{0,-3}|", "é"), "  é|é  |");
    EXPECT_EQ(Join(std::vector{1, 2, 3}, ", "), "1, 2, 3");
}

TEST(Format, WritesNumbersByPattern) {
    // Halves round away from zero, judged on the short decimal form: 2.675 is stored slightly
    // below that value and still gives 2.68. A comma just before the point divides by a thousand,
    // so 1250 becomes 1.25K.
    const std::tuple<double, const char*, const char*> cases[] = {
        {0.1 + 0.2, "", "0.3"},    {100, "", "100"},         {1e15, "", "1E+15"},      {0.00001, "", "1E-05"},
        {0.0001, "", "0.0001"},    {-0.0, "", "0"},          {2.5, "F0", "3"},         {-2.5, "F0", "-3"},
        {0.5, "F0", "1"},          {-0.04, "F0", "0"},       {2.675, "F", "2.68"},     {99.96, "F1", "100.0"},
        {0.05, "F3", "0.050"},     {0.1, "P0", "10%"},       {0.125, "P0", "13%"},     {1234567.5, "N0", "1,234,568"},
        {7, "00", "07"},           {123.5, "00", "124"},     {1.5, "0.##", "1.5"},     {1.999, "0.##", "2"},
        {1250, "0,.##K", "1.25K"}, {12345, "#,0", "12,345"}, {0.256, "0.0%", "25.6%"}, {-Infinity, "F1", "-Infinity"},
    };
    for (const auto& [value, pattern, expected] : cases) EXPECT_EQ(ToText(value, pattern), expected) << pattern;

    EXPECT_EQ(Format("{0} {1:R}", 0.1f * 3, 16777216.f), "0.3 16777216");
    EXPECT_EQ(Format("{0:D2} {1:D2} {2:X2} {3:x} {4:F1}", 5, -5, 10, -1, 0), "05 -05 0A ffffffff 0.0");
    // The lowest value has no positive counterpart in its type, so its digits cannot come from
    // plain negation.
    EXPECT_EQ(ToText(LLONG_MIN, "N0"), "-9,223,372,036,854,775,808");
}

TEST(Format, ABrokenTextIsAnErrorToCatch) {
    for (const char* text : {"{1}", "{", "}", "a{0", "{}", "{x}", "{-0}", "{0{0}}", "{0,}", "{0,99999999}", "{0:D2}",
                             "{0:Q}", "{99999999999}"}) {
        EXPECT_THROW(Format(text, 1.5), FormatError) << text;
    }
}

}  // namespace
}  // namespace Orvane
