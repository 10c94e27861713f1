/*
 * Finds conditions in the global type registry by the names used in JSON, gives the name to write,
 * and refuses a second condition of the same short name.
 */
#include "framework/prerequisites/PrerequisiteTypes.h"

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"

namespace Veskar::Framework::Prerequisites {
namespace {

// The game is one program: every condition is written with this module, and the one that is read decides nothing.
constexpr const char* k_module = "Framework.Prerequisites, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";

}  // namespace

const TypeInfo* PrerequisiteTypes::Lookup(std::string_view typeName) {
    const std::string_view name = SplitOnce(typeName, ',').first;
    const RegisteredType* found = Global<TypeRegistry>().Find(name, typeid(IPrerequisite));
    if (!found) return nullptr;
    // A full name may be followed by a module, whose text is ignored; a short name must stand
    // alone. "ORPrerequisite" is found, "ORPrerequisite, X" is not.
    return name == found->Info->FullName || typeName == found->Info->Name ? found->Info : nullptr;
}

std::string PrerequisiteTypes::QualifiedNameOf(const IPrerequisite& condition) {
    const RegisteredType* type = Global<TypeRegistry>().Find(typeid(condition));
    return (type ? type->Info->FullName : DottedName(typeid(condition))) + ", " + k_module;
}

void PrerequisiteTypes::RequireFreeName(const TypeRegistry& types, const std::string& name) {
    // Asks for conditions only, so a type of another kind may share the name.
    if (types.FindAll(name, typeid(IPrerequisite)).empty()) return;
    throw ArgumentError("prerequisiteType", "A prerequisite called " + name + " is registered already.");
}

}  // namespace Veskar::Framework::Prerequisites
