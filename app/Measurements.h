#pragma once

#include <chrono>
#include <vector>

#include "engine/base/Ref.h"
#include "engine/json/JsonValue.h"

namespace Orvane {
class World;
}

namespace Veskar::App {

/// How long something took, each time, in real time.
class Timings {
public:
    void Begin() { _begunAt = std::chrono::steady_clock::now(); }
    void End() { Add(std::chrono::duration<float, std::milli>(std::chrono::steady_clock::now() - _begunAt).count()); }
    void Add(float milliseconds) { _milliseconds.push_back(milliseconds); }

    /// "mean" and "p99" in milliseconds; both are 0 when it never happened.
    JsonValue Summary() const;

private:
    std::chrono::steady_clock::time_point _begunAt;
    std::vector<float> _milliseconds;
};

/// The figures of a run's report, gathered from its making on.
class Measurements : public Referable {
public:
    Measurements();

    void Watch(World& world);
    /// Runs one frame of the world, and times it unless the game is paused.
    void RunFrame(World& world);
    /// Before the quit takes the objects away.
    void CountObjects();

    /// With what the game has added.
    JsonValue Report() const;

private:
    std::chrono::steady_clock::time_point _startedAt = std::chrono::steady_clock::now();
    Timings _frames;
    Timings _steps;
    int _objects = 0;
    int _warnings = 0;
    int _errors = 0;
};

}  // namespace Veskar::App
