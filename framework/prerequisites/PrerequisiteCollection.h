#pragma once

// Conditions put together. In JSON a collection is a list of entries, each naming a registered class:
//
//     [{"Type": "PackageIntComparisonPrerequisite", "Data": {"PackageKey": "level", "Comparison": 6, "Target": 5}}]
//
// Authored data may also give an entry as it gives any other object, with a "$type" among its members.

#include <memory>
#include <vector>

#include "engine/reflect/Members.h"
#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Framework::Prerequisites {

/// A copy has a list of its own, and shares the conditions.
struct PrerequisiteCollection {
    /// An entry that was stored without its data is null, and is passed over by all that ask or write.
    std::vector<std::shared_ptr<IPrerequisite>> Prerequisites;
    ORVANE_MEMBERS(PrerequisiteCollection, (), Prerequisites)

    /// Asks in order, up to the first that is not met. True for no conditions.
    bool CheckPrerequisites(const PrerequisitePackage* optionalParams = nullptr) const;

    static void Describe(RulesOf<PrerequisiteCollection>& rules);
};

struct ORPrerequisite : IPrerequisite {
    PrerequisiteCollection Prerequisites;
    ORVANE_MEMBERS(ORPrerequisite, (), Prerequisites)

    /// Asks in order, up to the first that is met. False for no conditions.
    bool IsMet(const PrerequisitePackage* optionalParams = nullptr) override;
};

}  // namespace Veskar::Framework::Prerequisites
