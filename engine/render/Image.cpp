#include "engine/render/Image.h"

#include <algorithm>

#include <png.h>

namespace Orvane {

Image::Image(int width, int height, Pixel fill)
    : _width(std::max(width, 0)),
      _height(std::max(height, 0)),
      _pixels(static_cast<std::size_t>(_width) * _height, fill) {}

void Image::FlipVertically() {
    if (IsEmpty()) return;
    for (int y = 0; y < _height / 2; ++y) std::swap_ranges(&At(0, y), &At(0, y) + _width, &At(0, _height - 1 - y));
}

Image Image::Part(int x, int y, int width, int height) const {
    Image part(width, height);
    for (int row = std::max(y, 0); row < std::min(y + height, _height); ++row) {
        for (int column = std::max(x, 0); column < std::min(x + width, _width); ++column)
            part.At(column - x, row - y) = At(column, row);
    }
    return part;
}

bool Image::SavePng(const std::string& path) const {
    if (IsEmpty()) return false;

    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = _width;
    png.height = _height;
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    return png_image_write_to_file(&png, path.c_str(), 0, _pixels.data(), 0, nullptr) != 0;
}

}  // namespace Orvane
