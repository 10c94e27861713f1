// What widgets cost a frame, with and without pictures.

#include "benchmarks/Allocations.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Global.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/WorldLabel.h"
#include "engine/world/World.h"

namespace Orvane {
namespace {

/// A column of forty widgets, made of a hundred objects: more than the arena shows.
void AddBusyScreen() {
    SceneObject& screen = SceneObject::Create("Screen");
    screen.AddComponent<Canvas>();
    screen.AddComponent<ColumnLayout>();
    for (int count = 0; count < 10; ++count) {
        for (const std::string kind : {"Button", "Counter", "Bar", "Dropdown"})
            Assets::Load<Template>("Prefabs/UI/" + kind)->Instantiate(&screen);
    }
}

/// With 1, the screen is laid out anew in every frame.
void WidgetsInAFrameWithoutPicture(benchmark::State& state) {
    World world;
    AddBusyScreen();
    world.RunFrame();

    UiSystem& ui = Global<UiSystem>();
    const AllocationCounter allocations(state);
    for (auto _ : state) {
        if (state.range(0) == 1) ui.RequestLayout();
        ui.SendPointerEvents();
        ui.UpdateLayout();
    }
}
BENCHMARK(WidgetsInAFrameWithoutPicture)->Arg(0)->Arg(1);

void ShowChangeAndHideDamageNumber(benchmark::State& state) {
    World world;
    WorldLabel& number = SceneObject::Create("Number").AddComponent<WorldLabel>();

    int hits = 0;
    const AllocationCounter allocations(state);
    for (auto _ : state) {
        number.GetObject().SetActive(false);
        number.GetObject().SetActive(true);
        number.SetText(std::to_string(++hits % 1000));
    }
}
BENCHMARK(ShowChangeAndHideDamageNumber);

/// Each has a new text in every picture. None at all tells what the picture itself costs.
void DrawDamageNumbers(benchmark::State& state) {
    World world;
    SceneObject::Create("Camera").AddComponent<Camera>().OrthographicSize = 14;
    std::vector<WorldLabel*> numbers;
    for (int index = 0; index < state.range(0); ++index) {
        numbers.push_back(&SceneObject::Create("Number").AddComponent<WorldLabel>());
        numbers.back()->GetTransform().SetPosition({index % 15 - 7.f, index / 15 - 10.f, 5});
    }

    int hits = 0;
    const auto draw = [&] {
        for (WorldLabel* number : numbers) number->SetText(std::to_string(100 + ++hits % 899));
        benchmark::DoNotOptimize(Display::TakePicture());
    };
    for (int warmUp = 0; warmUp < 4; ++warmUp) draw();
    const AllocationCounter allocations(state);
    for (auto _ : state) draw();
}
BENCHMARK(DrawDamageNumbers)->Arg(0)->Arg(300)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
}  // namespace Orvane
