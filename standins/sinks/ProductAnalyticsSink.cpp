/*
 * Writes an event with the user properties last set, or drops it for good while the player is
 * opted out.
 */
#include "standins/sinks/ProductAnalyticsSink.h"

namespace Veskar::StandIns {

void ProductAnalyticsSink::LogEvent(const std::string& name, const JsonValue& properties) {
    if (!_isOptedOut) _file.Append(name, JsonValue::Object({{"properties", properties}, {"user", _userProperties}}));
}

}  // namespace Veskar::StandIns
