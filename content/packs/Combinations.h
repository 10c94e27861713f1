#pragma once

#include <string>
#include <vector>

namespace Veskar::Framework::Content {

/// Every way to take one value from each wheel, as an odometer shows them whose first wheel turns fastest.
inline std::vector<std::vector<std::string>> Combinations(const std::vector<std::vector<std::string>>& wheels) {
    std::vector<std::vector<std::string>> combinations(1);
    for (const std::vector<std::string>& wheel : wheels) {
        std::vector<std::vector<std::string>> longer;
        for (const std::string& value : wheel) {
            for (const std::vector<std::string>& start : combinations) longer.emplace_back(start).push_back(value);
        }
        combinations = std::move(longer);
    }
    return combinations;
}

}  // namespace Veskar::Framework::Content
