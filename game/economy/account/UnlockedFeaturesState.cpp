#include "game/economy/account/UnlockedFeaturesState.h"

#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game {
namespace {

const char* KeyOfFeature(FeatureType featureType) {
    switch (featureType) {
        case FeatureType::Gear: return "Features_GearUnlock";
        case FeatureType::Merge: return "Features_MergeUnlock";
        case FeatureType::Shop: return "Features_ShopUnlock";
        case FeatureType::Joystick: return "Features_JoystickUnlock";
        case FeatureType::Xp: return "Features_XpUnlock";
        case FeatureType::SquadBeacon: return "Features_SquadBeaconUnlocked";
        case FeatureType::SquadMeta: return "Features_SquadMetaUnlocked";
    }
    throw ArgumentOutOfRangeError("featureType");
}

}  // namespace

FeatureStatusType UnlockedFeaturesState::GetFeatureState(FeatureType featureType) const {
    return static_cast<FeatureStatusType>(_account.Ints().GetValueOrDefault(KeyOfFeature(featureType)));
}

void UnlockedFeaturesState::SetFeatureState(FeatureType featureType, FeatureStatusType status) {
    _account.Ints().Set(KeyOfFeature(featureType), static_cast<int>(status));
}

}  // namespace Veskar::Mirel::Game
