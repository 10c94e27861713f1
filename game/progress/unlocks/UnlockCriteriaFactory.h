#pragma once

#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/progress/unlocks/Criteria.h"

namespace Veskar::Core::Template::Joystick {
class InputVariable;
}
namespace Veskar::Mirel::Game {
class GearService;
class UnlockFeatureService;
}  // namespace Veskar::Mirel::Game
namespace Veskar::Mirel::Game::UI::Data {
struct UnlocksCriteriaData;
}

namespace Veskar::Mirel::Game::Unlocks {

/// Knows what unlocks each feature, when that is checked, and whether it is saved at once.
class UnlockCriteriaFactory {
public:
    /// Both outlive the criteria.
    UnlockCriteriaFactory(UnlockFeatureService& unlockFeatureService, GearService& gearService);

    /// Throws `ArgumentOutOfRangeError` for `SquadBeacon`, whose criterion needs the squad of a run.
    std::shared_ptr<ICriteria> Build(FeatureType featureType) const;

private:
    std::shared_ptr<ICriteria> BuildJoystickSeen() const;

    UnlockFeatureService& _unlockFeatureService;
    GearService& _gearService;
    const UI::Data::UnlocksCriteriaData& _criteriaData;
    const Core::Template::Joystick::InputVariable& _inputVariable;
};

}  // namespace Veskar::Mirel::Game::Unlocks
