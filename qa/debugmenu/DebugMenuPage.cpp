#include "qa/debugmenu/DebugMenuPage.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"

namespace Veskar::DebugMenuFramework::Implementation {

void DebugMenuPageButton::Initialise(std::string pageID, OpenPageAction onButtonPressed) {
    _pageID = std::move(pageID);
    _onButtonPressed = std::move(onButtonPressed);
    GetObject().SetName(_pageID);
    _text->SetText(_pageID);
    _button->OnClick().Subscribe(this, &DebugMenuPageButton::OnButtonPressed);
}

void DebugMenuPageButton::OnButtonPressed() {
    if (_onButtonPressed) _onButtonPressed(_pageID);
}

void DebugMenuPage::Initialise(DebugMenuPageButton* subPageButtonPrefab, OpenPageAction openPageAction) {
    _subPageButtonPrefab = subPageButtonPrefab;
    _openPageAction = std::move(openPageAction);
}

void DebugMenuPage::AddTags(const std::vector<std::string>& tags) {
    _tags.insert(_tags.end(), tags.begin(), tags.end());
}

std::vector<std::string> DebugMenuPage::GetSearchTags() const {
    std::vector<std::string> tags{_id};
    tags.insert(tags.end(), _tags.begin(), _tags.end());
    return tags;
}

void DebugMenuPage::ConstructSubPageButtons() {
    if (_hasButtons || _subPagesPrefabs.empty()) return;
    if (!_subPagesButtonRoot) {
        return Log::Error(Format(
            "Subpages defined for {0}, but no root object defined for instantiton. No sub pages will be added", _id));
    }

    ORVANE_ASSERT(_subPageButtonPrefab, "A page is initialised before it is opened.");
    _hasButtons = true;
    for (const DebugMenuPage* page : _subPagesPrefabs) {
        if (page) Instantiate(*_subPageButtonPrefab, _subPagesButtonRoot.Get()).Initialise(page->_id, _openPageAction);
    }
}

}  // namespace Veskar::DebugMenuFramework::Implementation
