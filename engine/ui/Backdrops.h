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

/// Fills the rectangle up to a wavy edge that travels sideways, on unscaled time.
class Waves : public Widget {
public:
    Orvane::Colour Colour = Colour::White();
    float Depth = 12;        ///< of a trough, below the rectangle's top
    float Length = 600;      ///< from crest to crest
    float Speed = 12;        ///< units a second to the right
    bool HasPeaks = false;   ///< pointed crests, as on choppy water
    float BottomCorner = 0;  ///< of the plate on whose lower edge it lies

    void Draw(WidgetBrush& brush, const Rect& area) override;

    ORVANE_MEMBERS(Waves, (Widget), Colour, Depth, Length, Speed, HasPeaks, BottomCorner)
};

/// Rocks its object and lets it swell and shrink, on unscaled time: stars, flags, a bell.
class Sway : public Component {
public:
    float Tilt = 0;     ///< degrees to each side
    float Swell = 0;    ///< share of its size, up and down
    float Seconds = 3;  ///< there and back
    float Phase = 0;    ///< share of that by which it is ahead, so that neighbours do not move as one

    void OnFrame() override;

    ORVANE_MEMBERS(Sway, (), Tilt, Swell, Seconds, Phase)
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
