#pragma once

// The frame rate over the last twenty minutes of the program and the last five of play, and how long it took to load.
// The summaries reach the preferences through `Save` alone, and seed both windows at the next launch.

#include "analytics/diagnostics/FrameRateRingBuffer.h"
#include "framework/locator/ServiceManager.h"

namespace Veskar::Performance {

class PerformanceTrackerService final : public Core::Services::IService {
public:
    static constexpr const char* SESSION_PERFORMANCE_PLAYERPREFS_KEY = "SESSION_PERFORMANCE_DATA";
    static constexpr const char* GAMEPLAY_PERFORMANCE_PLAYERPREFS_KEY = "GAMEPLAY_PERFORMANCE_DATA";

    /// The session's window runs from here on.
    PerformanceTrackerService();

    void HandleUpdate(float deltaTime) override;

    void OnApplicationLoadingComplete() { _loadTime = Clock::RunningTime(); }
    void StartGameplayTracking() { _gameplay.Buffer.Start(); }
    void StopGameplayTracking() { _gameplay.Buffer.Stop(); }

    /// Sums up both windows and stores the summaries. A window that is running begins afresh.
    void Save();
    /// Opens a new mail with the summaries as they stand.
    void SendReportEmail() const;

    /// Seconds; 0 until loading is complete.
    double LoadTime() const { return _loadTime; }
    /// Both as they were last saved, in this launch or an earlier one.
    const PerformanceDiagnostic& SessionDiagnostics() const { return _session.Diagnostics; }
    const PerformanceDiagnostic& GamePlayDiagnostics() const { return _gameplay.Diagnostics; }

private:
    struct Window {
        Window(const char* key, std::size_t seconds);
        void Save();

        const char* Key;
        PerformanceDiagnostic Diagnostics;
        FrameRateRingBuffer Buffer;
    };

    double _loadTime = 0;
    Window _session{SESSION_PERFORMANCE_PLAYERPREFS_KEY, 1200};
    Window _gameplay{GAMEPLAY_PERFORMANCE_PLAYERPREFS_KEY, 300};
};

}  // namespace Veskar::Performance
