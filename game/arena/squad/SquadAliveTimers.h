#pragma once

#include <vector>

#include "engine/base/OrderedMap.h"

namespace Veskar::Mirel::Game::Squads {

struct ISquadTelemetry;
struct TrooperData;

using SecondsByKind = OrderedMap<TrooperData*, float>;

/// How long troopers stay on their feet, in game time. Each timer that stops is told to the telemetry, if there is one.
class SquadAliveTimers {
public:
    explicit SquadAliveTimers(ISquadTelemetry* telemetry) : _telemetry(telemetry) {}

    /// Gives the new timer's id.
    int StartTracking(TrooperData& kind);
    /// Does nothing for one that has stopped.
    void StopTracking(int timerId);
    /// The sums of all timers there have been.
    const SecondsByKind& StopAllTrackers();

private:
    struct Timer {
        TrooperData* Kind;  // null once it has stopped
        double StartTime;
    };

    ISquadTelemetry* _telemetry;
    std::vector<Timer> _timers;  // by id
    SecondsByKind _totalTrooperTimeValues;
};

}  // namespace Veskar::Mirel::Game::Squads
