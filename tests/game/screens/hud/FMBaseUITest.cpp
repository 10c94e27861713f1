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

TEST(PausePopup, WorksWhileTimeStandsStillAndOnlyItsButtonsResume) {
    namespace Audio = Framework::Audio;
    HudWorld world;
    auto& services = world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager();
    Audio::AudioService audio(std::make_shared<Audio::ResourcesAudioProvider>(), std::make_shared<Audio::AudioModel>(),
                              true);
    services.AddNewService<SettingsService>(audio, nullptr, nullptr);
    SettingsService& settings = *AppService<SettingsService>();
    settings.ToggleSfx(false);

    SceneObject& popup = Assets::Load<Template>("Prefabs/UI/PausePopup")->Instantiate();
    const auto state = std::make_shared<FSListening<FMBaseUI>>();
    Clock::SetTimeScale(0);
    world.Stack.Push(state);
    world.Run(0.5);
    EXPECT_TRUE(world.Mono().IsInPlay());

    const auto tap = [&](const std::string& path) {
        world.Tap(Rectangle::Of(*popup.FindChild("Popup/Card/" + path)).ScreenArea().Centre());
    };
    tap("Content/Music/Toggle");
    tap("Content/Sfx/Toggle");
    EXPECT_FALSE(settings.IsMusicEnabled());
    EXPECT_TRUE(settings.IsSFXEnabled());
    EXPECT_THAT(state->Messages, testing::IsEmpty());

    tap("Content/Resume");
    tap("Close");
    world.Strike(Key::Escape);
    EXPECT_THAT(state->Messages, testing::ElementsAre("ResumePause", "ResumePause", "ResumePause"));
    EXPECT_THAT(world.State->Messages, testing::IsEmpty());

    world.Stack.Pop();
    world.Run(0.3);
    EXPECT_FALSE(popup.IsActive());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
