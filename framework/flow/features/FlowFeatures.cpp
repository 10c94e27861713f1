#include "framework/flow/features/FlowFeatures.h"

#include "engine/reflect/TypeInfo.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Flow::FlowFeatures {

std::string FlowStateFeatureBase::Name() const {
    return DottedName(typeid(*this));
}

void FlowStateFeatureBase::MoveToFeature(IFlowStack& stack) {
    stack.RequestOperation({OperationType(), GetOrCreateFeatureFlowState()});
}

void FSFeatureJunction::StateUpdate_Active() {
    // Counted first: when a feature fails to open, the junction is active again, and counts anew, inside the move.
    const int updatesBefore = _updateCounter++;
    if (updatesBefore == 1) Logging::LogUtils::ErrorLog("Stuck in active state");
    if (updatesBefore > 0) return;
    if (const auto feature = _featureService->GetNextFeature()) feature->MoveToFeature(*_stack);
}

}  // namespace Veskar::Framework::Flow::FlowFeatures
