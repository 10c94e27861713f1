#pragma once

// A text taken apart, broken into lines and put in the order in which it is seen. Measures are in ems. Asking again
// for what it already holds costs a comparison, and its lists are reused from text to text.

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"

namespace Orvane {

class WidgetBrush;
class Font;
class Sprite;
struct Glyph;

/// A letter, a joined word, a sprite, a space or the end of a line.
struct TextPiece {
    enum class Kind : std::uint8_t { LeftToRight, RightToLeft, Digit, Sign, Space, LineBreak };

    Kind What = Kind::Sign;
    const Glyph* Letters = nullptr;
    Sprite* Icon = nullptr;
    std::optional<Colour> MarkedColour;
    float Advance = 0;
    float Kerning = 0;  ///< towards the piece before it
    float Inset = 0;    ///< of a digit or an icon in its cell
    bool MayBeginLine = false;
    std::uint8_t Level = 0;  ///< odd where it runs from right to left
    float X = 0;             ///< from the left end of its line
};

struct TextReading {
    Font* Typeface = nullptr;
    bool Markup = true;
    bool EqualDigits = false;
    bool RightToLeft = false;

    bool operator==(const TextReading&) const = default;
};

struct TextLook {
    float Size = 1;
    Vector2 Alignment{0.5f, 0.5f};
    Colour Ink;
    float Rim = 0;
    Colour RimColour;
    bool IsUnderlined = false;
};

class TextBlock {
public:
    struct Line {
        int First = 0, End = 0;  ///< pieces, without the spaces at which it was broken
        float Width = 0;
        std::optional<float> EllipsisX;  ///< set in a line that was cut
    };

    static Font* DefaultFont();

    void Read(std::string_view text, const TextReading& reading);
    /// Lines break between words, and inside one only if it is too long for a line of its own.
    void Break(float width);
    /// Breaks the text at the largest size between the two at which it fits the room, and remembers that size.
    /// What does not fit even then is cut with "…". The first line stays, however low the room is.
    /// Two lines are broken between sentences if they can be; those of another short text become about equally long,
    /// so that none of them is a single word.
    void Fit(Vector2 room, float size, float minSize, bool wraps, bool cuts = true);

    float FittedSize() const { return _fittedSize; }
    bool IsCut() const { return _isCut; }
    float UnbrokenWidth() const { return _unbrokenWidth; }
    bool HasSplitWord() const { return _hasSplitWord; }
    /// The names of the inline sprites that were left out because they do not exist.
    std::span<const std::string> MissingSprites() const { return _missingSprites; }
    float Width() const;
    float Height() const;
    std::span<const Line> Lines() const { return _lines; }
    std::span<const TextPiece> Pieces() const { return _pieces; }
    /// The letters as they are seen from left to right, with a line feed between lines.
    std::string VisibleText() const;

    void Draw(WidgetBrush& brush, const Rect& area, const TextLook& look) const;

private:
    struct FitRequest {
        Vector2 Room;
        float Size = 0, MinSize = 0;
        bool Wraps = false, Cuts = false;

        bool operator==(const FitRequest&) const = default;
    };

    void AddLine(int first, int end);
    void PlacePieces(Line& line);
    bool BreakBetweenSentences(float width);
    void EvenOutLines();
    void CutTo(Vector2 room);
    void EndWithEllipsis(Line& line, float width);
    void DrawPieces(WidgetBrush& brush, const Rect& area, const TextLook& look, bool asRim) const;

    std::string _text;
    TextReading _reading;
    std::vector<TextPiece> _pieces;
    std::vector<std::string> _missingSprites;
    std::vector<Line> _lines;
    std::vector<int> _order;
    std::optional<float> _brokenAt;
    bool _hasSplitWord = false;
    bool _isCut = false;
    float _unbrokenWidth = 0;
    std::optional<FitRequest> _fittedFor;
    float _fittedSize = 0;
};

}  // namespace Orvane
