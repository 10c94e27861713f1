#pragma once

// The two faces that the record of a run shows to its events.

#include "analytics/manager/PropertyTable.h"

namespace Veskar::Game::Services::Analytics {

/// The names are sent as "outcome".
enum class EndReason { PlayerWon, PlayerLost, PlayerQuit };
ORVANE_ENUM(EndReason, PlayerWon, PlayerLost, PlayerQuit)

struct IArenaStartTelemetry {
    virtual ~IArenaStartTelemetry() = default;

    virtual Core::Analytics::PropertyTable ToStartDictionary() const = 0;
};

struct IArenaAccountTelemetry {
    virtual ~IArenaAccountTelemetry() = default;

    virtual Core::Analytics::PropertyTable ToAccountDictionary() const = 0;
};

}  // namespace Veskar::Game::Services::Analytics
