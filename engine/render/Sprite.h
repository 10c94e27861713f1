#pragma once

// A flat picture for widgets and for the world: either a vector drawing, or a figure seen from one side.
// It is drawn when it is first shown, as sharp as it is needed; its size is known without that.
//
//     { "$type": "Sprite", "Figure": "@Figures/Runner" }
//     { "$type": "Sprite", "UnitsPerMetre": 45, "Art": { "Size": [24, 24], "Shapes": [ { "Circle": [12, 12, 12] } ] } }

#include <functional>
#include <optional>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Bounds.h"
#include "engine/reflect/Members.h"
#include "engine/render/vector/VectorArt.h"

namespace Orvane {

class Figure;
struct Solid;

struct ColourSwap {
    Colour From;
    Colour To;

    ORVANE_MEMBERS(ColourSwap, (), From, To)
};

class Sprite : public Asset {
public:
    VectorArt Art;
    Vector2 Pivot{0.5f, 0.5f};  ///< of a drawing, from its bottom left; that of a figure is the figure's origin
    Vector4 Border;             ///< left, bottom, right and top, in units: what a nine-slice does not stretch
    float UnitsPerMetre = 100;
    Sprite* Inlay = nullptr;  ///< a figure's sprite laid on the drawing, and seen only where that has colour
    Vector4 InlayBox;         ///< left, top, width and height on the sheet; the inlay is fitted into it

    Orvane::Figure* Figure = nullptr;  ///< shown in place of `Art`
    float Pitch = 50;                  ///< degrees by which the eye looks down on it
    float Heading = 0;                 ///< degrees by which it is turned to the right
    float Roll = 0;                    ///< degrees by which it leans to the left
    int Headings = 1;                  ///< with more than one view all round, it turns with the object that shows it
    std::vector<ColourSwap> Recolour;
    std::optional<Vector3> Light;  ///< towards a light of its own, whatever shines on the scene
    bool Silhouette = false;       ///< plain white and without a rim, to be tinted

    /// What a view covers, in metres from the pivot.
    Rect Frame(int view = 0) const;
    Vector2 Size() const { return Frame().Size(); }  ///< metres
    Vector2 SizeInUnits() const { return Size() * UnitsPerMetre; }

    /// The view nearest to that heading, in degrees.
    int ViewFor(float heading) const;

    /// The frame, rounded to whole pixels.
    Image Draw(float pixelsPerMetre, int view = 0) const { return Drawing(pixelsPerMetre, view)(); }
    /// Draws it when called, on any thread and at any time: it holds a copy of all that it needs.
    std::function<Image()> Drawing(float pixelsPerMetre, int view = 0) const;

    void OnLoaded() override;

private:
    int ViewCount() const;
    float HeadingOf(int view) const { return Heading + 360.f * view / ViewCount(); }
    std::vector<Solid> ShownSolids() const;

    mutable std::vector<Rect> _figureFrames;

    ORVANE_MEMBERS(Sprite, (Asset), Art, Pivot, Border, UnitsPerMetre, Inlay, InlayBox, Figure, Pitch, Heading, Roll,
                   Headings, Recolour, Light, Silhouette)
};

}  // namespace Orvane
