#include "engine/scene/Scenes.h"
#include "tests/engine/scene/Witness.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

struct Application : Witness {
    static constexpr CallTurn Turn = CallTurn::Application;
    void OnStart() override { GetObject().SurviveSceneLoads(); }
};

void DefineScenes() {
    Scenes::Define("Harbour", [](SceneObject& scene) {
        scene.AddChild("boat").AddComponent<Witness>();
        scene.AddChild("app").AddComponent<Application>();
    });
    Scenes::Define("Reef", [](SceneObject& scene) { scene.AddChild("crab").AddComponent<Witness>(); });
    Scenes::LoadNow("Harbour");
}

TEST(Scenes, ALoadComesAtTheEndOfTheFrameAndSparesSurvivors) {
    TestWorld world;
    DefineScenes();
    EXPECT_EQ(Witness::TakeStory(), "app.wake app.on boat.wake boat.on ");
    Scenes::OnLoaded().Subscribe([](const std::string& name) { Global<Witness::Story>().Text += name; });

    Scenes::Load("Reef");
    EXPECT_EQ(Scenes::ActiveName(), "Harbour");
    world.RunFrames(1);

    EXPECT_EQ(Witness::TakeStory(),
              "boat.start app.frame boat.frame app.late boat.late boat.off boat.gone crab.wake crab.on Reef");
    EXPECT_EQ(Scenes::FindComponents<Witness>().back()->Name(), "app");

    world.Quit();
    EXPECT_EQ(Witness::TakeStory(), "app.quit crab.quit crab.off crab.gone app.off app.gone ");
}

TEST(Scenes, AnAsynchronousLoadLeavesAWholeFrameForStarting) {
    TestWorld world;
    DefineScenes();
    auto& boat = *Scenes::FindObject("boat")->GetComponent<Witness>();
    Task<> load;
    boat.Cue = "start";
    boat.Act = [&] { load = Scenes::LoadAsync("Reef"); };

    world.RunFrames(1);
    EXPECT_EQ(Scenes::ActiveName(), "Harbour");
    EXPECT_FALSE(load.HasEnded());
    world.RunFrames(1);
    EXPECT_EQ(Scenes::ActiveName(), "Reef");
    EXPECT_TRUE(load.HasSucceeded());
}

TEST(Scenes, MistakesAreLoggedAndChangeNothing) {
    TestWorld world;
    DefineScenes();

    Scenes::Load("Atlantis");
    Scenes::FindObject("boat")->AddChild("oar").SurviveSceneLoads();
    world.RunFrames(2);

    world.ExpectError("Atlantis");
    world.ExpectError("boat/oar");
    EXPECT_NE(Scenes::FindObject("boat/oar"), nullptr);
}

}  // namespace
}  // namespace Orvane
