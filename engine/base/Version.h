#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Orvane.h"

namespace Orvane {

/// Two to four numbers, compared part by part. A missing part is lower than 0, so 1.2 comes before 1.2.0.
struct Version {
    static constexpr int Missing = -1;

    int Major = 0;
    int Minor = 0;
    int Build = Missing;
    int Revision = Missing;

    /// Reads "1.2", "1.2.3" or "1.2.3.4".
    static std::optional<Version> Parse(std::string_view text);
    std::string ToString() const;

    auto operator<=>(const Version&) const = default;
};

}  // namespace Orvane
