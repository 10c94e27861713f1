#pragma once

// The lesson about beacons is due when the player has not used one in time. Its criterion needs a run's squad, so the
// scene of the first-time arena adds it:
//
//     SquadBeaconCriteriaProvider provider(squad, unlocks);
//     unlocks.BuildNewCriteria(provider, FeatureType::SquadBeacon);
//
// The criterion does not need its provider, and gives up at the first check in another scene.

#include "game/progress/unlocks/Criteria.h"

namespace Veskar::Mirel::Game {
class UnlockFeatureService;
}
namespace Veskar::Mirel::Game::Squads {
class SquadService;
}

namespace Veskar::Mirel::Game::Unlocks {

class SquadBeaconCriteriaProvider final : public ICriteriaProvider {
public:
    SquadBeaconCriteriaProvider(Squads::SquadService& squadService, UnlockFeatureService& unlockFeatureService)
        : _squadService(squadService), _unlockFeatureService(unlockFeatureService) {}

    std::shared_ptr<ICriteria> Construct() override;

private:
    Squads::SquadService& _squadService;
    UnlockFeatureService& _unlockFeatureService;
};

}  // namespace Veskar::Mirel::Game::Unlocks
