#include "app/Measurements.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/base/Log.h"
#include "engine/device/Hardware.h"
#include "engine/device/Lifecycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stage.h"
#include "engine/world/RunReport.h"
#include "engine/world/World.h"

namespace Veskar::App {
namespace {

constexpr double k_megabyte = 1 << 20;

double Rounded(double figure) {
    return std::round(figure * 1e6) / 1e6;
}

}  // namespace

JsonValue Timings::Summary() const {
    if (_milliseconds.empty()) return JsonValue::Object({{"mean", 0.0}, {"p99", 0.0}});

    std::vector<float> times = _milliseconds;
    const auto p99 = times.end() - 1 - std::ssize(times) / 100;
    std::ranges::nth_element(times, p99);
    const double mean = std::accumulate(times.begin(), times.end(), 0.0) / static_cast<double>(times.size());
    return JsonValue::Object({{"mean", Rounded(mean)}, {"p99", Rounded(*p99)}});
}

Measurements::Measurements() {
    Log::OnWritten().Subscribe(this, [this](const LogEntry& entry) {
        if (entry.Level == LogLevel::Warning) ++_warnings;
        if (entry.Level >= LogLevel::Error) ++_errors;
    });
}

void Measurements::Watch(World& world) {
    world.OnStepBegins.Subscribe(this, [this] { _steps.Begin(); });
    world.OnStepEnded.Subscribe(this, [this] { _steps.End(); });
}

void Measurements::RunFrame(World& world) {
    const bool isPaused = Lifecycle::IsPaused();
    _frames.Begin();
    world.RunFrame();
    if (!isPaused) _frames.End();
}

void Measurements::CountObjects() {
    _objects = TheStage().ObjectCount();
}

JsonValue Measurements::Report() const {
    const std::chrono::duration<double> wallTime = std::chrono::steady_clock::now() - _startedAt;
    JsonValue report = JsonValue::Object({
        {"unscaledSeconds", Rounded(Clock::RunningTime())},
        {"wallSeconds", Rounded(wallTime.count())},
        {"frames", Clock::FrameNumber()},
        {"steps", Clock::StepNumber()},
        {"stepMs", _steps.Summary()},
        {"frameMs", _frames.Summary()},
        {"peakMemoryMb", Rounded(static_cast<double>(MemoryUse::Measure().PeakResident) / k_megabyte)},
        {"sceneObjects", _objects},
        {"warnings", _warnings},
        {"errors", _errors},
    });
    for (const auto& [name, value] : RunReport::Members().Members()) {
        if (!report.Find(name)) report.Set(name, value);
    }
    return report;
}

}  // namespace Veskar::App
