#pragma once

#include "engine/scene/Component.h"
#include "game/economy/account/UnlockedFeaturesState.h"

namespace Veskar::Mirel::Game {

/// Greys the `FIButton` beside it while its feature is locked. It looks whenever it is enabled.
class FeatureUnlockForFIButton final : public Component {
public:
    void OnEnabled() override;

private:
    FeatureType _featureType = FeatureType::Gear;

    ORVANE_MEMBERS(FeatureUnlockForFIButton, (), _featureType)
};

}  // namespace Veskar::Mirel::Game
