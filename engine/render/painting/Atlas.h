#pragma once

// The small pictures that are drawn (sprites, glyphs) share a page, so that a whole horde or a whole screen is one draw
// call. A large one has a texture of its own: they would fill page after page, and opening a page stalls a frame.
// Pictures come in on first use, at the size at which they are shown. An atlas that has grown too large is emptied
// between two frames: ask for a region in each frame, or keep it as long as `Generation()` stays.
//
// Drawing a sprite may take longer than a frame. Where none may be late, a thread of its own does it and the game goes
// on: until it is there, the sprite shows as it was last drawn at another size, or not yet.

#include <chrono>
#include <cstdint>
#include <future>
#include <memory>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/render/Image.h"
#include "engine/render/painting/PictureMaker.h"

namespace Orvane {

class Sprite;
class Texture;

/// Where a picture lies in the atlas.
struct AtlasRegion {
    const Texture* Page = nullptr;
    Vector2 BottomLeft;  ///< texture coordinates of the picture's corners
    Vector2 TopRight;
    Vector2Int Size;       ///< pixels
    bool IsWhite = false;  ///< all over

    /// The texture coordinates of a point of the picture: (0, 0) is its bottom left, (1, 1) its top right.
    Vector2 At(Vector2 point) const {
        return {BottomLeft.x + (TopRight.x - BottomLeft.x) * point.x,
                BottomLeft.y + (TopRight.y - BottomLeft.y) * point.y};
    }
};

/// Names a picture: whose it is (a sprite's or a font's `Number()`), and which of theirs.
struct AtlasKey {
    std::int64_t Owner = 0;
    std::uint64_t Variant = 0;

    bool operator==(const AtlasKey&) const = default;
};

class Atlas {
public:
    /// What lies just outside a picture, where smoothing reads it.
    enum class Surround { Clear, RepeatEdge };

    static constexpr int PageSize = 2048;  ///< pixels a side
    static constexpr int LargestPicture = PageSize - 8;

    Atlas();
    ~Atlas();

    /// To be called before each frame. A patient one waits for all of its sprites. Others wait a moment, which does for
    /// most, unless the atlas is empty: then a new scene comes, and comes whole.
    void BeginFrame(bool isPatient);

    /// Null until it is added.
    const AtlasRegion* Find(AtlasKey key) const;
    const AtlasRegion& Add(AtlasKey key, const Image& image, Surround surround = Surround::Clear);

    /// The whole sprite drawn at that many pixels (or as many as fit), for widgets, which show it pixel for pixel.
    const AtlasRegion& Region(const Sprite& sprite, Vector2Int pixels);
    /// One view of the sprite, drawn so that its longer side has that many pixels.
    const AtlasRegion& Region(const Sprite& sprite, int view, int longerSide, Surround surround);

    /// Plain white, for shapes of one colour.
    const AtlasRegion& White();
    /// A white disc that touches the region's edges.
    const AtlasRegion& Disc(float diameterInPixels);

    int Generation() const { return _generation; }
    bool IsOvergrown() const;
    void Clear();

private:
    struct Page;
    struct KeyHash {
        std::size_t operator()(const AtlasKey& key) const;
    };

    const AtlasRegion& Nothing();
    const AtlasRegion& AddPrepared(AtlasKey key, const Image& image);
    std::pair<Texture*, Vector2Int> FindRoom(Vector2Int size);

    std::vector<std::unique_ptr<Page>> _pages;
    std::vector<std::unique_ptr<Texture>> _largePictures;
    std::int64_t _largePixels = 0;
    std::unordered_map<AtlasKey, AtlasRegion, KeyHash> _regions;
    std::unordered_map<AtlasKey, std::future<Image>, KeyHash> _ordered;
    std::chrono::steady_clock::time_point _waitsUntil;
    bool _isPatient = true;
    PictureMaker _maker;
    int _generation = 0;
};

}  // namespace Orvane
