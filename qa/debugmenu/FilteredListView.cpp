#include "qa/debugmenu/FilteredListView.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/scene/Copy.h"

namespace Veskar::DebugMenuFramework::UI {

void ClickableListMenuItem::Setup(std::string_view text, ListAction action) {
    _textComponent->SetText(text);
    _onPressedAction = std::move(action);
}

void ClickableListMenuItem::OnButtonPressed() {
    if (_onPressedAction) _onPressedAction(Text());
}

void ClickableListMenuItem::OnWake() {
    _button->OnClick().Subscribe(this, &ClickableListMenuItem::OnButtonPressed);
}

void FilteredListView::SetupContent() {
    ClearContent();
    Content content;
    if (OnSetupContent) OnSetupContent(content);

    std::vector<std::pair<std::string, ListAction>> entries(content.begin(), content.end());
    std::ranges::stable_sort(entries, {}, [](const auto& entry) { return ToLower(entry.first); });
    for (auto& [text, action] : entries) {
        ClickableListMenuItem& item = Instantiate(*_buttonTemplate, _temporaryUIRoot.Get());
        item.Setup(text, std::move(action));
        _trackedUI.emplace_back(item);
    }
    FilterChanged();  // the field still shows what was typed at the last visit
}

void FilteredListView::ClearContent() {
    for (const Ref<ClickableListMenuItem>& item : std::exchange(_trackedUI, {})) {
        if (item) item->GetObject().Destroy();
    }
}

void FilteredListView::FilterChanged() {
    const std::string_view term = Trim(_filterInput->Text());
    for (const Ref<ClickableListMenuItem>& item : _trackedUI)
        item->GetObject().SetActive(term.empty() || ContainsIgnoringCase(item->Text(), term));
}

void FilteredListView::OnWake() {
    _filterInput->OnValueChanged().Subscribe(this, &FilteredListView::FilterChanged);
}

}  // namespace Veskar::DebugMenuFramework::UI
