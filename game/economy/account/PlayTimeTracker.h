#pragma once

#include <cmath>

#include "engine/base/Clock.h"
#include "game/economy/account/AccountView.h"

namespace Veskar::Mirel::Game {

/// How long the game has run for this account, over all launches.
class PlayTimeTracker : public AccountView {
public:
    static constexpr const char* TotalPlayTimeKey = "TOTAL_PLAY_TIME";

    using AccountView::AccountView;

    double GetTotalPlayTimeInSeconds() const { return _totalPlayTimeAtLaunch.TotalSeconds() + Clock::RunningTime(); }

    /// Writes the total into the record, in whole seconds. Every save does.
    void SetValues() {
        const TimeSpan thisLaunch = TimeSpan::FromSeconds(std::floor(Clock::RunningTime()));
        _account.Durations().Set(TotalPlayTimeKey, _totalPlayTimeAtLaunch + thisLaunch);
    }

private:
    TimeSpan _totalPlayTimeAtLaunch = _account.Durations().GetValueOrDefault(TotalPlayTimeKey);
};

}  // namespace Veskar::Mirel::Game
