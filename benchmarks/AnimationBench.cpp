// What a horde's animators, and the sounds of its fight, add to a frame.

#include "benchmarks/Allocations.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Display.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/World.h"
#include "player/audio/AudioData.h"
#include "player/audio/AudioService.h"
#include "player/audio/Types.h"

namespace Veskar {
namespace {

// Makes ten thousand crabs from a template that is written here as text, so the benchmark needs no
// asset of the game. "Shoot" has no "From" and waits for the trigger; the way back to "Walk" has
// no condition. The shot's last key lies at 0.3 s.
std::vector<Animator*> SpawnCrabs(World& world) {
    Assets::AddFile("Bench/Crab.json", R"({ "Name": "Crab", "Components": [{ "$type": "SpriteRenderer" },
        { "$type": "Animator", "Graph": { "$type": "AnimatorGraph",
          "States": [
            { "Name": "Walk", "Wrap": "Loop",
              "Tracks": [{ "Property": "SpriteRenderer.Roll", "Keys": [[0, -5], [0.2, 5], [0.4, -5]] }] },
            { "Name": "Shoot", "Tracks": [{ "Property": "Scale", "Keys": [[0, 1], [0.2, 1.2], [0.3, 1]] }] }],
          "Transitions": [{ "To": "Shoot", "When": ["HasShot"] }, { "From": ["Shoot"], "To": "Walk" }] } }] })");
    const Template& crab = *Assets::Load<Template>("Bench/Crab");

    std::vector<Animator*> animators(10'000);
    for (Animator*& animator : animators) animator = crab.Instantiate().GetComponent<Animator>();
    // Lets the first frames of the new crabs pass before anything is measured.
    for (int frame = 0; frame < 3; ++frame) world.RunFrame();
    return animators;
}

/// In each frame so many of them shoot, which takes 18 frames; and so many go to their pool and come back.
void FrameOfTenThousandAnimators(benchmark::State& state) {
    World world;
    const std::vector<Animator*> animators = SpawnCrabs(world);
    const AnimatorId hasShot("HasShot");

    // Runs on across frames, so that the triggers go round the whole horde instead of hitting the
    // same few animators.
    std::size_t next = 0;
    const AllocationCounter allocations(state);
    for (auto _ : state) {
        for (int count = 0; count < state.range(0); ++count) {
            animators[next++ % animators.size()]->SetTrigger(hasShot);
            // Half the horde away from the one just triggered: after animator 0 shoots, 5001 is
            // switched off and on. With 50 a frame and 18 frames for a shot, some 900 are shooting
            // at a time, all far from the pooled one.
            SceneObject& pooled = animators[(next + animators.size() / 2) % animators.size()]->GetObject();
            pooled.SetActive(false);
            pooled.SetActive(true);
        }
        world.RunFrame();
    }
}
// With 0 nothing shoots or is pooled, which gives the plain cost of the walking horde to compare
// 50 with.
BENCHMARK(FrameOfTenThousandAnimators)->Arg(0)->Arg(50)->Unit(benchmark::kMicrosecond);

// Does the same as the benchmark above with 0, except that it raises `OnWillDraw` after each
// frame. The difference between the two is what the subscribers of that event cost.
void PoseTenThousandAnimatorsForAPicture(benchmark::State& state) {
    World world;
    SpawnCrabs(world);

    const AllocationCounter allocations(state);
    for (auto _ : state) {
        world.RunFrame();
        Display::OnWillDraw().Raise();
    }
}
BENCHMARK(PoseTenThousandAnimatorsForAPicture)->Unit(benchmark::kMicrosecond);

void FrameWithAHundredSoundsAskedFor(benchmark::State& state) {
    namespace Audio = Framework::Audio;
    // The audio types are registered with the world, which has to exist before the sounds are
    // loaded below.
    World world({.Registrations = {Audio::RegisterTypes}});
    Audio::AudioService audio(std::make_shared<Audio::ResourcesAudioProvider>(), std::make_shared<Audio::AudioModel>());
    Audio::AudioData* sounds[] = {
        Assets::Load<Audio::AudioData>("Audio/Shot"), Assets::Load<Audio::AudioData>("Audio/Hit"),
        Assets::Load<Audio::AudioData>("Audio/Death"), Assets::Load<Audio::AudioData>("Audio/PickUp")};
    const auto runFrame = [&] {
        // Each of the four sounds is asked for 25 times a frame.
        for (int count = 0; count < 100; ++count) audio.Play(sounds[count % 4]);
        world.RunFrame();
        audio.Update();
    };
    // Two warm-up frames short of nothing: 120 frames run before the counter is made, so the
    // loading of sounds and the first frames' allocations stay out of the result.
    for (int frame = 0; frame < 120; ++frame) runFrame();

    const AllocationCounter allocations(state);
    for (auto _ : state) runFrame();
}
BENCHMARK(FrameWithAHundredSoundsAskedFor)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veskar
