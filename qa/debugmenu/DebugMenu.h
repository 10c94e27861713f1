#pragma once

// The testers' overlay: a password, then a button for each root page and a search through them, then one page at a
// time. It outlives every scene. The game has the `Debug` pause exactly while the menu is shown, whoever hides it.

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/controls/TextInput.h"
#include "game/common/timescale/TimeScaleService.h"
#include "qa/debugmenu/DebugMenuPage.h"

namespace Veskar::DebugMenuFramework {
class DebugMenuSettings;
}

namespace Veskar::DebugMenuFramework::UI {

enum class DebugMenuState { PasswordSection, LandingPage, ViewingPage };

class DebugMenu : public Component {
public:
    using Page = Implementation::DebugMenuPage;

    /// Makes every page, once. A page wakes when it is first opened.
    void Init(const DebugMenuSettings& settings);

    /// On the landing page, or on the password. It stays hidden while the remote model is off.
    void Show();
    /// Only puts it away.
    void Close() { GetObject().SetActive(false); }
    /// Leaves debug mode: the console goes too, and the password is asked for again.
    void Hide();
    void Back();
    void SubmitPassword();
    void OpenPage(std::string id);

    /// Null when no page has that id.
    Page* GetPageForButton(std::string_view id) const;
    /// Sub-pages too, by their ids.
    const std::vector<Ref<Page>>& Pages() const { return _pages; }
    /// Empty on the landing page.
    const std::string& CurrentPageID() const { return _currentPageID; }

    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static constexpr const char* k_defaultTitle = "Debug Menu";

    Page& CreatePage(const Page& prefab, Page* parent);
    Implementation::OpenPageAction Opener();
    void SetState(DebugMenuState state);
    void Search(const std::string& term);

    Ref<SceneObject> _pageRoot;
    Ref<SceneObject> _landingPageRoot;
    Ref<SceneObject> _buttonRoot;
    Ref<SceneObject> _topPanel;
    Ref<Label> _title;
    Ref<Button> _closeButton;
    Ref<Button> _hideButton;
    Ref<Button> _backButton;
    Ref<TextInput> _searchBar;
    Ref<SceneObject> _passwordPanel;
    Ref<TextInput> _passwordField;
    Ref<Button> _submitButton;

    const DebugMenuSettings* _settings = nullptr;
    std::vector<Ref<Page>> _pages;
    std::vector<Ref<Implementation::DebugMenuPageButton>> _buttons;
    std::string _currentPageID;
    Mirel::Game::Services::PauseHold _pause;

    ORVANE_MEMBERS(DebugMenu, (), _pageRoot, _landingPageRoot, _buttonRoot, _topPanel, _title, _closeButton,
                   _hideButton, _backButton, _searchBar, _passwordPanel, _passwordField, _submitButton)
};

/// The tab at the edge of the screen. It is neither seen nor pressed while the remote model is off.
class DebugMenuAccessButton : public Component {
public:
    /// One tap.
    void ShowDebugMenu();

    void OnWake() override;
    void OnFrame() override;

private:
    void SetAvailable(bool isAvailable);

    Ref<Button> _button;
    Ref<WidgetGroup> _canvasRaycaster;  // may be none
    int _numClicks = 0;

    ORVANE_MEMBERS(DebugMenuAccessButton, (), _button, _canvasRaycaster)
};

}  // namespace Veskar::DebugMenuFramework::UI
