/*
 * Checks each display entry as it is read, then clears the list of repeats and builds from it the
 * map that `FeaturesUI` returns.
 */
#include "game/progress/unlocks/UnlockFeaturesData.h"

#include "engine/assets/AssetPath.h"
#include "game/progress/unlocks/FeatureTypeUtils.h"
#include "game/progress/unlocks/ReplaceRepeats.h"

namespace Veskar::Mirel::Game::UI::Data {

void UnlockFeatureDisplayData::Describe(RulesOf<UnlockFeatureDisplayData>& rules) {
    rules.Member(&UnlockFeatureDisplayData::IconTemplatePath).Form(AssetPath::Read);
    // Called for its exception alone: an entry for a feature without an announcement, such as Xp,
    // throws here. The popup it returns is not used.
    rules.AfterRead(
        [](const UnlockFeatureDisplayData& display) { FeatureTypeUtils::GetPopupTypeForFeature(display.FeatureType); });
}

void UnlockFeaturesData::OnLoaded() {
    // Has to precede the map: of two entries for Shop, the later would overwrite the earlier
    // there.
    ReplaceRepeats(*this, _featuresUIData, &UnlockFeatureDisplayData::FeatureType);
    for (const UnlockFeatureDisplayData& display : _featuresUIData) _featuresUI[display.FeatureType] = display;
}

}  // namespace Veskar::Mirel::Game::UI::Data
