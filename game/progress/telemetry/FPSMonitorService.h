#pragma once

// The frame rate of one wave. While monitoring is on and the game is not paused, it takes the rate of a single frame
// five times a second, and keeps the latest 1024 of these samples. It never allocates.

#include <array>
#include <cstdint>

#include "engine/base/Ref.h"
#include "framework/service/IService.h"

namespace Veskar::Mirel::Game::Services {
class TimeScaleService;
}

namespace Veskar::Game::Services::Analytics {

struct FPSSample {
    std::int16_t CurrentFPS = 0;
    std::int16_t AverageFPS = 0;
    std::int16_t OnePercentFPS = 0;    // the mean of the ten lowest samples
    std::int16_t Zero1PercentFPS = 0;  // the lowest
    bool HasLostFocus = false;

    bool operator==(const FPSSample&) const = default;
};

class FPSMonitorService final : public Framework::Service::IService,
                                public Framework::Service::IVeryLateUpdateSubscriber,
                                public Framework::Service::IAppFocusSubscriber,
                                public Referable {
public:
    /// The service outlives the monitor.
    explicit FPSMonitorService(const Mirel::Game::Services::TimeScaleService& timeScaleService)
        : _timeScaleService(timeScaleService) {}

    /// Neither changes what has been measured.
    void StartMonitoring() { _isMonitoring = true; }
    void StopMonitoring() { _isMonitoring = false; }

    /// Takes a sample, if one is due.
    void Calculate(float unscaledFrameTime);
    FPSSample GetSample() const;
    FPSSample GetSampleAndReset();
    void Reset();

    void VeryLateUpdate() override;
    void AppLostFocus() override { _hasLostAppFocus = true; }
    void AppGainedFocus() override {}

private:
    static constexpr int k_capacity = 1024;

    const Mirel::Game::Services::TimeScaleService& _timeScaleService;
    std::array<std::int16_t, k_capacity> _fpsSamples{};
    int _fpsSamplesCount = 0;  // they fill the first slots
    int _indexSample = -1;     // the slot written last
    double _lastUpdateTime = 0;
    bool _hasLostAppFocus = false;
    bool _isMonitoring = false;
};

}  // namespace Veskar::Game::Services::Analytics
