#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"

namespace Veskar::DebugMenuFramework::UI {

/// Is given the text of the entry that was pressed.
using ListAction = std::function<void(const std::string& text)>;

class ClickableListMenuItem : public Component {
public:
    void Setup(std::string_view text, ListAction action);
    const std::string& Text() const { return _textComponent->Text(); }
    void OnButtonPressed();

    void OnWake() override;

private:
    Ref<Button> _button;
    Ref<Label> _textComponent;
    ListAction _onPressedAction;

    ORVANE_MEMBERS(ClickableListMenuItem, (), _button, _textComponent)
};

/// Texts to press, in alphabetical order, of which a field hides those that do not hold what is typed there. It
/// empties itself when it is hidden.
class FilteredListView : public Component {
public:
    using Content = std::map<std::string, ListAction>;

    /// Builds the entries afresh, from what `OnSetupContent` fills in.
    void SetupContent();
    void ClearContent();
    void FilterChanged();

    void OnWake() override;
    void OnDisabled() override { ClearContent(); }

    std::function<void(Content&)> OnSetupContent;

private:
    Ref<SceneObject> _temporaryUIRoot;
    ClickableListMenuItem* _buttonTemplate = nullptr;
    Ref<TextInput> _filterInput;
    std::vector<Ref<ClickableListMenuItem>> _trackedUI;

    ORVANE_MEMBERS(FilteredListView, (), _temporaryUIRoot, _buttonTemplate, _filterInput)
};

}  // namespace Veskar::DebugMenuFramework::UI
