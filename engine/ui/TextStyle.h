#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/Colour.h"
#include "engine/render/Font.h"

namespace Orvane {

/// How one kind of text looks, under a name: the files of "Styles". A label copies the values.
struct TextStyle : Asset {
    Orvane::Font* Font = nullptr;  // null: "Fonts/Title"
    float Size = 34;
    float MinSize = 0;  // above 0: shrinks down to this size until it fits
    Orvane::Colour Colour = Orvane::Colour::FromRgb(0xFFF4DC);
    float Rim = 0;

    ORVANE_MEMBERS(TextStyle, (Asset), Font, Size, MinSize, Colour, Rim)
};

}  // namespace Orvane
