/*
 * Adds this module's condition classes to a type registry, so that JSON entries can name them.
 * Calling it twice on one registry throws, as the names are then taken.
 */
#include "framework/prerequisites/Types.h"

#include "framework/prerequisites/PackagePrerequisites.h"
#include "framework/prerequisites/PrerequisiteCollection.h"
#include "framework/prerequisites/PrerequisiteTypes.h"

namespace Veskar::Framework::Prerequisites {

void RegisterTypes(TypeRegistry& types) {
    PrerequisiteTypes::Register<ORPrerequisite>(types);
    PrerequisiteTypes::Register<Game::Prerequisites::PackageIntComparisonPrerequisite>(types);
    PrerequisiteTypes::Register<Game::Prerequisites::PackageStringCheckPrerequisite>(types);
}

}  // namespace Veskar::Framework::Prerequisites
