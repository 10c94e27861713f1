#pragma once

// What every page of the debug menu derives from. Its template names it and its sub-pages; the menu makes each page
// once, tells it its parent and how to open another, and keeps it hidden except while it is being looked at.

#include <functional>
#include <string>
#include <vector>

#include "engine/assets/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/Button.h"

namespace Veskar::DebugMenuFramework::Implementation {

using OpenPageAction = std::function<void(const std::string& pageId)>;

/// Bears the id of a page, and opens it.
class DebugMenuPageButton : public Component {
public:
    void Initialise(std::string pageID, OpenPageAction onButtonPressed);
    void OnButtonPressed();
    const std::string& PageId() const { return _pageID; }

private:
    Ref<Button> _button;
    Ref<Label> _text;
    OpenPageAction _onButtonPressed;
    std::string _pageID;

    ORVANE_MEMBERS(DebugMenuPageButton, (), _button, _text)
};

class DebugMenuPage : public Component {
public:
    void Initialise(DebugMenuPageButton* subPageButtonPrefab, OpenPageAction openPageAction);
    void SetParentPage(DebugMenuPage* page) { _parentPage = page; }
    void AddTags(const std::vector<std::string>& tags);

    /// At every opening, after the page was shown. An override calls this one, which builds the sub-page buttons.
    virtual void OnPageOpened() { ConstructSubPageButtons(); }
    /// When another page takes its place; not when the whole menu is hidden.
    virtual void OnPageClosed() {}

    const std::string& GetID() const { return _id; }
    bool IsRootPage() const { return !_parentPage; }
    /// Empty for a root page.
    std::string GetParentID() const { return _parentPage ? _parentPage->_id : ""; }
    const std::vector<DebugMenuPage*>& GetSubPagePrefabs() const { return _subPagesPrefabs; }
    /// The id, then the tags.
    std::vector<std::string> GetSearchTags() const;

protected:
    DebugMenuPageButton* _subPageButtonPrefab = nullptr;
    OpenPageAction _openPageAction;

private:
    void ConstructSubPageButtons();

    std::vector<std::string> _tags;  // more words to be found by
    std::string _id;                 // title and key: no two pages have the same
    Ref<SceneObject> _subPagesButtonRoot;
    std::vector<DebugMenuPage*> _subPagesPrefabs;
    Ref<DebugMenuPage> _parentPage;
    bool _hasButtons = false;

    ORVANE_MEMBERS(DebugMenuPage, (), _tags, _id, _subPagesButtonRoot, _subPagesPrefabs)
};

}  // namespace Veskar::DebugMenuFramework::Implementation
