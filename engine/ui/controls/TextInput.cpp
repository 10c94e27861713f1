#include "engine/ui/controls/TextInput.h"

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/WidgetBrush.h"

namespace Orvane {
namespace {

constexpr float k_caretWidth = 3;

bool IsInsideCharacter(const std::string& text, std::size_t place) {
    return place < text.size() && (text[place] & 0xC0) == 0x80;
}

std::size_t Before(const std::string& text, std::size_t place) {
    while (place > 0 && IsInsideCharacter(text, --place)) {
    }
    return place;
}

std::size_t After(const std::string& text, std::size_t place) {
    while (place < text.size() && IsInsideCharacter(text, ++place)) {
    }
    return place;
}

bool PressBeganOutside(Rectangle& rectangle) {
    for (const Touch& touch : Input::Touches()) {
        if (touch.Phase == TouchPhase::Began && !rectangle.ContainsScreenPoint(touch.Position)) return true;
    }
    return Input::GetMouse().WentDown && !rectangle.ContainsScreenPoint(Input::GetMouse().Position);
}

}  // namespace

void TextInput::SetText(std::string_view text) {
    if (text == _text) return;
    SetTextSilently(text);
    _onValueChanged.Raise(std::string(_text));
}

void TextInput::SetTextSilently(std::string_view text) {
    _text = text;
    _caret = _text.size();
    ShowText();
}

void TextInput::BeginEditing() {
    if (_isEditing || !IsResponsive()) return;
    _isEditing = true;
    _caret = _text.size();
    Input::SetTyping(true);
    ShowText();
}

void TextInput::Deselect() {
    Control::Deselect();
    if (!std::exchange(_isEditing, false)) return;
    Input::SetTyping(false);
    ShowText();
    _onEditEnded.Raise(std::string(_text));
}

void TextInput::OnFrame() {
    if (!_isEditing) return;
    if (!IsResponsive() || PressBeganOutside(GetRectangle())) return Deselect();
    Edit();
    if (Input::KeyWentDown(Key::Return) || Input::KeyWentDown(Key::Escape)) Deselect();
}

void TextInput::Arrange(const Rect&) {
    ShowText();
}

void TextInput::Draw(WidgetBrush& brush, const Rect& area) {
    Control::Draw(brush, area);
    if (!_isEditing || !_label || Repeat(Clock::UnscaledTime(), 1) > 0.6f) return;

    const Rectangle& line = _label->GetRectangle();
    const Vector2 start =
        line.GetTransform().LocalPosition().XY() + Vector2{line.PlacedArea().x, line.PlacedArea().Centre().y};
    const float height = _label->FontSize();
    brush.DrawPlate({start.x + CaretOffset(), start.y - height / 2, k_caretWidth, height}, _label->GetColour());
}

void TextInput::Edit() {
    std::string text = _text;
    const std::size_t caretBefore = _caret;
    Insert(text, Input::TypedText());
    if (Input::KeyWasStruck(Key::V) && (Input::IsKeyHeld(Key::LeftControl) || Input::IsKeyHeld(Key::RightControl)))
        Insert(text, Device::ClipboardText());

    if (Input::KeyWasStruck(Key::Backspace)) {
        const std::size_t end = std::exchange(_caret, Before(text, _caret));
        text.erase(_caret, end - _caret);
    }
    if (Input::KeyWasStruck(Key::Delete)) text.erase(_caret, After(text, _caret) - _caret);
    if (Input::KeyWasStruck(Key::Left)) _caret = Before(text, _caret);
    if (Input::KeyWasStruck(Key::Right)) _caret = After(text, _caret);
    if (Input::KeyWasStruck(Key::Home)) _caret = 0;
    if (Input::KeyWasStruck(Key::End)) _caret = text.size();

    const bool hasChanged = std::exchange(_text, text) != text;
    if (hasChanged || _caret != caretBefore) ShowText();
    if (hasChanged) _onValueChanged.Raise(text);
}

void TextInput::Insert(std::string& text, std::string_view typed) {
    while (!typed.empty()) {
        const char32_t character = TakeCharacter(typed);
        if (!Accepts(text, character)) continue;
        std::string bytes;
        AppendCharacter(bytes, character);
        text.insert(_caret, bytes);
        _caret += bytes.size();
    }
}

bool TextInput::Accepts(const std::string& text, char32_t character) const {
    if (character < ' ' || (_limit > 0 && CountCharacters(text) >= static_cast<std::size_t>(_limit))) return false;
    if (_kind == TextInputKind::Text || _kind == TextInputKind::Password) return true;

    if (_caret == 0 && text.starts_with('-')) return false;
    if (character == '-') return _caret == 0;
    if (character == '.') return _kind == TextInputKind::Number && !Contains(text, ".");
    return character >= '0' && character <= '9';
}

std::string TextInput::AsShown(std::string_view text) const {
    return _kind == TextInputKind::Password ? std::string(CountCharacters(text), '*') : std::string(text);
}

void TextInput::ShowText() {
    if (_placeholder) _placeholder->SetActive(_text.empty() && !_isEditing);
    if (!_label) return;
    _label->SetMarkup(false);
    _label->SetWraps(false);
    _label->SetCuts(false);
    _label->SetText(AsShown(_text));

    // A long text slides to the left so that the caret stays in view.
    Rectangle& line = _label->GetRectangle();
    line.SetOffset({_isEditing ? std::min(line.PlacedArea().width - CaretOffset(), 0.f) : 0, 0});
}

float TextInput::CaretOffset() {
    // Spaces at the end of a line take no room, so the caret is measured up to a sign that stands in for it.
    return _label->WidthOf(AsShown(_text.substr(0, _caret)) + "|") - _label->WidthOf("|");
}

}  // namespace Orvane
