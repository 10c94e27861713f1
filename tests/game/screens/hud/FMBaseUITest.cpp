#include "engine/ui/controls/Toggle.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/audio/AudioModel.h"
#include "player/audio/AudioProvider.h"
#include "player/audio/AudioService.h"
#include "player/ui/FMBaseUI.h"
#include "tests/game/screens/hud/HudWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using Framework::Flow::FMBaseUI;
using ViewState = Framework::Flow::FlowViewFSMStateEnum;

TEST(BaseScreens, OpenAndCloseWithWhicheverClipsTheyHave) {
    const std::string enter = R"("Enter": {"$type": "AnimationClip", "Length": 0.5})";
    const std::string idle = R"("Idle": {"$type": "AnimationClip", "Length": 1, "Wrap": "Loop"})";
    const std::string exit = R"("Exit": {"$type": "AnimationClip", "Length": 0.5})";
    const struct {
        std::string States;
        bool Enters, Idles, Exits;
    } cases[] = {{enter + "," + idle + "," + exit, true, true, true},
                 {enter + "," + exit, true, false, true},
                 {idle, false, true, false},
                 {"", false, false, false}};

    for (const auto& [states, enters, idles, exits] : cases) {
        SCOPED_TRACE(states);
        HudWorld world;
        world.Show(R"({"Name": "Shop", "Active": false, "Components": [{"$type": "FMBaseUI"}, {"$type": "ClipPlayer"},
                       {"$type": "AnimationFSMMono", "States": {)" +
                   states + "}}]}");
        FMBaseUI& screen = world.Get<FMBaseUI>("Shop");

        world.Stack.Push(std::make_shared<FSListening<FMBaseUI>>());
        world.Run(0.4);
        EXPECT_EQ(screen.GetFlowView()->CurrentState(), enters ? ViewState::Presenting : ViewState::Interactive);
        world.Run(0.4);
        EXPECT_EQ(screen.GetFlowView()->CurrentState(), ViewState::Interactive);
        EXPECT_EQ(screen.IsPlayingAnimation("Idle"), idles);

        // Closed in the middle of a clip that "Idle" was to follow.
        screen.PlayAnimation("Enter");
        world.Stack.Pop();
        world.Run(0.4);
        EXPECT_EQ(screen.IsInPlay(), exits);
        world.Run(0.4);
        EXPECT_FALSE(screen.IsInPlay());
        EXPECT_EQ(world.Stack.Top(), world.State.get());
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
