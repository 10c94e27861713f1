/*
 * Turns running time into frame counts per second and ranks them. `Update` adds to a counter, and
 * `CloseDueSeconds` moves that counter into the ring whenever the stopwatch has passed another
 * whole second. Stopping and reading close due seconds first, so no finished second is missed.
 */
#include "analytics/diagnostics/FrameRateRingBuffer.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/device/Lifecycle.h"

namespace Veskar::Performance {
namespace {

/// `share` is at most a half. A place between two goes to the even one.
float Percentile(const std::vector<int>& ranked, float share) {
    // `ranked` must be ascending and not empty. Of 1200 counts, a share of 0.01 takes index 12; of
    // three, a half gives 1.5 and so index 2, still within range.
    return static_cast<float>(ranked[std::lrint(static_cast<float>(ranked.size()) * share)]);
}

}  // namespace

FrameRateRingBuffer::FrameRateRingBuffer(std::size_t size, std::span<const int> loadedFrames)
    : _buffer(size, Unwritten) {
    for (const int frames : loadedFrames) {
        if (frames < 0 || _currentBufferIndex == size) break;
        _buffer[_currentBufferIndex++] = frames;
    }
    // A full load leaves the index at `size`; it wraps to 0, so the next second replaces the first
    // loaded one. `size` must not be 0.
    _currentBufferIndex %= size;
    Lifecycle::OnPause().Subscribe(this, &FrameRateRingBuffer::OnApplicationPause);
}

void FrameRateRingBuffer::Start() {
    if (_needsResetOnNextStart) Reset();
    _isRunning = _needsResetOnNextStart = true;
    _closedSeconds = 0;
    _sinceStart.Reset();
    if (!Lifecycle::IsPaused()) _sinceStart.Start();
}

void FrameRateRingBuffer::Stop() {
    // Must come before the flag is cleared, since closing does nothing once stopped.
    CloseDueSeconds();
    _isRunning = false;
    // Matters for a stop before any start: the next start then drops the loaded counts as well.
    _needsResetOnNextStart = true;
}

void FrameRateRingBuffer::Reset() {
    std::ranges::fill(_buffer, Unwritten);
    _currentBufferIndex = 0;
    _accumulatedFramesCount = 0;
}

void FrameRateRingBuffer::Update() {
    if (!_isRunning) return;
    // Before the increment, so that this frame counts towards the second now running.
    CloseDueSeconds();
    ++_accumulatedFramesCount;
}

void FrameRateRingBuffer::CloseDueSeconds() {
    if (!_isRunning) return;
    // After a long frame several seconds may be due. With 10 closed, 3 frames counted and the
    // watch at 12.4, second 11 gets the 3 and second 12 gets 0.
    for (const double now = _sinceStart.Seconds(); Clock::HasReached(now, _closedSeconds + 1); ++_closedSeconds) {
        _buffer[_currentBufferIndex] = std::exchange(_accumulatedFramesCount, 0);
        _currentBufferIndex = (_currentBufferIndex + 1) % _buffer.size();
    }
}

void FrameRateRingBuffer::OnApplicationPause(bool isPaused) {
    if (isPaused)
        _sinceStart.Stop();
    else
        _sinceStart.Start();
}

void FrameRateRingBuffer::UpdateDiagnostics(PerformanceDiagnostic& diagnostic) {
    CloseDueSeconds();
    std::vector<int> ranked;
    // Leaves out unwritten places and seconds without a frame, but `Mean` counts the latter: 60, 0
    // and 30 have a mean of 30, while only 30 and 60 are ranked.
    std::ranges::copy_if(_buffer, std::back_inserter(ranked), [](int frames) { return frames > 0; });
    if (ranked.empty()) return;

    std::ranges::sort(ranked);
    diagnostic = {Mean(), Percentile(ranked, 0.01f), Percentile(ranked, 0.05f), Percentile(ranked, 0.5f), ranked};
}

/// Seconds without a frame count too.
float FrameRateRingBuffer::Mean() const {
    // The ring fills from index 0, so the first unwritten place ends the data. The caller has
    // found a positive count already, so `count` cannot be 0 at the division.
    std::int64_t sum = 0;
    std::size_t count = 0;
    while (count < _buffer.size() && _buffer[count] != Unwritten) sum += _buffer[count++];
    return static_cast<float>(sum) / static_cast<float>(count);
}

}  // namespace Veskar::Performance
