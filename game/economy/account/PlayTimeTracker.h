#pragma once

#include <cmath>

#include "engine/base/Clock.h"
#include "game/economy/account/AccountView.h"

namespace Veskar::Mirel::Game {

/// How long the game has run with this account, over all launches. An open game may be given another phone's account,
/// so the time before that counts for the former one alone.
class PlayTimeTracker : public AccountView {
public:
    static constexpr const char* TotalPlayTimeKey = "TOTAL_PLAY_TIME";

    using AccountView::AccountView;

    double GetTotalPlayTimeInSeconds() const { return _totalBefore.TotalSeconds() + _sinceLoaded.Seconds(); }

    /// Writes the total into the record, in whole seconds. Every save does.
    void SetValues() {
        const TimeSpan sinceLoaded = TimeSpan::FromSeconds(std::floor(_sinceLoaded.Seconds()));
        _account.Durations().Set(TotalPlayTimeKey, _totalBefore + sinceLoaded);
    }

private:
    const TimeSpan _totalBefore = _account.Durations().GetValueOrDefault(TotalPlayTimeKey);
    const Stopwatch _sinceLoaded = Stopwatch::StartNew();
};

}  // namespace Veskar::Mirel::Game
