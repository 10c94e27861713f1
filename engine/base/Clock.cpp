/*
 * Turns real or virtual time into frames and fixed steps. `Start` resets everything; after that a
 * frame takes one `BeginFrame`, then `BeginStep` until it returns false, with `EndStep` after a
 * step to bring back the frame's own time. `_now` is what readers see, and during a step it holds
 * the step's values; `g_works` keeps the frame's values and the sums behind them.
 */
#include "engine/base/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace Orvane {
namespace {

// Step moments are summed in doubles, as the rounding of the float `Clock::StepLength` would build
// up.
constexpr double k_stepLength = 0.02;
constexpr double k_longestScaledFrame = 1.0 / 3;

struct Works {
    ClockSettings Settings;
    std::chrono::steady_clock::time_point StartedAt = std::chrono::steady_clock::now();
    TimeSpan DateShift;
    double PassedBetweenFrames = 0;
    double FrameMoment = 0;  // the game time of the frame, kept while a step tells its own
    float FrameTime = 0;
    double LastStepMoment = 0;
};

Works g_works;

DateTime UnshiftedUtcNow() {
    if (Clock::IsVirtual()) {
        static const DateTime fixedDay = DateTime::Utc(2025, 6, 2, 12);
        return fixedDay.AddSeconds(Clock::RunningTime());
    }
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto sinceEpoch = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
    return DateTime::UnixEpoch() + TimeSpan(sinceEpoch.count());
}

}  // namespace

double Clock::RunningTime() {
    if (IsVirtual()) return _now.UnscaledTime + g_works.PassedBetweenFrames;
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - g_works.StartedAt).count();
}

float Clock::StepFraction() {
    // With frames of 1/60 s, the second lies at 0.0333 and its one step at 0.02, which gives 0.67.
    // The clamp is needed because `HasReached` may let a step begin a hair after its frame's
    // moment.
    return static_cast<float>(std::clamp((g_works.FrameMoment - g_works.LastStepMoment) / k_stepLength, 0.0, 1.0));
}

void Clock::SetTimeScale(float scale) {
    // NaN fails this comparison too and gives 0.
    _now.TimeScale = scale > 0 ? scale : 0;
}

DateTime Clock::UtcNow() {
    return UnshiftedUtcNow() + g_works.DateShift;
}

DateTime Clock::LocalNow() {
    return UtcNow().ToLocal();
}

void Clock::SetUtcNow(DateTime date) {
    g_works.DateShift = (date.Kind() == DateTimeKind::Local ? date.ToUtc() : date) - UnshiftedUtcNow();
}

bool Clock::IsVirtual() {
    return g_works.Settings.IsVirtual;
}

double Clock::VirtualFrameLength() {
    return g_works.Settings.FrameLength;
}

void Clock::Start(const ClockSettings& settings) {
    _now = {.TimeScale = 1};
    g_works = {settings};
    // Comes last: the shift is measured against the clock that the lines above have just reset.
    if (settings.Date) SetUtcNow(*settings.Date);
}

void Clock::BeginFrame() {
    // Includes what `PassTime` added, so it must be read before that sum is cleared below.
    const double time = RunningTime() + (IsVirtual() ? VirtualFrameLength() : 0);
    const double unscaled = time - _now.UnscaledTime;
    // After a hitch of 2 s at scale 1 the game moves on by a third of a second only, which bounds
    // the steps to catch up on. Unscaled time gets the full 2 s.
    const double scaled = std::min(unscaled * _now.TimeScale, k_longestScaledFrame);

    g_works.PassedBetweenFrames = 0;
    _now.UnscaledTime = time;
    _now.UnscaledFrameTime = static_cast<float>(unscaled);
    _now.GameTime = g_works.FrameMoment += scaled;
    _now.FrameTime = g_works.FrameTime = static_cast<float>(scaled);
    ++_now.FrameNumber;
    // Rounds the total, not the frame's length, so no error builds up: at 144 frames a second the
    // first frame adds 0 (0.42) and the second 1 (0.83).
    _now.SixtiethsInFrame = std::llround(time * 60) - _now.SixtiethNumber;
    _now.SixtiethNumber += _now.SixtiethsInFrame;
}

bool Clock::BeginStep() {
    const auto isStepDue = [] { return HasReached(g_works.FrameMoment, g_works.LastStepMoment + k_stepLength); };
    // At scale 0 the due steps are used up without running, else they would all run once the scale
    // rises again.
    if (_now.TimeScale == 0)
        while (isStepDue()) g_works.LastStepMoment += k_stepLength;
    if (!isStepDue()) return false;

    _now.GameTime = g_works.LastStepMoment += k_stepLength;
    _now.FrameTime = StepLength;
    ++_now.StepNumber;
    return true;
}

void Clock::EndStep() {
    _now.GameTime = g_works.FrameMoment;
    _now.FrameTime = g_works.FrameTime;
}

void Clock::PassTime(double seconds) {
    g_works.PassedBetweenFrames += seconds;
}

Stopwatch Stopwatch::StartNew() {
    Stopwatch stopwatch;
    stopwatch.Start();
    return stopwatch;
}

void Stopwatch::Start() {
    // Starting a running stopwatch keeps its first moment.
    if (!_startedAt) _startedAt = Clock::RunningTime();
}

void Stopwatch::Stop() {
    // Must come before the reset, which drops the current run from `Seconds`.
    _earlier = Seconds();
    _startedAt.reset();
}

}  // namespace Orvane
