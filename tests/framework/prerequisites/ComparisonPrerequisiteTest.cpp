/*
 * Checks conditions that compare a value from a package, or a date, with a target. Whether a
 * condition is met and how far it has come are tested apart, since progress also depends on a base
 * value from which the way to the target is measured. Tables of cases cover the comparisons, and
 * single tests cover dates, input that cannot be compared and texts.
 */
#include "framework/prerequisites/PackagePrerequisites.h"
#include "framework/prerequisites/PrerequisitePackage.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Game::Prerequisites {
namespace {

using enum ComparisonEnum;

PackageIntComparisonPrerequisite Level(ComparisonEnum comparison, int target) {
    PackageIntComparisonPrerequisite condition;
    condition.PackageKey = "level";
    condition.Comparison = comparison;
    condition.Target = target;
    return condition;
}

// Returns the progress and checks on the way that the two results agree: a progress that is not
// known is reported as false together with a negative number.
float ProgressOf(IPrerequisiteProgress& condition, const PrerequisitePackage& package) {
    bool met = false;
    float progress = 0;
    const bool isKnown = condition.TryGetProgress(&package, met, progress);
    EXPECT_EQ(isKnown, progress >= 0);
    return progress;
}

TEST(ComparisonPrerequisite, ComparesBelowAtAndAboveTheTarget) {
    // The three signs stand for the levels 4, 5 and 6 against the target 5, so "-yy" means not met
    // at 4 but met at 5 and 6.
    const std::pair<ComparisonEnum, const char*> cases[] = {{Never, "---"},        {Less, "y--"},    {Equal, "-y-"},
                                                            {LessEqual, "yy-"},    {Greater, "--y"}, {NotEqual, "y-y"},
                                                            {GreaterEqual, "-yy"}, {Always, "yyy"}};
    for (const auto& [comparison, expected] : cases) {
        std::string answers;
        for (const int level : {4, 5, 6}) {
            const PrerequisitePackage package{{"level", level}};
            answers += Level(comparison, 5).IsMet(&package) ? 'y' : '-';
        }
        EXPECT_EQ(answers, expected) << ToText(comparison);
    }
}

TEST(ComparisonPrerequisite, CountsProgressFromTheBase) {
    // Each row holds comparison, base, level and progress, with the target 10. Level 5 from base 0
    // gives 5/10, but Greater has to reach 11 and gives 5/11. Results stay within 0 and 1, as 12
    // and -3 show. The way may lead down: from 30 to 10, level 25 has gone 5 of 20. When base and
    // target are equal there is no way to measure, and the progress is 1 even at level 2.
    const std::tuple<ComparisonEnum, int, int, float> cases[] = {
        {GreaterEqual, 0, 5, 0.5f}, {Greater, 0, 5, 5 / 11.f}, {GreaterEqual, 0, 12, 1},
        {GreaterEqual, 0, -3, 0},   {GreaterEqual, 10, 2, 1},  {LessEqual, 30, 25, 0.25f},
        {Never, 0, 10, 0},          {Always, 0, 0, 1},         {NotEqual, 0, 4, 1}};
    for (const auto& [comparison, base, level, progress] : cases) {
        auto condition = Level(comparison, 10);
        condition.ComparisonBaseValue = base;
        EXPECT_FLOAT_EQ(ProgressOf(condition, {{"level", level}}), progress) << ToText(comparison) << level;
    }
}

TEST(ComparisonPrerequisite, ADateThatMustBePassedLiesASecondLater) {
    struct AfterBase : TimeComparisonPrerequisiteBase {
        std::optional<DateTime> FirstValue(const PrerequisitePackage* parameters) const override {
            return PrerequisitePackage::EntryOf<DateTime>(parameters, "now");
        }
        // Base and target are the same moment, so all of the way comes from the extra second that
        // Greater asks for: 0.25 seconds past it is a quarter.
        std::optional<DateTime> SecondValue(const PrerequisitePackage*) const override { return ComparisonBaseValue; }
        ComparisonEnum ComparisonType() const override { return Greater; }
    } condition;
    condition.ComparisonBaseValue = DateTime::Parse("2024-05-01T12:00:00Z").value();
    EXPECT_EQ(ProgressOf(condition, {{"now", condition.ComparisonBaseValue + TimeSpan::FromSeconds(0.25)}}), 0.25f);
}

TEST(ComparisonPrerequisite, WhatCannotBeComparedIsNotMet) {
    TestWorld world;
    world.ExpectError("Failed to determine first value, returning false");
    // Without a package there is no first value, and then even Always is not met.
    EXPECT_FALSE(Level(Always, 5).IsMet());
    EXPECT_FALSE(PackageStringCheckPrerequisite().IsMet());

    world.ExpectError("Cannot evaluate comparison 9, returning false");
    // 9 is not one of the comparisons, so the progress is unknown and comes back as -1, although
    // the level equals the target.
    auto unknown = Level(ComparisonEnum{9}, 5);
    EXPECT_EQ(ProgressOf(unknown, {{"level", 5}}), -1);

    const PrerequisitePackage asText{{"level", "5"}}, asEnum{{"level", NotEqual}};
    // A text is not parsed into a number, even if it reads "5", whereas an enum value counts as
    // its number: NotEqual is 5.
    EXPECT_THROW(Level(Equal, 5).IsMet(&asText), std::bad_cast);
    EXPECT_TRUE(Level(Equal, 5).IsMet(&asEnum));
}

TEST(PackageStringCheckPrerequisite, MindsCase) {
    using Check = PackageStringCheckPrerequisite::ComparisonEnum;
    // The signs stand for the names "ab", "xaby" and "AB" against the target "ab". The last
    // neither equals nor contains it, because case matters.
    const std::pair<Check, const char*> cases[] = {
        {Check::Equal, "y--"}, {Check::NotEqual, "-yy"}, {Check::Contains, "yy-"}, {Check::DoesNotContain, "--y"}};
    for (const auto& [check, expected] : cases) {
        PackageStringCheckPrerequisite condition;
        condition.PackageKey = "name";
        condition.Target = "ab";
        condition.Comparison = check;
        std::string answers;
        for (const char* name : {"ab", "xaby", "AB"}) {
            const PrerequisitePackage package{{"name", name}};
            answers += condition.IsMet(&package) ? 'y' : '-';
        }
        EXPECT_EQ(answers, expected) << ToText(check);
    }
}

}  // namespace
}  // namespace Veskar::Game::Prerequisites
