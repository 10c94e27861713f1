#pragma once

// Types and members by name, for the types that were registered and the members that were listed.

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Errors.h"
#include "engine/reflect/Objects.h"

namespace Veskar::Framework::Utils {

struct TypeUtils {
    static bool ImplementsInterface(const std::type_info& type, const std::type_info& interface);

    /// In the order of their registration, `base` itself included.
    static std::vector<const TypeInfo*> FindAllDerivedTypes(const std::type_info& base, bool excludeTemplate = false,
                                                            bool excludeAbstract = false);

    /// Throws `ArgumentError` for a type that is no `Base` or cannot be made without arguments.
    template <class Base>
    static std::function<std::unique_ptr<Base>()> GetConstructorDelegate(const TypeInfo& type) {
        RequireCreatable(type, typeid(Base));
        return [&type] {
            return std::unique_ptr<Base>(static_cast<Base*>(AnyObject{type.Create(), type.Id}.As(typeid(Base))));
        };
    }

    template <class Base>
    static std::unique_ptr<Base> CreateInstance(const TypeInfo& type) {
        return GetConstructorDelegate<Base>(type)();
    }

private:
    static void RequireCreatable(const TypeInfo& type, const std::type_info& base);
};

/// A member is good for the class of the object on which it was found. Asking for a member that is not there, or for
/// a value of another type than the member's, throws `ArgumentError`.
struct MemberUtils {
    /// Null for no object.
    template <class T>
    static const MemberInfo* GetMemberInfo(const T* object, std::string_view memberName) {
        return object ? &RequireMember(RealTypeOf(AnyObject::Of(object), TypeOf<T>()), memberName) : nullptr;
    }

    /// Throws `NotImplementedError` for a member that is only computed for JSON.
    static const TypeInfo& GetMemberType(const MemberInfo& member);

    template <class Value>
    static const Value& GetValue(const MemberInfo& member, const auto& forObject) {
        return *static_cast<Value*>(AddressOf(member, AnyObject::Of(&forObject), typeid(Value)));
    }

    template <class Value, class T>
        requires(!std::is_const_v<T>)
    static void SetValue(const MemberInfo& member, T& forObject, Value value) {
        *static_cast<Value*>(AddressOf(member, AnyObject::Of(&forObject), typeid(Value))) = std::move(value);
    }

private:
    static const MemberInfo& RequireMember(const TypeInfo& type, std::string_view name);
    static void* AddressOf(const MemberInfo& member, AnyObject object, const std::type_info& valueType);
};

}  // namespace Veskar::Framework::Utils
