/*
 * Checks the helpers for text and version numbers: hashing, splitting, parsing and UTF-8, and the
 * order of versions.
 */
#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "engine/base/Version.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

TEST(Text, TheStableHashNeverChanges) {
    EXPECT_EQ(StableHash(""), 0u);
    EXPECT_EQ(StableHash("a"), 3570876161u);
    EXPECT_EQ(StableHash("abc"), 2291905699u);
    EXPECT_EQ(StableHash("é😀"), 1991120367u);
}

TEST(Text, SplitsTrimsAndReplaces) {
    EXPECT_THAT(Split(",a,,b", ','), ElementsAre("", "a", "", "b"));
    EXPECT_THAT(Split("a::::b::", "::", EmptyParts::Drop), ElementsAre("a", "b"));
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    // Inserted text is not searched again, or this would not end.
    EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(Replace("abc", "", "x"), "abc");
    // The ASCII letters change, while é stays as it is.
    EXPECT_EQ(ToUpper("iZé"), "IZé");
}

TEST(Text, ANumberIsTheWholeTextOrNone) {
    EXPECT_EQ(ParseInt(" +12 "), 12);
    EXPECT_EQ(ParseFloat("-1.5e2"), -150);
    for (const char* wrong : {"", "+", "+-1", "1x", "1.0", "1 2", "2147483648"}) EXPECT_FALSE(ParseInt(wrong)) << wrong;
}

TEST(Text, CharactersSurviveAndBrokenBytesAreMarked) {
    std::string text;
    for (const char32_t character : {U'a', U'é', U'€', U'😀'}) AppendCharacter(text, character);
    EXPECT_EQ(text, "aé€😀");
    EXPECT_EQ(CountCharacters(text), 4u);
    // In turn: a lone continuation byte, a cut sequence, an overlong slash, a surrogate, a value
    // beyond U+10FFFF and a byte that UTF-8 does not use. Each gives the replacement character.
    for (std::string_view broken : {"\x80", "\xE2\x82", "\xC0\xAF", "\xED\xA0\x80", "\xF7\xBF\xBF\xBF", "\xFF"}) {
        EXPECT_EQ(static_cast<int>(TakeCharacter(broken)), 0xFFFD);
    }
}

TEST(Version, ComparesPartByPartAndAMissingPartIsLowest) {
    // An empty optional compares below any value, so the first version passes as well.
    std::optional<Version> earlier;
    // Parts compare as numbers, which puts 1.10 after 1.9.5.
    for (const char* text : {"1.2", "1.2.0", "1.2.0.0", "1.9.5", "1.10", "2.0"}) {
        const std::optional<Version> version = Version::Parse(text);
        ASSERT_LT(earlier, version) << text;
        EXPECT_EQ(version->ToString(), text);
        earlier = version;
    }
    for (const char* wrong : {"", "1", "1.", "1.-2", "1.2b", "1.2.3.4.5"}) EXPECT_FALSE(Version::Parse(wrong)) << wrong;
}

}  // namespace
}  // namespace Orvane
