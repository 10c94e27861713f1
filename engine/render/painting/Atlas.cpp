/*
 * Packs pictures into textures and remembers where they lie. Region looks a sprite up by view and
 * size and orders its drawing if need be; when the frame's waiting time runs out, it hands back
 * the size drawn last or an empty picture. Finished pictures go to a shared page or a texture of
 * their own. BeginFrame decides how Region waits, so it has to come first. Clear drops the regions
 * and raises the generation.
 */
#include "engine/render/painting/Atlas.h"

#include <algorithm>
#include <bit>
#include <optional>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/painting/Gl.h"

namespace Orvane {
namespace {

// On each side: a picture of 10 by 6 takes up 14 by 10. LargestPicture allows for it, as 2040 + 4
// fits in 2048.
constexpr int k_gutter = 2;
constexpr int k_pagesKeptReady = 2;                    // the longest run nearly fills one
constexpr int k_mostPages = 8;                         // or as many pixels
constexpr std::chrono::milliseconds k_longestWait{2};  // in a frame, for all sprites together

// Owners of the atlas's own pictures; those of assets are positive.
constexpr std::int64_t k_white = -1;
constexpr std::int64_t k_disc = -2;
constexpr std::int64_t k_nothing = -3;

constexpr Pixel k_whitePixel{255, 255, 255, 255};

/// Long enough for the members of a horde, which grow with the screen.
int LongestSharedSide() {
    return std::max(Screen::Height(), 1280) / 6;
}

/// As the textures hold it: inside its gutter, and multiplied by its alpha.
Image Prepared(const Image& image, Atlas::Surround surround) {
    Image prepared = image.Part(-k_gutter, -k_gutter, image.Width() + 2 * k_gutter, image.Height() + 2 * k_gutter);
    const bool repeatsEdge = surround == Atlas::Surround::RepeatEdge && !image.IsEmpty();
    for (int y = 0; y < prepared.Height(); ++y) {
        for (int x = 0; x < prepared.Width(); ++x) {
            Pixel& pixel = prepared.At(x, y);
            if (repeatsEdge)
                pixel = image.At(Clamp(x - k_gutter, 0, image.Width() - 1), Clamp(y - k_gutter, 0, image.Height() - 1));
            // Adding 127 rounds to the nearest: 100 at alpha 130 becomes 13127 / 255 = 51, not 50.
            for (std::uint8_t* channel : {&pixel.r, &pixel.g, &pixel.b}) *channel = (*channel * pixel.a + 127) / 255;
        }
    }
    return prepared;
}

Image DiscImage(int side) {
    Image image(side, side, k_whitePixel);
    const float radius = side / 2.f;
    for (int y = 0; y < side; ++y) {
        for (int x = 0; x < side; ++x) {
            // The edge fades over 1.5 pixels inwards. With side 4 the corner pixel lies outside
            // and gets 0; the one beside it is 0.42 inside and gets 71.
            const float inside = radius - Vector2{x + 0.5f - radius, y + 0.5f - radius}.Length();
            image.At(x, y).a = static_cast<std::uint8_t>(255 * Clamp01(inside / 1.5f));
        }
    }
    return image;
}

}  // namespace

/// Filled shelf by shelf, each holding pictures of about one height.
struct Atlas::Page {
    struct Shelf {
        int Top;
        int Height;
        int UsedWidth = 0;
    };

    Texture Pixels{{PageSize, PageSize}};
    std::vector<Shelf> Shelves;

    std::optional<Vector2Int> Reserve(int width, int height) {
        auto shelf = std::find_if(Shelves.begin(), Shelves.end(), [&](const Shelf& it) {
            // Limits the waste above low pictures: a height of 40 takes shelves from 40 to 68.
            return height <= it.Height && it.Height <= height * 3 / 2 + 8 && it.UsedWidth + width <= PageSize;
        });
        if (shelf == Shelves.end()) {
            const int top = Shelves.empty() ? 0 : Shelves.back().Top + Shelves.back().Height;
            if (top + height > PageSize) return std::nullopt;
            // Rounding up to a multiple of 8 lets slightly higher pictures join later: 42 opens a
            // shelf of 48.
            shelf = Shelves.insert(Shelves.end(), {top, std::min((height + 7) / 8 * 8, PageSize - top)});
        }
        return Vector2Int{std::exchange(shelf->UsedWidth, shelf->UsedWidth + width), shelf->Top};
    }
};

std::size_t Atlas::KeyHash::operator()(const AtlasKey& key) const {
    return static_cast<std::uint64_t>(key.Owner) * 0x9E3779B97F4A7C15u ^ key.Variant;
}

Atlas::Atlas() {
    while (_pages.size() < k_pagesKeptReady) _pages.push_back(std::make_unique<Page>());
}

Atlas::~Atlas() = default;

void Atlas::BeginFrame(bool isPatient) {
    _isPatient = isPatient || _regions.empty();
    // One deadline for the whole frame, so many late sprites together wait no longer than one.
    _waitsUntil = std::chrono::steady_clock::now() + k_longestWait;
}

const AtlasRegion* Atlas::Find(AtlasKey key) const {
    const auto found = _regions.find(key);
    return found == _regions.end() ? nullptr : &found->second;
}

const AtlasRegion& Atlas::Add(AtlasKey key, const Image& image, Surround surround) {
    if (std::max(image.Width(), image.Height()) > LargestPicture)
        throw ArgumentOutOfRangeError("image", "The picture is too large for the atlas.");

    return AddPrepared(key, Prepared(image, surround));
}

const AtlasRegion& Atlas::AddPrepared(AtlasKey key, const Image& image) {
    const auto [texture, corner] = FindRoom({image.Width(), image.Height()});
    texture->Write(corner, image);

    // The region leaves out the gutter that `image` brings with it. Rows count downwards, so the
    // bottom has the larger y: 10 by 6 at corner (0, 0) of a page runs from (2, 8) to (12, 2),
    // each divided by 2048.
    const Vector2 topLeft = (corner + Vector2Int{k_gutter, k_gutter}).ToFloats(), whole = texture->Size().ToFloats();
    const Vector2Int size{image.Width() - 2 * k_gutter, image.Height() - 2 * k_gutter};
    return _regions[key] = {.Page = texture,
                            .BottomLeft = {topLeft.x / whole.x, (topLeft.y + size.y) / whole.y},
                            .TopRight = {(topLeft.x + size.x) / whole.x, topLeft.y / whole.y},
                            .Size = size};
}

std::pair<Texture*, Vector2Int> Atlas::FindRoom(Vector2Int size) {
    if (std::max(size.x, size.y) > LongestSharedSide()) {
        _largePixels += size.x * size.y;
        return {_largePictures.emplace_back(std::make_unique<Texture>(size)).get(), {}};
    }
    // Earlier pages may still have room for a small picture, so they are tried first. A fresh page
    // ends the search as long as LongestSharedSide() does not exceed PageSize.
    for (std::size_t index = 0;; ++index) {
        if (index == _pages.size()) _pages.push_back(std::make_unique<Page>());
        Page& page = *_pages[index];
        if (const std::optional<Vector2Int> corner = page.Reserve(size.x, size.y)) return {&page.Pixels, *corner};
    }
}

const AtlasRegion& Atlas::Region(const Sprite& sprite, Vector2Int pixels) {
    const Vector2 size = sprite.Size();
    // The larger ratio makes the picture cover both sides asked for. Taking off a half first
    // rounds to the nearest: 100.4 gives 100, 100.6 gives 101.
    const int wanted = CeilToInt(std::max(pixels.x / size.x, pixels.y / size.y) * std::max(size.x, size.y) - 0.5f);
    return Region(sprite, 0, wanted, Surround::RepeatEdge);
}

const AtlasRegion& Atlas::Region(const Sprite& sprite, int view, int longerSide, Surround surround) {
    longerSide = Clamp(longerSide, 1, LargestPicture);
    // A side is at most 2040, so shifted by one it stays below bit 16 and clear of the view. The
    // clamp rules out side 0, which is free to mark the size drawn last.
    const auto keyAt = [&](int side) {
        return AtlasKey{sprite.Number(),
                        static_cast<std::uint64_t>(view << 16 | side << 1 | static_cast<int>(surround))};
    };
    const AtlasKey key = keyAt(longerSide), keyOfLatest = keyAt(0);
    if (const AtlasRegion* known = Find(key)) return *known;

    const Vector2 size = sprite.Frame(view).Size();
    if (!(size.x > 0 && size.y > 0)) return Nothing();
    // A new entry holds a future that is not valid, which means that nothing is ordered yet. A
    // valid one comes from an earlier call that ran out of time.
    std::future<Image>& drawing = _ordered[key];
    if (!drawing.valid()) {
        const auto draw = [surround, draw = sprite.Drawing(longerSide / std::max(size.x, size.y), view)] {
            return Prepared(draw(), surround);
        };
        // A deferred drawing runs inside get(), on this thread.
        drawing = _isPatient ? std::async(std::launch::deferred, draw) : _maker.Order(draw);
    }
    if (!_isPatient && drawing.wait_until(_waitsUntil) == std::future_status::timeout) {
        const AtlasRegion* latest = Find(keyOfLatest);
        return latest ? *latest : Nothing();
    }
    // `drawing` refers into _ordered, so the picture is taken out before the entry is erased. If
    // get() throws, the future is left invalid, and the next call orders anew.
    const Image picture = drawing.get();
    _ordered.erase(key);
    return _regions[keyOfLatest] = AddPrepared(key, picture);
}

const AtlasRegion& Atlas::Nothing() {
    const AtlasRegion* known = Find({k_nothing});
    return known ? *known : Add({k_nothing}, Image(1, 1));
}

const AtlasRegion& Atlas::White() {
    if (const AtlasRegion* known = Find({k_white})) return *known;
    Add({k_white}, Image(2, 2, k_whitePixel), Surround::RepeatEdge);
    AtlasRegion& white = _regions[{k_white}];
    white.IsWhite = true;
    return white;
}

const AtlasRegion& Atlas::Disc(float diameterInPixels) {
    // Powers of two let discs of similar size share a picture: 65 to 128 pixels take the one of
    // 128.
    const unsigned side = std::bit_ceil(static_cast<unsigned>(Clamp(CeilToInt(diameterInPixels), 4, 512)));
    if (const AtlasRegion* known = Find({k_disc, side})) return *known;
    return Add({k_disc, side}, DiscImage(static_cast<int>(side)));
}

bool Atlas::IsOvergrown() const {
    // Large pictures count by their pixels, in whole pages: 3 pages and 6 pages' worth of them
    // make 9, which is too many.
    return std::ssize(_pages) + _largePixels / (PageSize * PageSize) > k_mostPages;
}

void Atlas::Clear() {
    _regions.clear();
    _ordered.clear();
    _largePictures.clear();
    _largePixels = 0;
    // The first pages keep their textures. Without shelves they fill from the top again, and new
    // pictures overwrite the old ones, gutter included.
    _pages.resize(k_pagesKeptReady);
    for (const auto& page : _pages) page->Shelves.clear();
    ++_generation;
}

}  // namespace Orvane
