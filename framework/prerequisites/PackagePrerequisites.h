/*
 * Two conditions set up from data: a target, the key of the entry to look at, and the comparison
 * to make. The number one inherits progress towards its target, whereas the text one can only be
 * met or not.
 */
#pragma once

// Conditions on one entry of the package that they are asked with. An entry of another type throws
// `std::bad_any_cast`.

#include "framework/prerequisites/ComparisonPrerequisite.h"

namespace Veskar::Game::Prerequisites {

struct PackageIntComparisonPrerequisite : IntComparisonPrerequisiteBase {
    int Target = 0;
    std::string PackageKey;
    // Until a comparison is set, the condition is not met, whatever the entry holds.
    ComparisonEnum Comparison = ComparisonEnum::Never;
    ORVANE_MEMBERS(PackageIntComparisonPrerequisite, (IntComparisonPrerequisiteBase), Target, PackageKey, Comparison)

    std::optional<int> FirstValue(const PrerequisitePackage* parameters) const override;
    // The target is a member, so the second value is never missing and only the entry can be.
    std::optional<int> SecondValue(const PrerequisitePackage*) const override { return Target; }
    ComparisonEnum ComparisonType() const override { return Comparison; }
};

/// Compares letter for letter, so case counts.
struct PackageStringCheckPrerequisite : IPrerequisite {
    // Not interchangeable with the enum of the same name outside: `Equal` is 0 here and 2 there.
    enum class ComparisonEnum { Equal, NotEqual, Contains, DoesNotContain };
    ORVANE_NESTED_ENUM(ComparisonEnum, Equal, NotEqual, Contains, DoesNotContain)

    std::string Target;
    std::string PackageKey;
    ComparisonEnum Comparison = ComparisonEnum::Equal;
    ORVANE_MEMBERS(PackageStringCheckPrerequisite, (), Target, PackageKey, Comparison)

    std::optional<std::string> FirstValue(const PrerequisitePackage* parameters) const;
    std::optional<std::string> SecondValue(const PrerequisitePackage*) const { return Target; }
    bool IsMet(const PrerequisitePackage* optionalParams = nullptr) override;

    static void Describe(RulesOf<PackageStringCheckPrerequisite>& rules);
};

}  // namespace Veskar::Game::Prerequisites
