/*
 * Fills a ring of frame rates and works out the mean and the lows only when a sample is asked for.
 * The statistics do not depend on the order of the ring, so only the slot written last has to be
 * known, for the current rate.
 */
#include "game/progress/telemetry/FPSMonitorService.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>

#include "engine/base/Clock.h"
#include "game/common/timescale/TimeScaleService.h"

namespace Veskar::Game::Services::Analytics {
namespace {

constexpr double k_calculateInterval = 0.2;

/// Halves go to the even neighbour.
std::int16_t RateOfFrame(float seconds) {
    if (seconds <= 0) return 0;
    // Capped before the conversion: a frame of 0.00001 seconds would give 100000, which 16 bits
    // cannot hold.
    return static_cast<std::int16_t>(std::lrint(std::min(1 / seconds, float{INT16_MAX})));
}

std::int16_t MeanRate(std::span<const std::int16_t> samples) {
    // The sum is an int, and 1024 samples of 32767 still fit. The span must not be empty, or this
    // divides by zero.
    return static_cast<std::int16_t>(std::accumulate(samples.begin(), samples.end(), 0) / std::ssize(samples));
}

}  // namespace

void FPSMonitorService::VeryLateUpdate() {
    if (_isMonitoring && !_timeScaleService.IsPaused()) Calculate(Clock::UnscaledFrameTime());
}

void FPSMonitorService::Calculate(float unscaledFrameTime) {
    const double now = Clock::RunningTime();
    if (!Clock::HasReached(now, _lastUpdateTime + k_calculateInterval)) return;

    _lastUpdateTime = now;
    // After a reset the index goes from -1 to 0, and after 1023 it returns to 0.
    _indexSample = (_indexSample + 1) % k_capacity;
    _fpsSamples[_indexSample] = RateOfFrame(unscaledFrameTime);
    _fpsSamplesCount = std::min(_fpsSamplesCount + 1, k_capacity);
}

FPSSample FPSMonitorService::GetSample() const {
    if (_fpsSamplesCount == 0) return {.HasLostFocus = _hasLostAppFocus};

    const auto samples = std::span(_fpsSamples).first(_fpsSamplesCount);
    std::array<std::int16_t, k_capacity / 100> lowest;
    // With only three samples, lowestEnd stops after three, and the mean covers just those.
    const auto lowestEnd = std::partial_sort_copy(samples.begin(), samples.end(), lowest.begin(), lowest.end());
    return {.CurrentFPS = _fpsSamples[_indexSample],
            .AverageFPS = MeanRate(samples),
            .OnePercentFPS = MeanRate({lowest.begin(), lowestEnd}),
            .Zero1PercentFPS = lowest.front(),
            .HasLostFocus = _hasLostAppFocus};
}

FPSSample FPSMonitorService::GetSampleAndReset() {
    const FPSSample sample = GetSample();
    Reset();
    return sample;
}

void FPSMonitorService::Reset() {
    // Old samples stay in the array, but a count of 0 hides them.
    _fpsSamplesCount = 0;
    _indexSample = -1;
    _hasLostAppFocus = false;
}

}  // namespace Veskar::Game::Services::Analytics
