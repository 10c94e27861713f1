/*
 * Checks how the debug menu is reached, guarded and navigated. Most steps are scripts given to
 * Follows, which taps and looks as a tester would, while the clock's scale shows whether the game
 * is paused. Access depends on a settings model that comes from the server in one test and is
 * replaced in memory by the guarded fixture. The last test supplies page files of its own to check
 * sorting, searching and the way back.
 */
#include <fstream>

#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "qa/debugmenu/DebugMenuService.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::DebugMenuFramework {
namespace {

namespace Remote = Core::RemoteSettingsService;
using Locator = Core::Services::ServiceManager;
using Mirel::Game::DebugMenuWorld;
using Mirel::Game::Phone;
using Service::DebugMenuService;
using Settings::DebugMenuOTASettings;
using Storage::DebugMenuStorage;
using testing::ElementsAre;

TEST(DebugMenu, OpensOverARunAndPausesIt) {
    const Phone phone;
    DebugMenuWorld game(phone);
    game.GoToArena();
    ASSERT_TRUE(Follows(game, "picture debug-access \n tap OpenDebugMenu"));
    EXPECT_EQ(Clock::TimeScale(), 0);
    game.ExpectTidyPage("debug-landing");

    game.Strike(Key::Escape);  // the pause button behind the menu does not hear it
    ASSERT_TRUE(Follows(game, "tap Autobot \n expect Safe/Top/Title Autobot \n tap DebugBack \n tap DebugClose"));
    EXPECT_EQ(Clock::TimeScale(), 1);
    // With the menu closed, the same key reaches the game again and pauses it.
    game.Strike(Key::Escape);
    EXPECT_EQ(Clock::TimeScale(), 0);
}

TEST(DebugMenu, IsNotMadeWithoutTheSwitch) {
    const Phone phone;
    const Mirel::Game::Launch game(phone);
    EXPECT_FALSE(DebugMenuService::Find());
    // Inactive objects are searched too, so a button that was merely hidden would be found.
    EXPECT_FALSE(Scenes::FindComponent<UI::DebugMenuAccessButton>(Include::Inactive));
    EXPECT_FALSE(Locator::Get<Remote::RemoteSettingsService>()->GetDataModelCopy<DebugMenuOTASettings>()->enabled);
}

TEST(DebugMenu, TheServerCanSwitchItOffWhileItIsShown) {
    const Phone phone;
    // The file is written before the game starts; the temporary stream closes at the end of the
    // statement, so its content is complete by then.
    std::ofstream(*phone.LiveOps / "menu.json")
        << R"({"type": "tolvex.debugmenu-settings-model.v1", "payload": {"Priority": 1, "enabled": false}})";
    DebugMenuWorld game(phone);
    ASSERT_TRUE(game.Reaches("FSLoadingScreen"));
    game.Open("Build");
    // Set so that the switch-off has something to clear: the flag must be false again afterwards.
    DebugMenuStorage::SetIsDebugPlayer(true);

    ASSERT_TRUE(game.RunUntil([&] { return !game.Menu().IsInPlay(); }));
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_FALSE(DebugMenuStorage::IsDebugPlayer());
    game.RunFrames();
    EXPECT_FALSE(Follows(game, "tap OpenDebugMenu"));
    // Showing the menu from code must have no effect either once it is switched off.
    game.Menu().Show();
    EXPECT_FALSE(game.Menu().IsInPlay());
}

class GuardedMenu : public testing::Test {
protected:
    // Puts a new model in place and then raises the update event by hand, so that listeners take
    // it over as they would an update.
    void Guard(const std::string& password, int clicks = 1) {
        DebugMenuOTASettings model;
        model.enabled = true;
        model.password = password;
        model.numClicksToOpen = clicks;
        auto& settings = *Locator::Get<Remote::RemoteSettingsService>();
        settings.ReplaceEmbeddedModel(model);
        settings.OnRemoteSettingsUpdated.Raise();
    }

    // Closes the menu first, so the result tells what this one tap did and not what an earlier one
    // left open.
    bool TapOpens() {
        game.Menu().Close();
        EXPECT_TRUE(Follows(game, "tap OpenDebugMenu"));
        return game.Menu().IsInPlay();
    }

    bool IsShown(const std::string& part) { return game.Menu().GetObject().FindChild("Safe/" + part)->IsActive(); }

    // Expects the password prompt, so it can only be used while the player is not yet admitted.
    // The field must show one star for each typed byte; four stars for "Kelp". True means that the
    // landing page came up.
    bool Admits(const std::string& typed) {
        EXPECT_TRUE(TapOpens() && IsShown("Password") && !IsShown("Landing"));
        auto& field = *game.Menu().GetObject().GetComponentInChildren<TextInput>();
        game.Type(field, typed);
        EXPECT_EQ(field.GetObject().FindChild("Text")->GetComponent<Label>()->Text(), std::string(typed.size(), '*'));
        EXPECT_TRUE(Follows(game, "tap Submit"));
        return IsShown("Landing");
    }

    const Phone phone;
    DebugMenuWorld game{phone};
};

TEST_F(GuardedMenu, AdmitsOnlyTheExactPasswordAndNeverAnEmptyOne) {
    // An empty password in the settings does not open the menu to everyone: submitting an empty
    // field is still refused.
    Guard("");
    EXPECT_FALSE(Admits(""));
    Guard("Kelp");
    for (const char* wrong : {"", "kelp", "Kelp "}) {
        EXPECT_FALSE(Admits(wrong));
        // The prompt alone does not pause the game.
        EXPECT_EQ(Clock::TimeScale(), 1);
    }
    EXPECT_TRUE(Admits("Kelp"));

    // Admission outlasts closing, so the next tap leads straight to the landing page. DebugHide
    // withdraws it, and the prompt is back.
    EXPECT_TRUE(TapOpens() && IsShown("Landing"));
    ASSERT_TRUE(Follows(game, "tap DebugHide"));
    EXPECT_TRUE(TapOpens() && IsShown("Password"));
    ASSERT_TRUE(Follows(game, "tap Submit"));  // with whatever the field has kept
    EXPECT_FALSE(IsShown("Landing"));
}

TEST_F(GuardedMenu, CountsTheTapsOfAllButADebugPlayer) {
    Guard("Kelp", 3);
    // The count starts again after each opening: with three clicks required, taps 3 and 6 open the
    // menu and the others do not.
    for (int tap = 1; tap <= 6; ++tap) EXPECT_EQ(TapOpens(), tap % 3 == 0) << tap;
    DebugMenuStorage::SetIsDebugPlayer(true);
    // For a debug player one tap is enough, although three are still set.
    EXPECT_TRUE(TapOpens());
}

TEST(DebugMenu, SortsAndSearchesItsRootPagesAndGoesBackThroughTheParents) {
    // The second argument is placed right after the Id, so it has to begin with a comma or be
    // empty.
    const auto page = [](const std::string& id, const std::string& more) {
        return R"({"Components": ["ColumnLayout", {"$type": "DebugMenuPage", "SubPagesButtonRoot": "@.", "Id": ")" +
               id + "\"" + more + "}]}";
    };
    const Phone phone;
    // Beta holds Child, which holds Deep, and only Deep has the tag. The settings name Beta before
    // alpha, so the order expected below cannot come from the file.
    DebugMenuWorld game(phone, {.Files = {{"Beta.json", page("Beta", R"(, "SubPagesPrefabs": ["@Child"])")},
                                          {"Child.json", page("Child", R"(, "SubPagesPrefabs": ["@Deep"])")},
                                          {"Deep.json", page("Deep", R"(, "Tags": ["Trench"])")},
                                          {"alpha.json", page("alpha", "")},
                                          {"Settings/DebugMenuSettings.json",
                                           R"({"$type": "DebugMenuSettings", "RootPagePrefabs": ["@Beta", "@alpha"],
            "ButtonPrefab": "@Prefabs/Debug/PageButton", "DebugMenuPrefab": "@Prefabs/Debug/Menu",
            "DebugConsolePrefab": "@Prefabs/Debug/LogConsole"})"}}});
    UI::DebugMenu& menu = game.Menu();
    menu.Show();
    const auto found = [&](const std::string& term) {
        menu.GetObject().GetComponentInChildren<TextInput>()->SetText(term);
        std::vector<std::string> ids;
        for (const auto* button : menu.GetObject().GetComponentsInChildren<Implementation::DebugMenuPageButton>())
            ids.push_back(button->PageId());
        return ids;
    };
    // The search ignores case and looks through tags and subpages: "tRENC" fits the tag Trench of
    // Deep, two levels down, and the root page above it is listed.
    EXPECT_THAT(found("tRENC"), ElementsAre("Beta"));
    // Sorting ignores case as well; by character codes "Beta" would come before "alpha".
    EXPECT_THAT(found(""), ElementsAre("alpha", "Beta"));

    ASSERT_TRUE(Follows(game, "tap Beta \n tap Child \n tap Deep"));
    // Going back from Deep passes Child and Beta to the landing page, whose ID is empty. One more
    // step back stays there.
    for (const char* parent : {"Child", "Beta", "", ""}) {
        menu.Back();
        EXPECT_EQ(menu.CurrentPageID(), parent);
    }
}

}  // namespace
}  // namespace Veskar::DebugMenuFramework
