#include "engine/reflect/Objects.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/base/Errors.h"
#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {
namespace {

using Entry = std::pair<const void*, const void*>;

const TypeInfo* FindRealType(AnyObject object, const TypeInfo& heldAs) {
    if (*object.Class == *heldAs.Id) return &heldAs;
    for (const ClassChoice::Case& known : heldAs.Choice.Cases) {
        if (*known.Type().Id == *object.Class) return &known.Type();
    }
    const RegisteredType* registered = Global<TypeRegistry>().Find(*object.Class);
    return registered ? registered->Info : nullptr;
}

bool CopyInto(const TypeInfo& type, void* to, const void* from, const Redirection* redirect) {
    CopyValue(type, to, from, redirect);
    return true;
}

void CopyRecord(const TypeInfo& type, void* to, const void* from, const Redirection* redirect) {
    if (type.Assign) return type.Assign(to, from);
    for (const MemberInfo& member : type.Members) {
        if (member.Type) CopyValue(member.Type(), member.In(to), member.In(from), redirect);
    }
}

void CopyEntries(const TypeInfo& type, void* to, const void* from, const Redirection* redirect) {
    const TypeInfo& element = type.Element();
    if (type.Clear) type.Clear(to);
    char* nextInArray = static_cast<char*>(to);
    type.ForEach(from, [&](const void* key, const void* value) {
        const auto copyValue = [&](void* copy) { return CopyInto(element, copy, value, redirect); };
        if (type.Put) {
            type.Put(
                to, [&](void* copy) { return CopyInto(type.Key(), copy, key, redirect); }, copyValue);
        } else if (type.Append) {
            type.Append(to, copyValue);
        } else {
            copyValue(nextInArray);
            nextInArray += element.Size;
        }
    });
}

template <class Number>
bool AreNumbersEqual(const void* one, const void* other, std::size_t bytes) {
    const auto* first = static_cast<const Number*>(one);
    return std::equal(
        first, first + bytes / sizeof(Number), static_cast<const Number*>(other),
        [](Number left, Number right) { return left == right || (std::isnan(left) && std::isnan(right)); });
}

std::vector<Entry> EntriesOf(const TypeInfo& type, const void* holder) {
    std::vector<Entry> entries;
    type.ForEach(holder, [&](const void* key, const void* value) { entries.emplace_back(key, value); });
    return entries;
}

bool AreEntriesEqual(const TypeInfo& type, const void* one, const void* other) {
    const auto areEqual = [&](const Entry& left, const Entry& right) {
        return (!type.Key || AreValuesEqual(type.Key(), left.first, right.first)) &&
               AreValuesEqual(type.Element(), left.second, right.second);
    };
    const std::vector<Entry> first = EntriesOf(type, one), second = EntriesOf(type, other);
    if (type.Kind == TypeKind::Set || type.Kind == TypeKind::Map) {
        return std::is_permutation(first.begin(), first.end(), second.begin(), second.end(), areEqual);
    }
    return std::ranges::equal(first, second, areEqual);
}

MemberView Step(MemberView from, std::string_view name) {
    const TypeInfo& type = *from.Type;
    switch (type.Kind) {
        case TypeKind::Record: {
            const MemberInfo* member = type.FindMember(name);
            return member ? MemberView{&member->Type(), member->In(from.Address)} : MemberView{};
        }
        case TypeKind::Optional:
        case TypeKind::Owner: {
            const AnyObject held = type.Get(from.Address);
            return held.Address ? FindMember(held, type.Element(), name) : MemberView{};
        }
        case TypeKind::Floats:
        case TypeKind::Colour: {
            const std::size_t index = std::string_view(type.Kind == TypeKind::Colour ? "rgba" : "xyzw").find(name);
            if (name.size() != 1 || index >= type.Size / sizeof(float)) return {};
            return {&TypeOf<float>(), static_cast<float*>(from.Address) + index};
        }
        default: return {};
    }
}

}  // namespace

const TypeInfo& RealTypeOf(AnyObject object, const TypeInfo& heldAs) {
    if (const TypeInfo* type = FindRealType(object, heldAs)) return *type;
    throw InvalidOperationError("The type " + DottedName(*object.Class) + " is not registered.");
}

AnyObject CloneObject(AnyObject original, const TypeInfo& heldAs, const Redirection* redirect) {
    const TypeInfo& type = RealTypeOf(original, heldAs);
    if (!type.Create) throw InvalidOperationError("The type " + type.FullName + " cannot be made without arguments.");

    std::unique_ptr<void, void (*)(void*)> copy(type.Create(), type.Destroy);
    CopyValue(type, copy.get(), original.Address, redirect);
    return {copy.release(), type.Id};
}

void CopyValue(const TypeInfo& type, void* to, const void* from, const Redirection* redirect) {
    if (to == from) return;
    if (type.IsPlain()) {
        std::memcpy(to, from, type.Size);
        return;
    }

    switch (type.Kind) {
        case TypeKind::Text: *static_cast<std::string*>(to) = *static_cast<const std::string*>(from); return;
        case TypeKind::Record: return CopyRecord(type, to, from, redirect);
        case TypeKind::Optional: {
            const AnyObject value = type.Get(from);
            if (!value.Address) return type.Clear(to);
            type.Set(to, nullptr);
            return CopyValue(type.Element(), type.Get(to).Address, value.Address, redirect);
        }
        case TypeKind::Owner: {
            const AnyObject owned = type.Get(from);
            if (!owned.Address) return type.Clear(to);
            return type.Set(to, CloneObject(owned, type.Element(), redirect).As(*type.Target));
        }
        case TypeKind::SceneLink: {
            AnyObject target = type.Get(from);
            if (target.Address && redirect) target = (*redirect)(target);
            return type.Set(to, target.As(*type.Target));
        }
        default: return CopyEntries(type, to, from, redirect);
    }
}

bool AreValuesEqual(const TypeInfo& type, const void* one, const void* other) {
    switch (type.Kind) {
        case TypeKind::Float:
        case TypeKind::Floats:
        case TypeKind::Rotation:
        case TypeKind::Colour: return AreNumbersEqual<float>(one, other, type.Size);
        case TypeKind::Double: return AreNumbersEqual<double>(one, other, type.Size);
        case TypeKind::Date: return *static_cast<const DateTime*>(one) == *static_cast<const DateTime*>(other);
        case TypeKind::Text: return *static_cast<const std::string*>(one) == *static_cast<const std::string*>(other);
        case TypeKind::SceneLink: return type.Get(one).Address == type.Get(other).Address;
        case TypeKind::Record:
            if (type.Equal) return type.Equal(one, other);
            return std::ranges::all_of(type.Members, [&](const MemberInfo& member) {
                return !member.Type || AreValuesEqual(member.Type(), member.In(one), member.In(other));
            });
        case TypeKind::Optional:
        case TypeKind::Owner: {
            const AnyObject first = type.Get(one), second = type.Get(other);
            if (!first.Address || !second.Address) return first.Address == second.Address;
            return *first.Class == *second.Class &&
                   AreValuesEqual(RealTypeOf(first, type.Element()), first.Address, second.Address);
        }
        default: return type.IsPlain() ? std::memcmp(one, other, type.Size) == 0 : AreEntriesEqual(type, one, other);
    }
}

MemberView FindMember(const TypeInfo& type, void* object, std::string_view path) {
    const std::size_t dot = path.find('.');
    const MemberView member = Step({&type, object}, path.substr(0, dot));
    if (!member || dot == std::string_view::npos) return member;
    return FindMember(*member.Type, member.Address, path.substr(dot + 1));
}

MemberView FindMember(AnyObject object, const TypeInfo& heldAs, std::string_view path) {
    if (const TypeInfo* type = FindRealType(object, heldAs)) return FindMember(*type, object.Address, path);
    return FindMember(heldAs, object.As(*heldAs.Id), path);
}

}  // namespace Orvane
