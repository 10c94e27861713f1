/*
 * Walks the member list of a type and marks each member as required and as refusing null. The
 * hyphenated variant sets the naming first, then applies the same marks.
 */
#include "gmsdk/transport/StrictRecord.h"

#include "engine/reflect/TypeRules.h"

namespace Veskar::GameManager {
namespace {

struct RulesForEveryMember : TypeRules {
    void Required() {
        for (MemberInfo& member : _type.Members) member.IsRequired = member.RefusesNull = true;
    }
};

}  // namespace

void StrictRecord::Describe(TypeRules& rules) {
    RulesForEveryMember{rules}.Required();
}

void StrictHyphenatedRecord::Describe(TypeRules& rules) {
    StrictRecord::Describe(rules.Names(Naming::Hyphenated));
}

}  // namespace Veskar::GameManager
