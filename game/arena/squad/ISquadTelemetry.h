#pragma once

#include <string_view>

namespace Veskar::Mirel::Game::Squads {

/// Kinds go by their `DisplayName`.
struct ISquadTelemetry {
    virtual ~ISquadTelemetry() = default;
    virtual void TrackSquadMemberSelected(std::string_view name) = 0;
    /// Once a trooper: when he first falls, or at the end of the run.
    virtual void TrackSquadMemberActiveTime(std::string_view name, float seconds) = 0;
};

}  // namespace Veskar::Mirel::Game::Squads
