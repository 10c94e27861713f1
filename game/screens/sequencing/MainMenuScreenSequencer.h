#pragma once

// What greets the player on the main menu: for each feature that is unlocked and not yet seen its announcement and its
// tutorial, and the question for a rating. Without a tutorial a feature is seen once its announcement is read. Each
// visit to the main menu makes a new one, so what a tutorial has led away from comes up again on the way back.

#include "game/economy/account/UnlockedFeaturesState.h"
#include "game/screens/sequencing/ScreenSequencer.h"

namespace Veskar::Mirel::Game {
class RateAppGameService;
class SettingsData;
class UnlockFeatureService;
namespace Tutorial {
class TutorialService;
}
namespace UI::Data {
struct PriorityPopupOrderData;
struct UnlockFeatureDisplayData;
class UnlockFeaturesData;
}  // namespace UI::Data
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Sequencing {

/// All of it outlives the sequencer.
struct MenuSequencerSetting {
    RateAppGameService& Rating;
    UnlockFeatureService& Unlocks;
    const SettingsData& Settings;
    Tutorial::TutorialService& Tutorials;
    const UI::Data::PriorityPopupOrderData& Order;
};

class MainMenuScreenSequencer final : public ScreenSequencer {
public:
    explicit MainMenuScreenSequencer(const MenuSequencerSetting& setting);

    void Schedule(Framework::Flow::IFlowStack& stack) override;

private:
    void SetUpRateUsPopupForSequencer(Framework::Flow::IFlowStack& stack);
    void SetupUnlockedFeaturesForSequencer(Framework::Flow::IFlowStack& stack);
    void Announce(FeatureType feature, const UI::Data::UnlockFeatureDisplayData& display,
                  Framework::Flow::IFlowStack& stack);
    /// Null for a feature that is locked, seen, or never announced.
    const UI::Data::UnlockFeatureDisplayData* CanShowFeature(FeatureType feature) const;

    MenuSequencerSetting _setting;
    const UI::Data::UnlockFeaturesData& _unlockFeaturesData;
};

}  // namespace Veskar::Mirel::Game::Sequencing
