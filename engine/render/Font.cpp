#include "engine/render/Font.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/render/Typeface.h"
#include "engine/render/painting/Atlas.h"

namespace Orvane {
namespace {

const std::string k_fontFolder = "/usr/share/fonts/";
constexpr int k_largestSize = 512;
constexpr float k_widestRim = 32;
constexpr int k_rimStepsInAPixel = 4;

}  // namespace

Font::Font() = default;
Font::~Font() = default;

const Glyph& Font::GlyphOf(std::string_view letters) {
    if (const auto known = _glyphs.find(letters); known != _glyphs.end()) return known->second;

    Font& source = SourceOf(letters);
    Glyph glyph{std::string(letters), &source, ++source._lentCount, source.GetTypeface().Advance(letters)};
    return _glyphs.emplace(letters, std::move(glyph)).first->second;
}

float Font::Kerning(const Glyph& left, const Glyph& right) {
    if (left.Source != right.Source) return 0;

    Font& font = *left.Source;
    const auto [entry, isNew] = font._kernings.try_emplace(std::uint64_t{left.Number} << 32 | right.Number);
    if (isNew) entry->second = font.GetTypeface().Advance(left.Letters + right.Letters) - left.Advance - right.Advance;
    return entry->second;
}

bool Font::IsKnown(const Glyph& glyph) {
    std::string_view letters = glyph.Letters;
    return letters.empty() || glyph.Source->GetTypeface().Has(TakeCharacter(letters));
}

float Font::CapitalHeight() {
    return GetTypeface().CapitalHeight();
}

float Font::DigitWidth() {
    if (_digitWidth > 0) return _digitWidth;
    for (char digit = '0'; digit <= '9'; ++digit) _digitWidth = std::max(_digitWidth, GlyphOf({&digit, 1}).Advance);
    return _digitWidth;
}

GlyphPicture Font::PictureOf(const Glyph& glyph, int size, float rim, Atlas& atlas) {
    if (size < 1 || size > k_largestSize) return {};

    Font& font = *glyph.Source;
    const int rimSteps = RoundToInt(Clamp(rim, 0, k_widestRim) * k_rimStepsInAPixel);
    const AtlasKey key{font.Number(), std::uint64_t{glyph.Number} << 32 | size << 16 | rimSteps};
    if (const AtlasRegion* region = atlas.Find(key)) return {region, font._corners[key.Variant]};

    const auto [picture, corner] =
        font.GetTypeface().Draw(glyph.Letters, size, static_cast<float>(rimSteps) / k_rimStepsInAPixel);
    if (picture.IsEmpty() || std::max(picture.Width(), picture.Height()) > Atlas::LargestPicture) return {};
    font._corners[key.Variant] = corner;
    return {&atlas.Add(key, picture), corner};
}

Typeface& Font::GetTypeface() {
    if (_typeface) return *_typeface;

    const bool staysInFolder = !Contains(File, "..");
    _typeface = std::make_unique<Typeface>(staysInFolder ? k_fontFolder + File : "", Face);
    if (!_typeface->IsOpen()) Log::Warning("Font " + Name() + " cannot open " + k_fontFolder + File);
    return *_typeface;
}

Font& Font::SourceOf(std::string_view letters) {
    const char32_t first = letters.empty() ? U' ' : TakeCharacter(letters);
    if (GetTypeface().Has(first)) return *this;
    for (Font* fallback : Fallbacks) {
        if (fallback && fallback->GetTypeface().Has(first)) return *fallback;
    }
    return *this;
}

}  // namespace Orvane
