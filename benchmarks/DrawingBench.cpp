// What a frame costs at 720 x 1280, from finding what is in view to the last pixel.

#include <benchmark/benchmark.h>

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/FigureRenderer.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/World.h"

namespace Orvane {
namespace {

// Scatters objects over the ground in view of a tilted orthographic camera and times either the
// drawing or the world's frame, never both together. Two of the benchmarks build a scene and hand
// it to DrawFrames, which draws again and again without running the world. The third has no camera
// and runs the world without drawing. In each of them the World is constructed before the first
// object is created.
constexpr float k_pixelsPerMetre = 45;

void AddCamera() {
    Camera& camera = SceneObject::Create("Camera").AddComponent<Camera>();
    // Half the picture's height: 640 / 45 is about 14.2 metres, so 28.4 metres fit from bottom to
    // top and 16 across.
    camera.OrthographicSize = 640 / k_pixelsPerMetre;
    camera.GetTransform().SetLocalPose({0, 22, -18}, Quaternion::Euler(50, 0, 0), Vector3::One());
}

template <class Kind>
Kind& AddInView() {
    Kind& renderer = SceneObject::Create("Thing").AddComponent<Kind>();
    // Seen at 50 degrees, the 34 metres of depth shrink to about 26, which fit into the 28.4 in
    // view.
    renderer.GetTransform().SetPosition({Random::Range(-7.5f, 7.5f), 0, Random::Range(-17.f, 17.f)});
    return renderer;
}

void DrawFrames(benchmark::State& state) {
    Display::DrawUnseen();  // fills the atlas and compiles the shaders
    // Overwritten in each pass, so the counter shows the last frame, not a sum.
    for (auto _ : state) state.counters["batches"] = Display::DrawUnseen();
}

void DrawSprites(benchmark::State& state) {
    World world({});
    AddCamera();
    Sprite& square = Assets::Make<Sprite>();
    square.Art = {.Size = {64, 64}, .Shapes = {{.Circle = {32, 32, 28}, .Rim = 4}}};
    // For 20 pixels: 64 * 45 / 20 = 144 units per metre, so 64 units are 0.44 metres wide.
    square.UnitsPerMetre = 64 * k_pixelsPerMetre / state.range(1);
    for (int index = 0; index < state.range(0); ++index) AddInView<SpriteRenderer>().Sprite = &square;
    DrawFrames(state);
}
BENCHMARK(DrawSprites)
    ->ArgNames({"count", "pixels"})
    ->Args({5000, 20})
    ->Args({5000, 40})
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

void DrawArena(benchmark::State& state) {
    World world({});
    AddCamera();
    Sprite& runner = Assets::Make<Sprite>();
    runner.Figure = Assets::Load<Figure>("Figures/Runner");
    for (int index = 0; index < 200; ++index) AddInView<SpriteRenderer>().Sprite = &runner;
    for (std::string name : {"Hero", "Sharpshooter", "Burner", "Medic", "Fragger", "MiniBoss", "Turret", "Rock"})
        AddInView<FigureRenderer>().Figure = Assets::Load<Figure>("Figures/" + name);
    DrawFrames(state);
}
BENCHMARK(DrawArena)->UseRealTime()->Unit(benchmark::kMillisecond);

/// 10,000 sprites, and so many trails and running effects, in a frame that nobody looks at.
void UndrawnFrame(benchmark::State& state) {
    World world({});
    for (int index = 0; index < 10'000; ++index) AddInView<SpriteRenderer>();
    for (int index = 0; index < state.range(0); ++index) {
        AddInView<TrailRenderer>();
        auto& sparks = AddInView<ParticleSystem>();
        sparks.Loop = true;
        sparks.Rate = 8;
    }
    for (auto _ : state) world.RunFrame();
}
// The run with 0 effects gives the cost of the sprites alone, to compare with that of 200.
BENCHMARK(UndrawnFrame)->ArgName("effects")->Arg(0)->Arg(200)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Orvane
