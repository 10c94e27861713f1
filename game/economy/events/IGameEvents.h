#pragma once

#include "analytics/manager/EventBase.h"

namespace Veskar::Game::Services::Analytics {

class SessionTelemetry;

/// Analytics as the rules see it: `events.SendEvent(RateAppEvent(RateAppEvent::ResultRated))`.
struct IGameEvents {
    virtual ~IGameEvents() = default;

    /// Hands it over: those who get it may add to it.
    virtual void SendEvent(Core::Analytics::EventBase&& event) = 0;
    /// Where adverts are counted. Null before the first main menu or run.
    virtual SessionTelemetry* GetSessionTelemetry() = 0;
};

}  // namespace Veskar::Game::Services::Analytics
