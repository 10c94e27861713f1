#pragma once

#include "engine/json/Json.h"

namespace Veskar::GameManager {

/// Any record on one line, for a log: `id = "a", size = 3`.
template <class T>
std::string RecordText(const T& record) {
    const JsonValue json = ToJsonValue(record);
    std::string text;
    for (const auto& [name, value] : json.Members()) text += (text.empty() ? "" : ", ") + name + " = " + value.ToJson();
    return text;
}

}  // namespace Veskar::GameManager
