#pragma once

// What the member lists let us do with any object: copy it, compare it, reach a member by name. Only listed members
// take part. Owned objects are copied and compared in depth; assets and what a `Ref` refers to by identity.

#include "engine/reflect/TypeOf.h"

namespace Orvane {

/// Tells what a copied `Ref` is to refer to in place of its target.
using Redirection = Callback<AnyObject, AnyObject>;

/// Both throw `InvalidOperationError` on meeting an owned object whose class is not registered.
void CopyValue(const TypeInfo& type, void* to, const void* from, const Redirection* redirect = nullptr);
bool AreValuesEqual(const TypeInfo& type, const void* one, const void* other);

/// The table of what an object really is, given that of the class by which it is held. Throws
/// `InvalidOperationError` if that class is not registered.
const TypeInfo& RealTypeOf(AnyObject object, const TypeInfo& heldAs);

/// A new object of the same class with the same members.
AnyObject CloneObject(AnyObject original, const TypeInfo& heldAs, const Redirection* redirect = nullptr);

template <class T>
void CopyMembers(T& to, const T& from) {
    CopyValue(TypeOf<T>(), &to, &from);
}

template <class T>
T DeepCopy(const T& original) {
    T copy = T();
    CopyMembers(copy, original);
    return copy;
}

/// A deep copy as the class that the original really is.
template <class T>
std::unique_ptr<T> Clone(const T& original) {
    return std::unique_ptr<T>(static_cast<T*>(CloneObject(AnyObject::Of(&original), TypeOf<T>()).As(typeid(T))));
}

template <class T>
bool DeepEquals(const T& one, const T& other) {
    const AnyObject first = AnyObject::Of(std::addressof(one));
    const AnyObject second = AnyObject::Of(std::addressof(other));
    return *first.Class == *second.Class &&
           AreValuesEqual(RealTypeOf(first, TypeOf<T>()), first.Address, second.Address);
}

/// A member that was found by name. It is good for as long as its object lives.
struct MemberView {
    const TypeInfo* Type = nullptr;  // null if there is no such member
    void* Address = nullptr;

    explicit operator bool() const { return Type != nullptr; }

    /// Null unless it is exactly a `Value`.
    template <class Value>
    Value* As() const {
        return Type && *Type->Id == typeid(Value) ? static_cast<Value*>(Address) : nullptr;
    }
};

/// `path` is a name as authored data gives it, or several with dots between them: "Stats.Speed", "Offset.y".
MemberView FindMember(const TypeInfo& type, void* object, std::string_view path);

/// Looks in the class that the object really is, if that is registered.
MemberView FindMember(AnyObject object, const TypeInfo& heldAs, std::string_view path);

template <class T>
MemberView FindMember(T& object, std::string_view path) {
    return FindMember(AnyObject::Of(&object), TypeOf<T>(), path);
}

/// False if there is no such member of exactly that type.
template <class T, class Value>
[[nodiscard]] bool SetMember(T& object, std::string_view path, Value value) {
    Value* member = FindMember(object, path).template As<Value>();
    if (member) *member = std::move(value);
    return member != nullptr;
}

}  // namespace Orvane
