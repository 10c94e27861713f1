#pragma once

#include <string>
#include <string_view>

#include "engine/ui/controls/Control.h"

namespace Orvane {

class Label;

enum class TextInputKind { Text, WholeNumber, Number, Password };
ORVANE_ENUM(TextInputKind, Text, WholeNumber, Number, Password)

/// One line that the player edits. A tap begins that; return, escape or a press elsewhere ends it.
class TextInput : public Control {
public:
    const std::string& Text() const { return _text; }
    /// Raises `OnValueChanged` when it is a change. Kind and limit hold for typing only.
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);
    Event<const std::string&>& OnValueChanged() { return _onValueChanged; }
    Event<const std::string&>& OnEditEnded() { return _onEditEnded; }

    bool IsEditing() const { return _isEditing; }
    void BeginEditing();
    void Deselect() override;

    void OnFrame() override;
    void OnDisabled() override { Deselect(); }
    void Arrange(const Rect& area) override;
    void Draw(WidgetBrush& brush, const Rect& area) override;
    bool Clips() const override { return true; }

protected:
    void OnTapped() override { BeginEditing(); }
    bool SinksWhenPressed() const override { return false; }

private:
    void Edit();
    void Insert(std::string& text, std::string_view typed);
    bool Accepts(const std::string& text, char32_t character) const;
    std::string AsShown(std::string_view text) const;
    void ShowText();
    float CaretOffset();

    std::string _text;
    TextInputKind _kind = TextInputKind::Text;
    int _limit = 0;                 // characters; 0 for any number
    Ref<Label> _label;              // on a child, aligned left
    Ref<SceneObject> _placeholder;  // shown while the text is empty

    bool _isEditing = false;
    std::size_t _caret = 0;  // bytes
    Event<const std::string&> _onValueChanged;
    Event<const std::string&> _onEditEnded;

    ORVANE_MEMBERS(TextInput, (Control), _text, _kind, _limit, _label, _placeholder)
};

}  // namespace Orvane
