/*
 * Lays a text out in lines, shrinks them to a room and draws them. Read cuts the text and sets it
 * unbroken, Fit picks a size, breaks the lines and then cuts or balances them, and Draw paints
 * what is there. Lines are index ranges into one shared list of pieces, and each piece holds its
 * own place, so new lines overwrite the old places. The width last broken at and the request last
 * fitted let repeated calls return early.
 */
#include "engine/ui/TextBlock.h"

#include <algorithm>
#include <numeric>

#include "engine/assets/Assets.h"
#include "engine/render/Font.h"
#include "engine/ui/TextPieces.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {
namespace {

using Kind = TextPiece::Kind;

/// A text given exactly the width it asked for must not break over a rounding error.
constexpr float k_slack = 1e-3f;
/// The share of a line's height that has to fit: the rest is the gap to a next line.
constexpr float k_inkedEms = 0.95f;
/// A longer text is a page, whose lines are filled.
constexpr std::size_t k_mostEvenLines = 4;
constexpr float k_evenEms = 0.2f;
/// Of the longer of two lines: with less, it was an abbreviation, or looks like one.
constexpr float k_leastShare = 0.4f;
constexpr std::string_view k_ellipsis = "…";
constexpr float k_underlineDrop = 0.16f, k_underlineWidth = 0.07f;

bool EndsSentence(std::span<const TextPiece> pieces) {
    while (!pieces.empty() && pieces.back().What == Kind::Space) pieces = pieces.first(pieces.size() - 1);
    if (pieces.empty() || !pieces.back().Letters) return false;
    const std::string_view last = pieces.back().Letters->Letters;
    return last == "." || last == "!" || last == "?" || last == "。";
}

}  // namespace

Font* TextBlock::DefaultFont() {
    return Assets::Load<Font>("Fonts/Title");
}

void TextBlock::Read(std::string_view text, const TextReading& reading) {
    if (text == _text && reading == _reading) return;
    _text = text;
    _reading = reading;
    _missingSprites = CutIntoPieces(_text, _reading, _pieces);

    // The lines belong to the old pieces, so Break has to run even if the last width was Infinity
    // too.
    _brokenAt = std::nullopt;
    _fittedFor = std::nullopt;
    Break(Infinity);
    _unbrokenWidth = Width();
}

void TextBlock::Break(float width) {
    // All widths that hold the unbroken text give the same lines and count as one: with 12 ems
    // unbroken, 20 and then 15 break it once at most.
    if (_brokenAt && width >= _unbrokenWidth) width = Infinity;
    // A cut block is laid out anew even at the same width, because its lines have lost pieces.
    if (_brokenAt == width && !_isCut) return;
    _brokenAt = width;
    _fittedFor = std::nullopt;
    _hasSplitWord = _isCut = false;
    _lines.clear();

    const int count = static_cast<int>(_pieces.size());
    int first = 0, lastChance = 0;
    float pen = 0;
    // Fills a line until a piece goes over, then steps back to the last piece that may begin one.
    // With a word of 2 ems, a space of 1 and a word of 3 at width 5, the sum reaches 6 at the
    // second word, which opens the next line.
    for (int i = 0; i < count; ++i) {
        const TextPiece& piece = _pieces[i];
        if (piece.MayBeginLine) lastChance = i;
        pen += piece.Advance + (i > first ? piece.Kerning : 0);

        const bool isEnd = piece.What == Kind::LineBreak;
        // Spaces may hang over the edge, as AddLine drops them. The first piece is taken however
        // wide it is, or the loop would never get past it.
        if (!isEnd && (pen <= width + k_slack || piece.What == Kind::Space || i == first)) continue;

        const bool splitsWord = !isEnd && lastChance <= first;
        const int end = isEnd || splitsWord ? i : lastChance;
        _hasSplitWord |= splitsWord;
        AddLine(first, end);
        first = lastChance = isEnd ? end + 1 : end;
        i = first - 1;
        pen = 0;
    }
    // A text that ends with a line break gets an empty last line here, an empty text gets none.
    if (count > 0) AddLine(first, count);
}

void TextBlock::Fit(Vector2 room, float size, float minSize, bool wraps, bool cuts) {
    const FitRequest request{room, size, minSize, wraps, cuts};
    if (_fittedFor == request) return;

    // Each step takes off three percent and rounds down, but not below the least size: 20 becomes
    // 19, then 18. Without a least size there is one pass.
    for (_fittedSize = size;; _fittedSize = std::max(std::floor(_fittedSize * 0.97f), minSize)) {
        Break(wraps && _fittedSize > 0 ? room.x / _fittedSize : Infinity);
        if (!(minSize > 0 && _fittedSize > minSize) || _lines.empty()) break;

        // The last line needs only its inked part. Two lines of height 1.2 ask for 2.4 - 1.2 +
        // 0.95 = 2.15 ems, or 43 units at size 20.
        const float inkedHeight = Height() - _reading.Typeface->LineHeight + k_inkedEms;
        if (!_hasSplitWord && (Width() - k_slack) * _fittedSize <= room.x && inkedHeight * _fittedSize <= room.y) break;
    }
    if (cuts && _fittedSize > 0 && !_lines.empty()) CutTo(room / _fittedSize);
    // A cut block is not balanced, since both ways of balancing break the text anew and would
    // bring back what was cut.
    if (wraps && _fittedSize > 0 && !_isCut && !BreakBetweenSentences(room.x / _fittedSize)) EvenOutLines();
    // Has to come last, because Break clears it.
    _fittedFor = request;
}

// Tries each sentence end as the only break and keeps the first that fits, if the shorter line has
// at least 0.4 of the longer: 4 and 10 ems pass, 3 and 10 do not.
bool TextBlock::BreakBetweenSentences(float width) {
    if (_lines.size() != 2 || std::ranges::count(_pieces, Kind::LineBreak, &TextPiece::What)) return false;

    const int count = static_cast<int>(_pieces.size());
    for (int i = 1; i < count; ++i) {
        if (!_pieces[i].MayBeginLine || !EndsSentence(std::span(_pieces).first(i))) continue;
        // These lines match no width, so the next Break must not take them for its own.
        _brokenAt = std::nullopt;
        _lines.clear();
        AddLine(0, i);
        AddLine(i, count);
        const auto [shorter, longer] = std::minmax(_lines[0].Width, _lines[1].Width);
        if (longer <= width + k_slack && shorter >= longer * k_leastShare) return true;
    }
    Break(width);
    return false;
}

// Halves its way to the narrowest width that keeps the number of lines, within 0.2 ems. A width of
// 10 starts between 5 and 10 and takes five trials. The last trial may have been too narrow, hence
// the final Break.
void TextBlock::EvenOutLines() {
    const std::size_t count = _lines.size();
    if (count < 2 || count > k_mostEvenLines || _hasSplitWord) return;

    // Half the width always takes more lines, or is that of the longest forced one.
    float tooNarrow = Width() / 2, wide = Width();
    while (wide - tooNarrow > k_evenEms) {
        const float middle = (tooNarrow + wide) / 2;
        Break(middle);
        (_lines.size() == count && !_hasSplitWord ? wide : tooNarrow) = middle;
    }
    Break(wide);
}

float TextBlock::Width() const {
    float width = 0;
    for (const Line& line : _lines) width = std::max(width, line.Width);
    return width;
}

float TextBlock::Height() const {
    return _lines.empty() ? 0 : _lines.size() * _reading.Typeface->LineHeight;
}

std::string TextBlock::VisibleText() const {
    std::string text;
    for (const Line& line : _lines) {
        if (&line != &_lines.front()) text += '\n';
        std::vector<TextPiece> pieces(_pieces.begin() + line.First, _pieces.begin() + line.End);
        std::stable_sort(pieces.begin(), pieces.end(), [](const auto& a, const auto& b) { return a.X < b.X; });
        if (line.EllipsisX && _reading.RightToLeft) text += k_ellipsis;
        for (const TextPiece& piece : pieces) text += piece.Letters ? piece.Letters->Letters : "\uFFFC";
        if (line.EllipsisX && !_reading.RightToLeft) text += k_ellipsis;
    }
    return text;
}

void TextBlock::Draw(WidgetBrush& brush, const Rect& area, const TextLook& look) const {
    if (_lines.empty() || !(look.Ink.a > 0)) return;
    if (look.Rim > 0) DrawPieces(brush, area, look, true);
    DrawPieces(brush, area, look, false);
}

// Spaces at the end stay in the list but count for no line, so they do not push aligned text
// aside.
void TextBlock::AddLine(int first, int end) {
    while (end > first && _pieces[end - 1].What == Kind::Space) --end;
    PlacePieces(_lines.emplace_back(Line{first, end}));
}

// Levels 1, 2, 2, 1 on pieces 0 to 3 give the order 0, 2, 1, 3 after the first round and 3, 1, 2,
// 0 after the second. Placing starts at the width the line already has, which is zero unless room
// was kept for an ellipsis on the left.
void TextBlock::PlacePieces(Line& line) {
    _order.resize(line.End - line.First);
    std::iota(_order.begin(), _order.end(), line.First);

    // Turning round every stretch of level 2, then every one of level 1 or more, gives the order from left to right.
    for (const int level : {2, 1}) {
        const auto isTurned = [&](int index) { return _pieces[index].Level >= level; };
        for (auto start = _order.begin(); start != _order.end();) {
            start = std::find_if(start, _order.end(), isTurned);
            const auto end = std::find_if_not(start, _order.end(), isTurned);
            std::reverse(start, end);
            start = end;
        }
    }

    for (const int index : _order) {
        TextPiece& piece = _pieces[index];
        piece.X = line.Width + (index > line.First ? piece.Kerning : 0);
        line.Width = piece.X + piece.Advance;
    }
}

void TextBlock::CutTo(Vector2 room) {
    // Counts the lines that fit, the first one in any case. A room of 3 ems and a line height of
    // 1.2 give about 2.7, so two lines stay.
    const float lines = 1 + std::max((room.y - k_inkedEms + k_slack) / _reading.Typeface->LineHeight, 0.f);
    const auto lost = lines < _lines.size() ? _lines.begin() + static_cast<int>(lines) : _lines.end();
    // If only empty lines fall outside the room, no text is lost and no ellipsis is due.
    if (std::any_of(lost, _lines.end(), [](const Line& it) { return it.End > it.First; })) {
        _lines.erase(lost, _lines.end());
        EndWithEllipsis(_lines.back(), room.x);
    }
    for (Line& line : _lines) {
        if (!line.EllipsisX && line.Width > room.x + k_slack) EndWithEllipsis(line, room.x);
    }
}

// Keeps the pieces, in reading order, that fit beside the ellipsis, whose width is spent first. If
// none does, the ellipsis stands alone.
void TextBlock::EndWithEllipsis(Line& line, float width) {
    const float ellipsis = _reading.Typeface->GlyphOf(k_ellipsis).Advance;
    int end = line.First;
    for (float pen = ellipsis; end < line.End; ++end) {
        pen += _pieces[end].Advance + (end > line.First ? _pieces[end].Kerning : 0);
        if (pen > width + k_slack) break;
    }
    while (end > line.First && _pieces[end - 1].What == Kind::Space) --end;

    line = {line.First, end};
    // Text from right to left ends on the left, so the ellipsis stands at 0 and the pieces are
    // placed to its right.
    if (_reading.RightToLeft) line.Width = ellipsis;
    PlacePieces(line);
    line.EllipsisX = _reading.RightToLeft ? 0 : line.Width;
    if (!_reading.RightToLeft) line.Width += ellipsis;
    _isCut = true;
}

void TextBlock::DrawPieces(WidgetBrush& brush, const Rect& area, const TextLook& look, bool asRim) const {
    // Capitals stand in the middle of their line, whatever the font says of its ascent.
    const float lineHeight = _reading.Typeface->LineHeight * look.Size;
    const float capitals = _reading.Typeface->CapitalHeight() * look.Size;
    // Alignment 1 is the top and 0 the bottom. Text 40 high, centred in an area from 0 to 100,
    // starts at 100 - 60 * 0.5 = 70.
    const float top = area.Max().y - (area.height - Height() * look.Size) * (1 - look.Alignment.y);

    // The rim lies under the letter too, so it has to fade faster, or a fading text turns dark.
    const auto colourOf = [&](Colour ink) {
        return asRim ? look.RimColour.WithAlpha(look.RimColour.a * Square(ink.a)) : ink;
    };
    const float rim = asRim ? look.Rim : 0;

    float middle = top - lineHeight / 2;
    for (const Line& line : _lines) {
        const float left = area.x + (area.width - line.Width * look.Size) * look.Alignment.x;
        const float baseLine = middle - capitals / 2;
        for (const TextPiece& piece : Pieces().subspan(line.First, line.End - line.First)) {
            const Vector2 pen{left + (piece.X + piece.Inset) * look.Size, baseLine};
            Colour ink = look.Ink;
            if (piece.MarkedColour) ink = piece.MarkedColour->WithAlpha(piece.MarkedColour->a * ink.a);

            if (piece.Icon && !asRim) {
                // Taking the inset off both sides leaves the sprite its own width, without the
                // gap.
                const Rect box{pen.x, middle - look.Size / 2, (piece.Advance - 2 * piece.Inset) * look.Size, look.Size};
                brush.DrawSprite(*piece.Icon, box, Colour::White().WithAlpha(ink.a));
            }
            if (!piece.Letters || piece.What == Kind::Space) continue;
            brush.DrawGlyph(*piece.Letters, pen, look.Size, colourOf(ink), rim);
        }
        if (line.EllipsisX) {
            const Vector2 pen{left + *line.EllipsisX * look.Size, baseLine};
            brush.DrawGlyph(_reading.Typeface->GlyphOf(k_ellipsis), pen, look.Size, colourOf(look.Ink), rim);
        }
        if (look.IsUnderlined && line.Width > 0) {
            const Rect stroke{left, baseLine - k_underlineDrop * look.Size, line.Width * look.Size,
                              k_underlineWidth * look.Size};
            brush.DrawPlate(stroke.Grown(rim), colourOf(look.Ink), rim);
        }
        middle -= lineHeight;
    }
}

}  // namespace Orvane
