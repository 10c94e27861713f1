#pragma once

#include "game/economy/account/AccountView.h"

namespace Veskar::Mirel::Game {

enum class FeatureType { Gear, Merge, Shop, Joystick, Xp, SquadBeacon, SquadMeta };
ORVANE_ENUM(FeatureType, Gear, Merge, Shop, Joystick, Xp, SquadBeacon, SquadMeta)

/// Saves hold the numbers.
enum class FeatureStatusType { Locked, Unlocked, Seen };
ORVANE_ENUM(FeatureStatusType, Locked, Unlocked, Seen)

/// Every feature begins `Locked`. A value that is no feature throws `ArgumentOutOfRangeError`.
class UnlockedFeaturesState : public AccountView {
public:
    using AccountView::AccountView;

    FeatureStatusType GetFeatureState(FeatureType featureType) const;
    void SetFeatureState(FeatureType featureType, FeatureStatusType status);
    bool IsFeatureInState(FeatureType featureType, FeatureStatusType status) const {
        return GetFeatureState(featureType) == status;
    }
};

}  // namespace Veskar::Mirel::Game
