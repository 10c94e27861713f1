/*
 * Drives the HUD through the shared variables, the arena view and plain input, and reads back
 * labels, fills, colours and the messages that reach the flow state. Each test builds a HudWorld,
 * whose constructor has pushed the state and run half a second, so the screen is already up. Texts
 * and fills are read straight after a variable is set, with no frame between; switches of panel,
 * messages and fades are given frames first.
 */
#include "engine/render/ParticleSystem.h"
#include "game/combat/hero/ExperienceFormulaData.h"
#include "game/combat/hero/Player.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "tests/game/screens/hud/HudWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

TEST(Hud, TheBarShowsTheWayToTheNextLevel) {
    HudWorld hud;
    const auto& formula = *Assets::Load<ExperienceFormulaData>(ExperienceFormulaData::ResourcePath);
    // Going back to 0 after 6 shows that the bar and the badge can fall as well as rise.
    for (const std::uint32_t level : {0u, 6u, 0u}) {
        // The hero gains the experience first, and the level after it.
        hud.Float(Variables::PlayerXpPath)
            .Set(Lerp(formula.GetRequiredExperience(level), formula.GetRequiredExperience(level + 1), 0.25f));
        hud.Level().Set(level);
        // The fill counts from the threshold of the current level, not from zero: with thresholds
        // of 100 and 200, the 125 set above gives 25 / 100 = 0.25, not 125 / 200.
        EXPECT_FLOAT_EQ(hud.At<Picture>("Screen/Safe/Level/Bar/Fill").Fill(), 0.25f);
        EXPECT_EQ(hud.At<Label>("Screen/Safe/Level/Badge/Text").Text(), std::to_string(level + 1));
    }
}

TEST(Hud, TheTimerShowsWholeSecondsAndTheGoal) {
    HudWorld hud({720, 1280}, 180);
    // Fractions are cut off, so 75.99 stays at 01:15. Hours come in when there are some: 3725 =
    // 3600 + 2 * 60 + 5.
    for (const auto& [seconds, text] :
         {std::pair{75.5f, "01:15"}, {75.99f, "01:15"}, {3725, "01:02:05"}, {0, "00:00"}}) {
        hud.Float(Variables::ArenaTimerPath).Set(seconds);
        EXPECT_EQ(hud.InColumn<Label>("Row/GameUI/Timer").Text(), text);
    }
    EXPECT_TRUE(hud.Mono().ToastDisplay->IsInPlay());
    EXPECT_EQ(hud.InColumn<Label>("Toasts/Arena/Banner/Text").Text(), "Hold out until 03:00");
    EXPECT_EQ(hud.InColumn<Label>("Row/GameUI/Timer/Goal").Text(), "/ 03:00");
}

TEST(Hud, TimerAndGoldAreRightWhenAnObjectiveGivesThemBack) {
    HudWorld hud;
    const Stat multiplier(1);
    ArenaRewardsService rewards(nullptr, nullptr, multiplier, nullptr);
    rewards.AddCurrencyReward(CurrencyType::Gold, 40);
    hud.View().SetCoinCurrencyDisplay(rewards);
    EXPECT_EQ(hud.InColumn<Label>("Row/GameUI/Gold/Text").Text(), "40");

    const int nest = hud.StartObjective("Nest");
    hud.RunFrames();
    EXPECT_FALSE(hud.Mono().GameUI->IsActive());
    EXPECT_TRUE(hud.Mono().ObjectiveUI->IsInPlay());
    // Everything here changes while GameUI is hidden, so its labels must have caught up when it
    // returns: 40 + 1200 = 1240 with the gems left out, and 108 seconds as 01:48.
    rewards.AddCurrencyReward(CurrencyType::Gold, 1200);
    rewards.AddCurrencyReward(CurrencyType::Gem, 3);
    hud.Float(Variables::ArenaTimerPath).Set(108);

    hud.Mono().ObjectiveUI->OnCompleted(nest);
    hud.View().RefreshArenaUI();
    hud.RunFrames();
    EXPECT_FALSE(hud.Mono().ObjectiveUI->IsInPlay());
    EXPECT_EQ(hud.InColumn<Label>("Row/GameUI/Gold/Text").Text(), "1240");
    EXPECT_EQ(hud.InColumn<Label>("Row/GameUI/Timer").Text(), "01:48");
    // One message for each switch of panel. A repeat or another order would fail.
    EXPECT_THAT(hud.State->Messages, ElementsAre("ObjectiveUI", "GameUI"));
}

TEST(Hud, ItsButtonAndEscapeAskForAPause) {
    HudWorld hud;
    hud.Tap({660, 1224});
    hud.Strike(Key::Escape);
    hud.RunFrames();
    EXPECT_THAT(hud.State->Messages, ElementsAre("PauseArena", "PauseArena"));
}

TEST(Hud, TheHintStaysUntilADragThatMayBeginOnAnythingButTheButton) {
    // A fresh world for each start, as the first drag ends the hint. The point at 360, 1056 is the
    // middle of the toast's banner, which is why a toast is sent first.
    for (const Vector2 start : {Vector2{360, 330}, {60, 1224}, {620, 1146}, {360, 1056}, {4, 640}}) {
        HudWorld hud;
        hud.Run(5);
        hud.Toast(ToastFormatType::ArenaToast, "Hold out", 3, true);
        hud.Run(0.5);
        const SceneObject& hint = hud.At<Rectangle>("Screen/Safe/Hint").GetObject();
        EXPECT_TRUE(hint.IsActive());
        hud.Drag(start, start + Vector2{80, -80});
        EXPECT_FALSE(hint.IsActive()) << start.x << ", " << start.y;
    }
}

TEST(Hud, TheEdgeSwellsForHitsOnlyAndNeverBlinks) {
    HudWorld hud;
    const Picture& edge = hud.At<Picture>("Screen/HurtEdge");
    // Counts upward crossings of 0.9, comparing the edge before and after each frame, so one long
    // swell counts once.
    const auto countSwells = [&](float healthPerFrame) {
        int swells = 0;
        for (int frame = 0; frame < 180; ++frame) {
            const bool wasClear = edge.GetColour().a < 0.9f;
            hud.Health().Add(healthPerFrame);
            hud.RunFrames();
            swells += wasClear && edge.GetColour().a >= 0.9f;
        }
        return swells;
    };

    hud.Health().Set(80);
    EXPECT_EQ(countSwells(0), 0);
    // 180 frames at -0.2 take 36 health, and 4 to 6 swells mean one in every 30 to 45 frames,
    // however many hits fall within it.
    EXPECT_THAT(countSwells(-0.2f), testing::AllOf(testing::Ge(4), testing::Le(6)));
    // Lets the last swell run out, so that it is not counted against the healing.
    hud.Run(1);
    EXPECT_EQ(countSwells(0.1f), 0);

    hud.Health().Reduce(1);
    hud.RunFrames(5);
    // The edge must clear even when game time stands still.
    Clock::SetTimeScale(0);
    hud.Run(0.4);
    EXPECT_EQ(edge.GetColour().a, 0);
}

TEST(Hud, LevelsGainedTogetherSendOneRingFromTheHero) {
    HudWorld hud;
    Assets::Load<Template>(Player::TemplatePath)
        ->Instantiate({.Position = Vector3{3, 0, 4}})
        .GetComponent<Player>()
        ->Setup();
    const auto rings = [] {
        std::vector<Vector3> places;
        for (const ParticleSystem* effect : Scenes::FindComponents<ParticleSystem>(Include::Active)) {
            if (effect->Name().starts_with("LevelUpRing")) places.push_back(effect->GetTransform().Position());
        }
        return places;
    };

    // No frame runs between the two, so they count as gained together.
    hud.Level().Add(1);
    hud.Level().Add(1);
    EXPECT_THAT(rings(), ElementsAre(Vector3{3, 0, 4}));
    // By now the ring is over, and a level that falls must not send another.
    hud.Run(1);
    hud.Level().Set(0);
    EXPECT_THAT(rings(), testing::IsEmpty());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
