#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "framework/utils/StringUtils.h"

namespace Veskar::Framework::Utils {
namespace {

TEST(StringUtils, NeverCutsThroughACharacter) {
    EXPECT_EQ(StringUtils::Truncate("äöüdef", 3, "..."), "äöü...");
    EXPECT_EQ(StringUtils::Truncate("abc", 3, "..."), "abc...");
    EXPECT_EQ(StringUtils::Truncate("äö", 3, "..."), "äö");
    EXPECT_EQ(StringUtils::Truncate("abc", 0, "..."), "");
    EXPECT_EQ(StringUtils::ReplaceAt("äöü", 1, U'€'), "ä€ü");
    EXPECT_THROW(StringUtils::ReplaceAt("äöü", 3, 'x'), ArgumentOutOfRangeError);
    EXPECT_EQ(StringUtils::StripControlChars("a\né\x7F"), "a\x7F");
}

}  // namespace
}  // namespace Veskar::Framework::Utils
