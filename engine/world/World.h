#pragma once

// The running engine: it starts the clock, runs the frames, and when it goes takes all objects and all `Global` state
// with it. There is one at a time. `RunFrame` is the only place that knows the order of a frame.

#include <cstdint>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Event.h"

namespace Orvane {

class TypeRegistry;

struct WorldSettings {
    ClockSettings Time;
    std::uint64_t Seed = 1;
    /// For the types above the engine's own.
    std::vector<void (*)(TypeRegistry&)> Registrations;
};

class World : public Referable {
public:
    explicit World(const WorldSettings& settings = {});
    World(const World&) = delete;
    World& operator=(const World&) = delete;
    ~World();

    /// While the application is paused, only the clock goes on, and no sound is heard.
    void RunFrame();

    /// Tells every component, drops the waiting tasks, then destroys all objects. No frame follows; twice is harmless.
    void Quit();

    /// Around each physics step, for those who measure.
    Event<> OnStepBegins;
    Event<> OnStepEnded;

private:
    void RunStep();

    bool _hasQuit = false;
};

}  // namespace Orvane
