#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Maths.h"

namespace Orvane {

/// Red, green, blue and opacity, each in 0..1. The colour is not multiplied by the opacity.
struct Colour {
    float r = 0, g = 0, b = 0, a = 1;

    static constexpr Colour Clear() { return {0, 0, 0, 0}; }
    static constexpr Colour Black() { return {0, 0, 0}; }
    static constexpr Colour Grey() { return {0.5f, 0.5f, 0.5f}; }
    static constexpr Colour White() { return {1, 1, 1}; }
    static constexpr Colour Red() { return {1, 0, 0}; }
    static constexpr Colour Green() { return {0, 1, 0}; }
    static constexpr Colour Blue() { return {0, 0, 1}; }
    static constexpr Colour Yellow() { return {1, 1, 0}; }
    static constexpr Colour Cyan() { return {0, 1, 1}; }
    static constexpr Colour Magenta() { return {1, 0, 1}; }

    static constexpr Colour FromBytes(std::uint8_t red, std::uint8_t green, std::uint8_t blue,
                                      std::uint8_t alpha = 255) {
        return {red / 255.f, green / 255.f, blue / 255.f, alpha / 255.f};
    }
    /// An opaque colour from 0xRRGGBB.
    static constexpr Colour FromRgb(std::uint32_t rgb) { return FromBytes(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255); }
    /// Reads "#RGB", "#RGBA", "#RRGGBB" or "#RRGGBBAA", with or without the "#".
    static std::optional<Colour> FromHex(std::string_view text);

    /// "#RRGGBB", with "AA" after it unless the colour is opaque.
    std::string ToHex() const;
    /// Four bytes with red in the lowest: the order of a pixel in memory.
    constexpr std::uint32_t Packed() const { return Byte(r) | Byte(g) << 8 | Byte(b) << 16 | Byte(a) << 24; }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr Colour operator+(Colour other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
    constexpr Colour operator-(Colour other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
    constexpr Colour operator*(Colour tint) const { return {r * tint.r, g * tint.g, b * tint.b, a * tint.a}; }
    /// Scales the opacity too.
    constexpr Colour operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    bool operator==(const Colour&) const = default;

private:
    static constexpr std::uint32_t Byte(float channel) {
        return channel > 0 ? static_cast<std::uint32_t>(Clamp01(channel) * 255 + 0.5f) : 0;
    }
};

constexpr Colour LerpUnclamped(Colour from, Colour to, float share) {
    return from + (to - from) * share;
}
constexpr Colour Lerp(Colour from, Colour to, float share) {
    return LerpUnclamped(from, to, Clamp01(share));
}

}  // namespace Orvane
