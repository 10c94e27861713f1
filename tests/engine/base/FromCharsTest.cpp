/*
 * Checks that FromChars reads a number from the front of a character range and reports where it
 * stopped and why, as std::from_chars does. Both float and double are read.
 */
#include <limits>
#include <string_view>

#include "engine/base/FromChars.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(FromChars, ReadsFractionsByTheRulesOfTheStandardOne) {
    // No case holds this number in its text, so finding it afterwards shows that a failed read
    // leaves the variable alone.
    constexpr float untouched = 77;
    struct Case {
        std::string_view Text;
        float Number;
        int Length;
        std::errc Error = {};
    };
    // Length is how far the end moved. "2e" stops after one character because no exponent digits
    // follow, whereas 1e39 is consumed whole although it exceeds the float range.
    const Case cases[] = {
        {"-1.5e2,3", -150, 6},
        {".5.5", 0.5f, 2},
        {"1-2", 1, 1},
        {"2e", 2, 1},
        {"0x10", 0, 1},
        {std::string_view("1234", 2), 12, 2},
        {"1e-45", std::numeric_limits<float>::denorm_min(), 5},
        {"Infinity", std::numeric_limits<float>::infinity(), 8},
        {"1e39", untouched, 4, std::errc::result_out_of_range},
        {"1e-60", untouched, 5, std::errc::result_out_of_range},
        {"", untouched, 0, std::errc::invalid_argument},
        {"-", untouched, 0, std::errc::invalid_argument},
        {"+1", untouched, 0, std::errc::invalid_argument},
        {" 1", untouched, 0, std::errc::invalid_argument},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Text);
        float number = untouched;
        const auto [end, error] = FromChars(test.Text.data(), test.Text.data() + test.Text.size(), number);
        EXPECT_EQ(number, test.Number);
        EXPECT_EQ(end - test.Text.data(), test.Length);
        EXPECT_EQ(error, test.Error);
    }
}

TEST(FromChars, KeepsAllDigitsOfADouble) {
    const std::string_view text = "0.30000000000000004";
    double number = 0;
    FromChars(text.data(), text.data() + text.size(), number);
    EXPECT_EQ(number, 0.1 + 0.2);
}

}  // namespace
}  // namespace Orvane
