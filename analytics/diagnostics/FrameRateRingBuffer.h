#pragma once

// Counts the frames of each second of real time, keeps the latest of these counts, and sums them up on request. There
// is no timer: the seconds that are due are closed at the next frame or reading. While the application is paused, no
// second passes.

#include <span>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"

namespace Veskar::Performance {

/// In frames a second. The names are those of the stored form.
struct PerformanceDiagnostic {
    float meanFPS = 0;
    float percentile1FPS = 0;
    float percentile5FPS = 0;
    float percentile50FPS = 0;
    std::vector<int> trackedFrames;  // of the seconds that had any, ascending

    ORVANE_MEMBERS(PerformanceDiagnostic, (), meanFPS, percentile1FPS, percentile5FPS, percentile50FPS, trackedFrames)
};

class FrameRateRingBuffer : public Referable {
public:
    static constexpr int Unwritten = -1;

    /// Stopped, with room for `size` seconds. It begins with `loadedFrames`, up to the first that is negative.
    explicit FrameRateRingBuffer(std::size_t size, std::span<const int> loadedFrames = {});

    /// Begins a fresh window. Only the first start keeps what was loaded.
    void Start();
    void Stop();
    void Reset();
    bool IsRunning() const { return _isRunning; }

    /// Once a frame.
    void Update();
    /// Leaves `diagnostic` as it is while no second has had a frame.
    void UpdateDiagnostics(PerformanceDiagnostic& diagnostic);
    const std::vector<int>& Buffer() const { return _buffer; }

private:
    void CloseDueSeconds();
    void OnApplicationPause(bool isPaused);
    float Mean() const;

    std::vector<int> _buffer;
    std::size_t _currentBufferIndex = 0;
    int _accumulatedFramesCount = 0;
    Stopwatch _sinceStart;
    int _closedSeconds = 0;
    bool _isRunning = false;
    bool _needsResetOnNextStart = false;
};

}  // namespace Veskar::Performance
