#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"

namespace Veskar::Core::Analytics {

/// Named values in the order in which they came, as a JSON object: `PropertyTable::Object({{"mode", "FTUE"}})`.
/// A table owns all that is in it, so an event still says what was true when it was made.
using PropertyTable = JsonValue;

/// How often, or how many of each.
using CountTable = OrderedMap<std::string, int>;

template <class T>
PropertyTable ToProperty(const OrderedMap<std::string, T>& values) {
    PropertyTable table = PropertyTable::Object();
    for (const auto& [key, value] : values) table.Set(key, value);
    return table;
}

inline JsonValue ToProperty(const std::vector<std::string>& texts) {
    return JsonValue::Array({texts.begin(), texts.end()});
}

}  // namespace Veskar::Core::Analytics
