#pragma once

#include <fstream>
#include <string>
#include <vector>

#include "engine/json/JsonValue.h"

namespace Orvane {

/// The lines of a file of events; none if there is no such file.
inline std::vector<JsonValue> EventLines(const std::string& path) {
    std::vector<JsonValue> lines;
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) lines.push_back(JsonValue::Parse(line));
    return lines;
}

}  // namespace Orvane
