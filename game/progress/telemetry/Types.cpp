/*
 * Registers the damage tracker for reflection and sets the rule for its interval.
 */
#include "game/progress/telemetry/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/progress/telemetry/DamageTrackingController.h"

namespace Veskar::Game::Services::Analytics {

void DamageTrackingController::Describe(RulesOf<DamageTrackingController>& rules) {
    // An interval of 0 would keep BackfillLogs looping without end.
    rules.Member(&DamageTrackingController::_timeBetweenLogsInSeconds).Range(1, 3600);
}

void RegisterTelemetryTypes(TypeRegistry& types) {
    types.Add<DamageTrackingController>();
}

}  // namespace Veskar::Game::Services::Analytics
