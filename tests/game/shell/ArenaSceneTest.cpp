// The game as it ships, from its first scene on.

#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/device/Lifecycle.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "engine/world/RunReport.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/locator/ServiceManager.h"
#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/objectives/data/ObjectiveData.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/arena/timeline/data/PhaseData.h"
#include "game/combat/drops/DropSpawner.h"
#include "game/combat/hero/CharacterHealthController.h"
#include "game/combat/hero/Player.h"
#include "game/combat/hero/VariableDamageReceiver.h"
#include "game/common/indicators/IndicatorService.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/playon/PlayOnData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/screens/hud/FMGame.h"
#include "game/screens/run/FSGame.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/shell/GameSceneMono.h"
#include "player/joystick/InputHandler.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

// The arena of a ShippedGame built without an argument. The telemetry test expects the last part
// of this path as ArenaDataFile.
constexpr const char* k_shortArena = "Data/Arena/AutomationArena/ArenaAutomated1";

// Sends the whole round trip without running a frame in between, so the app is in focus again
// before the game next updates. A pause that follows must come from the events themselves, not
// from the state the game finds later.
void TurnAwayAndBack() {
    Lifecycle::SetFocus(false);
    Lifecycle::SetPaused(true);
    Lifecycle::SetPaused(false);
    Lifecycle::SetFocus(true);
}

/// A new player on his way into that arena, whose scene has not begun.
class ShippedGame : private Phone, public Launch {
public:
    // Phone is the first base, so it is built before Launch, which takes a reference to it; as a
    // member it would come too late. The constructor stops at the transition screen, which lets a
    // test change Arena before the run reads it. EXPECT is used because ASSERT returns from the
    // function, which a constructor does not allow.
    explicit ShippedGame(const char* arena = k_shortArena)
        : Launch(static_cast<Phone&>(*this), {.Arena = arena}), Arena(Assets::Require<ArenaData>(arena)) {
        EXPECT_TRUE(Reaches("FSTransitionScreen"));
    }

    // Looks the scene up at each call instead of keeping it, so a test that plays several runs
    // asks for the scene of the moment. Hero and Timer go through it and need a scene that has
    // begun.
    GameSceneMono& Scene() { return *Ref(As<GameSceneMono>(GameSceneMono::Instance())); }
    RunRecord& Record() { return *Ref(SceneService<RunRecord>()); }
    VariableDamageReceiver& Hero() { return Scene().GetPlayer().GetDamageReceiver(); }
    float Timer() { return Scene().GetGameplaySequencer().Timer(); }

    // Deals exactly the health he has left, with no source, so it is deadly at whatever health he
    // stands.
    void KillHero() { Hero().Receive(Hero().Health(), nullptr, {}); }

    ArenaData& Arena;
};

TEST(ArenaScene, StartsBehindItsCoverAndLiftsItWhenThePoolsAreReady) {
    ShippedGame game;
    game.Run(1);
    EXPECT_EQ(Scenes::ActiveName(), GameSceneName);
    EXPECT_TRUE(Scenes::FindComponent<FMTransitionScreen>());

    // The cover outlasts the first second, then play must begin within 1.2. The timer counts from
    // there and not from the loading of the scene, hence 1 after one more second.
    ASSERT_TRUE(game.Reaches("FSGame", 1.2));
    game.Run(1);
    EXPECT_FALSE(Scenes::FindComponent<FMTransitionScreen>());
    EXPECT_NEAR(game.Timer(), 1, 0.1);
}

TEST(ArenaScene, TheHeroComesByHimselfWhereTheCeremonyForgetsHim) {
    // Each text is spliced into the Components list behind the ceremony. The second brings its own
    // leading comma, so the JSON stays valid with the empty one too. The run must start whether
    // the ceremony has these signals or none.
    for (const std::string signals : {"", R"(, { "$type": "PlayerSignal" }, { "$type": "AnimationFSMMonoSignal" })"}) {
        ShippedGame game("Data/Arena/SeaFloor");
        Assets::AddFile("Bare.json", R"({ "Name": "Bare", "Components": [
            { "$type": "CameraPath", "Waypoints": [[0, 22, -18], [0, 22, -16]] },
            { "$type": "Timeline", "Length": 1 },
            { "$type": "CeremonyCutsceneMono", "CameraPath": "@.", "PlayableDirector": "@.",
              "VirtualCamera": "@./Camera" })" +
                                         signals + R"(], "Children": [
            { "Name": "Camera", "Components": [{ "$type": "VirtualCamera" }] }] })");
        // Takes effect because the scene has not begun; the ceremony is put into the arena's data
        // before the run gets to it.
        game.Arena.EntrySequence = Assets::Load<CeremonyCutsceneMono>("Bare");
        ASSERT_TRUE(game.Arena.EntrySequence);
        EXPECT_TRUE(game.Reaches("FSGame"));
    }
}

TEST(ArenaScene, OneThatWillNotOpenLeadsBackToTheMenuWhichSaysSo) {
    for (const std::string chosen : {"Data/Arena/Mine", ""}) {  // without a choice, a new player begins in the Slipway
        const std::string arena = chosen.empty() ? "Data/Arena/Slipway" : chosen;
        const Phone phone;
        // Lays a file of its own at the arena's path, which takes over the sea floor and sets
        // ArenaType to null, the cause of the first expected error.
        Launch game(phone, {.Arena = chosen, .Files = {{arena + ".json", R"({ "$type": "ArenaData",
            "Template": "Data/Arena/SeaFloor", "ArenaType": null })"}}});
        game.ExpectError("ArenaType not set on arena");
        game.ExpectError("Could not find file '" + arena);
        if (chosen.empty()) game.ExpectWarning("the asset \"Data/Arena/Slipway\" cannot be read");
        EXPECT_TRUE(game.Reaches("FSMainMenu"));
        EXPECT_TRUE(Follows(game, "expect BannerResponse/Text This arena will not open"));
    }
}

TEST(ArenaScene, AFailureOnTheWayIntoARunLeadsBackToTheMenu) {
    // Takes away one of two pieces of data the run needs on its way in: the field of view data, or
    // the chunk data. Either way the same error is expected, and the menu has to come up. The
    // unchecked cast holds only while the short arena's type is an InfiniteArenaTypeData.
    for (const bool isAtOnce : {true, false}) {
        ShippedGame game;
        if (isAtOnce)
            game.Arena.ArenaType->FovData.reset();
        else
            static_cast<InfiniteArenaTypeData&>(*game.Arena.ArenaType).ChunkData = nullptr;
        game.ExpectError("Argument is out of range");
        ASSERT_TRUE(game.Reaches("FSMainMenu"));
        // The menu is reached first and the cover goes after it, so it gets a second to disappear.
        game.Run(1);
        EXPECT_FALSE(Scenes::FindComponent<FMTransitionScreen>());
    }
}

TEST(ArenaScene, AWonRunIsReportedAndTheNextStartsAfresh) {
    ShippedGame game;
    game.Arena.WinTimeSeconds = 12;
    ASSERT_TRUE(game.Reaches("FSGame"));
    const Vector3 hero = game.Scene().GetPlayer().GetTransform().Position();
    // Dropped where the hero stands, so he gathers it without walking. The report then has a drop
    // to count, and the account rises above the 5000 gold it is compared with.
    DropSpawner(*SceneService<Mirel::Services::PoolingService>(), nullptr)
        .Spawn(&Assets::Require<DropData>("Data/Drops/Gold"), hero);
    // Leaves a modifier behind on purpose. Asked again in the next run with 5 as the value to
    // start from, the system must answer 5, which shows that the modifier was dropped between
    // runs.
    constexpr int tag = 7;
    Stats::StatModifierSystem::GetInstance().ModifyStat(tag, {Stats::StatValue::Mode::BaseValue, 1});

    ASSERT_TRUE(game.Reaches("FSWinScreen", 25));
    const JsonValue report = RunReport::Members();
    EXPECT_EQ(report["outcome"].Text(), "won");
    EXPECT_GT(report["kills"].AsInteger(), 0);
    EXPECT_GT(report["drops"].AsInteger(), 0);
    EXPECT_GT(game.Account().Inventory.GetQuantity(CurrencyType::Gold), 5000);

    // Goes on from the win screen into a second run of the same game. Kills, rewards and modifiers
    // have to be back at nothing, while the win time of 12 still holds, so this run is won as
    // well.
    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(game.Record().Kills(), 0);
    EXPECT_EQ(AppService<ArenaRewardsService>()->Currencies[CurrencyType::Gold], 0);
    EXPECT_EQ(Stats::StatModifierSystem::GetInstance().GetStatValue({&tag, 1}, 5), 5);
    ASSERT_TRUE(game.Reaches("FSWinScreen", 25));
    EXPECT_EQ(game.Record().Outcome(), RunOutcome::Won);
}

TEST(ArenaScene, PointersToSailorsAreYellowAndThoseToLootMint) {
    ShippedGame game("Data/Arena/SeaFloor");
    ASSERT_TRUE(game.Reaches("FSGame"));
    // Gets the indicator service, where other tests pass null, because the pointers looked at
    // below come from it.
    DropSpawner drops(*SceneService<Mirel::Services::PoolingService>(), SceneService<Indicator::IndicatorService>());
    for (const auto& [drop, ring] : {std::pair("ChoiceBeacon", "Yellow"), {"Magnet", "Mint"}}) {
        auto* item = drops.Spawn(&Assets::Require<DropData>(Format("Data/Drops/{0}", drop)), {0, 0, 25});
        ASSERT_TRUE(item) << drop;
        const SceneObject* pointers = Scenes::FindObject("Indicators");
        // Takes the last child for the pointer just made, so this holds only as long as new
        // pointers are added at the end.
        const auto& newest = *pointers->Child(pointers->ChildCount() - 1).FindChild("Ring")->GetComponent<Picture>();
        EXPECT_EQ(newest.GetSprite(), Assets::Load<Sprite>(Format("Sprites/UI/PointerRing{0}", ring)));
    }
}

TEST(ArenaScene, EachRunHasItsRecordWhoseFrameRateSurvivesAPause) {
    namespace Analytics = Veskar::Game::Services::Analytics;
    ShippedGame game;
    ASSERT_TRUE(game.Reaches("FSGame"));
    // Keeps the first run's record, to be read after the run is over and compared with the one the
    // service holds in the next.
    const auto run = AppService<Analytics::AnalyticsService>()->ArenaTelemetry;
    DropSpawner(*SceneService<Mirel::Services::PoolingService>(), nullptr)
        .Spawn(&Assets::Require<DropData>("Data/Drops/Gold"), game.Scene().GetPlayer().GetTransform().Position());
    game.Run(2.5);
    TurnAwayAndBack();
    ASSERT_TRUE(game.Reaches("FSPausePopup", 1));
    // Whole seconds, rounded down: about 2.5 gives 2 here, and a timer just past 9.5 gives 9 at
    // the end.
    EXPECT_EQ(run->ArenaTime, 2);
    // Time spent in the popup counts for TimeTaken but not for ArenaTime: some 9.5 seconds of play
    // and these 3 make at least 12.
    game.Run(3);
    game.Strike(Key::Escape);
    ASSERT_TRUE(game.PlaysUntil([&] { return game.Timer() > 9.5f; }, 20));
    game.KillHero();
    ASSERT_TRUE(game.Reaches("FSLoseScreen"));

    EXPECT_EQ(run->EndReason, Analytics::EndReason::PlayerLost);
    EXPECT_EQ(run->ArenaDataFile, "ArenaAutomated1");
    EXPECT_EQ(run->ArenaTime, 9);
    EXPECT_GE(run->TimeTaken, 12);
    EXPECT_EQ(run->PlayerHealthStat, game.Hero().MaxHealth());
    EXPECT_EQ(run->ObjectivesCount, 1);
    EXPECT_GT(run->GoldChestsOpened, 0);
    EXPECT_GT(run->GoldGathered, 0);
    EXPECT_EQ(run->ArenaXpBuildup.size(), 1u);
    EXPECT_EQ(run->WaveTelemetry().at("wave_1").WaveSpawnedEnemies().at("Burrower"), 8);
    // The pause fell into the first wave, which is marked for it. The second wave must show a
    // steady 60 throughout, with no trace of the halt.
    EXPECT_TRUE(run->WaveTelemetry().at("wave_1").FrameRate.HasLostFocus);
    EXPECT_EQ(run->WaveTelemetry().at("wave_2").FrameRate, (Analytics::FPSSample{60, 60, 60, 60}));
    EXPECT_EQ(game.CountLogged("DamageTrackingController at End- RESULT PlayerLost"), 1);

    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_NE(AppService<Analytics::AnalyticsService>()->ArenaTelemetry, run);
    auto& performance = *Core::Services::ServiceManager::Get<Performance::PerformanceTrackerService>();
    performance.Save();
    EXPECT_EQ(performance.GamePlayDiagnostics().percentile50FPS, 60);
}

TEST(ArenaScene, ADeathJustBeforeTheWinTimeStaysALossAndTheHeroComesBackWhole) {
    ShippedGame game;
    game.Arena.WinTimeSeconds = 6;
    // Without any play-ons the death settles the run, so the report can be read two seconds later
    // with no offer to turn down.
    Assets::Require<PlayOn::PlayOnData>("Data/Settings/PlayOnData").DataModel.PlayOnAmount = 0;
    for (int run = 0; run < 2; ++run) {
        ASSERT_TRUE(game.Reaches("FSGame"));
        EXPECT_EQ(game.Hero().Health(), game.Hero().MaxHealth());
        ASSERT_TRUE(game.PlaysUntil([&] { return game.Timer() > 5; }, 10));
        game.KillHero();
        // Runs beyond the win time of 6. The timer must stand still at about 5 after the death, or
        // the loss would turn into a win.
        game.Run(2);
        EXPECT_EQ(RunReport::Members()["outcome"].Text(), "lost");
        EXPECT_NEAR(game.Timer(), 5, 0.1);
    }
    ASSERT_TRUE(game.Reaches("FSGame"));
    // The third run is left while it is still going, and the report reads lost for that too.
    game.Quit();
    EXPECT_EQ(RunReport::Members()["outcome"].Text(), "lost");
}

TEST(ArenaScene, ARunFromALaterWaveShowsThatWavesTime) {
    ShippedGame game;
    game.Run(1);
    // Counts from zero, so 1 is the second entry of the arena's sequence, whose timestamp the
    // timer is compared with.
    Assets::Require<GameTransitionData>(GameTransitionData::ResourcePath).StartingWaveIndex = 1;
    ASSERT_TRUE(game.Reaches("FSGame"));
    game.Run(1);
    EXPECT_NEAR(game.Timer(), game.Arena.Sequence[1].Timestamp, 0.2);
    // The timer is also published as a FloatVariable asset, which has to agree with the sequencer.
    EXPECT_NEAR(Assets::Require<Variables::FloatVariable>(Variables::ArenaTimerPath).Value, game.Timer(), 0.001);
}

TEST(ArenaScene, ANewPlayerCannotLose) {
    ShippedGame game("Data/Arena/Slipway");
    ASSERT_TRUE(game.Reaches("FSFtueGame"));
    game.KillHero();
    // The blow takes all his health, yet in the Slipway he is left with half of his maximum and
    // the run goes on.
    EXPECT_EQ(game.Hero().Health(), game.Hero().MaxHealth() / 2);
    EXPECT_EQ(game.Record().Outcome(), RunOutcome::Running);
}

TEST(ArenaScene, ButtonEscapeAndLossOfFocusPauseUntilThePlayerGoesOn) {
    ShippedGame game;
    const auto press = [&](const char* path) {
        game.Tap(Rectangle::Of(*Ref(Scenes::FindObject(path))).ScreenArea().Centre());
    };
    // Spelled out as std::function because each lambda has a type of its own, and the pairs in the
    // loop below must all have the same type.
    const std::function<void()> escape = [&] { game.Strike(Key::Escape); };
    const std::function<void()> resume = [&] { press("Resume"); };
    const std::function<void()> pause = [&] { press("Pause"); };
    const std::function<void()> turnAway = TurnAwayAndBack;
    ASSERT_TRUE(game.Reaches("FSGame"));
    game.Run(1);

    for (const auto& [stop, goOn] : {std::pair{pause, resume}, {escape, escape}, {turnAway, resume}}) {
        stop();
        ASSERT_TRUE(game.Reaches("FSPausePopup", 1));
        const float pausedAt = game.Timer();
        // The timer must not move at all during the pause, nor make up for it later: one second
        // after going on it stands at pausedAt + 1, not + 3.
        game.Run(2);
        EXPECT_EQ(game.Timer(), pausedAt);

        goOn();
        ASSERT_TRUE(game.Reaches("FSGame", 1));
        game.Run(1);
        EXPECT_NEAR(game.Timer(), pausedAt + 1, 0.1);
    }
}

TEST(ArenaScene, ARunThatStartsWhileThePlayerIsAwayWaitsForHim) {
    ShippedGame game;
    game.Run(1);
    // Focus is never given back in this test. The run pauses almost as soon as it starts, but once
    // the player closes the popup it must stay closed, so being out of focus does not pause again
    // by itself.
    Lifecycle::SetFocus(false);
    ASSERT_TRUE(game.Reaches("FSPausePopup"));
    EXPECT_LT(game.Timer(), 0.2);

    game.Strike(Key::Escape);
    ASSERT_TRUE(game.Reaches("FSGame", 1));
    game.Run(1);
    EXPECT_EQ(game.TopState(), "FSGame");
}

TEST(ArenaScene, APlayerWhoTurnsAwayFromAnAdvertFindsTheRunPaused) {
    ShippedGame game;
    ASSERT_TRUE(game.Reaches("FSGame"));
    game.KillHero();
    ASSERT_TRUE(Follows(game, "tap PlayOnWithAd"));
    game.Run(1);
    Lifecycle::SetFocus(false);
    // Long enough for the advert to end while the player is away. He has his second life by then,
    // but the run waits under the popup.
    game.Run(8);
    EXPECT_EQ(game.TopState(), "FSPausePopup");
    EXPECT_GT(game.Hero().Health(), 0);
}

TEST(ArenaScene, TurningAwayDuringACutsceneOrAsThePopupClosesPausesAfterwards) {
    ShippedGame game;
    ASSERT_TRUE(game.Reaches("FSGame"));
    game.Run(1);
    const float pausedAt = game.Timer();

    auto& time = *AppService<Services::TimeScaleService>();
    // Holds the clock for the reason a cutscene would. Turning away meanwhile must not bring up
    // the popup, but has to be remembered until the reason is removed.
    time.AddPauseReason(Services::PauseReason::SceneTransition);
    TurnAwayAndBack();
    game.Run(1);
    EXPECT_EQ(game.TopState(), "FSGame") << "the cutscene plays to its end";
    time.RemovePauseReason(Services::PauseReason::SceneTransition);
    ASSERT_TRUE(game.Reaches("FSPausePopup", 1));

    game.Strike(Key::Escape);
    // Makes sure that the popup is still closing, since the next turning away is meant to fall
    // into that gap. It has to bring the popup back, and the timer shows that hardly any play
    // slipped through.
    ASSERT_TRUE(time.IsPaused()) << "the popup takes a moment to close";
    TurnAwayAndBack();
    game.Run(2);
    EXPECT_EQ(game.TopState(), "FSPausePopup");
    EXPECT_NEAR(game.Timer(), pausedAt, 0.1);

    // While the popup stays, it is all the pause there is.
    TurnAwayAndBack();
    game.Strike(Key::Escape);
    game.Run(2);
    EXPECT_EQ(game.TopState(), "FSGame");
}

TEST(ArenaScene, AnObjectivesPanelGivesWayWhenTheRunEnds) {
    ShippedGame game;
    game.Arena.WinTimeSeconds = 2;
    // With a reach of 70 and the objective only 5 ahead, the hero is in range from the start and
    // the panel opens without a walk. Both changes must be made before the scene begins.
    game.Arena.Objectives.at(0)->ActivationDistance = 70;
    auto goal = std::make_unique<GameplaySequencing::ObjectivePhaseData>();
    goal->Offset = {0, 0, 5};
    game.Arena.Sequence.front().Spawns.push_back(std::move(goal));
    ASSERT_TRUE(game.Reaches("FSGame"));
    const FMGame& hud = *Scenes::FindComponent<FMGame>();
    game.Run(1);
    EXPECT_TRUE(hud.ObjectiveUI->IsInPlay());

    ASSERT_TRUE(game.Reaches("FSArenaOutro"));
    EXPECT_FALSE(hud.ObjectiveUI->IsInPlay());
}

class EveryGround : public testing::TestWithParam<const char*> {};

TEST_P(EveryGround, TheHeroWalksAndFights) {
    // The formatted text lives only until the constructor returns, so nothing may hold on to the
    // pointer it is given.
    ShippedGame game(Format("Data/Arena/{0}", GetParam()).c_str());
    game.Run(3);
    // The finger goes down before play begins and stays down. Moved up by 100 once the run has
    // started, it must still steer the hero, who walks forward along z.
    game.Finger(TouchPhase::Began, {360, 300});  // during the entry ceremony
    ASSERT_TRUE(game.Reaches("FSGame"));
    const Transform& hero = game.Scene().GetPlayer().GetTransform();
    const Vector3 start = hero.Position();

    game.Finger(TouchPhase::Moved, {360, 400});
    game.Run(1);
    game.Finger(TouchPhase::Ended, {360, 400});
    EXPECT_GT(hero.Position().z, start.z + 2);
    // The finger is up by now, so these kills come without any further input.
    EXPECT_TRUE(game.PlaysUntil([&] { return game.Record().Kills() >= 5; }, 30));
}

TEST_P(EveryGround, PlaysToItsWinTimeTwiceOver) {
    ShippedGame game(Format("Data/Arena/{0}", GetParam()).c_str());
    for (int run = 0; run < 2; ++run) {
        ASSERT_TRUE(game.Reaches("FSGame"));
        // Done inside the loop, because the second run needs it again for its own hero.
        game.Hero().SetEnabled(false);  // nothing hurts him
        // Steers as well as asks: PlaysUntil calls it again and again, and each call turns the
        // heading a little further with the timer, so the hero roams instead of walking straight
        // on.
        const auto strollUntilOver = [&] {
            const Vector2 heading = Rotated(Vector2{0, 1}, game.Timer() * 15);
            game.Scene().GetInputHandler().SetDebugInputDirection(Vector3{heading.x, heading.y, 0});
            return game.Record().Outcome() != RunOutcome::Running;
        };
        ASSERT_TRUE(game.PlaysUntil(strollUntilOver, 3 * game.Arena.WinTimeSeconds));
        EXPECT_EQ(game.Record().Outcome(), RunOutcome::Won);
    }
}

// The arena's name becomes part of the test's name, so each one must be unique and made up of
// characters that a test name allows.
INSTANTIATE_TEST_SUITE_P(ArenaScene, EveryGround, testing::Values("SeaFloor", "MudPit", "Marsh", "Channel"),
                         [](const auto& info) { return info.param; });

}  // namespace
}  // namespace Veskar::Mirel::Game
