#pragma once

#include <vector>

namespace Veskar::Mirel::Game::Drops::Data {
struct SquadDropData;
}

namespace Veskar::Mirel::Game {

class DamageReceiver;
class DroppableController;

/// What drops need of the squad.
struct ISquadProvider {
    virtual ~ISquadProvider() = default;
    virtual const std::vector<DamageReceiver*>& ReceiversOfLiveTroopers() = 0;
    /// Makes a new beacon call a trooper when the hero stands in it.
    virtual void AddBeaconZone(DroppableController& beacon, const Drops::Data::SquadDropData& data) = 0;
};

}  // namespace Veskar::Mirel::Game
