#pragma once

#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/progress/unlocks/PriorityPopupOrderData.h"

namespace Veskar::Mirel::Game::UI::Data {

/// Each throws `ArgumentOutOfRangeError` for a feature that has no such popup.
struct FeatureTypeUtils {
    /// The popup that announces it. What is learnt in the arena has none.
    static PriorityPopupType GetPopupTypeForFeature(FeatureType featureType);
    /// The shop has none.
    static PriorityPopupType GetTutorialTypeForFeature(FeatureType featureType);
};

}  // namespace Veskar::Mirel::Game::UI::Data
