/*
 * Sends toasts through HudWorld and checks which display takes them, how long they stay, and how
 * the full-screen warning tints the ground. The waits add up along each test and are tied to the
 * lengths of the fades, so a change to a fade can move several expectations.
 */
#include "game/common/toasts/GroundTint.h"
#include "tests/game/screens/hud/HudWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using enum ToastFormatType;

// Gives a word of its own for a display out of play, whose label may still hold the old text.
std::string TextOf(const Component& display) {
    return display.IsInPlay() ? display.GetObject().GetComponentInChildren<Label>()->Text() : "hidden";
}

TEST(Toasts, EachFormatHasItsDisplay) {
    HudWorld hud;
    // The 9 is none of the four named formats, and falls back to the arena's display.
    const std::pair<ToastFormatType, Ref<SequenceToastDisplay>> cases[] = {
        {ArenaToast, hud.Mono().ToastDisplay},
        {ObjectiveToast, hud.Mono().ObjectiveToastDisplay},
        {CommanderToast, hud.Mono().CommanderToastDisplay},
        {TrooperToast, hud.Mono().TrooperToastDisplay},
        {ToastFormatType{9}, hud.Mono().ToastDisplay},
    };
    for (const auto& [format, display] : cases) {
        hud.Toast(format, "Ahoy", 1);
        EXPECT_EQ(TextOf(*display), "Ahoy");
        EXPECT_FALSE(hud.Mono().FullScreenWarning->IsInPlay());
        hud.Run(2);
        EXPECT_EQ(TextOf(*display), "hidden");
    }
}

TEST(Toasts, ASecondOneTakesOverWithItsFullTimeWhichAPauseDoesNotUse) {
    HudWorld hud;
    const Component& display = *hud.Mono().ToastDisplay;
    hud.Toast(ArenaToast, "First");
    hud.Run(3.1);  // on its way out
    hud.Toast(ArenaToast, "Second");

    Clock::SetTimeScale(0);
    hud.Run(10);
    Clock::SetTimeScale(1);
    // 2.95 of the 3 seconds: still at full strength. At 3.25 the alpha is 0, and by 3.45 the
    // display is out of play.
    hud.Run(2.95);
    EXPECT_EQ(TextOf(display), "Second");
    EXPECT_EQ(display.GetComponent<WidgetGroup>()->Alpha, 1);
    EXPECT_THAT(hud.InColumn<Rectangle>("Toasts/Arena/Banner").ScreenArea(), IsArea(105, 1017, 510, 78));

    hud.Run(0.3);
    EXPECT_EQ(display.GetComponent<WidgetGroup>()->Alpha, 0);
    hud.Run(0.2);
    EXPECT_EQ(TextOf(display), "hidden");
}

TEST(Toasts, UnderAnObjectiveATrooperOnlyWarnsAndTheWarningFadesBothWays) {
    HudWorld hud;
    hud.StartObjective("Nest");
    hud.Toast(TrooperToast, "Man down", 1, true);
    EXPECT_EQ(TextOf(*hud.Mono().TrooperToastDisplay), "hidden");

    const FullScreenWarningDisplay& warning = *hud.Mono().FullScreenWarning;
    // The waits add up to 0.15, 0.65 and 1.15 seconds of a toast that lasts 1: halfway in, full,
    // and halfway out.
    for (const auto& [wait, alpha] : {std::pair{0.15, 0.5f}, {0.5, 1}, {0.5, 0.5f}}) {
        hud.Run(wait);
        EXPECT_NEAR(Scenes::FindComponent<GroundTint>()->Tint.a / 0.15f, alpha, 0.15f);
    }
    hud.Run(0.3);
    EXPECT_FALSE(warning.IsInPlay());
    EXPECT_FALSE(Scenes::FindComponent<GroundTint>());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
