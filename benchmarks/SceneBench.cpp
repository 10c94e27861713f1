// The small things that an arena does thousands of times in a step.

#include "benchmarks/Allocations.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/world/World.h"

namespace Orvane {
namespace {

struct Pooled : Component {
    void OnEnabled() override { ++Calls; }
    void OnDisabled() override { ++Calls; }
    void OnPhysicsStep() override { ++Calls; }

    int Calls = 0;
};

/// Built like an enemy: a collider, a body, four components of the game's, and a child with one more.
void ShowAndHidePooledObject(benchmark::State& state) {
    World world;
    SceneObject& object = SceneObject::Create("Pool").AddChild("Enemy");
    object.AddComponent<SphereCollider>();
    object.AddComponent<Body>();
    for (int count = 0; count < 4; ++count) object.AddComponent<Pooled>();
    object.AddChild("View").AddComponent<Pooled>();
    world.RunFrame();

    const AllocationCounter allocations(state);
    for (auto _ : state) {
        object.SetActive(false);
        object.SetActive(true);
    }
}
BENCHMARK(ShowAndHidePooledObject);

/// In turn one of a thousand, of which every tenth is gone.
void TestRef(benchmark::State& state) {
    std::vector<Referable> things(1024);
    const std::vector<Ref<Referable>> refs(things.begin(), things.end());
    for (std::size_t index = 0; index < things.size(); index += 10) things[index].EndLife();

    std::size_t next = 0;
    const AllocationCounter allocations(state);
    for (auto _ : state) benchmark::DoNotOptimize(refs[next++ % 1024].Get());
}
BENCHMARK(TestRef);

struct Listener : Referable {
    void Hear(int amount) { Total += amount; }

    std::int64_t Total = 0;
};

void RaiseEvent(benchmark::State& state) {
    Event<int> event;
    std::vector<Listener> listeners(state.range());
    for (Listener& listener : listeners) event.Subscribe(&listener, &Listener::Hear);

    const AllocationCounter allocations(state);
    for (auto _ : state) event.Raise(1);
}
BENCHMARK(RaiseEvent)->Arg(1)->Arg(10)->Arg(1'000);

}  // namespace
}  // namespace Orvane
