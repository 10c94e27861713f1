#pragma once

// The one clock behind frames, waits, timers, dates, clips and sounds. In a window it is the real one. Headless it is
// virtual: every frame has the same length, time stands still within a frame, and the date starts on a fixed day.
// Scaled time follows the time scale and stands still at 0; unscaled time always runs. All in seconds.

#include <cstdint>
#include <optional>

#include "engine/base/DateTime.h"

namespace Orvane {

struct ClockSettings {
    bool IsVirtual = true;
    double FrameLength = 1.0 / 60;  // of the virtual clock
    std::optional<DateTime> Date;   // UTC at the start; none: a fixed day when virtual, else the system's
};

class Clock {
public:
    static constexpr float StepLength = 0.02f;

    /// Scaled. Inside a step it is the step's length.
    static float FrameTime() { return _now.FrameTime; }
    static float UnscaledFrameTime() { return _now.UnscaledFrameTime; }
    /// The sum of scaled time. Inside a step it is the step's moment.
    static double GameTime() { return _now.GameTime; }
    /// From the start to the beginning of this frame.
    static double UnscaledTime() { return _now.UnscaledTime; }
    /// Like `UnscaledTime`, but the real clock runs on within a frame.
    static double RunningTime();

    /// 0 before the first frame, and before the first step.
    static std::int64_t FrameNumber() { return _now.FrameNumber; }
    static std::int64_t StepNumber() { return _now.StepNumber; }
    /// What `FrameNumber` would be had every frame so far lasted a sixtieth of a second, and by how many this one has
    /// raised it.
    static std::int64_t SixtiethNumber() { return _now.SixtiethNumber; }
    static std::int64_t SixtiethsInFrame() { return _now.SixtiethsInFrame; }
    /// How far this frame lies between the last step and the next, 0 to 1.
    static float StepFraction();

    static float TimeScale() { return _now.TimeScale; }
    /// Counts from the next frame; at 0 the steps still due in this one are dropped.
    static void SetTimeScale(float scale);

    static DateTime UtcNow();
    static DateTime LocalNow();
    /// Moves the date, as a player may in the device's settings. No other time moves with it.
    static void SetUtcNow(DateTime date);

    static bool IsVirtual();
    static double VirtualFrameLength();

    /// Whether `time` has come to `moment`, forgiving what sums of floats lose.
    static bool HasReached(double time, double moment) { return time + 1e-6 >= moment; }

    // For the world, which turns the clock.
    static void Start(const ClockSettings& settings);
    static void BeginFrame();
    /// False when no further step is due in this frame.
    static bool BeginStep();
    static void EndStep();
    /// Lets virtual time pass without a frame, as while the application is paused.
    static void PassTime(double seconds);

private:
    struct Reading {
        double GameTime;
        double UnscaledTime;
        std::int64_t FrameNumber;
        std::int64_t StepNumber;
        std::int64_t SixtiethNumber;
        std::int64_t SixtiethsInFrame;
        float FrameTime;
        float UnscaledFrameTime;
        float TimeScale;
    };

    static inline Reading _now{.TimeScale = 1};
};

/// Measures unscaled time. In a window it runs on within a frame, so that long work can be cut into slices by it.
class Stopwatch {
public:
    static Stopwatch StartNew();

    void Start();
    void Stop();
    void Reset() { *this = {}; }
    void Restart() { *this = StartNew(); }

    bool IsRunning() const { return _startedAt.has_value(); }
    double Seconds() const { return _earlier + (_startedAt ? Clock::RunningTime() - *_startedAt : 0); }
    double Milliseconds() const { return Seconds() * 1000; }

private:
    double _earlier = 0;
    std::optional<double> _startedAt;
};

}  // namespace Orvane
