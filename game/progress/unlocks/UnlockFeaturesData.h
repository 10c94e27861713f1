#pragma once

// Which features a new player has to unlock, and how each is announced.

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/base/OrderedMap.h"
#include "game/economy/account/UnlockedFeaturesState.h"

namespace Veskar::Mirel::Game::UI::Data {

struct UnlockFeatureDisplayData {
    Game::FeatureType FeatureType{};
    std::string Description;
    std::string IconTemplatePath;  ///< of a sprite

    ORVANE_MEMBERS(UnlockFeatureDisplayData, (), FeatureType, Description, IconTemplatePath)
    static void Describe(RulesOf<UnlockFeatureDisplayData>& rules);
};

class UnlockFeaturesData : public Asset {
public:
    static constexpr const char* ResourcePath = "Data/Unlocks/UnlockFeaturesData";

    /// In the order of their announcements. `SquadBeacon` must not be among them: its criterion needs a run's squad.
    const std::vector<FeatureType>& ActiveFeatures() const { return _activeFeatures; }
    /// A feature without an entry is not announced.
    const OrderedMap<FeatureType, UnlockFeatureDisplayData>& FeaturesUI() const { return _featuresUI; }
    /// The seconds for which an announcement cannot be closed.
    float NotInteractablePopupDuration() const { return _waitSecondsTimeForPopupInteractions; }

    void OnLoaded() override;

private:
    float _waitSecondsTimeForPopupInteractions = 0;
    std::vector<UnlockFeatureDisplayData> _featuresUIData;
    std::vector<FeatureType> _activeFeatures;
    OrderedMap<FeatureType, UnlockFeatureDisplayData> _featuresUI;

    ORVANE_MEMBERS(UnlockFeaturesData, (Asset), _waitSecondsTimeForPopupInteractions, _featuresUIData, _activeFeatures)
};

}  // namespace Veskar::Mirel::Game::UI::Data

namespace Veskar::Mirel::Game {
using UI::Data::UnlockFeaturesData;
}
