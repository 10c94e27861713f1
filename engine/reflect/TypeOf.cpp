#include "engine/reflect/TypeOf.h"

#include <algorithm>

namespace Orvane {
namespace {

template <class T, TypeKind Kind>
void FillBuiltIn(TypeInfo& type) {
    type.Kind = Kind;
    type.IsSigned = std::is_signed_v<T>;
    type.Create = []() -> void* { return new T(); };
    type.Destroy = [](void* value) { delete static_cast<T*>(value); };
}

std::ptrdiff_t BaseOffset(const TypeInfo& type, void* (*toBase)(void*)) {
    // The cast to a base that is not virtual only adds to the address: no object needs to be there.
    constexpr std::align_val_t k_alignment{64};
    void* place = ::operator new(type.Size, k_alignment);
    const std::ptrdiff_t offset = static_cast<char*>(toBase(place)) - static_cast<char*>(place);
    ::operator delete(place, k_alignment);
    return offset;
}

}  // namespace

#define ORVANE_DEFINE_TYPE(Type, Kind)                                                         \
    template <>                                                                                \
    const TypeInfo& TypeOf<Type>() {                                                           \
        static const TypeInfo& type =                                                          \
            Reflection::Build(typeid(Type), sizeof(Type), &FillBuiltIn<Type, TypeKind::Kind>); \
        return type;                                                                           \
    }
ORVANE_BUILT_IN_TYPES(ORVANE_DEFINE_TYPE)

const TypeInfo& Reflection::Build(const std::type_info& id, std::size_t size, void (*fill)(TypeInfo&)) {
    auto type = std::make_unique<TypeInfo>();
    type->Id = &id;
    type->Size = size;
    type->FullName = DottedName(id);
    type->Name = WithoutScopes(type->FullName);
    fill(*type);
    return *type.release();
}

void Reflection::AddMembers(TypeInfo& type, const Row* rows, std::size_t count) {
    for (const Row* row = rows; row != rows + count; ++row) {
        type.Members.push_back({.Name = row->Name, .Offset = row->Offset, .Type = row->Type, .JsonName = row->Name});
    }
}

void Reflection::Inherit(TypeInfo& type, const TypeInfo& base, void* (*toBase)(void*)) {
    const std::ptrdiff_t offset = BaseOffset(type, toBase);
    for (MemberInfo member : base.Members) {
        member.Offset += offset;
        type.Members.push_back(std::move(member));
    }

    if (!type.ShortForm) {
        type.ShortForm = base.ShortForm;
        type.ShortForm.Offset += offset;
    }

    auto next = type.AfterRead.begin();
    for (const auto& check : base.AfterRead) {
        next = type.AfterRead.insert(next, [&check, toBase](void* record) { check(toBase(record)); }) + 1;
    }
}

void Reflection::AddEnumMembers(TypeInfo& type, const char* names, const void* values, std::size_t count) {
    std::string_view rest = names;
    for (std::size_t index = 0; index != count; ++index) {
        rest.remove_prefix(rest.find_first_not_of(", "));
        const std::string_view name = rest.substr(0, rest.find_first_of(", "));
        rest.remove_prefix(name.size());
        type.EnumMembers.push_back({name, type.IntegerAt(static_cast<const char*>(values) + index * type.Size)});
    }
    std::ranges::stable_sort(type.EnumMembers, {}, &EnumMember::Value);
}

}  // namespace Orvane
