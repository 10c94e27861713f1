#include "framework/utils/TypeUtils.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/reflect/TypeRegistry.h"

namespace Veskar::Framework::Utils {

bool TypeUtils::ImplementsInterface(const std::type_info& type, const std::type_info& interface) {
    return type != interface && IsOrDerivesFrom(type, interface);
}

std::vector<const TypeInfo*> TypeUtils::FindAllDerivedTypes(const std::type_info& base, bool excludeTemplate,
                                                            bool excludeAbstract) {
    std::vector<const TypeInfo*> types;
    for (const RegisteredType* registered : Global<TypeRegistry>().AllDerivedFrom(base)) {
        const TypeInfo* type = registered->Info;
        if (excludeTemplate && Contains(type->FullName, "<")) continue;
        if (excludeAbstract && !type->Create) continue;
        types.push_back(type);
    }
    return types;
}

void TypeUtils::RequireCreatable(const TypeInfo& type, const std::type_info& base) {
    if (type.Create && IsOrDerivesFrom(*type.Id, base)) return;
    throw ArgumentError("type", Format("{0} cannot be made as a {1}.", type.FullName, ShortName(base)));
}

const TypeInfo& MemberUtils::GetMemberType(const MemberInfo& member) {
    if (!member.Type) throw NotImplementedError(Format("{0} holds no value.", member.Name));
    return member.Type();
}

const MemberInfo& MemberUtils::RequireMember(const TypeInfo& type, std::string_view name) {
    if (const MemberInfo* member = type.FindMember(name)) return *member;
    throw ArgumentOutOfRangeError("memberName", Format("{0} has no member {1}.", type.Name, name));
}

void* MemberUtils::AddressOf(const MemberInfo& member, AnyObject object, const std::type_info& valueType) {
    if (*GetMemberType(member).Id == valueType) return member.In(object.Address);
    throw ArgumentError("value", Format("{0} is no {1}.", member.Name, ShortName(valueType)));
}

}  // namespace Veskar::Framework::Utils
