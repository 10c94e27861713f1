#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"
#include "engine/render/Image.h"

struct _TTF_Font;

namespace Orvane {

/// Hebrew, Arabic and their neighbours.
constexpr bool RunsRightToLeft(char32_t letter) {
    const bool isArabicDigit = (letter >= 0x660 && letter <= 0x66C) || (letter >= 0x6F0 && letter <= 0x6F9);
    return (letter >= 0x590 && letter <= 0x8FF && !isArabicDigit) || (letter >= 0xFB1D && letter <= 0xFDFF) ||
           (letter >= 0xFE70 && letter <= 0xFEFC);
}

/// An open font file. One that could not be opened has no letters, and gives each half an em of room.
class Typeface {
public:
    struct Drawing {
        Image Picture;   ///< white, cut to what is inked
        Vector2 Corner;  ///< its bottom left, in pixels from the pen on the base line
    };

    Typeface(const std::string& path, int face);
    ~Typeface();
    Typeface(const Typeface&) = delete;
    Typeface& operator=(const Typeface&) = delete;

    bool IsOpen() const { return _font != nullptr; }
    bool Has(char32_t letter) const;
    float CapitalHeight() const { return _capitalHeight; }  ///< ems
    float Advance(std::string_view letters);                ///< ems
    Drawing Draw(std::string_view letters, int size, float rim);

private:
    void Prepare(std::string_view letters, int size);
    int WidthOf(const std::string& text) const;
    int BaseLineOf(std::string_view letters) const;

    _TTF_Font* _font = nullptr;
    int _size = 0;
    float _capitalHeight = 0.7f;
};

}  // namespace Orvane
