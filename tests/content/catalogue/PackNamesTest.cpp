/*
 * Checks how a pack name is split into a permutation set and a designation list, and how these
 * halves are compared, written back and expanded. Most cases go through NameOf, which parses a
 * text and passes its halves to CompatibleWith or to the PackUtils functions that build names and
 * prefixes. Refused input shows as an empty optional, and complaints in the log are claimed
 * through the test's TestWorld. The remaining cases cover tags, the quality kept in Preferences,
 * number ranges within designations, and requests with tokens in braces.
 */
#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/catalogue/RequestUtils.h"
#include "engine/device/Preferences.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Content {
namespace {

using testing::ElementsAre;

// Takes the value without asking whether there is one, so it suits only texts that the options
// accept. Tests of refused texts call the parser themselves.
ParsedPackName NameOf(std::string_view text, PackNameOptions options = {}) {
    return PackUtils::GetPermutationsAndDesignationsFromPackName(text, options).value();
}

// Each text is parsed and written back, so Read shows the normal form: upper case, ANDROID for
// NATIVE, and V1_ALL_ANY_UNI in front of a LocalOnly text. An empty Read means the text was
// refused. Wildcards among the permutations need Filter, and the unknown quality XX needs
// AllowInvalidPermutations.
TEST(PackNames, AreReadInUpperCaseOrNotAtAll) {
    TestWorld world;
    const struct {
        const char* Text;
        PackNameOptions Options;
        const char* Read;
    } cases[] = {
        {"v1_android_hi_fr-ca_data", {}, "V1_ANDROID_HI_FR-CA_DATA"},
        {"V1_NATIVE_HI_EN_X_Y", {}, "V1_ANDROID_HI_EN_X_Y"},
        {"V+01_ALL_ANY_UNI_X", {}, "V+01_ALL_ANY_UNI_X"},
        {"data__x", {.LocalOnly = true}, "V1_ALL_ANY_UNI_DATA__X"},
        {"V1_*_**_UNI_DATA", {.Filter = true}, "V1_*_**_UNI_DATA"},
        {"V1_ANDROID_XX_EN_DATA", {.AllowInvalidPermutations = true}, "V1_ANDROID_XX_EN_DATA"},
        {"V1_ANDROID_XX_EN_DATA", {.LogErrors = true}, ""},
        {"v1_android_hi_en", {.LogErrors = true}, ""},
        {"V1_*_ANY_UNI_DATA", {}, ""},
        {"V1_ANDROID__EN_DATA", {}, ""},
        {"_ALL_ANY_UNI_DATA", {}, ""},
        {"V2_ALL_ANY_UNI_DATA", {}, ""},
        {"", {}, ""},
    };
    for (const auto& [text, options, read] : cases) {
        const auto name = PackUtils::GetPermutationsAndDesignationsFromPackName(text, options);
        EXPECT_EQ(name ? PackUtils::GetPackName(name->Permutations, name->Designations) : "", read) << text;
    }
    world.ExpectError("pack name has invalid Quality permutation XX");
    world.ExpectError("pack name v1_android_hi_en doesn't contain enough parts");
    // Seven rows are refused, but only the two with LogErrors may say so in the log.
    EXPECT_EQ(world.CountLogged("pack name"), 2);
}

TEST(PackNames, CompatibleOnesGoFromTheOwnToTheUniversal) {
    // The order is that of a counter whose fastest digit is the platform, then the quality, then
    // the language, so all four EN prefixes precede the first UNI one. Three parts with an own and
    // a universal value each make 2 x 2 x 2 = 8.
    EXPECT_THAT(PackUtils::GetAllCompatiblePackPrefixes(NameOf("V1_ANDROID_HI_EN_X").Permutations),
                ElementsAre("V1_ANDROID_HI_EN", "V1_ALL_HI_EN", "V1_ANDROID_ANY_EN", "V1_ALL_ANY_EN",
                            "V1_ANDROID_HI_UNI", "V1_ALL_HI_UNI", "V1_ANDROID_ANY_UNI", "V1_ALL_ANY_UNI"));
    // Here the own values are the universal ones already, so the eight combinations must shrink to
    // one name instead of repeating it.
    const ParsedPackName universal = NameOf("V1_ALL_ANY_UNI_A_B");
    EXPECT_THAT(PackUtils::GetAllCompatiblePackNames(universal.Permutations, universal.Designations),
                ElementsAre("V1_ALL_ANY_UNI_A_B"));
}

TEST(Permutations, FitWhenEqualUniversalOrWild) {
    const PermutationSet client = NameOf("V1_ANDROID_HI_EN_X").Permutations;
    // Every part has to fit, and one misfit is enough: V1_ALL_LO_UNI_X fails by LO against HI
    // alone. A * fits any value, but ** in the place of a permutation fits none, although Filter
    // lets it be parsed.
    for (const auto& [filter, fits] : {std::pair("V1_ALL_ANY_UNI_X", true),
                                       {"*_*_HI_*_X", true},
                                       {"V1_**_HI_EN_X", false},
                                       {"V1_IOS_HI_EN_X", false},
                                       {"V1_ALL_LO_UNI_X", false},
                                       {"V1_ALL_ANY_DE_X", false}}) {
        const PermutationSet set = NameOf(filter, {.Filter = true}).Permutations;
        EXPECT_EQ(client.CompatibleWith(set), fits) << filter;
        EXPECT_EQ(set.CompatibleWith(client), fits) << filter;
    }
    const PermutationSet wild = NameOf("V1_*_HI_EN_X", {.Filter = true}).Permutations;
    // The * would fit ANDROID in the set as parsed, but the set that FromSet makes of it has lost
    // that reach.
    EXPECT_FALSE(PermutationSet::FromSet(wild).CompatibleWith(client));
}

TEST(Permutations, ComeFromTagsAndFromSetName) {
    PermutationSet set;
    for (const char* tag : {"Q_HI", "P_ALL", "L_ES419"}) EXPECT_TRUE(set.ProcessTag(tag)) << tag;
    // A refused tag must leave the set untouched, which the prefix below proves: HI and ES419 are
    // still there after nine refusals. Tags are stricter than pack names, since neither lower case
    // nor NATIVE is accepted.
    for (const char* other : {"Q_LO_X", "X_HI", "Q_lo", "P_ALL_", "P_NATIVE", "P_*", "V_v1", "V", "V_"})
        EXPECT_FALSE(set.ProcessTag(other)) << other;
    EXPECT_EQ(PackUtils::GetPackPrefix(set), "V1_ALL_HI_ES419");

    // The constructor keeps the name as given, so NATIVE is not valid here. Only SetName turns it
    // into ANDROID.
    Permutation platform(PermutationCategory::Platform(), "NATIVE");
    EXPECT_FALSE(platform.IsValid());
    platform.SetName("NATIVE");
    EXPECT_EQ(platform.FolderName(), "P_ANDROID");

    EXPECT_EQ(PlatformUtils::GetPermutationForContentPlatform(ContentPlatform::Linux), "LINUX");
    EXPECT_EQ(PlatformUtils::GetPermutationForContentPlatform(ContentPlatform::InvalidPlatform), "");
    EXPECT_EQ(PlatformUtils::GetContentPlatformForPermutation("LINUX"), ContentPlatform::Linux);
    EXPECT_EQ(PlatformUtils::GetContentPlatformForPermutation("ALL"), ContentPlatform::InvalidPlatform);
}

TEST(Permutations, TheStoredQualityCountsOnlyByItsExactName) {
    TestWorld world;
    GameClientQualityUtils::SetQualityOverride(ContentQuality::Low);
    EXPECT_EQ(GameClientQualityUtils::TryGetQualityOverride(), ContentQuality::Low);
    GameClientQualityUtils::ClearQualityOverride();
    EXPECT_FALSE(GameClientQualityUtils::TryGetQualityOverride());
    // The stored text is neither changed in case nor read as a number, so anything but an exact
    // name counts as no override at all.
    for (const char* stored : {"high", "2"}) {
        Preferences::SetText("ContentQualityOverride", stored);
        EXPECT_FALSE(GameClientQualityUtils::TryGetQualityOverride()) << stored;
    }
}

// A * stands for exactly one part. A ** at the end stands for one or more, so DATA_** takes
// DATA_X_Y but not DATA, while a leading one stands for a single part, so **_B refuses A_A_B.
// Numbers match when the ranges overlap: 1TO5 and 5-9 share the 5. Two parts that both have a #
// match only when equal, and the backward range 5-1 contains nothing.
TEST(Designations, MatchAlikeFromEitherSide) {
    TestWorld world;
    const std::tuple<const char*, const char*, bool> cases[] = {
        {"DATA", "DATA", true},
        {"DATA", "DATA_X", false},
        {"*", "X", true},
        {"*", "X_Y", false},
        {"DATA_**", "DATA_X", true},
        {"DATA_**", "DATA_X_Y", true},
        {"DATA_**", "DATA", false},
        {"DATA_**", "MAPS_X", false},
        {"**", "**", true},
        {"A_**", "A_B_**", true},
        {"**_B", "A_B", true},
        {"**_B", "A_A_B", false},
        {"LEVEL#1TO5", "LEVEL3", true},
        {"LEVEL#1TO5", "LEVEL5-9", true},
        {"LEVEL#1TO5", "LEVEL7", false},
        {"LEVEL#1TO5", "LEVEL", false},
        {"LEVEL#1TO5", "LEVELX3", false},
        {"LEVEL#1TO5", "STAGE3", false},
        {"LEVEL#1-5", "LEVEL#1-5", true},
        {"LEVEL#1-5", "LEVEL#2-3", false},
        {"LEVEL#1-5_A", "LEVEL3_B", true},
        {"LEVEL#5-1", "LEVEL0-9", false},
        {"LEVEL#", "*", true},
    };
    for (const auto& [left, right, matches] : cases) {
        // LocalOnly reads the whole text as designations, and wildcards and ranges pass there
        // without Filter.
        const DesignationList a = NameOf(left, {.LocalOnly = true}).Designations;
        const DesignationList b = NameOf(right, {.LocalOnly = true}).Designations;
        EXPECT_EQ(a.CompatibleWith(b), matches) << left << " and " << right;
        EXPECT_EQ(b.CompatibleWith(a), matches) << right << " and " << left;
    }
    // Even ** needs one part to stand for, so it doesn't match an empty list.
    EXPECT_FALSE(NameOf("**", {.LocalOnly = true}).Designations.CompatibleWith({}));
}

TEST(Designations, RangesHaveOneNumberOrTwo) {
    TestWorld world;
    using DesignationUtils::NumberRange;
    EXPECT_EQ(DesignationUtils::TryParseRange("3"), (NumberRange{3, 3}));
    for (const char* text : {"2to4", "2TO4", "2-4"})
        EXPECT_EQ(DesignationUtils::TryParseRange(text), (NumberRange{2, 4})) << text;
    // The last number exceeds 32 bits and must be refused, not cut down to a smaller one.
    for (const char* text : {"2to", "4-", "-4", "", "99999999999"})
        EXPECT_FALSE(DesignationUtils::TryParseRange(text)) << text;

    world.ExpectError("range string 2TO contains splitter TO but cannot parse 2 integers");
    world.ExpectError("range string -4 contains splitter -");
    EXPECT_EQ(world.CountLogged("range string"), 2);
}

TEST(Requests, ExpandOverTheValuesOfTheirTokens) {
    using RequestUtils::GetAllTokenPermutations;
    const RequestUtils::TokenValues values = {{"X", {"1", "2"}}, {"Y", {"a", "b"}}, {"None", {}}};
    // Tokens are replaced in the whole request before it is split at the commas, so B comes out
    // once for each value of X. The empty list of None does no harm here because the request
    // doesn't mention it.
    EXPECT_THAT(GetAllTokenPermutations("A_{X},B", values), ElementsAre("A_1", "B", "A_2", "B"));
    // Both places of Y get the same value within one combination, and Y changes faster than X. The
    // stray brace and the unknown token Z stay as written.
    EXPECT_THAT(GetAllTokenPermutations("{Y}{{X}{Y}{Z}", values),
                ElementsAre("a{1a{Z}", "b{1b{Z}", "a{2a{Z}", "b{2b{Z}"));
    // A token without values leaves no combination at all, so even A_{Z}, which doesn't use it,
    // disappears.
    EXPECT_THAT(GetAllTokenPermutations("A_{Z},{None}", values), ElementsAre());
    EXPECT_THAT(GetAllTokenPermutations("A_{},{X", values), ElementsAre("A_{}", "{X"));
    EXPECT_THAT(GetAllTokenPermutations("A_{X},B", {}), ElementsAre("A_{X}", "B"));
}

}  // namespace
}  // namespace Veskar::Framework::Content
