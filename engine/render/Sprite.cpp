#include "engine/render/Sprite.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/render/figures/Figure.h"
#include "engine/render/figures/Lighting.h"
#include "engine/render/figures/Mesh.h"
#include "engine/render/figures/Portrait.h"

namespace Orvane {
namespace {

constexpr int k_mostViews = 64;

std::vector<Solid> Recoloured(std::vector<Solid> solids, const std::vector<ColourSwap>& swaps) {
    const auto swap = [&](Colour& colour) {
        const auto found = std::find_if(swaps.begin(), swaps.end(), [&](auto& swap) { return swap.From == colour; });
        if (found != swaps.end()) colour = found->To;
    };
    for (Solid& solid : solids) {
        swap(solid.Colour);
        for (Colour& tone : solid.Tones) swap(tone);
    }
    return solids;
}

std::vector<Solid> SilhouetteOf(std::vector<Solid> solids) {
    for (Solid& solid : solids) {
        solid.Colour = Colour::White();
        solid.Tones.clear();
        solid.Unshaded = true;
        solid.Rim = false;
    }
    return solids;
}

/// In the middle of the box, and only where the sheet has colour.
void LayInto(Vector4 box, const Image& picture, Image& sheet) {
    const Image inlay =
        picture.Part(-RoundToInt(box.x + (box.z - picture.Width()) / 2),
                     -RoundToInt(box.y + (box.w - picture.Height()) / 2), sheet.Width(), sheet.Height());
    for (std::size_t i = 0; i < sheet.Pixels().size(); ++i) {
        const Pixel over = inlay.Pixels()[i];
        Pixel& under = sheet.Pixels()[i];
        for (const auto channel : {&Pixel::r, &Pixel::g, &Pixel::b})
            under.*channel =
                static_cast<std::uint8_t>((over.*channel * over.a + under.*channel * (255 - over.a)) / 255);
    }
}

}  // namespace

Rect Sprite::Frame(int view) const {
    if (!Figure) {
        const Vector2 size = Art.Size / UnitsPerMetre;
        return Rect::FromSize(-Scaled(Pivot, size), size);
    }
    if (_figureFrames.empty()) {
        const Mesh mesh = Mesh::Of(ShownSolids(), Figure->Scale);
        for (int next = 0; next < ViewCount(); ++next)
            _figureFrames.push_back(Portrait(mesh, HeadingOf(next), Pitch, Roll).Frame());
    }
    return _figureFrames[view];
}

int Sprite::ViewCount() const {
    return Figure ? Clamp(Headings, 1, k_mostViews) : 1;
}

int Sprite::ViewFor(float heading) const {
    return std::max(0, RoundToInt(Repeat(heading, 360) / 360 * ViewCount())) % ViewCount();
}

std::function<Image()> Sprite::Drawing(float pixelsPerMetre, int view) const {
    if (Figure) {
        const Vector2 size = Frame(view).Size() * pixelsPerMetre;
        const Vector2Int pixels{std::max(1, RoundToInt(size.x)), std::max(1, RoundToInt(size.y))};
        const Lighting lighting = Light ? Lighting{.TowardsLight = Light->Normalised()} : Lighting::Current();
        return
            [=, solids = ShownSolids(), scale = Figure->Scale, heading = HeadingOf(view), pitch = Pitch, roll = Roll] {
                return Portrait(Mesh::Of(solids, scale, pixelsPerMetre), heading, pitch, roll).Draw(pixels, lighting);
            };
    }

    const float scale = pixelsPerMetre / UnitsPerMetre;
    const Vector2 inlaySize = Inlay && Inlay->Figure ? Inlay->Size() : Vector2();
    if (!(inlaySize.x > 0 && inlaySize.y > 0)) return [art = Art, scale] { return art.Rasterise(scale); };

    const Vector4 box = InlayBox * (Art.PixelsAt(scale).x / Art.Size.x);
    return [art = Art, scale, box, inlay = Inlay->Drawing(std::min(box.z / inlaySize.x, box.w / inlaySize.y))] {
        Image sheet = art.Rasterise(scale);
        LayInto(box, inlay(), sheet);
        return sheet;
    };
}

std::vector<Solid> Sprite::ShownSolids() const {
    return Silhouette ? SilhouetteOf(Figure->Solids) : Recoloured(Figure->Solids, Recolour);
}

void Sprite::OnLoaded() {
    if (!(UnitsPerMetre > 0)) {
        Log::Warning(Format("Sprite {0}: UnitsPerMetre must be above 0", Name()));
        UnitsPerMetre = Sprite().UnitsPerMetre;
    }
    if (const std::string fault = Art.Fault(); !fault.empty()) Log::Warning(Format("Sprite {0}: {1}", Name(), fault));
}

}  // namespace Orvane
