/*
 * Wraps text in a colour tag with two hex digits for each channel, alpha last.
 */
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Format.h"

namespace Veskar::Logging {

struct RichTextUtils {
    /// "<color=#FF0000FF>text</color>"
    static std::string AddRichTextColorToString(std::string_view text, Colour colour) {
        // Clamped first, so a channel never needs a third digit: 0.2 gives 51, "33", and 1.5 gives
        // "FF".
        const auto byte = [](float channel) { return RoundToInt(Clamp01(channel) * 255); };
        return Format("<color=#{0:X2}{1:X2}{2:X2}{3:X2}>{4}</color>", byte(colour.r), byte(colour.g), byte(colour.b),
                      byte(colour.a), text);
    }
};

}  // namespace Veskar::Logging
