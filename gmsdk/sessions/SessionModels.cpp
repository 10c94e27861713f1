#include "gmsdk/sessions/SessionModels.h"

#include "engine/base/Clock.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::GameManager {

std::string CurrentUtcOffset() {
    const TimeSpan offset = TimeZone::OffsetAt(Clock::UtcNow());
    return (offset < TimeSpan::Zero() ? "-" : "+") + offset.ToString("hh':'mm");
}

void OfflineSessionModel::Describe(RulesOf<OfflineSessionModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void DevicesModel::Describe(RulesOf<DevicesModel>& rules) {
    rules.Names(Naming::Hyphenated);
}

void DevicesResponse::Describe(RulesOf<DevicesResponse>& rules) {
    rules.Names(Naming::Hyphenated);
}

}  // namespace Veskar::GameManager
