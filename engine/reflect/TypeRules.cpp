#include "engine/reflect/TypeRules.h"

#include "engine/base/Errors.h"

namespace Orvane {

TypeRules& TypeRules::Names(Naming naming) {
    for (MemberInfo& member : _type.Members) {
        if (member.HasNameRule) continue;
        member.JsonName = ApplyNaming(naming, member.Name);
        member.HasNameRule = true;
    }
    return *this;
}

TypeRules& TypeRules::OmitNulls() {
    for (MemberInfo& member : _type.Members) member.OmitsNull = true;
    return *this;
}

TypeRules& TypeRules::RefuseUnknownMembers() {
    _type.RefusesUnknownMembers = true;
    return *this;
}

TypeRules& TypeRules::AsName() {
    _type.EnumsAsNames = true;
    return *this;
}

TypeRules& TypeRules::FullName(std::string_view name) {
    _type.FullName = name;
    _type.Name = WithoutScopes(name);
    return *this;
}

ClassCases TypeRules::ClassBy(std::string_view member, UnknownClass unknown) {
    _type.Choice = {std::string(member), unknown};
    return ClassCases(_type.Choice);
}

MemberInfo& TypeRules::MemberAt(std::ptrdiff_t offset) {
    for (MemberInfo& member : _type.Members) {
        if (member.Type && member.Offset == offset) return member;
    }
    throw InvalidOperationError("A rule of " + _type.FullName + " is about a member that its own list does not name.");
}

void TypeRules::AddComputed(std::string_view name, std::function<void(JsonWriter&, const void*)> write) {
    _type.Members.push_back(
        {.JsonName = std::string(name), .HasNameRule = true, .IsRead = false, .Form = {{}, std::move(write)}});
}

void TypeRules::AddPreset(std::string_view name, JsonForm form) {
    _type.Members.push_back({.Name = name,
                             .JsonName = std::string(name),
                             .HasNameRule = true,
                             .IsWritten = false,
                             .IsRead = false,
                             .IsPreset = true,
                             .Form = std::move(form)});
}

}  // namespace Orvane
