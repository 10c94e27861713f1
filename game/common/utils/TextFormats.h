#pragma once

// Amounts, clocks and colours as the game's screens write them, alike in every language.

#include <cstdint>
#include <string>

#include "engine/base/Colour.h"

namespace Veskar::Mirel::Utils {

struct NumberExtensions {
    /// "999", "1.99K", "1.5M", "2.14B", "3T". It never rounds up.
    static std::string ToShortNumber(std::int64_t value);
};

struct TimeExtensions {
    /// "00:59", and "01:02:05" from an hour on. Whole days are not shown.
    static std::string ToLongTimeString(float seconds);
    /// The two largest parts, "01:15"; below a minute "07"; below a second "0,5"; empty for no time.
    static std::string ToShortTimeString(float seconds);
};

struct ColorUtils {
    /// "#RRGGBB", each channel rounded down.
    static std::string ToRGBHexString(Colour colour);
};

}  // namespace Veskar::Mirel::Utils
