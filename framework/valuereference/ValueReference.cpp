#include "framework/valuereference/ValueReference.h"

#include "framework/valuereference/ValueReferenceJsonConverter.h"

namespace Veskar::Framework::Utils::ValueReference {

void IntReference::Describe(RulesOf<IntReference>& rules) {
    ValueReferenceJsonConverter<IntReference, int>::ApplyTo(rules);
}

void FloatReference::Describe(RulesOf<FloatReference>& rules) {
    ValueReferenceJsonConverter<FloatReference, float>::ApplyTo(rules);
}

}  // namespace Veskar::Framework::Utils::ValueReference
