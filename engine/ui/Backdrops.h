#pragma once

// Widgets that lead the eye to something else. Presses go through them.

#include "engine/base/Colour.h"
#include "engine/ui/Widget.h"

namespace Orvane {

class Sprite;

/// Beams that fill the rectangle and turn slowly, on unscaled time.
class Rays : public Widget {
public:
    Orvane::Colour Colour = Colour::White().WithAlpha(0.12f);
    int Count = 14;
    Vector2 Origin{0.5f, 0.5f};  ///< from the rectangle's bottom left (0, 0) to its top right (1, 1)
    float Corner = 0;            ///< of the plate on which they lie
    float SecondsPerTurn = 40;   ///< clockwise; 0 stands still

    void Draw(WidgetBrush& brush, const Rect& area) override;

    ORVANE_MEMBERS(Rays, (Widget), Colour, Count, Origin, Corner, SecondsPerTurn)
};

/// Veils the whole screen but for the largest disc within its rectangle, wherever that is moved.
class Spotlight : public Widget {
public:
    Orvane::Colour Veil = Colour::FromRgb(0x08191F).WithAlpha(0.6f);
    Sprite* Ring = nullptr;  ///< drawn around the disc

    void Draw(WidgetBrush& brush, const Rect& area) override;

    ORVANE_MEMBERS(Spotlight, (Widget), Veil, Ring)
};

}  // namespace Orvane
