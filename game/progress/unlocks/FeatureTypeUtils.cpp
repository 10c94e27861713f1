/*
 * Maps a feature to the popup that announces it, or to the one that teaches it. The two switches
 * cover different features: Gear, Merge and SquadMeta stand in both, Shop only in the first, and
 * Joystick, Xp and SquadBeacon only in the second. A feature that a switch lacks ends in an
 * exception, not in a default popup.
 */
#include "game/progress/unlocks/FeatureTypeUtils.h"

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/reflect/Enums.h"

namespace Veskar::Mirel::Game::UI::Data {

PriorityPopupType FeatureTypeUtils::GetPopupTypeForFeature(FeatureType featureType) {
    switch (featureType) {
        case FeatureType::Gear: return PriorityPopupType::GearUnlock;
        case FeatureType::Merge: return PriorityPopupType::MergeUnlock;
        case FeatureType::Shop: return PriorityPopupType::ShopUnlock;
        case FeatureType::SquadMeta: return PriorityPopupType::SquadMeta;
        // Reading the display data relies on this: an entry for Joystick, for example, makes the
        // call in `UnlockFeatureDisplayData::Describe` throw.
        default:
            throw ArgumentOutOfRangeError(
                "featureType", Format("{0} is learnt in the arena, and never announced.", EnumName(featureType)));
    }
}

PriorityPopupType FeatureTypeUtils::GetTutorialTypeForFeature(FeatureType featureType) {
    switch (featureType) {
        case FeatureType::Gear: return PriorityPopupType::GearTutorial;
        case FeatureType::Merge: return PriorityPopupType::MergeTutorial;
        case FeatureType::Joystick: return PriorityPopupType::JoystickTutorial;
        case FeatureType::Xp: return PriorityPopupType::XpTutorial;
        case FeatureType::SquadBeacon: return PriorityPopupType::SquadBeacon;
        // The same popup as in `GetPopupTypeForFeature`, so this feature has one popup for both
        // purposes.
        case FeatureType::SquadMeta: return PriorityPopupType::SquadMeta;
        default: throw ArgumentOutOfRangeError("featureType", Format("{0} has no tutorial.", EnumName(featureType)));
    }
}

}  // namespace Veskar::Mirel::Game::UI::Data
