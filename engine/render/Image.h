#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Orvane {

/// Red, green and blue are not multiplied by alpha.
struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;

    friend bool operator==(Pixel, Pixel) = default;
};

/// A bitmap in main memory: rows from top to bottom, without gaps.
class Image {
public:
    Image() = default;
    Image(int width, int height, Pixel fill = {});

    int Width() const { return _width; }
    int Height() const { return _height; }
    bool IsEmpty() const { return _pixels.empty(); }

    Pixel& At(int x, int y) { return _pixels[static_cast<std::size_t>(y) * _width + x]; }
    Pixel At(int x, int y) const { return _pixels[static_cast<std::size_t>(y) * _width + x]; }
    std::span<Pixel> Pixels() { return _pixels; }
    std::span<const Pixel> Pixels() const { return _pixels; }

    /// Turns it upside down: OpenGL hands out its rows from the bottom.
    void FlipVertically();

    /// The part whose upper left corner is (x, y). What lies outside this image is clear.
    Image Part(int x, int y, int width, int height) const;

    /// False when the image is empty or the file could not be written.
    [[nodiscard]] bool SavePng(const std::string& path) const;

private:
    int _width = 0;
    int _height = 0;
    std::vector<Pixel> _pixels;
};

}  // namespace Orvane
