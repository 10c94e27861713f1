#include "game/arena/squad/SquadAliveTimers.h"

#include "engine/base/Clock.h"
#include "game/arena/squad/ISquadTelemetry.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game::Squads {

int SquadAliveTimers::StartTracking(TrooperData& kind) {
    _timers.push_back({&kind, Clock::GameTime()});
    return static_cast<int>(_timers.size()) - 1;
}

void SquadAliveTimers::StopTracking(int timerId) {
    Timer& timer = _timers.at(timerId);
    TrooperData* kind = std::exchange(timer.Kind, nullptr);
    if (!kind) return;
    const auto seconds = static_cast<float>(Clock::GameTime() - timer.StartTime);
    _totalTrooperTimeValues[kind] += seconds;
    if (_telemetry) _telemetry->TrackSquadMemberActiveTime(kind->DisplayName, seconds);
}

const SecondsByKind& SquadAliveTimers::StopAllTrackers() {
    for (int timerId = 0; timerId < std::ssize(_timers); ++timerId) StopTracking(timerId);
    return _totalTrooperTimeValues;
}

}  // namespace Veskar::Mirel::Game::Squads
