#include "engine/device/Lifecycle.h"
#include "framework/flow/FlowService.h"
#include "framework/flow/FlowSpies.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"
#include "tests/framework/flow/ProbeScreen.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Flow::Mono {
namespace {

struct Listener : Service::IService,
                  Service::IUpdateSubscriber,
                  Service::IFixedUpdateSubscriber,
                  Service::ILateUpdateSubscriber,
                  Service::IVeryLateUpdateSubscriber,
                  Service::IAppPauseSubscriber,
                  Service::IAppFocusSubscriber,
                  Service::IAppQuitSubscriber {
    Listener(std::string& log, std::string name) : Log(log), Name(std::move(name)) {}

    void Update() override { Note("frame"); }
    void FixedUpdate() override { Note("step"); }
    void LateUpdate() override { Note("late"); }
    void VeryLateUpdate() override { Note("last"); }
    void AppPaused() override { Note("paused"); }
    void AppResumed() override { Note("resumed"); }
    void AppLostFocus() override { Note("lost"); }
    void AppGainedFocus() override { Note("gained"); }
    void AppQuit() override { Note(AppMono::Instance()->IsAppQuitting() ? "quit" : "quit too early"); }
    void Note(const char* what) { Log += Name + ":" + what + " "; }

    std::string& Log;
    std::string Name;
};

struct TopSpy : FlowSpyBase {
    bool ListenToMessages() const override { return false; }
    void OnFlowStackTopStateChanged(IFlowState* top) override { Seen.push_back(top ? top->Name() : "none"); }
    void OnFlowStateFSMStateChanged(IFlowState&, FlowStateFSMStateEnum) override {}
    void OnFlowMessageProcessed(const IFlowMessage&, IFlowState&, IFlowMessage::ProcessResult) override {
        Seen.push_back("message");
    }

    std::vector<std::string> Seen;
};

struct LifecycleObjects : testing::Test {
    std::string TakeLog() { return std::exchange(log, {}); }

    std::string log;
    TestWorld world{{.Time = {.FrameLength = 0.02}}};
    AppMono& app = world.Add<AppMono>("App");
    SceneMono& scene = world.Add<SceneMono>("Scene");
};

TEST_F(LifecycleObjects, PassEveryCallbackToTheirRegistries) {
    app.ServiceManager().AddNewService<Listener>(log, "app");
    scene.ServiceManager().AddNewService<Listener>(log, "scene");
    world.RunFrames();
    EXPECT_EQ(TakeLog(), "app:step scene:step app:frame scene:frame app:late scene:late app:last scene:last ");

    Lifecycle::SetPaused(true);
    Lifecycle::SetPaused(false);
    EXPECT_EQ(TakeLog(), "app:paused scene:paused app:resumed scene:resumed ");
    Lifecycle::SetFocus(false);
    Lifecycle::SetFocus(true);
    EXPECT_EQ(TakeLog(), "app:lost scene:lost app:gained scene:gained ");

    Scenes::Define("Void", [](SceneObject&) {});
    Scenes::LoadNow("Void");
    world.RunFrames();
    world.Quit();
    EXPECT_EQ(TakeLog(), "app:step app:frame app:late app:quit ");
}

TEST_F(LifecycleObjects, DuplicatesDestroyThemselves) {
    const Ref quiet(world.Add<AppMono>("App", [](AppMono& it) { it.SuppressDuplicateInstanceErrors = true; }));
    EXPECT_THAT(world.Entries(), testing::IsEmpty());
    const Ref secondApp(world.Add<AppMono>("App"));
    const Ref secondScene(world.Add<SceneMono>("Scene"));
    world.RunFrames();

    world.ExpectError("New instance of AppMono tried to register as static instance");
    world.ExpectError("New instance of SceneMono tried to register as static instance");
    EXPECT_FALSE(quiet || secondApp || secondScene);
    EXPECT_EQ(AppMono::Instance(), &app);
    EXPECT_EQ(SceneMono::Instance(), &scene);
}

TEST_F(LifecycleObjects, StatesEndFromTheTopDownWhileTheirServicesAreStillThere) {
    struct Parting : ProbeScreen {
        using ProbeScreen::ProbeScreen;
        ~Parting() override {
            if (auto* listener = SceneService<Listener>()) listener->Note(Name().c_str());
        }
    };
    scene.ServiceManager().AddNewService<Listener>(log, "ended");
    scene.Stack().Push(std::make_shared<Parting>("Menu"));
    scene.Stack().Push(std::make_shared<Parting>("Shop"));
    auto arriving = std::make_shared<Parting>("Offer");
    arriving->View().UpdatesPerStep = 5;
    scene.Stack().Push(std::move(arriving));
    scene.Stack().Push(std::make_shared<Parting>("Waiting"));

    Scenes::Define("Void", [](SceneObject&) {});
    Scenes::LoadNow("Void");
    EXPECT_EQ(TakeLog(), "ended:Waiting ended:Offer ended:Shop ended:Menu ");
}

TEST_F(LifecycleObjects, SpiesFollowTheStackOfThePresentScene) {
    SceneMono::SceneMonoChangedEvent().Subscribe([&](Component* now) { log += now ? now->Name() : "none "; });
    TopSpy spy;
    AppService<FlowSpyService>()->AddFlowSpy(spy);
    const auto menu = std::make_shared<ProbeScreen>("Menu");
    scene.Stack().Push(menu);
    menu->Send("Play");
    world.RunFrames();

    Scenes::Define("Arena", [](SceneObject& holder) { holder.AddChild("Arena").AddComponent<SceneMono>(); });
    Scenes::LoadNow("Arena");
    SceneService<FlowService>()->Stack().Push(std::make_shared<ProbeScreen>("Hud"));
    AppService<FlowSpyService>()->RemoveFlowSpy(spy);
    SceneMono::Instance()->Stack().Push(std::make_shared<ProbeScreen>("Pause"));

    EXPECT_THAT(spy.Seen, testing::ElementsAre("Menu", "none", "Hud", "none"));
    EXPECT_EQ(TakeLog(), "none Arena");
}

}  // namespace
}  // namespace Veskar::Framework::Flow::Mono
