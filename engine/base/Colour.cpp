/*
 * Converts colours from and to hex text, a byte for each channel. Malformed text gives no colour
 * at all, never a partly read one.
 */
#include "engine/base/Colour.h"

#include <charconv>

#include <fmt/core.h>

namespace Orvane {

std::optional<Colour> Colour::FromHex(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    const bool isShort = text.size() == 3 || text.size() == 4;
    if (!isShort && text.size() != 6 && text.size() != 8) return std::nullopt;

    const std::size_t digits = isShort ? 1 : 2;
    // Opacity stays at 255 when the text has no digits for it.
    std::uint8_t bytes[4] = {0, 0, 0, 255};
    for (std::size_t channel = 0; channel * digits < text.size(); ++channel) {
        const char* first = text.data() + channel * digits;
        // The end pointer is compared because "1G" would otherwise pass as 1.
        if (std::from_chars(first, first + digits, bytes[channel], 16).ptr != first + digits) return std::nullopt;
        // Doubles the digit: "8" becomes 0x88, and "F" becomes 255.
        if (isShort) bytes[channel] *= 0x11;
    }
    return FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
}

std::string Colour::ToHex() const {
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", Byte(r), Byte(g), Byte(b));
    // Compares the rounded byte, so an opacity of 0.999 counts as opaque.
    if (Byte(a) != 255) text += fmt::format("{:02X}", Byte(a));
    return text;
}

}  // namespace Orvane
