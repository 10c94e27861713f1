/*
 * Builds an in-game menu from page prefabs and moves it between a password panel, a landing page
 * with search and a view of one page. Init must come first, as it creates the pages and buttons
 * that the other methods look up by id. SetState decides which panels show, and opening a page or
 * going back passes through it. The access button counts clicks and asks the shared service to
 * show the menu; the service's remote settings can switch both off.
 */
#include "qa/debugmenu/DebugMenu.h"

#include <algorithm>

#include "engine/base/Global.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/input/DebugKeys.h"
#include "framework/flow/mono/AppMono.h"
#include "qa/debugmenu/DebugMenuService.h"

namespace Veskar::DebugMenuFramework::UI {

using Mirel::Game::Services::PauseReason;
using Mirel::Game::Services::TimeScaleService;
using Service::DebugMenuService;
using Storage::DebugMenuStorage;

void DebugMenu::Init(const DebugMenuSettings& settings) {
    _settings = &settings;
    _pageRoot->SetActive(false);
    for (const Page* prefab : settings.PagePrefabs()) {
        if (prefab) CreatePage(*prefab, nullptr);
    }
    // Sorted before the buttons are made, so they are created in this order. Lower case puts
    // "audio" before "Video"; a plain comparison would do the opposite.
    std::ranges::stable_sort(_pages, {}, [](const Ref<Page>& page) { return ToLower(page->GetID()); });

    for (const Ref<Page>& page : _pages) {
        if (!page->IsRootPage()) continue;
        _buttons.emplace_back(Instantiate(*settings.ButtonPrefab(), _buttonRoot.Get()));
        _buttons.back()->Initialise(page->GetID(), Opener());
    }
}

// Calls itself for sub-pages, so a prefab must not list itself at any depth. A child's tags, with
// those of its own children, pass up to the parent, so a search for a deep page's tag finds its
// root button.
DebugMenu::Page& DebugMenu::CreatePage(const Page& prefab, Page* parent) {
    Page& page = Instantiate(prefab, {.Parent = _pageRoot.Get(), .Active = false});
    page.Initialise(_settings->ButtonPrefab(), Opener());
    page.SetParentPage(parent);
    _pages.emplace_back(page);
    for (const Page* child : page.GetSubPagePrefabs()) {
        if (child) page.AddTags(CreatePage(*child, &page).GetSearchTags());
    }
    return page;
}

Implementation::OpenPageAction DebugMenu::Opener() {
    return [this](const std::string& id) { OpenPage(id); };
}

void DebugMenu::Show() {
    const DebugMenuService* service = DebugMenuService::Find();
    if (!service || !service->RemoteSettings().enabled) return Close();

    GetObject().SetActive(true);
    const bool mayEnter = DebugMenuStorage::IsDebugPlayer() || !service->RemoteSettings().passwordRequired;
    SetState(mayEnter ? DebugMenuState::LandingPage : DebugMenuState::PasswordSection);
}

void DebugMenu::Hide() {
    Close();
    if (DebugMenuService* service = DebugMenuService::Find()) service->OnHideDebug();
}

void DebugMenu::Back() {
    const Page* page = GetPageForButton(_currentPageID);
    if (!page) return;
    if (page->IsRootPage()) return SetState(DebugMenuState::LandingPage);
    OpenPage(page->GetParentID());
}

void DebugMenu::SubmitPassword() {
    const DebugMenuService* service = DebugMenuService::Find();
    const std::string& typed = _passwordField->Text();
    if (!service || typed.empty() || typed != service->RemoteSettings().password) return Hide();

    _passwordField->SetText("");  // or it would be waiting there when it is next asked for
    // Show reads this mark and then skips the password.
    DebugMenuStorage::SetIsDebugPlayer(true);
    SetState(DebugMenuState::LandingPage);
}

void DebugMenu::OpenPage(std::string id) {
    // Goes first, so that the page root is active before a page is told that it opened.
    SetState(DebugMenuState::ViewingPage);
    _currentPageID = id;
    _title->SetText(id);

    // A page that fails must not leave two of them on the screen.
    for (const Ref<Page>& page : _pages) {
        SceneObject& object = page->GetObject();
        if (page->GetID() == id) {
            object.SetActive(true);
            Guarded([&] { page->OnPageOpened(); });
        } else if (object.IsActiveSelf()) {
            object.SetActive(false);
            // Told after it was switched off, whereas SetState tells it before.
            Guarded([&] { page->OnPageClosed(); });
        }
    }
}

DebugMenu::Page* DebugMenu::GetPageForButton(std::string_view id) const {
    // Case counts here, unlike in the sorting; if two pages share an id, the first in sorted order
    // is found.
    const auto found = std::ranges::find_if(_pages, [&](const Ref<Page>& page) { return page->GetID() == id; });
    return found == _pages.end() ? nullptr : found->Get();
}

void DebugMenu::SetState(DebugMenuState state) {
    using enum DebugMenuState;
    _passwordPanel->SetActive(state == PasswordSection);
    _topPanel->SetActive(state != PasswordSection);
    _landingPageRoot->SetActive(state == LandingPage);
    _pageRoot->SetActive(state == ViewingPage);
    _closeButton->GetObject().SetActive(state == LandingPage);
    _hideButton->GetObject().SetActive(state == LandingPage);
    _backButton->GetObject().SetActive(state == ViewingPage);
    // The other two states leave the pages alone; OpenPage does its own switching.
    if (state != LandingPage) return;

    _currentPageID.clear();
    _title->SetText(k_defaultTitle);
    for (const Ref<Page>& page : _pages) {
        // A page's own switch stays on although its root was turned off above, so this still finds
        // the page that was open.
        if (page->GetObject().IsActiveSelf()) Guarded([&] { page->OnPageClosed(); });
        page->GetObject().SetActive(false);
    }
}

void DebugMenu::Search(const std::string& term) {
    const auto holdsTerm = [&](const std::string& tag) { return ContainsIgnoringCase(tag, term); };
    for (const auto& button : _buttons) {
        const std::vector<std::string> tags = GetPageForButton(button->PageId())->GetSearchTags();
        // Typing "aud" keeps a button whose page has a tag such as "Audio"; an empty term brings
        // all of them back.
        button->GetObject().SetActive(term.empty() || std::ranges::any_of(tags, holdsTerm));
    }
}

void DebugMenu::OnWake() {
    _closeButton->OnClick().Subscribe(this, &DebugMenu::Close);
    _hideButton->OnClick().Subscribe(this, &DebugMenu::Hide);
    _backButton->OnClick().Subscribe(this, &DebugMenu::Back);
    _submitButton->OnClick().Subscribe(this, &DebugMenu::SubmitPassword);
    _searchBar->OnValueChanged().Subscribe(this, &DebugMenu::Search);
}

void DebugMenu::OnEnabled() {
    Global<DebugKeys>().IsGameCovered = true;
    // The hold is kept in _pause until OnDisabled releases it. Without a time service no pause is
    // requested.
    if (auto* time = AppService<TimeScaleService>()) _pause = time->Hold(PauseReason::Debug);
}

void DebugMenu::OnDisabled() {
    Global<DebugKeys>().IsGameCovered = false;
    _pageRoot->SetActive(false);  // else the last page would come to life once more at the next showing
    _pause.reset();
}

void DebugMenuAccessButton::ShowDebugMenu() {
    DebugMenuService* service = DebugMenuService::Find();
    if (!service) return Log::Error("[DebugMenuAccessButton] Debug Menu Service is null");
    if (!service->RemoteSettings().enabled) return;

    // With 5 clicks to open, four only count, and the fifth opens and starts again from 0. A
    // marked debug player gets in with each click.
    const bool isEnough = ++_numClicks >= service->RemoteSettings().numClicksToOpen;
    if (isEnough) _numClicks = 0;
    if (isEnough || DebugMenuStorage::IsDebugPlayer()) service->OnShowDebugMenu();
}

void DebugMenuAccessButton::OnWake() {
    _button->OnClick().Subscribe(this, &DebugMenuAccessButton::ShowDebugMenu);
    SetAvailable(false);
}

void DebugMenuAccessButton::OnFrame() {
    // Asked each frame, so a change in the remote settings is picked up; with no service the last
    // state stays.
    if (const DebugMenuService* service = DebugMenuService::Find()) SetAvailable(service->RemoteSettings().enabled);
}

void DebugMenuAccessButton::SetAvailable(bool isAvailable) {
    if (!_canvasRaycaster) return;
    // Made invisible and untouchable rather than inactive, so that OnFrame keeps running and can
    // bring it back.
    _canvasRaycaster->BlocksPointers = isAvailable;
    _canvasRaycaster->Alpha = isAvailable ? 1 : 0;
}

}  // namespace Veskar::DebugMenuFramework::UI
