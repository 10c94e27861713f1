/*
 * Runs the game's own autoplay tasks by name, as a task list would, and checks both their result
 * and what they change. The tests go from a world without a game, through a launch without an
 * account and the main menu, to a running arena. A task that finds its conditions missing must
 * fail with one logged error, while one that waits for something that never comes ends in a
 * timeout. A phone keeps the saved data, so two launches on the same one show what lasts.
 */
#include "app/AllTypes.h"
#include "engine/assets/Require.h"
#include "engine/device/Device.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/enemies/Enemy.h"
#include "game/combat/hero/Player.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/energy/EnergyService.h"
#include "game/progress/tutorial/TutorialService.h"
#include "player/joystick/InputHandler.h"
#include "qa/autoplay/AutoplayTaskListSerialisation.h"
#include "qa/autoplay/AutoplayTaskRegistry.h"
#include "qa/autoplayer/DebugSquadDropdown.h"
#include "qa/autoplayer/GameTasks.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

namespace Autoplay = AutoplayFramework;
using Result = Autoplay::AutoplayTaskResult;

/// Runs one of the game's tasks to its end, for five seconds at most. `settings` are members, as in a task list.
std::optional<Result> Perform(TestWorld& world, const std::string& name, const std::string& settings = "") {
    // Builds a list of one task; settings of "Value": 7 are appended after the timeout. The name
    // has to be a registered one, as its full type name is looked up here.
    const std::string list = R"([{"$type": ")" + Autoplay::AutoplayTaskRegistry::FindByShortName(name)->Type->FullName +
                             R"(, Game.Scripts", "Timeout": 5)" + (settings.empty() ? "" : ", ") + settings + "}]";
    auto& controller = Autoplay::AutoplayControllerBase::Create<TestAutomation::AutoplayController>();
    std::optional<Result> result;
    controller.OnAutoplayTaskComplete.Subscribe([&](Autoplay::IAutoplayTask&, Result it) { result = it; });
    controller.AddTask(Autoplay::AutoplayTaskListSerialisation::DeserializeTextToTasks(list).front());
    // The timeout of 5 ends a task that would wait for ever, so such a task gives a result too.
    EXPECT_TRUE(world.RunUntil([&] { return result.has_value(); }));
    return result;
}

void ExpectFailure(TestWorld& world, const std::string& name, const std::string& settings, const std::string& error) {
    // The same error may already be in this world's log from an earlier task, so one more than
    // before is wanted, not one in all.
    const int before = world.CountLogged(error);
    world.ExpectError(error);
    EXPECT_EQ(Perform(world, name, settings), Result::Failed) << name;
    EXPECT_EQ(world.CountLogged(error), before + 1) << name;
}

GameTransitionData& NextRun() {
    return Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath);
}

TEST(GameTasks, FailWhereThereIsNoGame) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    // Two pairs share their error, which is why the count is taken anew for each. In this world
    // there is neither a scene of the game nor a service.
    const std::pair<const char*, const char*> cases[] = {
        {"HandleBootFlowIntoFirstLevel", "Not starting task in StartupScene scene"},
        {"HandleBootFlowWithProgress", "Not starting task in StartupScene scene"},
        {"NavigateMainMenuToSwitchToArenaTask", "not in MainScene"},
        {"SetEnergyValueTask", "Failed to acquire EnergyService"},
        {"CheckPlayerCanMoveTask", "Unable to acquire Veskar.Mirel.Game.Player"},
        {"SpawnEnemyAutoplayTask", "Not in Game Scene, unable to spawn"},
        {"ConfirmGMIDOnClipboardTask", "Failed to acquire GameManagerService"},
        {"MarkGearTutorialCompleteTask", "Failed to acquire UnlockFeatureService"},
        {"SetArenaIndexTask", "Cannot acquire FMMainMenu in scene"},
        {"SubstituteAutomationArenaTask", "Cannot acquire FMMainMenu in scene"},
    };
    for (const auto& [name, error] : cases) ExpectFailure(world, name, "", error);
}

TEST(GameTasks, FailBeforeThereIsAnAccount) {
    const Phone phone;
    Launch game(phone);
    ExpectFailure(game, "SetEnergyValueTask", "", "Failed to acquire Active Game Account");
    // The ID and the clipboard are both empty here, and two empty texts must not pass as a match.
    // The double space is where the ID would stand.
    ExpectFailure(game, "ConfirmGMIDOnClipboardTask", "", "GameManager ID:  does not match cliboard contents: ");
}

TEST(GameTasks, BootingWithProgressFailsWhenTheMenusSceneComesFirst) {
    TestWorld world({.Registrations = {RegisterAllTypes}});
    for (const char* scene : {StartupSceneName, MainSceneName}) Scenes::Define(scene, [](SceneObject&) {});
    Scenes::LoadNow(StartupSceneName);
    // Only asked for here, so the task still begins in the startup scene and then sees the menu's
    // scene arrive before it could set any progress.
    Scenes::Load(MainSceneName);
    ExpectFailure(world, "HandleBootFlowWithProgress", "", "Loading finishing before arena progress could be set.");
    // The scene is now the right one but has no menu in it, so the task gets past its first check
    // and fails at the next.
    ExpectFailure(world, "NavigateMainMenuToSwitchToArenaTask", "", "Cannot acquire FMMainMenu in scene");
}

TEST(GameTasks, BootWithProgressAndMarkTheGearsTutorialForGood) {
    const Phone phone;
    {
        Launch game(phone, {.HasMenu = true});
        ASSERT_EQ(Perform(game, "HandleBootFlowWithProgress", R"("ArenaToMarkComplete": 2)"), Result::Complete);
        // Completing arena 2 unlocks the one after it.
        EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 3);
        EXPECT_EQ(Perform(game, "MarkGearTutorialCompleteTask"), Result::Complete);
    }
    // The first launch has ended with its block, so what this one knows was read from the phone.
    Launch game(phone, {.HasMenu = true});
    ASSERT_TRUE(game.Reaches("FSMainMenu"));
    EXPECT_TRUE(AppService<TutorialService>()->IsCompleted(FeatureType::Gear));
    EXPECT_TRUE(AppService<UnlockFeatureService>()->IsFeatureInState(FeatureType::Gear, FeatureStatusType::Seen));
}

TEST(GameTasks, StepThroughTheUnlockedArenasOnly) {
    const Phone phone;
    MenuWorld game(phone, [](GameAccount& account) { account.ArenaAccountProgression.CompleteArena(1); });
    // Arena 1 is complete, so 2 is the last one open. On the way to 5 the task stops there and
    // times out. The menu stays as the previous step left it.
    for (const auto& [wanted, result, shown] :
         {std::tuple(0, Result::Complete, 0), {1, Result::Complete, 1}, {5, Result::Timeout, 2}}) {
        EXPECT_EQ(Perform(game, "NavigateMainMenuToSwitchToArenaTask", Format("\"ArenaIndex\": {0}", wanted)), result);
        EXPECT_EQ(NextRun().ArenaProgressionIndex, shown);
    }
}

TEST(GameTasks, PressAButtonThatItsGuardSwitchedOffButNoGreyOne) {
    const Phone phone;
    MenuWorld game(phone, [](GameAccount& account) {
        account.UnlockedFeaturesState.SetFeatureState(FeatureType::SquadMeta, FeatureStatusType::Locked);
    });
    EXPECT_EQ(Perform(game, "PressFIButtonAutoplayTask", R"("ButtonID": "Squad")"), Result::Timeout);
    // Shows that the screen is not open yet, so that the last step can succeed only because of the
    // press before it.
    EXPECT_EQ(Perform(game, "WaitForNamedFlowViewMonoActive", R"("Name": "GearScreen")"), Result::Timeout);
    EXPECT_EQ(Perform(game, "PressFIButtonAutoplayTask", R"("ButtonID": "Gear")"), Result::Complete);
    EXPECT_EQ(Perform(game, "WaitForNamedFlowViewMonoActive", R"("Name": "GearScreen")"), Result::Complete);
}

TEST(GameTasks, FailWhenWhatTheyCheckDoesNotHold) {
    const Phone phone;
    MenuWorld game(phone);
    // Energy reads back as 99 after asking for 1000, and the task compares the two instead of
    // trusting the call.
    ExpectFailure(game, "SetEnergyValueTask", R"("Value": 1000)", "Failed to set Energy to 1000, currently: 99");
    Device::SetClipboardText("a shopping list");
    // Only the end of the message is compared, because the account's ID comes before it.
    ExpectFailure(game, "ConfirmGMIDOnClipboardTask", "", "does not match cliboard contents: a shopping list");
}

TEST(GameTasks, PrepareARunInTheMenuAndActInIt) {
    const Phone phone;
    MenuWorld game(phone);
    EXPECT_EQ(Perform(game, "SetEnergyValueTask", R"("Value": 7)"), Result::Complete);
    EXPECT_EQ(Perform(game, "SubstituteAutomationArenaTask", R"("AutomationArena": 5)"), Result::Complete);
    // Despite its name, the task's value arrives as the starting wave of the next run, as checked
    // below.
    EXPECT_EQ(Perform(game, "SetArenaIndexTask", R"("Value": 2)"), Result::Complete);
    EXPECT_EQ(Perform(game, "PressFIButtonAutoplayTask", R"("ButtonID": "Play")"), Result::Complete);
    ASSERT_TRUE(game.RunUntil([] { return Scenes::ActiveName() == GameSceneName; }));
    // Starting the run has cost one of the seven.
    EXPECT_EQ(AppService<Energy::EnergyService>()->GetCurrentEnergy(), 6);
    EXPECT_EQ(NextRun().ArenaData->Name(), "ArenaAutomated1");
    EXPECT_EQ(NextRun().StartingWaveIndex, 2);

    const std::string elite = R"("EnemyDataPathInResources": "Data/Enemy/Elite")";
    // The scene is loaded but the game's state is not reached yet, so there is no sequencer to
    // spawn with. The same task succeeds further down.
    ExpectFailure(game, "SpawnEnemyAutoplayTask", elite, "Unable to acquire GameplaySequencer");
    ASSERT_TRUE(game.Reaches("FSGame"));
    ExpectFailure(game, "SpawnEnemyAutoplayTask", R"("EnemyDataPathInResources": "Data/Enemy/Nobody")",
                  "Unable to load EnemyData from Data/Enemy/Nobody");
    // No enemy may be there beforehand, or the one found afterwards need not be the one that was
    // spawned.
    ASSERT_THAT(Scenes::FindComponents<Enemy>(), testing::IsEmpty());
    EXPECT_EQ(Perform(game, "SpawnEnemyAutoplayTask", elite), Result::Complete);
    const std::vector<Enemy*> enemies = Scenes::FindComponents<Enemy>();
    ASSERT_EQ(enemies.size(), 1u);
    const Vector3 hero = Scenes::FindComponent<Player>()->GetTransform().Position();
    EXPECT_NEAR(Distance(enemies[0]->GetTransform().Position(), hero), 10, 0.2);
}

TEST(GameTasks, NoticeAHeroWhoDoesNotMove) {
    const Phone phone;
    Launch game(phone);
    ASSERT_TRUE(game.Reaches("FSFtueGame"));
    // Calls the base class's version by name, past whatever the handler does in its own. With the
    // handler off, the task's input does not reach the hero.
    Scenes::FindComponent<Core::Template::Joystick::InputHandler>()->Component::SetEnabled(false);
    ExpectFailure(game, "CheckPlayerCanMoveTask", "", "Player failed to move");
}

TEST(DebugSquadDropdown, NamesItsButtonAfterTheChosenTrooper) {
    UiWorld world({.Registrations = {RegisterAllTypes}});
    auto& picker = *world
                        .Place(R"({"Template": "Prefabs/UI/Dropdown", "Components": ["FIButton",
                                   {"$type": "DebugSquadDropdown", "Dropdown": "@.", "TargetButton": "@."}]})")
                        .GetComponent<DebugSquadDropdown>();
    // The options are read only after a frame has run.
    world.RunFrames();
    ASSERT_THAT(picker.Dropdown->Options(), testing::IsSupersetOf({"Burner", "Medic"}));
    EXPECT_THAT(picker.Dropdown->Options(), testing::Not(testing::Contains("Squad_Formation_Data")));

    picker.Dropdown->SetValue(2);
    // Choosing a value alone is not what is checked: the button is expected to have the option's
    // name once the choice is confirmed.
    picker.SelectCurrentOption();
    EXPECT_EQ(picker.TargetButton->Name(), picker.Dropdown->Options()[2]);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
