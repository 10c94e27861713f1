// The screens that frame a run, above the shipped game. `GALLERY=/tmp ./test RunScreens` leaves their pictures.

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/render/Screen.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Widget.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/skills/SkillSystem.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/PlayerData.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/screens/run/ArenaEntrancePopup.h"
#include "game/screens/run/ArenaOutro.h"
#include "game/screens/run/EndScreens.h"
#include "game/screens/run/PausePopup.h"
#include "game/screens/run/PlayOnPopup.h"
#include "game/screens/run/RunEnding.h"
#include "game/screens/widgets/GearItemDisplay.h"
#include "game/shell/GameSceneMono.h"
#include "tests/support/EventLines.h"
#include "tests/support/Follows.h"
#include "tests/support/Languages.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

/// A new player, alone, one second into a run.
class FramedRun : public Phone, public Launch {
public:
    FramedRun() : Launch(static_cast<Phone&>(*this), {.Arena = "Data/Arena/SeaFloor"}) {
        Assets::Require<ArenaData>("Data/Arena/SeaFloor").Troopers.clear();
        EXPECT_TRUE(Reaches("FSGame"));
        Run(1);
        Popups.emplace(Sequencing::GameSequencerSetting{
            Skills(), Services().SquadService, Services().ArenaRewardsService, Services().TimeScaleService,
            Scene().GetInputHandler(), Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath),
            Assets::Require<PriorityPopupOrderData>(PriorityPopupOrderData::ResourcePath),
            Services().UnlockFeatureService, Services().TutorialService});
    }

    std::optional<GameScreenSequencer> Popups;  // an idle one, for the screens that a test opens itself

    GameSceneMono& Scene() { return *Ref(As<GameSceneMono>(GameSceneMono::Instance())); }
    const GameSceneServices& Services() { return Scene().ScreenServices(); }
    Player& Hero() { return Scene().GetPlayer(); }
    SkillSystem& Skills() { return *As<SkillSystem>(Hero().GetComponent<CharacterSkillsController>()->SkillSystem()); }
    int Held(CurrencyType currency) { return Account().Inventory.GetQuantity(currency); }
    void Hold(CurrencyType currency, int amount) {
        Account().Inventory.SetQuantity(currency, amount, {CurrencyChangeReason::Debug});
    }
    long Reports() {
        return std::ranges::count(EventLines(Data / "analytics/events.jsonl"), "arena_account",
                                  [](const JsonValue& line) { return line["event"].Text(); });
    }

    template <class State, class... Args>
    void Open(Args&&... arguments) {
        const auto state = std::make_shared<State>(std::forward<Args>(arguments)...);
        Scene().Stack().Push(state);
        ASSERT_TRUE(Reaches(state->Name(), 2));
    }
    /// As the moment that decides the run.
    void Close(EndReason reason) { CloseRun(Services(), Hero(), *Popups, reason); }
    void OpenPlayOn() { Open<UI::FSPlayOnPopup>(Services(), Hero(), 75.4f, *Popups); }

    /// So many kinds of currency, from gold on, and so many pieces.
    void Earn(int currencies, int pieces) {
        ArenaRewardsService& rewards = Services().ArenaRewardsService;
        for (int kind = 1; kind <= currencies; ++kind)
            rewards.AddCurrencyReward(static_cast<CurrencyType>(kind), kind == 1 ? 1240 : kind);
        const auto& kinds = Services().GearService.GetGearGlobalData().AllGearPieces->GearPieceData;
        for (int piece = 0; piece < pieces; ++piece)
            rewards.AddGearPieceReward(
                GearPiece::Create(*kinds[piece % kinds.size()], static_cast<GearQualityType>(piece % 4), 1));
    }
};

TEST(RunScreens, ARunPaysOnceAndReportsOnceAndItsEndScreenShowsAllOfIt) {
    for (const bool isWon : {true, false}) {
        FramedRun game;
        const int gold = game.Held(CurrencyType::Gold);
        const std::size_t pieces = game.Services().GearService.GetAllUnEquippedGear().size();
        game.Earn(1, 2);
        game.Close(isWon ? EndReason::PlayerWon : EndReason::PlayerLost);
        EXPECT_EQ(game.Held(CurrencyType::Gold), gold + 1240);
        game.Earn(1, 1);  // during the outro
        if (isWon)
            game.Open<FSWinScreen>(game.Services());
        else
            game.Open<FSLoseScreen>(game.Services(), 3599.9f);

        EXPECT_EQ(Clock::TimeScale(), 0);
        ASSERT_TRUE(Follows(game, isWon ? "expect Gold/Amount 2.48K" : "expect Time/Text 59:59"));
        game.Scene().Stack().Push(std::make_shared<Framework::Flow::FSBase>());
        game.Scene().Stack().Pop();
        game.Run(1);
        EXPECT_EQ(game.Services().ArenaTelemetry.ArenaTotalWins, isWon ? 1 : 0);
        EXPECT_EQ(game.Reports(), 1);

        ASSERT_TRUE(Follows(game, isWon ? "tap Continue \n wait MainScene" : "key Escape \n wait MainScene"));
        EXPECT_EQ(game.Held(CurrencyType::Gold), gold + 2 * 1240);
        EXPECT_EQ(AppService<GearService>()->GetAllUnEquippedGear().size(), pieces + 3);
        EXPECT_TRUE(game.Reaches("FSGame")) << "no pause is left over";
    }
}

TEST(RunScreens, AFallPaysOnlyWhenItDecidesTheRun) {
    const std::string refuse = "wait 1 \n tap Close \n wait FSLoseScreen";
    const std::string playOn = "wait 1 \n tap PlayOnWithCurrency \n wait FSGame \n wait 1";
    const std::string giveUp = "\n tap PauseArena \n tap AttemptQuitArena \n tap Confirm \n wait MainScene";
    struct Story {
        const char* Name;
        std::vector<std::string> AfterEachFall;
        int GoldWon, Gems;
    };
    const Story stories[] = {
        {"refused", {refuse}, 1240, 42},
        {"lost after playing on", {playOn, refuse}, 1240, 12},
        {"given up after playing on", {playOn + giveUp}, 0, 10},
        {"killed while he is asked", {""}, 0, 40},
    };

    for (const Story& story : stories) {
        SCOPED_TRACE(story.Name);
        std::optional<Phone> ended;
        int gold = 0;
        {
            FramedRun game;
            game.Hold(CurrencyType::Gem, 40);
            gold = game.Held(CurrencyType::Gold);
            ASSERT_TRUE(game.Await(game.Account().RequestSave(true, true)));
            game.Earn(2, 0);
            for (const std::string& script : story.AfterEachFall) {
                game.Hero().GetDamageReceiver().Receive(1e6f, nullptr, {});
                ASSERT_TRUE(Follows(game, "wait FSPlayOnPopup"));
                EXPECT_EQ(game.Held(CurrencyType::Gold), gold) << "nothing of it can be spent yet";
                ASSERT_TRUE(Follows(game, script));
            }
            ended.emplace(game);
        }
        Launch game(*ended, {.Later = TimeSpan::FromHours(1), .Arena = "Data/Arena/SeaFloor"});
        ASSERT_TRUE(game.Reaches("FSGame"));
        EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gold), gold + story.GoldWon);
        EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gem), story.Gems);
    }
}

TEST(RunScreens, GearFromALevelUpIsShownAndKept) {
    FramedRun game;
    const std::size_t pieces = game.Services().GearService.GetAllUnEquippedGear().size();
    As<LootSkillData>(&Assets::Require<SkillData>("Data/Skills/Purse"))->LootCollectedData =
        &Assets::Require<CollectData>("Data/Drops/SeaFloor/Gear");
    game.Skills().UpgradeFromLevelUp(*game.Skills().GetLootSkills().at(0).State, 1);

    game.Close(EndReason::PlayerLost);
    game.Open<FSLoseScreen>(game.Services(), 60.f);

    EXPECT_EQ(Scenes::FindComponents<GearItemDisplay>().size(), 1u);
    EXPECT_EQ(game.Services().GearService.GetAllUnEquippedGear().size(), pieces + 1);
}

TEST(RunScreens, NoCurrencyPushesTheFoundGearOutOfSight) {
    FramedRun game;
    game.Earn(11, 4);
    game.Open<FSWinScreen>(game.Services());
    game.Run(1);
    for (const Vector2Int size : UsualScreenSizes) {
        Screen::SetSize(size);
        game.RunFrames();
        const auto foot = [](const char* path) { return Rectangle::Of(*Scenes::FindObject(path)).ScreenArea().y; };
        EXPECT_GT(foot("Haul/List/Content/Gear"), foot("Haul/List")) << size.y;
        if (size.y == 2340)
            EXPECT_GT(foot("Haul/List/Content/Currencies"), foot("Haul/List")) << "there is room for all";
    }
}

TEST(RunScreens, NoToastShinesThroughPopupsInARow) {
    FramedRun game;
    auto& level = Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath);
    level.Add(1);
    level.Add(1);
    ASSERT_TRUE(game.RunUntil([&] { return game.TopState() == "FSSkillUpgradePopup"; }));

    const auto& toasts = *Scenes::FindObject("Column/Toasts")->GetComponent<WidgetGroup>();
    const auto isOver = [&] {
        const bool isBack = game.TopState() == "FSGame";
        if (!isBack) EXPECT_EQ(toasts.Alpha, 0);
        return isBack;
    };
    EXPECT_TRUE(game.PlaysUntil(isOver, 10));
    EXPECT_TRUE(game.RunUntil([&] { return toasts.Alpha == 1; }, 1));
}

TEST(RunScreens, GivingUpTakesAYesAndPaysNothing) {
    FramedRun game;
    const int gold = game.Held(CurrencyType::Gold);
    game.Earn(1, 1);
    game.Open<FSPausePopup>(game.Skills(), game.Services(), game.Hero(), *game.Popups, CanReturnMenu::Yes);

    ASSERT_TRUE(Follows(game, "tap AttemptQuitArena \n tap Decline \n wait FSPausePopup"));
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_EQ(game.Reports(), 0);

    ASSERT_TRUE(Follows(game, "tap AttemptQuitArena \n tap Confirm \n wait MainScene"));
    EXPECT_EQ(game.Held(CurrencyType::Gold), gold);
    EXPECT_EQ(game.Reports(), 1);
    EXPECT_TRUE(game.Reaches("FSGame"));
}

TEST(RunScreens, ThePausesSwitchesShowAndChangeTheSettings) {
    FramedRun game;
    SettingsService& settings = game.Services().SettingsService;
    settings.ToggleSfx(false);
    ASSERT_TRUE(Follows(game, R"(tap PauseArena
                                 tap Settings
                                 expect Sfx off
                                 tap Switches/Music
                                 tap Switches/Joystick
                                 tap Close
                                 wait FSPausePopup)"));
    EXPECT_FALSE(settings.IsMusicEnabled() || settings.IsSFXEnabled() || settings.IsJoystickEnabled());
    EXPECT_EQ(Clock::TimeScale(), 0);
}

TEST(RunScreens, PlayingOnHealsForItsPriceAndSetsOffTheReviveWeapon) {
    FramedRun game;
    game.Hold(CurrencyType::Gem, 65);
    VariableDamageReceiver& health = game.Hero().GetDamageReceiver();
    const std::size_t weapons = game.Hero().GetActorWeaponsController().GetWeapons().size();
    int blasts = 0;
    game.Hero().GetActorWeaponsController().OnWeaponAdded.Subscribe(
        [&](WeaponController& weapon) { weapon.OnFired.Subscribe([&] { ++blasts; }); });

    for (const int fall : {1, 2}) {
        game.OpenPlayOn();
        health.Receive(health.Health() + 5, nullptr, {});
        game.Run(11);
        ASSERT_TRUE(Follows(game, "expect Countdown 0 \n tap PlayOnWithCurrency \n wait FSGame"));
        game.Run(0.1);
        EXPECT_EQ(health.Health(), health.MaxHealth());
        EXPECT_EQ(Clock::TimeScale(), 1);
        EXPECT_EQ(game.Held(CurrencyType::Gem), 65 - 30 * fall);
        EXPECT_EQ(game.Services().ArenaTelemetry.RevivesUsed, fall);
        EXPECT_EQ(game.Hero().GetActorWeaponsController().GetWeapons().size(), weapons + 1);
        game.Run(2);
        EXPECT_EQ(blasts, fall);
    }
}

TEST(RunScreens, AnAdvertRevivesAlsoAHeroWithoutReviveWeapon) {
    FramedRun game;
    game.Hero().GetPlayerData().ReviveWeapon = nullptr;
    game.ExpectWarning("No Valid Revive Weapon Data");
    game.OpenPlayOn();
    ASSERT_TRUE(Follows(game, "tap PlayOnWithAd"));
    game.Run(6);
    ASSERT_TRUE(Follows(game, "wait FSGame"));
    EXPECT_EQ(game.Services().ArenaTelemetry.RevivesUsed, 1);

    game.OpenPlayOn();
    ASSERT_TRUE(Follows(game, "tap AdUnavailable"));
    game.Run(7);
    EXPECT_EQ(game.TopState(), "FSPlayOnPopup");
}

TEST(RunScreens, AnAdvertThatAnswersAfterTheRefusalRevivesNobody) {
    // The popup may be gone by then, or still be closing.
    for (const double closedAfter : {1.0, 4.95}) {
        FramedRun game;
        game.OpenPlayOn();
        ASSERT_TRUE(Follows(game, "tap PlayOnWithAd"));
        game.Run(closedAfter);
        Scenes::FindComponent<UI::FMPlayOnPopup>()
            ->GetObject()
            .FindChild("Popup/Card/Close")
            ->GetComponent<Framework::Flow::FIButton>()
            ->ForcePress();
        game.Run(7);

        EXPECT_EQ(game.Services().PlayOnService.GetAvailableAdsToday(), 0) << "it has answered";
        EXPECT_EQ(game.Services().ArenaTelemetry.RevivesUsed, 0);
        EXPECT_EQ(game.Services().RunRecord.Outcome(), RunOutcome::Lost);
        EXPECT_EQ(game.TopState(), "FSLoseScreen");
        EXPECT_EQ(Clock::TimeScale(), 0);
    }
}

TEST(RunScreens, TheOutroCompletesOnceAndTheEntranceWaitsItsTime) {
    FramedRun game;
    int entered = 0;
    game.Open<FSArenaEntrancePopup>(Assets::Require<ArenaEntrancePopupData>("Data/Arena/Entrances/LastReef"),
                                    [&] { ++entered; });
    for (const int expected : {0, 1}) {
        game.Run(1);
        game.Tap({360, 900});
        game.RunFrames(2);
        EXPECT_EQ(entered, expected);
    }
    ASSERT_TRUE(game.Reaches("FSGame", 1));

    int completed = 0;
    game.Open<FSArenaOutro>([&] { ++completed; }, RunOutcome::Lost);
    game.Run(1.3);
    EXPECT_EQ(completed, 0);
    game.Run(0.4);
    EXPECT_EQ(completed, 1);
    Scenes::FindComponent<FMArenaOutro>()->OutroComplete();
    EXPECT_EQ(completed, 1);
}

TEST(RunScreens, TroopersEarnTokensForTheirTimeOnTheirFeet) {
    FramedRun game;
    SquadService& squad = game.Services().SquadService;
    TrooperData& medic = *squad.GetTrooperData("Medic");
    medic.TokenRewardMultiplier = Stat{1.5f / game.Services().GameTransitionData.TokenRewardSeconds};
    const int held = game.Held(CurrencyType::MedicToken);
    squad.SpawnTrooper(medic);
    game.Run(5);
    squad.SpawnTrooper("Burner");

    game.Close(EndReason::PlayerLost);
    EXPECT_EQ(game.Held(CurrencyType::MedicToken), held + 7);
    EXPECT_THAT(game.Services().ArenaTelemetry.SquadMemberTokensAdded,
                testing::ElementsAre(testing::Pair(medic.DisplayName, 7)));
}

class RunScreensLook : public testing::TestWithParam<std::string> {
protected:
    RunScreensLook() { Speak(GetParam()); }

    void Check(const std::string& name, double after = 1.2) {
        _game.Run(after);
        ExpectTidyAtEverySize(_game, Format("{0}-{1}", name, GetParam()));
    }
    void Close() {
        _game.Scene().Stack().Pop();
        _game.Run(0.5);
    }

    FramedRun _game;
};

TEST_P(RunScreensLook, PauseIsTidyEmptyAndFull) {
    SkillSystem& skills = _game.Skills();
    SquadService& squad = _game.Services().SquadService;
    const auto open = [&](CanReturnMenu canReturnMenu) {
        _game.Open<FSPausePopup>(skills, _game.Services(), _game.Hero(), *_game.Popups, canReturnMenu);
    };
    open(CanReturnMenu::No);
    Check("pause-empty");
    Close();

    squad.SetTroopersCapacity(6);
    for (int trooper = 0; trooper < 6; ++trooper) squad.SpawnRandomTrooper();
    for (std::uint32_t level = 1; skills.HasValidSkills(level); ++level)
        skills.UpgradeFromLevelUp(*skills.GetSkillSelection(level).at(0).State, level);
    open(CanReturnMenu::Yes);
    Check("pause-full");
    const auto& popup = *Scenes::FindComponent<FMPausePopup>();
    EXPECT_EQ(popup.ActiveSkillParentTransform->ChildCount(), skills.GetMaxActiveSkillLoadoutSlots());

    ASSERT_TRUE(Follows(_game, "tap Settings"));
    Check("pause-settings");
    ASSERT_TRUE(Follows(_game, "tap Close \n tap AttemptQuitArena"));
    Check("pause-quit");
    const Rect accept = Rectangle::Of(*Scenes::FindObject("Answers/Accept")).ScreenArea();
    EXPECT_FALSE(accept.Intersects(Rectangle::Of(*popup.MenuButton).ScreenArea())) << "a double tap would give up";
}

TEST_P(RunScreensLook, EntrancePlayOnAndOutroAreTidy) {
    _game.Open<FSArenaEntrancePopup>(Assets::Require<ArenaEntrancePopupData>("Data/Arena/Entrances/LastReef"), nullptr);
    Check("entrance", 1.6);
    Close();
    _game.Open<FSArenaOutro>(nullptr, RunOutcome::Won);
    Check("outro", 0.65);
    Close();

    _game.Hold(CurrencyType::Gem, 30);
    _game.OpenPlayOn();
    Check("playon", 0.4);
    Close();
    _game.Hold(CurrencyType::Gem, 0);
    Assets::Require<PlayOn::PlayOnData>("Data/Settings/PlayOnData").DataModel.PerRunAdCap = 0;
    _game.OpenPlayOn();
    Check("playon-poor", 3);
}

TEST_P(RunScreensLook, UsualHaulsAreTidy) {
    _game.Earn(6, 4);
    _game.Open<FSWinScreen>(_game.Services());
    Check("win");
    Close();
    _game.Earn(2, 2);
    _game.Open<FSLoseScreen>(_game.Services(), 75.4f);
    Check("lose");
}

TEST_P(RunScreensLook, EmptyAndCrowdedHaulsAreTidy) {
    _game.Open<FSLoseScreen>(_game.Services(), 3725.f);
    Check("lose-empty");
    Close();
    _game.Earn(16, 30);
    _game.Open<FSWinScreen>(_game.Services());
    Check("win-crowded");
}

INSTANTIATE_TEST_SUITE_P(Languages, RunScreensLook, testing::ValuesIn(DemandingLanguages()));

}  // namespace
}  // namespace Veskar::Mirel::Game
