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

}  // namespace

Rect Sprite::Frame(int view) const {
    if (!Figure) {
        const Vector2 size = Art.Size / UnitsPerMetre;
        return Rect::FromSize(-Scaled(Pivot, size), size);
    }
    if (_figureFrames.empty()) {
        const Mesh mesh = ShownMesh(Mesh::PixelsPerMetreInArena);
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

Image Sprite::Draw(float pixelsPerMetre, int view) const {
    if (!Figure) {
        Image sheet = Art.Rasterise(pixelsPerMetre / UnitsPerMetre);
        if (Inlay && Inlay->Figure) LayInlayOn(sheet);
        return sheet;
    }

    const Vector2 size = Frame(view).Size() * pixelsPerMetre;
    const Vector2Int pixels{std::max(1, RoundToInt(size.x)), std::max(1, RoundToInt(size.y))};
    const Lighting lighting = Light ? Lighting{.TowardsLight = Light->Normalised()} : Lighting::Current();
    return Portrait(ShownMesh(pixelsPerMetre), HeadingOf(view), Pitch, Roll).Draw(pixels, lighting);
}

Mesh Sprite::ShownMesh(float pixelsPerMetre) const {
    return Mesh::Of(Silhouette ? SilhouetteOf(Figure->Solids) : Recoloured(Figure->Solids, Recolour), Figure->Scale,
                    pixelsPerMetre);
}

void Sprite::LayInlayOn(Image& sheet) const {
    const Vector2 size = Inlay->Size();
    if (sheet.IsEmpty() || !(size.x > 0 && size.y > 0)) return;
    const Vector4 box = InlayBox * (sheet.Width() / Art.Size.x);
    const Image drawn = Inlay->Draw(std::min(box.z / size.x, box.w / size.y));
    const Image inlay = drawn.Part(-RoundToInt(box.x + (box.z - drawn.Width()) / 2),
                                   -RoundToInt(box.y + (box.w - drawn.Height()) / 2), sheet.Width(), sheet.Height());

    for (std::size_t i = 0; i < sheet.Pixels().size(); ++i) {
        const Pixel over = inlay.Pixels()[i];
        Pixel& under = sheet.Pixels()[i];
        for (const auto channel : {&Pixel::r, &Pixel::g, &Pixel::b})
            under.*channel =
                static_cast<std::uint8_t>((over.*channel * over.a + under.*channel * (255 - over.a)) / 255);
    }
}

void Sprite::OnLoaded() {
    if (!(UnitsPerMetre > 0)) {
        Log::Warning(Format("Sprite {0}: UnitsPerMetre must be above 0", Name()));
        UnitsPerMetre = Sprite().UnitsPerMetre;
    }
    if (const std::string fault = Art.Fault(); !fault.empty()) Log::Warning(Format("Sprite {0}: {1}", Name(), fault));
}

}  // namespace Orvane
