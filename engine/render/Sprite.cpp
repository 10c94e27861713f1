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

Mesh Recoloured(const Figure& figure, const std::vector<ColourSwap>& swaps) {
    const auto swap = [&](Colour& colour) {
        const auto found = std::find_if(swaps.begin(), swaps.end(), [&](auto& swap) { return swap.From == colour; });
        if (found != swaps.end()) colour = found->To;
    };
    std::vector<Solid> solids = figure.Solids;
    for (Solid& solid : solids) {
        swap(solid.Colour);
        for (Colour& tone : solid.Tones) swap(tone);
    }
    return Mesh::Of(solids, figure.Scale);
}

}  // namespace

Rect Sprite::Frame(int view) const {
    if (!Figure) {
        const Vector2 size = Art.Size / UnitsPerMetre;
        return Rect::FromSize(-Scaled(Pivot, size), size);
    }
    for (int next = static_cast<int>(_figureFrames.size()); next <= view; ++next)
        _figureFrames.push_back(Portrait(*Figure->GetMesh(), HeadingOf(next), Pitch).Frame());
    return _figureFrames[view];
}

int Sprite::ViewCount() const {
    return Figure ? Clamp(Headings, 1, k_mostViews) : 1;
}

int Sprite::ViewFor(float heading) const {
    return std::max(0, RoundToInt(Repeat(heading, 360) / 360 * ViewCount())) % ViewCount();
}

Image Sprite::Draw(float pixelsPerMetre, int view) const {
    if (!Figure) return Art.Rasterise(pixelsPerMetre / UnitsPerMetre);

    const Vector2 size = Frame(view).Size() * pixelsPerMetre;
    const Vector2Int pixels{std::max(1, RoundToInt(size.x)), std::max(1, RoundToInt(size.y))};
    const auto draw = [&](const Mesh& mesh) {
        return Portrait(mesh, HeadingOf(view), Pitch).Draw(pixels, Lighting::Current());
    };
    return Recolour.empty() ? draw(*Figure->GetMesh()) : draw(Recoloured(*Figure, Recolour));
}

void Sprite::OnLoaded() {
    if (!(UnitsPerMetre > 0)) {
        Log::Warning(Format("Sprite {0}: UnitsPerMetre must be above 0", Name()));
        UnitsPerMetre = Sprite().UnitsPerMetre;
    }
    if (const std::string fault = Art.Fault(); !fault.empty()) Log::Warning(Format("Sprite {0}: {1}", Name(), fault));
}

}  // namespace Orvane
