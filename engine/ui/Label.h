#pragma once

// The text widget.
//
//     { "$type": "Label", "Text": "Costs <sprite name=Gold><color=#FFD75A>50", "Style": "@Styles/Counter" }
//
// A "Style" gives font, sizes, colour and rim at once; members named beside it hold against it.
//
// Markup: <color=#RRGGBB>, also with alpha or a colour's name, up to </color> or the end; <br>; <sprite name=Gem> for
// "Sprites/Inline/Gem". Anything else in angle brackets is shown as it stands. Texts are given in the order in which
// they are read: the label joins Arabic letters and lays right-to-left words out by itself.
//
// A text that is too large wraps, then shrinks as far as "MinSize" allows, and at last is cut with "…".

#include <memory>
#include <string>
#include <string_view>

#include "engine/base/Colour.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/Widget.h"

namespace Orvane {

class Font;
class Material;
class TextBlock;
struct TextReading;
struct TextStyle;

class Label : public Widget {
public:
    Label();
    ~Label() override;

    virtual const std::string& Text() const { return _text; }
    virtual void SetText(std::string_view text);

    void SetStyle(const TextStyle& style);
    /// "Fonts/Title" unless it was given another.
    Font* GetFont() const;
    void SetFont(Font* font) { Change(_font, font); }
    float FontSize() const { return _size; }
    void SetFontSize(float size) { Change(_size, size); }
    Colour GetColour() const { return _colour; }
    void SetColour(Colour colour) { _colour = colour; }
    void SetUnderlined(bool isUnderlined) { _underlined = isUnderlined; }
    Anchor Alignment() const { return _alignment; }
    void SetAlignment(Anchor alignment) { _alignment = alignment; }
    /// The direction of the text as a whole, which settles the order of words of mixed scripts.
    bool IsRightToLeft() const { return _rightToLeft; }
    void SetRightToLeft(bool rightToLeft) { _rightToLeft = rightToLeft; }
    void SetWraps(bool wraps) { Change(_wraps, wraps); }
    /// False lets a text run out of its rectangle, for one that slides behind a window.
    bool Cuts() const { return _cuts; }
    void SetCuts(bool cuts) { _cuts = cuts; }
    void SetMarkup(bool isRead) { Change(_markup, isRead); }

    /// Null for none.
    Material* GetMaterial() const { return _heldMaterial ? _heldMaterial.get() : _material; }
    void SetMaterial(std::shared_ptr<Material> material);

    /// The text as it now stands in its rectangle: lines, size, places of the letters.
    const TextBlock& Block();
    /// The same in a room of that size.
    const TextBlock& FitInto(Vector2 room);
    /// Whether some of the text is lost for want of room.
    bool IsCut();

    /// How wide another text would be on one line of this label.
    float WidthOf(std::string_view text) const;

    float ContentWidth() override;
    float ContentHeight(float width) override;
    void Draw(WidgetBrush& brush, const Rect& area) override;

    static void Describe(RulesOf<Label>& rules);

private:
    TextReading Reading() const;
    TextBlock& Read();

    std::string _text;
    Font* _font = nullptr;
    float _size = 34;
    float _minSize = 0;  // above 0: shrinks down to this size until it fits
    Colour _colour = Colour::FromRgb(0xFFF4DC);
    float _rim = 0;
    Colour _rimColour = Colour::FromRgb(0x0A2029);
    bool _underlined = false;
    Anchor _alignment = Anchor::Centre;
    bool _wraps = true;
    bool _cuts = true;
    bool _equalDigits = false;  // digits stand in cells of one width, so that a timer does not jitter
    bool _markup = true;
    bool _rightToLeft = false;
    Material* _material = nullptr;
    std::shared_ptr<Material> _heldMaterial;
    std::unique_ptr<TextBlock> _block;

    ORVANE_MEMBERS(Label, (Widget), _text, _font, _size, _minSize, _colour, _rim, _rimColour, _alignment, _wraps, _cuts,
                   _equalDigits, _markup, _rightToLeft, _underlined, _material)
};

}  // namespace Orvane
