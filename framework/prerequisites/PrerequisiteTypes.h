#pragma once

#include "engine/reflect/TypeRegistry.h"
#include "framework/prerequisites/IPrerequisite.h"

namespace Veskar::Framework::Prerequisites {

/// The conditions among the registered types. JSON can have nothing else made by naming it.
class PrerequisiteTypes {
public:
    /// For a package's `RegisterTypes`. Throws `ArgumentError` if the short name is taken by a condition.
    template <std::derived_from<IPrerequisite> T>
    static void Register(TypeRegistry& types) {
        RequireFreeName(types, TypeOf<T>().Name);
        types.Add<T>();
    }

    /// By its short, full or qualified name; null for any other.
    static const TypeInfo* Lookup(std::string_view typeName);

    /// The name that entries are written with: the full name, a comma, and the module.
    static std::string QualifiedNameOf(const IPrerequisite& condition);

private:
    static void RequireFreeName(const TypeRegistry& types, const std::string& name);
};

}  // namespace Veskar::Framework::Prerequisites
