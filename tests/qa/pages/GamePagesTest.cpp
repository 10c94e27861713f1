/*
 * Plays the game with its debug pages: each test goes to the menu or into an arena, presses
 * buttons on a page and then reads the effect from the game's own state, such as the hero,
 * inventory, skills, drops or time scale. Overlays live on a separate canvas that outlasts the
 * pages and is reached by path, even where it is hidden. Several tests start a second run, because
 * some edits take effect only there and the overlays have to follow from one run to the next.
 */
#include "engine/assets/Require.h"
#include "engine/device/Device.h"
#include "engine/render/FigureRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/ui/WorldLabel.h"
#include "engine/ui/controls/Slider.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/drops/ICollectable.h"
#include "game/combat/enemies/EnemiesContainerData.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/gear/GearService.h"
#include "game/progress/run/GameTransitionData.h"
#include "gmsdk/container/GameManagerService.h"
#include "qa/overlays/DebugObjects.h"
#include "qa/overlays/RunningArena.h"
#include "tests/support/Files.h"
#include "tests/support/Follows.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::Mirel::Game::QA {
namespace {

using testing::HasSubstr;

class GamePages : public testing::Test {
protected:
    // Opens the page afresh and then presses in the given order, so a later call with the same
    // page starts from a reopened one.
    void Press(const std::string& page, std::initializer_list<const char*> paths) {
        game.Open(page);
        for (const char* path : paths) game.Press(path);
    }

    // Goes through the menu so that the old run is left before the new one starts. Callers wrap it
    // in a check for fatal failures, since those do not stop the calling test by themselves.
    void GoToNextRun() {
        game.GoToMenu();
        game.GoToArena();
    }

    // Inactive objects are included because overlays and button pages that are switched off are
    // still looked up. The object must exist, as the result is dereferenced.
    static SceneObject& OnCanvas(const std::string& path) {
        return *Ref(Scenes::FindObject("/QACanvas/" + path, Include::Inactive));
    }
    static std::string ReadOut(const std::string& path) { return OnCanvas(path).GetComponent<Label>()->Text(); }

    /// Pages to the button, and taps it.
    void Use(const std::string& path) {
        SceneObject& button = OnCanvas("Utility buttons/" + path);
        // Turns at most four pages and stops as soon as the button is active. The turning goes
        // through this same method, so the paging button itself has to be active already.
        for (int page = 0; page < 4 && !button.IsActive(); ++page) Use("Paging/Left");
        game.Press(*button.GetComponent<Button>());
    }

    // Fetched anew on each call, so it follows the hero of the current run; it needs an arena that
    // is running.
    static SkillSystem& Skills() {
        return *As<SkillSystem>(RunningArena::Hero()->GetComponent<CharacterSkillsController>()->SkillSystem().get());
    }
    static std::vector<Ref<Enemy>> EnemiesInPlay() {
        return Assets::Require<EnemiesContainerData>(EnemiesContainerData::ResourcePath).FindInPlay();
    }
    // Matches the beginning of the name, so variants that share a prefix are counted together.
    static int DropsOf(const std::string& name) {
        return std::ranges::count_if(
            Assets::Require<CollectablesContainerData>(CollectablesContainerData::ResourcePath).Find(),
            [&](const Ref<ICollectable>& drop) { return drop->GetCollectData()->Name().starts_with(name); });
    }

    const Phone phone;
    DebugMenuWorld game{phone};
};

TEST_F(GamePages, CollidersAreShownAsTheyLieAndLeaveNoShapeBehind) {
    game.GoToArena();
    game.Run(8);
    // Placed far from the arena's origin, with three colliders whose shapes are easy to tell apart
    // by their bounds.
    SceneObject& log = game.Place(R"({"Name": "Log", "Position": [500, 0, 0], "Components": [
        {"$type": "CapsuleCollider", "Radius": 0.5, "Height": 3, "Axis": "Z", "Centre": [0, 1, 0]},
        {"$type": "CapsuleCollider", "Radius": 2, "Height": 1},
        {"$type": "BoxCollider", "Size": [1, 2, 3]}]})");
    Press("QA Tools", {"ShowColliders"});
    game.Close();
    game.RunFrames(2);
    LeavePicture("overlay-colliders");

    // Half sizes. The first capsule is 3 long on Z, giving 1.5. The second is lower than it is
    // wide, so it is drawn as a sphere of radius 2. The box halves 1, 2, 3.
    const Vector3 extents[] = {{0.5f, 0.5f, 1.5f}, {2, 2, 2}, {0.5f, 1, 1.5f}};
    ASSERT_EQ(log.ChildCount(), 3);
    for (int shape = 0; shape < 3; ++shape) {
        const Bounds drawn = log.Child(shape).GetComponent<FigureRenderer>()->WorldBounds();
        EXPECT_LT(Distance(drawn.Extents, extents[shape]), 0.1f) << shape;
        // The comparison turns into the height: 1 for the first capsule, whose centre is raised by
        // one, and 0 for the other two.
        EXPECT_LT(Distance(drawn.Centre, Vector3(500, shape == 0, 0)), 0.1f) << shape;
    }

    // Created while the overlay is on, so it must be given a shape without another press.
    const SceneObject& late =
        game.Place(R"({"Name": "Late", "Position": [600, 0, 0], "Components": ["SphereCollider"]})");
    game.Run(3);
    EXPECT_EQ(late.ChildCount(), 1);

    // Switched off before the overlay is, to check that shapes under an inactive object are
    // removed too; the search below includes inactive ones for the same reason.
    log.SetActive(false);
    Press("QA Tools", {"ShowColliders"});
    EXPECT_FALSE(Scenes::FindObject("ColliderShape", Include::Inactive));
}

TEST_F(GamePages, TheInterfaceHidesAndComesBackWhileAMarkFollowsTheFinger) {
    game.GoToArena();
    Canvas& hud = *Scenes::FindObject("Hud")->GetComponentInChildren<Canvas>();
    Press("QA Tools", {"ShowInput", "HideUI"});
    game.Close();
    EXPECT_FALSE(hud.IsInPlay());

    // The button that opens the debug menu must still answer while the interface is hidden, or
    // there would be no way to bring it back.
    ASSERT_TRUE(Follows(game, "tap OpenDebugMenu"));
    // The HUD is inactive at the moment the interface is restored, so the restoring has to reach
    // inactive canvases as well; only then does it show once reactivated.
    hud.GetObject().SetActive(false);
    Press("QA Tools", {"HideUI"});
    hud.GetObject().SetActive(true);
    EXPECT_TRUE(hud.IsInPlay());

    game.Close();
    Picture& mark = *Scenes::FindObject("Finger1")->GetComponent<Picture>();
    game.Finger(TouchPhase::Began, {200, 300});
    game.Finger(TouchPhase::Moved, {260, 380});
    LeavePicture("overlay-touch");
    EXPECT_LT(Distance(mark.GetRectangle().ScreenArea().Centre(), Vector2(260, 380)), 1);
    // The mark need not be fully opaque while held, so the fade is measured against this value.
    const float held = mark.GetColour().a;
    game.Finger(TouchPhase::Ended, {260, 380});
    game.Run(0.25);
    // Half the opacity is left after 0.25, so the fade takes 0.5; the further 0.3 makes 0.55 and
    // must end at exactly zero.
    EXPECT_NEAR(mark.GetColour().a, held / 2, 0.05);
    game.Run(0.3);
    EXPECT_EQ(mark.GetColour().a, 0);
}

TEST_F(GamePages, TheSpawnerPutsEnemiesAroundTheHeroAndLetsTheGameGoOn) {
    game.GoToArena();
    game.Open("Spawner");
    game.Find<Slider>("Num to Spawn").SetValue(50);
    game.Find<Slider>("Dist From Player").SetValue(12.5f);
    EXPECT_EQ(game.TextOf("Num to Spawn/Text"), "Num to Spawn: 50");
    game.ExpectTidyPage("debug-spawner");

    // The arena may already hold enemies, so the counts below are differences from this one.
    const std::size_t before = EnemiesInPlay().size();
    game.Press("Runner");
    ASSERT_EQ(EnemiesInPlay().size(), before + 50);
    // The last enemy in the list is one of those just spawned, and it must stand at the chosen
    // distance.
    EXPECT_NEAR(Distance(EnemiesInPlay().back()->Position(), RunningArena::Hero()->GetTransform().Position()), 12.5,
                0.01);
    // Spawning leaves the page open, and the game stays paused behind it.
    EXPECT_EQ(Clock::TimeScale(), 0);

    // Also those that this arena has no pool for come, and fight.
    game.ExpectWarning("is not present in the pooling config");
    Press("QA", {"Hyper"});
    game.Open("Spawner");
    // One enemy a press, so that pressing the buttons in turn adds exactly as many as there are
    // kinds of enemy.
    game.Find<Slider>("Num to Spawn").SetValue(1);
    const auto kinds = Assets::LoadAll<EnemyData>("Data/Enemy");
    for (Button* button : game.Open("Spawner").GetObject().GetComponentsInChildren<Button>()) game.Press(*button);
    EXPECT_EQ(EnemiesInPlay().size(), before + 50 + kinds.size());
    // With this option on, the same spawn button also closes the menu, and the time scale returns
    // from 0 to 1.
    Press("Spawner", {"CloseAfter", "Runner"});
    EXPECT_EQ(Clock::TimeScale(), 1);
    // Lets the mixed crowd act for a while; the test relies on nothing going wrong meanwhile.
    game.Run(10);
}

TEST_F(GamePages, CurrenciesChangeOnlyOnSetAndEnergyStaysWithinItsMaximum) {
    game.GoToMenu();
    const CurrencyInventory& inventory = game.Account().Inventory;
    const int gems = inventory.GetQuantity(CurrencyType::Gem);
    // Gold is held at its maximum: 999,999, then 999,998, then +50 stops at 999,999 again. Gems
    // are raised without pressing Set, so the account must not change.
    Press("Inventory", {"Currencies/Gold/Steps/Max", "Currencies/Gold/Steps/-1", "Currencies/Gold/Steps/+50",
                        "Currencies/Gold/Top/Set", "Currencies/Gem/Steps/+1k", "Currencies/Energy/Steps/Max",
                        "Currencies/Energy/Top/Set"});
    game.ExpectTidyPage("debug-inventory");
    EXPECT_EQ(inventory.GetQuantity(CurrencyType::Gold), 999'999);
    EXPECT_EQ(inventory.GetQuantity(CurrencyType::Gem), gems);
    // Energy has its own, lower maximum: the amount rises above 30 but stays short of the maximum
    // that gold reaches.
    EXPECT_THAT(inventory.GetQuantity(CurrencyType::Energy), testing::AllOf(testing::Gt(30), testing::Lt(999'999)));

    // Reopening must have dropped the +1k that was never set; had it been kept, taking off 1k
    // would lead back to the old number of gems.
    Press("Inventory", {"Currencies/Gem/Steps/-1k", "Currencies/Gem/Top/Set"});
    EXPECT_EQ(inventory.GetQuantity(CurrencyType::Gem), 0);
}

TEST_F(GamePages, ThePlayersIdIsShownAndCopied) {
    game.GoToMenu();
    Press("Player Id", {"Copy"});
    game.ExpectTidyPage("debug-player-id");
    EXPECT_EQ(game.TextOf("Id"), Core::Services::ServiceManager::Get<GameManager::GameManagerService>()->Id());
    EXPECT_EQ(Device::ClipboardText(), game.TextOf("Id"));
}

TEST_F(GamePages, GearIsGivenAsChosenAndALoadoutIsWornAfterTheNextRun) {
    game.GoToMenu();
    const GearService& gear = *AppService<GearService>();
    const std::size_t before = gear.GetAllUnEquippedGear().size();
    game.Open("Gear");
    // The name is taken from the piece's data, because the list offers display names rather than
    // asset names.
    game.Choose("Piece", Assets::Require<GearPieceData>("Data/Gear/Pieces/Waders").GearName);
    // Enough presses to run into the highest level: 21 equal whole steps from 0 or 1 cannot land
    // on the 99 checked below, so the last one was cut short.
    for (int press = 0; press < 21; ++press) game.Press("Level/MuchMore");
    // The quantity falls to its minimum of 1 and then rises twice, so three pieces are given.
    Press("Gear", {"Quality/Less", "Quality/More", "Quantity/MuchLess", "Quantity/More", "Quantity/More", "Give/Add"});
    game.ExpectTidyPage("debug-gear");

    const std::vector<GearPiece> spare = gear.GetAllUnEquippedGear();
    ASSERT_EQ(spare.size(), before + 3);
    EXPECT_EQ(spare.back().Data->Name(), "Waders");
    EXPECT_EQ(spare.back().State->Level, 99);
    EXPECT_EQ(spare.back().State->Quality, GearQualityType::Green);
    // The first and last of the three must be separate pieces, not one piece listed three times.
    EXPECT_NE(spare.back(), spare[before]);

    Press("Gear", {"Give/AddAll", "Loadouts/Late game"});
    const std::size_t kinds = gear.GetGearGlobalData().AllGearPieces->GearPieceData.size();
    // Counted before the next run, while the loadout has not yet been put on.
    EXPECT_EQ(gear.GetAllUnEquippedGear().size(), before + 3 + kinds);
    // The loadout is worn only once a run has been entered and left, so the weapon is checked back
    // in the menu.
    game.GoToArena();
    game.GoToMenu();
    EXPECT_EQ(gear.GetEquippedGear(GearPieceType::Weapon).Data->Name(), "Harpoon");
}

TEST_F(GamePages, SkillsGainStarsUpToTheirLastAndAnEvolutionReplacesItsWeapon) {
    game.GoToArena();
    game.Open("Skill Builder");
    // One press more than needed: the number stops at 5.
    for (int press = 0; press < 6; ++press) game.Press("Skills/Repeater/More");
    EXPECT_EQ(game.TextOf("Skills/Repeater/Number"), "5");
    game.Press("Skills/Repeater/Upgrade");
    game.ExpectTidyPage("debug-skill-builder");
    // Maelstrom is upgraded twice to show that it stays at one star, and Blades is tried
    // afterwards, when Maelstrom already stands in its place.
    for (const char* path :
         {"SeaLegs/More", "SeaLegs/Upgrade", "Maelstrom/Upgrade", "Maelstrom/Upgrade", "Blades/Upgrade"})
        game.Press(std::string("Skills/") + path);

    EXPECT_EQ(Skills().StarLevelOf("Repeater"), 5);
    EXPECT_EQ(Skills().StarLevelOf("SeaLegs"), 2);
    EXPECT_EQ(Skills().StarLevelOf("Maelstrom"), 1);
    // An empty result means that the hero lacks the skill, which differs from the 0 of a skill
    // held without stars.
    EXPECT_EQ(Skills().StarLevelOf("Blades"), std::nullopt);

    // More than there are slots for, on the screens that show them.
    game.Open("Skill Builder");
    for (const SkillEntry& skill : SkillEntries(Skills().GetSkillList()))
        game.Press("Skills/" + skill.State->Id + "/Upgrade");
    game.Close();
    game.Run(2);
    // Opens and leaves the pause screen while the hero carries more skills than usual, so that the
    // screen has to cope with them.
    ASSERT_TRUE(Follows(game, "tap PauseArena \n tap ResumePause"));
    game.GoToMenu();
}

TEST_F(GamePages, TheNextRunHasTheEditedSkillsAndHero) {
    game.GoToMenu();
    Press("Skill List", {"InList/Foghorn", "InList/Blades", "InFolder/SeaLegs", "InList/SeaLegs", "InList/SeaLegs"});
    game.ExpectTidyPage("debug-skill-list");

    game.Open("QA");
    game.Choose("Weapon", "Foghorn");
    game.Type("Health/Input", "250");
    // Not a number, so pressing Set must leave the hero's speed as it was; 4.6 is checked below.
    game.Type("Speed/Input", "fast");
    for (const char* path : {"Skills/Add", "Health/Set", "Speed/Set", "NoXP"}) game.Press(path);

    game.GoToArena();
    // Refers to the hero of this run, and is therefore not read after the next run begins.
    const PlayerData& hero = RunningArena::Hero()->GetPlayerData();
    EXPECT_EQ(Skills().StarLevelOf("Foghorn"), 0);
    EXPECT_EQ(Skills().StarLevelOf("Blades"), std::nullopt);
    EXPECT_EQ(Skills().StarLevelOf("SeaLegs"), std::nullopt);
    EXPECT_EQ(hero.MaxHealth.GetValue(), 250);
    EXPECT_FLOAT_EQ(hero.MovementSpeed.GetValue(), 4.6f);
    EXPECT_EQ(hero.ExperienceMultiplier.GetValue(), 0);

    // Pressing NoXP again acts on the running game at once, 0 back to 1, whereas the swap of
    // skills shows only in the next run.
    Press("QA", {"NoXP", "Skills/Swap"});
    EXPECT_EQ(hero.ExperienceMultiplier.GetValue(), 1);
    ASSERT_NO_FATAL_FAILURE(GoToNextRun());
    EXPECT_EQ(Skills().StarLevelOf("Blades"), 0);
    EXPECT_EQ(Skills().StarLevelOf("HotSoup"), std::nullopt);
}

TEST_F(GamePages, ArenasAreUnlockedByNumberAndTheMenuBearsOneBeyondTheLast) {
    game.GoToArena();
    game.Open("QA");
    // Numbers are typed from 1 and stored from 0, so 5 gives 4. Typing 3 after that keeps 4,
    // because an arena once unlocked is not locked again. The last entry, 999, lies far beyond the
    // arenas that exist.
    for (const auto& [typed, unlocked] : {std::pair("1", 0), {"5", 4}, {"3", 4}, {"999", 998}}) {
        game.Type("Arena/Input", typed);
        game.Press("Arena/Set");
        EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), unlocked) << typed;
    }
    game.Close();
    game.WinRun();
    // Winning leads back to the menu, which then has to show itself with that excessive number
    // stored.
    ASSERT_TRUE(game.PlaysUntil([] { return Scenes::ActiveName() == MainSceneName; }, 30));
    game.Run(3);
}

TEST_F(GamePages, TheReadOutsFollowOneRunAfterAnother) {
    Press("QA", {"XP"});
    EXPECT_TRUE(OnCanvas("XPViewer").IsActive());
    EXPECT_FALSE(OnCanvas("ExtraInfoViewer").IsActive());
    // NoXP keeps the experience at zero, which the exact text of the experience read-out further
    // down depends on.
    Press("QA", {"ExtraInfo", "Utilities", "NoXP"});
    game.ExpectTidyPage("debug-qa");

    const auto numberIn = [](const std::string& path) {
        const std::string text = ReadOut("ExtraInfoViewer/" + path);
        // The number stands on the line after the label. The conversion skips the line break it
        // starts with; a text without a line break would throw.
        return std::stof(text.substr(text.find('\n')));
    };
    game.GoToArena();
    // Two passes, so that values carried over from the first run would show at the start of the
    // second.
    for (int run = 0; run < 2; ++run) {
        game.RunFrames();
        EXPECT_EQ(numberIn("WaveDamage"), 0);
        Press("QA", {"Position"});
        game.Close();
        ASSERT_TRUE(game.PlaysUntil([&] { return numberIn("WaveDamage") > 20; }, 30));
        game.Run(4);
        // The landscape size comes first, so each pass ends in portrait. The height tells the
        // pictures apart.
        for (const auto size : {Vector2Int(1280, 720), Vector2Int(720, 1280)}) {
            Screen::SetSize(size);
            game.RunFrames(3);
            LeavePicture(Format("overlay-read-outs-{0}", size.y));
        }
        // The number is counted at this very moment, with no frame in between, so the overlay has
        // to be up to date.
        EXPECT_THAT(ReadOut("ExtraInfoViewer/Counts"),
                    HasSubstr(Format("Enemies:{0}<br>Wave: ", EnemiesInPlay().size())));
        EXPECT_THAT(ReadOut("XPViewer/Experience"), testing::MatchesRegex("XP Ratio:0/[0-9.]+\nXP Total: 0"));
        EXPECT_THAT(ReadOut("ExtraInfoViewer/DPS"), testing::MatchesRegex("DPS:\nPrimary: [0-9.]+\nSecondary: 0\n.*"));
        EXPECT_THAT(Scenes::FindObject("PositionViewer")->GetComponent<WorldLabel>()->Text(),
                    testing::EndsWith("Speed:0"));

        // Remembered before waiting, because the wave reached by now depends on how the fight
        // went.
        const int wave = RunningArena::Sequencer()->CurrentSequenceIndex();
        ASSERT_TRUE(game.PlaysUntil([&] { return RunningArena::Sequencer()->CurrentSequenceIndex() > wave; }, 60));
        // A new wave resets the damage of the wave but not the total, which still holds the more
        // than 20 dealt earlier.
        EXPECT_EQ(numberIn("WaveDamage"), 0);
        EXPECT_GT(numberIn("TotalDamage"), 20);
        ASSERT_NO_FATAL_FAILURE(GoToNextRun());
    }

    Press("QA", {"Canvas"});
    EXPECT_FALSE(Scenes::FindObject("QACanvas", Include::Inactive));
}

TEST_F(GamePages, UtilityButtonsDoNothingInTheMenuAndWorkInARun) {
    game.GoToMenu();
    Press("QA", {"Utilities"});
    game.Close();
    // Raises the clicks directly, so buttons on pages that are not showing take part as well. None
    // of them may disturb the menu.
    for (Button* button : OnCanvas("Utility buttons").GetComponentsInChildren<Button>(Include::Inactive))
        button->OnClick().Raise();
    Use("Speed/Normal");
    EXPECT_EQ(game.TopState(), "FSMainMenu");

    game.GoToArena();
    Use("Speed/Double");
    // Opening the page pauses the game; closing it must bring back the doubled speed rather than
    // the normal one.
    game.Open("QA");
    game.Close();
    EXPECT_EQ(Clock::TimeScale(), 2);
    LeavePicture("overlay-speed");

    // Time is frozen so that the play itself does not alter the drops between a press and its
    // count.
    Use("Speed/Freeze");
    game.ExpectWarning("is not present in the pooling config");
    // Each button is paired with the name its drop carries in the data, which differs for the
    // chests: Smallchest strews a DittyBox.
    for (const auto& [button, drop] : {std::pair("Drops/Health", "Health"),
                                       {"Drops/Bomb", "Bomb"},
                                       {"Drops/Gear", "Gear"},
                                       {"Drops/Gold", "Gold"},
                                       {"Skills/Smallchest", "DittyBox"},
                                       {"Skills/Largechest", "KingsHoard"}}) {
        Use(button);
        EXPECT_EQ(DropsOf(drop), 1) << drop;
    }
    // Enemies may have left experience earlier, so the ring is measured as an increase of 50.
    const int strewn = DropsOf("Experience");
    Use("Skills/XPring");
    EXPECT_EQ(DropsOf("Experience"), strewn + 50);
    Use("Run/Beacon");
    Use("Run/Trooper");
    Press("QA", {"SpawnTrooper"});
    game.Close();
    // One trooper comes from the utility button and one from the page; the beacon adds none.
    EXPECT_EQ(RunningArena::Squad()->Troopers().size(), 2u);
    Use("Run/Killtroopers");
    EXPECT_EQ(RunningArena::Squad()->Troopers().size(), 0u);
    Use("Run/Win");
    EXPECT_TRUE(game.Reaches("FSWinScreen", 60)) << game.TopState();

    ASSERT_NO_FATAL_FAILURE(GoToNextRun());
    Use("Skills/Levelup");
    EXPECT_EQ(Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath).Value, 1u);
    game.Run(1);
    // The run has to be back in its playing state before it is ended by the next button.
    ASSERT_TRUE(game.Reaches("FSGame"));
    Use("Run/Lose");
    EXPECT_TRUE(game.Reaches("FSLoseScreen", 30)) << game.TopState();
}

TEST_F(GamePages, ASecondAccessButtonRemovesItself) {
    // The first button must have registered itself; otherwise the copy made below would become the
    // first.
    ASSERT_TRUE(game.RunUntil([] { return Veskar::Game::DebugMenuButtonCanvas::Instance(); }));
    const Ref<SceneObject> second = Instantiate(Assets::Require<SceneObject>("Prefabs/Debug/AccessButton"));
    game.RunFrames();
    // The reference turns false once its object is destroyed, which must have happened within the
    // frame.
    EXPECT_FALSE(second);
    EXPECT_TRUE(Scenes::FindObject("DebugAccess"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::QA
