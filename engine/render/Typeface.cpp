#include "engine/render/Typeface.h"

#include <algorithm>
#include <memory>

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/base/Text.h"

namespace Orvane {
namespace {

/// The library measures in whole pixels: at this size they are fine enough for any other.
constexpr int k_measuringSize = 1000;

const char* ScriptOf(char32_t letter) {
    if (RunsRightToLeft(letter)) return letter < 0x600 || (letter >= 0xFB1D && letter < 0xFB50) ? "Hebr" : "Arab";
    if (letter >= 0x900 && letter < 0x980) return "Deva";
    if (letter >= 0xE00 && letter < 0xE80) return "Thai";
    return "Latn";
}

/// The library tells the extent of the ink where that sticks out. Between two spaces only the pen's way counts.
std::string BetweenSpaces(std::string_view letters) {
    return " " + std::string(letters) + " ";
}

/// Null if it cannot be opened. From a usual stream the library would seek and read anew for each letter that it
/// measures. Of this one no more comes into memory than is looked at: some fonts hold tens of thousands of signs.
SDL_RWops* OpenMapped(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;

    struct stat facts {};
    fstat(file, &facts);
    const auto size = static_cast<std::size_t>(facts.st_size);
    void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
    if (bytes == MAP_FAILED) return nullptr;

    SDL_RWops* stream = SDL_RWFromConstMem(bytes, static_cast<int>(size));
    stream->close = [](SDL_RWops* closing) {
        const auto& [first, next, end] = closing->hidden.mem;
        munmap(first, end - first);
        SDL_FreeRW(closing);
        return 0;
    };
    return stream;
}

Image CoverageOf(const SDL_Surface& surface) {
    Image image(surface.w, surface.h);
    for (int y = 0; y < surface.h; ++y) {
        const auto* row = static_cast<const Uint8*>(surface.pixels) + y * surface.pitch;
        for (int x = 0; x < surface.w; ++x) image.At(x, y) = {255, 255, 255, row[x]};
    }
    return image;
}

/// Spreads the ink by `radius` pixels, for which the image has room at its edges.
Image Grown(const Image& image, float radius) {
    const int reach = CeilToInt(radius);
    Image grown(image.Width(), image.Height(), {255, 255, 255, 0});
    for (int down = -reach; down <= reach; ++down) {
        for (int right = -reach; right <= reach; ++right) {
            const int gain = RoundToInt((radius - std::hypot(right, down)) * 255);
            if (gain <= -255) continue;
            for (int y = reach; y < image.Height() - reach; ++y) {
                for (int x = reach; x < image.Width() - reach; ++x) {
                    const int ink = image.At(x, y).a;
                    std::uint8_t& target = grown.At(x + right, y + down).a;
                    if (ink > 0) target = static_cast<std::uint8_t>(std::clamp<int>(ink + gain, target, 255));
                }
            }
        }
    }
    return grown;
}

}  // namespace

Typeface::Typeface(const std::string& path, int face) {
    // For a face below 0 the library opens a font without a size, and then reads that size.
    if (face < 0 || TTF_Init() != 0) return;
    _font = TTF_OpenFontIndexRW(OpenMapped(path), /*freesrc=*/1, _size = k_measuringSize, face);
    if (!_font) {
        TTF_Quit();
        return;
    }

    TTF_SetFontHinting(_font, TTF_HINTING_NONE);
    int top = 0;
    if (Has('H') && TTF_GlyphMetrics32(_font, 'H', nullptr, nullptr, nullptr, &top, nullptr) == 0)
        _capitalHeight = static_cast<float>(top) / k_measuringSize;
}

Typeface::~Typeface() {
    if (!_font) return;
    TTF_CloseFont(_font);
    TTF_Quit();
}

bool Typeface::Has(char32_t letter) const {
    return _font && TTF_GlyphIsProvided32(_font, letter);
}

float Typeface::Advance(std::string_view letters) {
    if (!_font) return 0.5f * CountCharacters(letters);
    Prepare(letters, k_measuringSize);
    return static_cast<float>(WidthOf(BetweenSpaces(letters)) - WidthOf("  ")) / k_measuringSize;
}

Typeface::Drawing Typeface::Draw(std::string_view letters, int size, float rim) {
    if (!_font) return {};
    Prepare(letters, size);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        TTF_RenderUTF8_Shaded(_font, BetweenSpaces(letters).c_str(), {255, 255, 255, 255}, {0, 0, 0, 255}),
        &SDL_FreeSurface);
    if (!surface) return {};

    const Image line = CoverageOf(*surface);
    int left = line.Width(), right = 0, top = line.Height(), bottom = 0;
    for (int y = 0; y < line.Height(); ++y) {
        for (int x = 0; x < line.Width(); ++x) {
            if (line.At(x, y).a == 0) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    if (left >= right) return {};

    const int room = CeilToInt(rim);
    const Image inked = line.Part(left - room, top - room, right - left + 2 * room, bottom - top + 2 * room);
    const Vector2Int corner{left - room - WidthOf(" "), BaseLineOf(letters) - bottom - room};
    return {rim > 0 ? Grown(inked, rim) : inked, corner.ToFloats()};
}

void Typeface::Prepare(std::string_view letters, int size) {
    if (size != _size) TTF_SetFontSize(_font, _size = size);
    const char32_t first = letters.empty() ? U' ' : TakeCharacter(letters);
    TTF_SetFontDirection(_font, RunsRightToLeft(first) ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
    TTF_SetFontScriptName(_font, ScriptOf(first));
}

int Typeface::WidthOf(const std::string& text) const {
    int width = 0;
    TTF_SizeUTF8(_font, text.c_str(), &width, nullptr);
    return width;
}

/// The library lowers the line where an accent rises above the font's ascent.
int Typeface::BaseLineOf(std::string_view letters) const {
    int baseLine = TTF_FontAscent(_font);
    while (!letters.empty()) {
        int top = 0;
        TTF_GlyphMetrics32(_font, TakeCharacter(letters), nullptr, nullptr, nullptr, &top, nullptr);
        baseLine = std::max(baseLine, top);
    }
    return baseLine;
}

}  // namespace Orvane
