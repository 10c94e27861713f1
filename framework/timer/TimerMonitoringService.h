#pragma once

#include <deque>
#include <memory>
#include <unordered_map>

#include "framework/service/IService.h"
#include "framework/timer/MonitoredTimer.h"

namespace Veskar::Game::Timer {

/// Lets each of its timers announce its expiry in the first frame in which that is due. However many there are, a
/// frame looks only at the one that ends next.
class TimerMonitoringService final : public Framework::Service::IService,
                                     public Framework::Service::IUpdateSubscriber,
                                     public Referable {
public:
    /// Its name must be new here. A timer that has expired already announces that at once.
    void AddTimer(const std::shared_ptr<MonitoredTimer>& timer);
    void RemoveTimer(const MonitoredTimer& timer);

    void Update() override;

private:
    void Insert(MonitoredTimer& timer);
    void Remove(MonitoredTimer& timer);

    std::unordered_map<std::string, std::shared_ptr<MonitoredTimer>> _timers;
    std::deque<std::shared_ptr<MonitoredTimer>> _timersInOrderOfExpectedExpiry;
};

}  // namespace Veskar::Game::Timer
