/*
 * Looks up the entry under `PackageKey` and compares it with the fixed target. The number
 * condition supplies only its values and leaves verdict and progress to its base, while the text
 * condition decides for itself.
 */
#include "framework/prerequisites/PackagePrerequisites.h"

#include "engine/base/Text.h"
#include "framework/prerequisites/PrerequisitePackage.h"

namespace Veskar::Game::Prerequisites {

std::optional<int> PackageIntComparisonPrerequisite::FirstValue(const PrerequisitePackage* parameters) const {
    return PrerequisitePackage::EntryOf<int>(parameters, PackageKey);
}

std::optional<std::string> PackageStringCheckPrerequisite::FirstValue(const PrerequisitePackage* parameters) const {
    return PrerequisitePackage::EntryOf<std::string>(parameters, PackageKey);
}

bool PackageStringCheckPrerequisite::IsMet(const PrerequisitePackage* optionalParams) {
    const std::optional<std::string> entry = FirstValue(optionalParams);
    if (!entry) {
        // Called for its log line alone; the verdict is returned separately.
        Detail::MissingValue("first");
        return false;
    }

    switch (Comparison) {
        // These are the nested enum's values, as its name hides the namespace's inside this class.
        case ComparisonEnum::Equal: return *entry == Target;
        case ComparisonEnum::NotEqual: return *entry != Target;
        case ComparisonEnum::Contains: return Contains(*entry, Target);
        case ComparisonEnum::DoesNotContain: return !Contains(*entry, Target);
    }
    // Only a value outside the four gets this far.
    Detail::UnknownComparison(ToText(Comparison));
    return false;
}

void PackageStringCheckPrerequisite::Describe(RulesOf<PackageStringCheckPrerequisite>& rules) {
    rules.Member(&PackageStringCheckPrerequisite::Comparison).AsName();
}

}  // namespace Veskar::Game::Prerequisites
