/*
 * Drives the game through its debug menu on top of a Launch. GoToMenu and GoToArena bring the game
 * to a scene from wherever it stands, and both close the debug menu first. Open then picks the
 * page against which OnPage resolves the paths of Find, Press, Type and Choose, so it has to come
 * before them.
 */
#include "tests/support/shell/DebugMenuWorld.h"

#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollView.h"
#include "framework/flow/views/FIButton.h"
#include "game/economy/account/RateAppAccountState.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

LaunchSettings ForATester(LaunchSettings settings) {
    settings.HasDebugMenu = true;
    return PastTheFirstArena(std::move(settings));
}

}  // namespace

DebugMenuWorld::DebugMenuWorld(const Phone& phone, LaunchSettings settings)
    : Launch(phone, ForATester(std::move(settings))) {}

// The start-up and a run are handled one after the other, so a game that is already in the main
// menu passes both conditions and only waits for its state. The rating date moves a day ahead
// before the run is won, because the win screen is left during the wait below.
void DebugMenuWorld::GoToMenu() {
    Close();
    if (Scenes::ActiveName() == StartupSceneName) StartIntoTheMenu(*this);
    if (Scenes::ActiveName() == GameSceneName) {
        Account().RateAppAccountState.SetNextTriggerDate(Clock::UtcNow() + TimeSpan::FromDays(1));
        WinRun();
    }
    ASSERT_TRUE(Reaches("FSMainMenu", 30)) << TopState();
}

void DebugMenuWorld::GoToArena() {
    Close();
    if (Scenes::ActiveName() != GameSceneName) {
        GoToMenu();
        Run(2);  // the menu takes no press while its banner slides
        // Not with a finger: a tool may lie over the button.
        for (auto* button : Scenes::FindComponents<Framework::Flow::FIButton>()) {
            if (button->GetObject().Name() == "Play") button->ForcePress();
        }
    }
    ASSERT_TRUE(Reaches("FSGame", 30)) << TopState();
}

DebugMenuFramework::UI::DebugMenu& DebugMenuWorld::Menu() {
    return *Ref(Scenes::FindComponent<DebugMenuFramework::UI::DebugMenu>(Include::Inactive));
}

DebugMenuWorld::DebugMenuPage& DebugMenuWorld::Open(const std::string& id) {
    // Looked up before the menu is shown, so an unknown id throws and leaves the menu as it was.
    DebugMenuPage* page = Menu().GetPageForButton(id);
    if (!page) throw Error("The debug menu has no page " + id);
    Menu().Show();
    Menu().OpenPage(id);
    RunFrames(2);
    return *page;
}

void DebugMenuWorld::Close() {
    if (Menu().IsInPlay()) Menu().Show();
    Menu().Close();
}

std::string DebugMenuWorld::PageText() {
    std::string text;
    for (const Label* label : OnPage("").GetComponentsInChildren<Label>()) text += label->Text() + '\n';
    return text;
}

void DebugMenuWorld::Press(Control& control) {
    // Goes up through all parents, so a list within a list is scrolled first and the outer one
    // after it. The point to tap is read only then, because scrolling moves the control.
    for (SceneObject* above = control.GetObject().Parent(); above; above = above->Parent()) {
        if (auto* list = above->GetComponent<ScrollView>()) list->ScrollTo(control.GetRectangle());
    }
    Tap(control.GetRectangle().ScreenArea().Centre());
}

void DebugMenuWorld::Type(TextInput& field, std::string_view text) {
    field.BeginEditing();
    field.SetText(text);
    field.Deselect();
    RunFrames();
}

void DebugMenuWorld::Choose(std::string_view path, std::string_view option) {
    Dropdown& dropdown = Find<Dropdown>(path);
    const std::vector<std::string>& options = dropdown.Options();
    // A missing option ends the method here, so the index below is always valid. With the options
    // Low, Mid and High, High gives 2; of two equal texts the first is taken.
    ASSERT_THAT(options, testing::Contains(option));
    dropdown.SetValue(static_cast<int>(std::ranges::find(options, option) - options.begin()));
    RunFrames();
}

void DebugMenuWorld::ExpectTidyPage(const std::string& name) {
    ExpectTidyAtEverySize(*this, name, Audience::Testers);
}

SceneObject& DebugMenuWorld::OnPage(std::string_view path) {
    const DebugMenuPage* page = Menu().GetPageForButton(Menu().CurrentPageID());
    if (!page) throw Error("No page of the debug menu is open");
    if (path.empty()) return page->GetObject();

    // The page itself goes before its Content: Enabled is tried as it stands, then as
    // Content/Enabled.
    SceneObject* found = page->GetObject().FindChild(path);
    if (!found) found = page->GetObject().FindChild("Content/" + std::string(path));
    if (!found) throw Error(page->GetID() + " has no " + std::string(path));
    return *found;
}

}  // namespace Veskar::Mirel::Game
