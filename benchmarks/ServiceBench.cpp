// What every frame pays for its services, and what a look-up costs.

#include "benchmarks/Allocations.h"
#include "engine/world/World.h"
#include "framework/flow/mono/AppMono.h"

namespace Veskar::Framework::Service {
namespace {

using Flow::Mono::AppMono;

// Takes part in all three kinds of dispatch. Its next scheduled time stays the same, so being
// called never puts off the next call.
struct Busy : IService, IUpdateSubscriber, ILateUpdateSubscriber, ISecondPrecisionScheduledUpdateSubscriber {
    void Update() override { ++Calls; }
    void LateUpdate() override { ++Calls; }
    void ScheduledUpdate(DateTime) override { ++Calls; }
    DateTime NextScheduledUpdateTime() const override { return {}; }

    std::int64_t Calls = 0;
};

// Has no tie to `IService`, so the look-up by interface has to find it from outside the service's
// own base.
struct IWanted {
    virtual ~IWanted() = default;
};

struct Wanted : IService, IWanted {};

/// A frame in which the second changes: three calls for each service.
void DispatchToAThousandServices(benchmark::State& state) {
    ServiceManager services;
    for (int count = 0; count < 1000; ++count) services.AddNewService<Busy>();
    DateTime now = DateTime::Utc(2024, 1, 1);

    // Starts after the thousand services are in place: adding them allocates, and a single
    // allocation counted here fails the benchmark below.
    const AllocationCounter allocations(state);
    for (auto _ : state) {
        services.UpdateServices();
        // The clock moves on by a whole second in each turn, so no two checks fall into the same
        // second.
        services.CheckScheduledUpdateServices(now += TimeSpan::FromSeconds(1));
        services.LateUpdateServices();
    }
    if (allocations.Count() > 0) state.SkipWithError("A dispatch has allocated.");
}
BENCHMARK(DispatchToAThousandServices);

void FindApplicationService(benchmark::State& state) {
    World world;
    SceneObject::Create("App").AddComponent<AppMono>().ServiceManager().AddNewService<Wanted>();
    for (auto _ : state) benchmark::DoNotOptimize(AppService<Wanted>());
}
BENCHMARK(FindApplicationService);

void FindServiceByInterface(benchmark::State& state) {
    ServiceManager services;
    // Added first, so that the manager also holds a service that does not implement `IWanted`.
    services.AddNewService<Busy>();
    services.AddNewService<Wanted>();
    for (auto _ : state) benchmark::DoNotOptimize(services.GetServiceImplementing<IWanted>());
}
BENCHMARK(FindServiceByInterface);

}  // namespace
}  // namespace Veskar::Framework::Service
