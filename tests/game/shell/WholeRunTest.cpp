// A run of the shipped game from its first step to the menu, by each of its ways out.

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "engine/world/RunReport.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/sceneservices/ResourcesService.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/combat/pickups/PickupProviders.h"
#include "game/common/pooling/PoolingService.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/playon/PlayOnService.h"
#include "game/progress/telemetry/FPSMonitorService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/choices/FMSkillUpgradePopup.h"
#include "game/screens/run/GameSceneServices.h"
#include "game/screens/widgets/FeatureUnlockForFIButton.h"
#include "game/shell/GameSceneMono.h"
#include "qa/autoplayer/AutobotService.h"
#include "tests/support/EventLines.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_goldInHand = 77;

/// The first frame of a run without enemies, in which the hero has gathered some gold.
class QuietRun : private Phone, public Launch {
public:
    explicit QuietRun(const char* arena = "Data/Arena/SeaFloor", const std::vector<const char*>& troopers = {"Medic"})
        : Launch(static_cast<Phone&>(*this), {.Arena = arena}), Arena(Assets::Require<ArenaData>(arena)) {
        for (auto& item : Arena.Sequence) item.Spawns.clear();
        Arena.Troopers.clear();
        for (const std::string kind : troopers)
            Arena.Troopers.push_back(&Assets::Require<TrooperData>("Data/Squads/" + kind));
        Arena.DelayBetweenTroopers = {2, 2};

        EXPECT_TRUE(PlaysUntil([this] { return TopState().ends_with("Game"); }, 15));
        _goldAtFirst = Held(CurrencyType::Gold);
        Services().ArenaRewardsService.AddCurrencyReward(CurrencyType::Gold, k_goldInHand);
    }

    GameSceneMono& Scene() { return *Ref(As<GameSceneMono>(GameSceneMono::Instance())); }
    const GameSceneServices& Services() { return Scene().ScreenServices(); }
    VariableDamageReceiver& Hero() { return Scene().GetPlayer().GetDamageReceiver(); }
    int Held(CurrencyType currency) { return Account().Inventory.GetQuantity(currency); }
    int GoldPaid() { return Held(CurrencyType::Gold) - _goldAtFirst; }

    /// The phone as it is when the program is killed now.
    Phone Killed() const { return Phone(static_cast<const Phone&>(*this)); }

    void StrikeHeroDown() { Hero().Receive(Hero().Health(), nullptr, {}); }
    void GainLevel() { Assets::Require<Variables::UIntVariable>(Variables::PlayerLevelPath).Add(1); }
    /// Unlike `Reaches`, it presses nothing.
    bool Shows(std::string_view state, double seconds = 3) {
        return RunUntil([&] { return TopState() == state; }, seconds);
    }

    /// The one "arena_account" that was sent.
    JsonValue Report() {
        std::vector<JsonValue> lines = EventLines(Data / "analytics/events.jsonl");
        std::erase_if(lines, [](const JsonValue& line) { return line["event"].Text() != "arena_account"; });
        EXPECT_EQ(lines.size(), 1u);
        return lines.at(0);
    }

    ArenaData& Arena;

private:
    int _goldAtFirst = 0;
};

TEST(WholeRun, AWinPaysOnceWithTheCrewsTokensAndOpensTheShopAndTheNextArena) {
    QuietRun game;
    const CurrencyType token = game.Arena.Troopers[0]->TokenRewardType;
    const int tokens = game.Held(token);
    game.GainLevel();
    game.Arena.WinTimeSeconds = 40;
    ASSERT_TRUE(game.Reaches("FSWinScreen", 50));
    EXPECT_FALSE(AppService<UnlockFeatureService>()->IsFeatureLocked(FeatureType::Shop));

    const JsonValue report = game.Report();
    const JsonValue& run = report["properties"];
    EXPECT_EQ(run["outcome"].Text(), "PlayerWon");
    EXPECT_EQ(run["arena_time"].AsInteger(), 40);
    EXPECT_GE(run["active_skills_count"].AsInteger(), 1);
    EXPECT_EQ(report["user"]["current_squad_size"].AsInteger(), 1);
    EXPECT_EQ(report["user"]["max_squad_size"].AsInteger(), game.Services().SquadService.GetMaxSquadSize());
    EXPECT_EQ(RunReport::Members()["troopers"].ToJson(), run["squad_members_selected"].ToJson());
    std::int64_t stars = 0;
    for (const auto& [name, level] : RunReport::Members()["skills"].Members()) stars += level.AsInteger().value();
    EXPECT_EQ(stars, 2) << "his weapon's first, and the one he chose";

    const auto earned = run["squad_member_tokens_added"][game.Arena.Troopers[0]->DisplayName].AsInteger().value();
    EXPECT_GT(earned, 0);
    ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
    EXPECT_EQ(game.GoldPaid(), k_goldInHand);
    EXPECT_EQ(game.Held(token), tokens + earned);
    EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 1);
}

TEST(WholeRun, WhoeverFailsToHearOfItsEndNeitherPreventsItNorItsPay) {
    QuietRun game;
    const auto fail = [] { throw Error("deaf"); };
    game.Account().Inventory.AddDelegate(fail);
    RunRecord::OnRunEnded().Subscribe(&game.Arena, fail);
    GameplaySequencer::OnArenaOutro().Raise(true);
    ASSERT_TRUE(game.Shows("FSWinScreen"));
    EXPECT_EQ(game.GoldPaid(), k_goldInHand);
    game.ExpectError("deaf");
}

TEST(WholeRun, NoSaveCanPartAWinFromItsLoot) {
    QuietRun game;
    const auto expectBothOrNeither = [&] {
        const bool isWon = game.Account().ArenaAccountProgression.GetMaxUnlockedArena() == 1;
        EXPECT_EQ(game.GoldPaid(), isWon ? k_goldInHand : 0);
        return isWon;
    };
    GameplaySequencer::OnArenaOutro().Raise(true);
    EXPECT_TRUE(game.RunUntil(expectBothOrNeither, 5)) << "a save may come in any frame";
}

TEST(WholeRun, WhatARunHasPaidSurvivesAKillInTheSameFrame) {
    constexpr int k_goldInTheOutro = 5;
    for (const int paid : {k_goldInHand, k_goldInHand + k_goldInTheOutro}) {
        std::optional<Phone> phone;
        int gold = 0;
        {
            QuietRun game;
            GameplaySequencer::OnArenaOutro().Raise(true);
            Drops::Data::SkillLotteryData chest;
            chest.MinGold = chest.MaxGold = k_goldInTheOutro;
            SkillChestCollectableProvider::OnSkillChestCollect().Raise(chest);
            ASSERT_TRUE(game.RunUntil([&] { return game.GoldPaid() == paid; }, 3));
            phone.emplace(game.Killed());
            gold = game.Held(CurrencyType::Gold);
        }
        Launch game(*phone, {.HasNetwork = false});
        ASSERT_TRUE(game.Reaches("FSTransitionScreen"));
        EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Gold), gold);
        EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 1);
    }
}

TEST(WholeRun, AHeroWhoPlaysOnLosesOnlyWhenHisChancesAreUsedUp) {
    QuietRun game;
    game.Account().Inventory.SetQuantity(CurrencyType::Gem, 1000, {CurrencyChangeReason::Debug});
    const int chances = game.Services().PlayOnService.PlayOnAmount();
    for (int fall = 0; fall < chances; ++fall) {
        game.StrikeHeroDown();
        game.Hero().Receive(1, nullptr, {});  // a second hit of the same step costs no second chance
        ASSERT_TRUE(Follows(game, "wait FSPlayOnPopup \n tap PlayOnWithCurrency \n wait FSGame \n wait 1"));
        EXPECT_EQ(game.Services().RunRecord.Outcome(), RunOutcome::Running);
    }

    game.StrikeHeroDown();
    ASSERT_TRUE(game.Shows("FSArenaOutro"));
    ASSERT_TRUE(game.Shows("FSLoseScreen"));
    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(game.Report()["properties"]["revives_used"].AsInteger(), chances);
    EXPECT_EQ(game.GoldPaid(), k_goldInHand);

    game.StrikeHeroDown();
    EXPECT_TRUE(game.Shows("FSPlayOnPopup")) << "the next run has its own";
}

TEST(WholeRun, DecliningToPlayOnPaysOnceAndGivingUpPaysNothing) {
    for (const bool isGivenUp : {false, true}) {
        QuietRun game;
        if (!isGivenUp) game.StrikeHeroDown();
        ASSERT_TRUE(Follows(game, isGivenUp ? "tap PauseArena \n tap AttemptQuitArena \n tap Confirm \n wait MainScene"
                                            : "tap Close \n tap Continue \n wait MainScene"));
        EXPECT_EQ(game.Report()["properties"]["outcome"].Text(), isGivenUp ? "PlayerQuit" : "PlayerLost");
        EXPECT_EQ(game.GoldPaid(), isGivenUp ? 0 : k_goldInHand);
        EXPECT_LT(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 1);
        EXPECT_FALSE(AppService<SquadService>() || AppService<ArenaRewardsService>() ||
                     AppService<ResourcesService>() ||
                     AppService<Veskar::Game::Services::Analytics::FPSMonitorService>());
    }
}

TEST(WholeRun, WhatHappensWhileAPopupIsInTheWayIsMadeUpForAfterIt) {
    struct Case {
        bool IsWon;
        bool HasFallen;
        const char* Then;
    };
    for (const auto& [isWon, hasFallen, then] :
         {Case{true, false, "FSWinScreen"}, {false, true, "FSPlayOnPopup"}, {true, true, "FSWinScreen"}}) {
        QuietRun game;
        game.GainLevel();
        game.GainLevel();
        ASSERT_TRUE(game.Shows("FSSkillUpgradePopup"));
        if (hasFallen) game.StrikeHeroDown();
        if (isWon) GameplaySequencer::OnArenaOutro().Raise(true);
        game.Path.clear();

        ASSERT_TRUE(game.Reaches(then, 4));
        EXPECT_THAT(game.Path, testing::Not(testing::Contains("FSSkillUpgradePopup"))) << "the second level waits";
    }
}

TEST(WholeRun, ALevelUpWaitsUntilACutsceneAndThePausePopupHaveGone) {
    QuietRun game;
    game.Run(1);
    game.Services().TimeScaleService.AddPauseReason(Services::PauseReason::SceneTransition);
    game.GainLevel();
    game.Run(1);
    EXPECT_EQ(game.TopState(), "FSGame");
    game.Services().TimeScaleService.RemovePauseReason(Services::PauseReason::SceneTransition);
    Scenes::FindObject("Pause")->GetComponent<Framework::Flow::FIButton>()->ForcePress();
    game.Run(2);
    EXPECT_EQ(game.TopState(), "FSPausePopup");

    game.Strike(Key::Escape);
    ASSERT_TRUE(game.Shows("FSSkillUpgradePopup"));
    EXPECT_EQ(game.Scene().Stack().States().size(), 2u);
    ASSERT_TRUE(game.Reaches("FSGame", 2));
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(WholeRun, NoScreenLeavesItsPauseBehindWhenAnotherSceneComes) {
    for (const std::string screen :
         {"FSPausePopup", "FSConfirmationPopup", "FSSkillUpgradePopup", "FSPlayOnPopup", "FSLoseScreen"}) {
        QuietRun game;
        if (screen == "FSSkillUpgradePopup")
            game.GainLevel();
        else if (screen == "FSPlayOnPopup" || screen == "FSLoseScreen")
            game.StrikeHeroDown();
        else
            ASSERT_TRUE(Follows(game, "tap PauseArena \n wait FSPausePopup"));
        if (screen == "FSConfirmationPopup") ASSERT_TRUE(Follows(game, "tap AttemptQuitArena"));
        if (screen == "FSLoseScreen") ASSERT_TRUE(Follows(game, "tap Close"));
        ASSERT_TRUE(game.Shows(screen));
        ASSERT_EQ(Clock::TimeScale(), 0);

        Scenes::Load(MainSceneName);
        game.RunFrames();
        ASSERT_TRUE(game.Reaches("FSGame")) << screen;
        game.Run(0.5);
        EXPECT_EQ(Clock::TimeScale(), 1) << screen;
    }
}

TEST(WholeRun, ALevelUpNamesTheLevelThatTheBadgeShows) {
    QuietRun game;
    game.GainLevel();
    ASSERT_TRUE(Follows(game, "wait FSSkillUpgradePopup \n expect Level 2"));
    EXPECT_EQ(Scenes::FindComponent<FMSkillUpgradePopup>()->LevelText->Text(), "LEVEL 2");
}

TEST(WholeRun, AChosenTrooperIsAnnouncedWhenTheGameGoesOn) {
    QuietRun game("Data/Arena/SeaFloor", {});
    TrooperData& medic = Assets::Require<TrooperData>("Data/Squads/Medic");
    Squads::SquadZoneSpawner::OnSquadObtained().Raise({&medic});
    ASSERT_TRUE(Follows(game, "wait 5 \n tap Medic \n wait FSGame \n wait 0.5"));
    EXPECT_TRUE(Follows(game, "expect Toasts/Trooper " + medic.ToastDataSpawn->ToastText));
}

TEST(WholeRun, TheAutomaticPlayerAnswersCardsAndChests) {
    QuietRun game;
    Autobot::AutobotService::Launch(/*autoPickRandomSkills=*/true);
    game.Path.clear();
    game.GainLevel();
    DropSpawner(*SceneService<Mirel::Services::PoolingService>(), nullptr)
        .Spawn(&Assets::Require<DropData>("Data/Drops/SeaChest"), game.Scene().GetPlayer().GetTransform().Position());

    ASSERT_TRUE(game.Shows("FSSkillLotteryPopup"));
    EXPECT_TRUE(game.Shows("FSGame", 10));
    EXPECT_THAT(game.Path, testing::Contains("FSSkillUpgradePopup"));
}

TEST(WholeRun, TheArenasTroopersComeOneByOneInTimeThatIsPlayed) {
    QuietRun game("Data/Arena/SeaFloor", {"Medic", "Burner", "Fragger"});
    const SquadService& squad = game.Services().SquadService;
    game.Run(0.9);
    EXPECT_EQ(squad.GetCurrentSquadCount(), 0);
    game.Run(0.2);
    EXPECT_EQ(squad.GetCurrentSquadCount(), 1);

    ASSERT_TRUE(Follows(game, "tap PauseArena \n wait 5 \n tap Resume \n wait FSGame \n wait 1"));
    EXPECT_EQ(squad.GetCurrentSquadCount(), 1);
    game.Run(9);
    std::vector<const TrooperData*> kinds;
    for (const auto& trooper : squad.Troopers()) kinds.push_back(&trooper->GetTrooperData());
    EXPECT_THAT(kinds, testing::ElementsAreArray(game.Arena.Troopers));
    EXPECT_TRUE(Follows(game, Format("expect GameUI/Squad/Text 3/{0}", squad.GetMaxSquadSize())));
}

TEST(WholeRun, NothingBeginsBeforeTheEntrancePopupIsAnswered) {
    const Phone phone;
    Launch game(phone, {.Arena = "Data/Arena/LastReef"});
    ASSERT_TRUE(game.Reaches("FSArenaEntrancePopup"));
    game.Run(10);
    EXPECT_EQ(game.TopState(), "FSArenaEntrancePopup");
    EXPECT_EQ(Scenes::FindComponent<GameSceneMono>()->GetGameplaySequencer().Timer(), 0);
    EXPECT_TRUE(game.Reaches("FSGame"));
}

TEST(WholeRun, TheFirstArenaTeachesAndCannotBeGivenUp) {
    QuietRun game("Data/Arena/Slipway");
    const UnlockFeatureService& unlocks = game.Services().UnlockFeatureService;
    game.Run(5);
    EXPECT_TRUE(Scenes::FindObject("JoystickOverlay")) << "he has not moved";
    game.Run(40);
    EXPECT_FALSE(unlocks.IsFeatureLocked(FeatureType::SquadBeacon));

    ASSERT_TRUE(Follows(game, "tap PauseArena \n wait FSPausePopup"));
    for (const auto* button : Scenes::FindComponents<Framework::Flow::FIButton>())
        EXPECT_NE(button->Name(), "AttemptQuitArena");
}

TEST(WholeRun, AFeaturesButtonAnswersOnlyOnceItIsUnlocked) {
    QuietRun game;
    SceneObject& pause = *Scenes::FindObject("Pause");
    pause.AddComponent<FeatureUnlockForFIButton>();
    game.Strike(Key::Escape);
    EXPECT_FALSE(game.Shows("FSPausePopup", 1));

    game.Services().UnlockFeatureService.UnlockFeature(FeatureType::Gear, ShouldSave::No);
    pause.SetActive(false);
    pause.SetActive(true);
    EXPECT_TRUE(Follows(game, "tap PauseArena \n wait FSPausePopup"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
