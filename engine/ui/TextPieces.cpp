/*
 * Cuts a text into the pieces that lines are built from, and decides how wide each is, what colour
 * it has, whether a line may begin with it and which way it runs. The first pass obeys tags as it
 * meets them and remembers the letter before and the open colours. The second pass sets the
 * directions on the finished list, because a sign or a space depends on both its neighbours.
 * Pieces point to glyphs of the typeface and hold no letters of their own.
 */
#include "engine/ui/TextPieces.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "engine/render/Typeface.h"

namespace Orvane {
namespace {

using Kind = TextPiece::Kind;

const std::string k_iconFolder = "Sprites/Inline/";
constexpr float k_iconGap = 0.16f;
// A tag that does not close within this many bytes is shown as text.
constexpr std::size_t k_longestTag = 64;
constexpr std::size_t k_longestWord = 96;  // bytes

constexpr std::pair<std::string_view, std::uint32_t> k_colourNames[] = {
    {"black", 0x000000}, {"blue", 0x0000FF},   {"cyan", 0x00FFFF},    {"green", 0x00FF00},  {"grey", 0x808080},
    {"gray", 0x808080},  {"lime", 0x00FF00},   {"magenta", 0xFF00FF}, {"orange", 0xFF8000}, {"red", 0xFF0000},
    {"white", 0xFFFFFF}, {"purple", 0xA020F0}, {"yellow", 0xFFFF00},
};

bool IsWithin(char32_t letter, char32_t first, char32_t last) {
    return letter >= first && letter <= last;
}

// These become part of the piece before them: combining accents, the voicing marks of kana,
// variation selectors and the zero-width joiners.
bool IsAccent(char32_t letter) {
    return IsWithin(letter, 0x300, 0x36F) || IsWithin(letter, 0x3099, 0x309A) || IsWithin(letter, 0xFE00, 0xFE0F) ||
           IsWithin(letter, 0x200C, 0x200D);
}

/// Letters that change their shape or place with their neighbours, and so are drawn word by word.
bool Joins(char32_t letter) {
    return RunsRightToLeft(letter) || IsWithin(letter, 0x900, 0xEFF);
}

bool IsOneOf(char32_t letter, std::u32string_view letters) {
    return letters.find(letter) != std::u32string_view::npos;
}

bool IsHiragana(char32_t letter) {
    return IsWithin(letter, 0x3041, 0x309F);
}

bool IsKatakana(char32_t letter) {
    return IsWithin(letter, 0x30A0, 0x30FF);
}

/// Of Chinese and Japanese.
bool IsIdeographic(char32_t letter) {
    // Takes in kana and full-width forms too. Hangul syllables, from 0xAC00, lie outside, so no
    // line breaks between two of them.
    return IsWithin(letter, 0x2E80, 0x9FFF) || IsWithin(letter, 0xF900, 0xFAFF) || IsWithin(letter, 0xFF00, 0xFFEF);
}

bool NeverBeginsLine(char32_t letter) {
    return IsOneOf(letter, U".,:;!?%)]、。，．：；！？）」』】’”ー々ぁぃぅぇぉっゃゅょァィゥェォッャュョ");
}

bool NeverEndsLine(char32_t letter) {
    return IsOneOf(letter, U"([（「『【‘“");
}

/// Japanese has no spaces. A word ends where the script changes, but takes along the hiragana that bend it; those that
/// may end one are its particles and the endings of its verbs.
bool BeginsJapaneseWord(char32_t previous, char32_t letter) {
    // 私はゲームをする becomes 私は, ゲームを and する: は stays with the kanji before it and may end a word, and を
    // always does. In 読み方 the み is not among the endings, so the word stays whole.
    if (IsOneOf(previous, U"、。，：；！？を")) return true;
    if (IsHiragana(letter)) return false;
    if (IsHiragana(previous)) return IsOneOf(previous, U"はがにへとでものやかなてただるうくすむぶぐつぬばらねん");
    return IsOneOf(previous, U"）」』】") ||
           (IsIdeographic(previous) && IsIdeographic(letter) && IsKatakana(previous) != IsKatakana(letter));
}

Kind KindOf(char32_t letter) {
    if (letter == ' ' || letter == '\t' || letter == 0x3000) return Kind::Space;
    // Tested before the direction, so that Arabic digits count as digits.
    if (IsWithin(letter, '0', '9') || IsWithin(letter, 0x660, 0x669) || IsWithin(letter, 0x6F0, 0x6F9))
        return Kind::Digit;
    if (RunsRightToLeft(letter)) return Kind::RightToLeft;
    if (letter < 0x80) return IsLetter(static_cast<char>(letter)) ? Kind::LeftToRight : Kind::Sign;
    return letter < 0xC0 || letter == 0xD7 || IsWithin(letter, 0x2000, 0x2BFF) ? Kind::Sign : Kind::LeftToRight;
}

std::optional<Colour> ColourFrom(std::string_view text) {
    if (text.starts_with('#')) return Colour::FromHex(text);
    for (const auto& [name, rgb] : k_colourNames) {
        if (EqualsIgnoringCase(text, name)) return Colour::FromRgb(rgb);
    }
    return std::nullopt;
}

/// What follows `start` in a tag, without its quotes.
std::optional<std::string_view> ValueAfter(std::string_view tag, std::string_view start) {
    if (!EqualsIgnoringCase(tag.substr(0, start.size()), start)) return std::nullopt;
    const std::string_view value = Trim(tag.substr(start.size()));
    const bool isQuoted = value.size() >= 2 && value.front() == '"' && value.back() == '"';
    return isQuoted ? value.substr(1, value.size() - 2) : value;
}

// Serves one text: it only refers to the text, the reading and the list, and gives its missing
// sprites away at the end.
class Cutter {
public:
    Cutter(std::string_view text, const TextReading& reading, std::vector<TextPiece>& pieces)
        : _rest(text), _reading(reading), _pieces(pieces) {
        // One kana anywhere makes the whole text Japanese, since kanji alone do not tell it from
        // Chinese. This has to be known before the first piece is added.
        for (std::string_view rest = text; !rest.empty() && !_isJapanese;) {
            const char32_t letter = TakeCharacter(rest);
            _isJapanese = IsHiragana(letter) || IsKatakana(letter);
        }
    }

    std::vector<std::string> CutAll() {
        while (!_rest.empty()) {
            // A tag that is not obeyed falls through to the letters, which take its first sign
            // like any other, so each round uses up some text.
            if (!_reading.Markup || !TakeTag()) TakeLetters();
        }
        return std::move(_missingSprites);
    }

private:
    bool TakeTag() {
        if (_rest.front() != '<') return false;
        const std::size_t end = _rest.substr(0, k_longestTag).find('>');
        if (end == std::string_view::npos || !Obey(_rest.substr(1, end - 1))) return false;
        _rest.remove_prefix(end + 1);
        return true;
    }

    // An unknown tag or colour is refused and so shows as text. A sprite that does not exist still
    // counts as obeyed, and its tag does not show.
    bool Obey(std::string_view tag) {
        if (const auto value = ValueAfter(tag, "color=")) {
            const std::optional<Colour> colour = ColourFrom(*value);
            // The depth counts on past the eight slots, which are used in turn, so closing tags
            // keep pairing with opening ones.
            if (colour) _colours[_colourDepth++ % _colours.size()] = *colour;
            return colour.has_value();
        }
        if (const auto name = ValueAfter(tag, "sprite name="))
            AddIcon(*name);
        else if (EqualsIgnoringCase(tag, "br"))
            Add({.What = Kind::LineBreak}, '\n');
        else if (EqualsIgnoringCase(tag, "/color"))
            _colourDepth -= _colourDepth > 0;
        else
            return false;
        return true;
    }

    /// An icon is an em high. One that does not exist is left out.
    void AddIcon(std::string_view name) {
        Sprite* icon = Assets::Load<Sprite>(k_iconFolder + std::string(name));
        if (!icon || !(icon->Size().y > 0)) return _missingSprites.push_back(std::string(name));
        // A sprite of 32 by 16 gets an advance of 2.16 and an inset of 0.08, half the gap on
        // either side.
        Add({.Icon = icon, .Advance = icon->Size().x / icon->Size().y + k_iconGap, .Inset = k_iconGap / 2}, 0xFFFC);
    }

    void TakeLetters() {
        const std::string_view start = _rest;
        const char32_t first = TakeCharacter(_rest);
        if (first == '\n') return Add({.What = Kind::LineBreak}, first);
        // Drops control signs, zero-width signs that would begin a piece, and the byte order mark.
        // A carriage return goes too, so a Windows line end makes one break.
        if ((first < ' ' && first != '\t') || IsWithin(first, 0x200B, 0x200F) || first == 0xFEFF) return;

        const Kind kind = KindOf(first);
        // Looks ahead on a copy and moves on only if the next letter belongs to the piece. The
        // limit is checked before each letter, so a piece can end a few bytes over it.
        while (kind != Kind::Space && !_rest.empty() && start.size() - _rest.size() < k_longestWord) {
            std::string_view after = _rest;
            const char32_t next = TakeCharacter(after);
            if (!IsAccent(next) && !(Joins(first) && Joins(next))) break;
            _rest = after;
        }

        const std::string_view letters = first == '\t' ? " " : start.substr(0, start.size() - _rest.size());
        const Glyph& glyph = _reading.Typeface->GlyphOf(letters);
        TextPiece piece{.What = kind, .Letters = &glyph, .Advance = glyph.Advance};
        // Equal cells keep a running clock from shaking. A digit 0.5 wide in a cell of 0.6 is
        // moved in by 0.05.
        if (HasCell(first)) {
            piece.Advance = _reading.Typeface->DigitWidth();
            piece.Inset = (piece.Advance - glyph.Advance) / 2;
        } else if (IsKerned(first) && IsKerned(_previous)) {
            // The last piece has letters here, because an icon, a line break and the start of the
            // text all leave a previous letter that is not kerned.
            piece.Kerning = Font::Kerning(*_pieces.back().Letters, glyph);
        }
        Add(piece, first);
    }

    bool HasCell(char32_t letter) const { return _reading.EqualDigits && IsWithin(letter, '0', '9'); }
    bool IsKerned(char32_t letter) const { return IsWithin(letter, '!', 0x52F) && !HasCell(letter); }

    void Add(TextPiece piece, char32_t letter) {
        if (_colourDepth > 0) piece.MarkedColour = _colours[(_colourDepth - 1) % _colours.size()];
        // A hyphen lets a line begin only before a letter: "well-known" may break, "-5" may not.
        const bool followsGap =
            KindOf(_previous) == Kind::Space || (_previous == '-' && piece.What == Kind::LeftToRight);
        // Chinese may break between any two signs.
        const bool beginsWord =
            _isJapanese ? BeginsJapaneseWord(_previous, letter) : IsIdeographic(letter) || IsIdeographic(_previous);
        // Closing signs stay with what comes before them, even behind a space.
        piece.MayBeginLine = piece.What != Kind::Space && !NeverBeginsLine(letter) &&
                             (followsGap || (beginsWord && !NeverEndsLine(_previous)));
        _pieces.push_back(piece);
        _previous = letter;
    }

    std::string_view _rest;
    const TextReading& _reading;
    bool _isJapanese = false;
    std::vector<TextPiece>& _pieces;
    std::vector<std::string> _missingSprites;
    char32_t _previous = 0;
    std::array<Colour, 8> _colours;
    std::size_t _colourDepth = 0;
};

bool IsOneOf(const TextPiece& piece, std::string_view signs) {
    return piece.Letters && piece.Letters->Letters.size() == 1 && Contains(signs, piece.Letters->Letters);
}

/// The signs in and beside a number keep their places in it: "+1,240.5%", "01:48".
void JoinSignsToNumbers(std::span<TextPiece> pieces) {
    // A comma needs digits on both sides: it joins in "1,240" but not in "5, 6". Pieces change as
    // the loop goes, so in "5%+" the plus joins behind the percent sign.
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const bool followsDigit = i > 0 && pieces[i - 1].What == Kind::Digit;
        const bool leadsDigit = i + 1 < pieces.size() && pieces[i + 1].What == Kind::Digit;
        if (((followsDigit || leadsDigit) && IsOneOf(pieces[i], "%$+-#")) ||
            (followsDigit && leadsDigit && IsOneOf(pieces[i], ".,:/")))
            pieces[i].What = Kind::Digit;
    }
}

void Mirror(TextPiece& piece, Font& font) {
    constexpr std::string_view pairs = "()[]{}<>";
    // Partners stand side by side, so flipping the lowest bit of an index swaps them: 0 and 1, 6
    // and 7.
    if (IsOneOf(piece, pairs)) piece.Letters = &font.GlyphOf(pairs.substr(pairs.find(piece.Letters->Letters) ^ 1, 1));
}

/// Unicode's rules for text of both directions, without its embeddings: numbers run from left to right and belong
/// to the words before them; spaces and signs go with their neighbours where those agree, else with the whole text.
void SetLevels(std::span<TextPiece> pieces, const TextReading& reading) {
    JoinSignsToNumbers(pieces);
    // A price, a clock or an English name reads the same in every language.
    const bool base = reading.RightToLeft && std::ranges::count(pieces, Kind::RightToLeft, &TextPiece::What) > 0;
    // True stands for right to left. The signs and spaces from the undecided index on wait for the
    // next piece that has a direction.
    bool before = base;
    std::size_t undecided = 0;
    const auto decideUpTo = [&](std::size_t end, bool after) {
        // In a Hebrew text, a space between two Hebrew words gets level 1 and one between two
        // English words gets 2. Between a Hebrew and an English word the sides differ, and the
        // base gives it 1.
        const bool runsLeft = before == after ? after : base;
        for (; undecided < end; ++undecided) {
            pieces[undecided].Level = runsLeft ? 1 : base ? 2 : 0;
            if (!runsLeft) continue;
            // Kerning was measured with the piece before it on the left, and that one now stands
            // on the right.
            pieces[undecided].Kerning = 0;
            Mirror(pieces[undecided], *reading.Typeface);
        }
        // Steps over the piece that ended the run, whose level the loop sets itself.
        ++undecided;
        before = after;
    };

    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const Kind kind = pieces[i].What;
        if (kind == Kind::Sign || kind == Kind::Space) continue;
        // A number passes on the direction before it. A line break counts as the base, so what
        // follows it starts anew.
        decideUpTo(i, kind == Kind::Digit ? before : kind == Kind::LineBreak ? base : kind == Kind::RightToLeft);
        // Level 2 is turned round twice when a line is placed, and so reads from left to right
        // again.
        pieces[i].Level = kind == Kind::RightToLeft ? 1 : base || before ? 2 : 0;
    }
    decideUpTo(pieces.size(), base);
}

}  // namespace

std::vector<std::string> CutIntoPieces(std::string_view text, const TextReading& reading,
                                       std::vector<TextPiece>& pieces) {
    pieces.clear();
    // Without a typeface nothing can be measured, and the list stays empty.
    if (!reading.Typeface) return {};
    std::vector<std::string> missingSprites = Cutter(text, reading, pieces).CutAll();
    SetLevels(pieces, reading);
    return missingSprites;
}

}  // namespace Orvane
