#pragma once

#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"

namespace Veskar::Core::Analytics {

/// Named values in the order in which they came, as a JSON object: `PropertyTable::Object({{"mode", "FTUE"}})`.
/// A table owns all that is in it, so an event still says what was true when it was made. Counts, lists and records
/// get into one by `ToJsonValue`.
using PropertyTable = JsonValue;

/// How often, or how many of each.
using CountTable = OrderedMap<std::string, int>;

}  // namespace Veskar::Core::Analytics
