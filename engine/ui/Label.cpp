#include "engine/ui/Label.h"

#include "engine/json/JsonReader.h"
#include "engine/render/Material.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/TextStyle.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {

Label::Label() : _block(std::make_unique<TextBlock>()) {}

Label::~Label() = default;

void Label::Describe(RulesOf<Label>& rules) {
    rules.Preset("Style", [](JsonReader& reader, Label& label) {
        if (const auto* style = reader.ReadAs<TextStyle*>()) label.SetStyle(*style);
    });
}

void Label::SetStyle(const TextStyle& style) {
    Change(_font, style.Font);
    Change(_size, style.Size);
    Change(_minSize, style.MinSize);
    _colour = style.Colour;
    _rim = style.Rim;
}

void Label::SetText(std::string_view text) {
    if (text == _text) return;
    _text = text;
    if (IsInPlay() && GetRectangle().FollowsContent()) RequestLayout();
}

Font* Label::GetFont() const {
    return _font ? _font : TextBlock::DefaultFont();
}

void Label::SetMaterial(std::shared_ptr<Material> material) {
    _material = nullptr;
    _heldMaterial = std::move(material);
}

const TextBlock& Label::Block() {
    return FitInto(GetRectangle().Size());
}

bool Label::IsCut() {
    return Block().IsCut();
}

float Label::WidthOf(std::string_view text) const {
    TextBlock block;
    block.Read(text, Reading());
    return block.UnbrokenWidth() * _size;
}

float Label::ContentWidth() {
    return Read().UnbrokenWidth() * _size;
}

float Label::ContentHeight(float width) {
    const TextBlock& block = FitInto({width, Infinity});
    return block.Height() * block.FittedSize();
}

void Label::Draw(WidgetBrush& brush, const Rect& area) {
    if (_text.empty()) return;
    const TextBlock& block = FitInto(area.Size());
    brush.Stroke.Finish = GetMaterial();
    block.Draw(brush, area, {block.FittedSize(), PointOf(_alignment), _colour, _rim, _rimColour, _underlined});
}

TextReading Label::Reading() const {
    return {GetFont(), _markup, _equalDigits, _rightToLeft};
}

TextBlock& Label::Read() {
    _block->Read(_text, Reading());
    return *_block;
}

const TextBlock& Label::FitInto(Vector2 room) {
    Read().Fit(room, _size, _minSize, _wraps, _cuts);
    return *_block;
}

}  // namespace Orvane
