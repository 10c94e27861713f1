/*
 * Answers whether all or any of a group of conditions are met, and hands the JSON form of a
 * collection to its converter.
 */
#include "framework/prerequisites/PrerequisiteCollection.h"

#include <algorithm>

#include "engine/reflect/TypeOf.h"
#include "framework/prerequisites/PrerequisiteCollectionJsonConverter.h"

namespace Veskar::Framework::Prerequisites {

bool PrerequisiteCollection::CheckPrerequisites(const PrerequisitePackage* optionalParams) const {
    // A null entry does not block: a list of one null is met.
    return std::ranges::all_of(Prerequisites,
                               [&](const auto& condition) { return !condition || condition->IsMet(optionalParams); });
}

void PrerequisiteCollection::Describe(RulesOf<PrerequisiteCollection>& rules) {
    rules.Form(PrerequisiteCollectionJsonConverter::Read, PrerequisiteCollectionJsonConverter::Write);
}

bool ORPrerequisite::IsMet(const PrerequisitePackage* optionalParams) {
    // Here a null entry counts as not met, so a list of one null gives false.
    return std::ranges::any_of(Prerequisites.Prerequisites,
                               [&](const auto& condition) { return condition && condition->IsMet(optionalParams); });
}

}  // namespace Veskar::Framework::Prerequisites
