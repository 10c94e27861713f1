#pragma once

// A typeface of the system, and the fonts that step in for letters it lacks. The file is opened when the first letter
// is asked for. Measuring needs no graphics driver; all measures are in ems, to be multiplied by the size of the text.

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Orvane {

class Atlas;
class Font;
class Typeface;
struct AtlasRegion;

/// What is drawn in one piece: a letter with its accents or, in a script whose letters join, a whole word, shaped.
struct Glyph {
    std::string Letters;
    Font* Source = nullptr;  ///< the font that has them
    std::uint32_t Number = 0;
    float Advance = 0;
};

struct GlyphPicture {
    const AtlasRegion* Region = nullptr;  ///< white; null when there is nothing to see
    Vector2 Corner;                       ///< its bottom left, in pixels from the pen on the base line
};

class Font : public Asset {
public:
    std::string File;  ///< below the system's font folder
    int Face = 0;      ///< in a file that holds several
    std::vector<Font*> Fallbacks;
    float LineHeight = 1.2f;

    Font();
    ~Font() override;

    /// Lives as long as the font. Allocates only the first time these letters are asked for.
    const Glyph& GlyphOf(std::string_view letters);
    /// What to add to the advance of `left` when `right` follows it.
    static float Kerning(const Glyph& left, const Glyph& right);
    /// False for one that is drawn as an empty box, since neither the font nor a fallback has its letter.
    static bool IsKnown(const Glyph& glyph);
    float CapitalHeight();
    /// The advance of the widest digit.
    float DigitWidth();

    /// The glyph at `size` pixels an em, grown all round by `rim` pixels. It is drawn into the atlas on first use.
    static GlyphPicture PictureOf(const Glyph& glyph, int size, float rim, Atlas& atlas);

    ORVANE_MEMBERS(Font, (Asset), File, Face, Fallbacks, LineHeight)

private:
    Typeface& GetTypeface();
    Font& SourceOf(std::string_view letters);

    std::unique_ptr<Typeface> _typeface;
    std::map<std::string, Glyph, std::less<>> _glyphs;
    std::uint32_t _lentCount = 0;  // glyphs whose source this font is
    std::unordered_map<std::uint64_t, float> _kernings;
    std::unordered_map<std::uint64_t, Vector2> _corners;
    float _digitWidth = 0;
};

}  // namespace Orvane
