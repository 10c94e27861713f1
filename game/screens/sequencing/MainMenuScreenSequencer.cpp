/*
 * Fills the inherited queue in one go when `Schedule` is called; the entries are then shown one by
 * one through `Process`. The rating popup is queued first, then the active features are filtered
 * by `CanShowFeature` and handed to `Announce`. A feature yields one or two entries: its popup,
 * and a tutorial if it has a lesson. The priorities decide the final order, and the order of
 * queuing settles ties.
 */
#include "game/screens/sequencing/MainMenuScreenSequencer.h"

#include "engine/assets/Require.h"
#include "engine/base/Format.h"
#include "engine/base/GuardedPiece.h"
#include "engine/reflect/Enums.h"
#include "framework/logging/LogUtils.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/rating/RatingPopups.h"
#include "game/progress/unlocks/FeatureTypeUtils.h"
#include "game/screens/popups/NewFeaturePopup.h"
#include "game/screens/sequencing/ScreenStates.h"

namespace Veskar::Mirel::Game::Sequencing {

using Framework::Flow::IFlowStack;
using Framework::Logging::LogUtils;
using UI::Data::FeatureTypeUtils;
using UI::Data::UnlockFeatureDisplayData;

MainMenuScreenSequencer::MainMenuScreenSequencer(const MenuSequencerSetting& setting)
    : _setting(setting), _unlockFeaturesData(Assets::Require<UnlockFeaturesData>()) {}

// Equal priorities leave the queue in the order of entry, so at a tie the rating question comes
// before the features.
void MainMenuScreenSequencer::Schedule(IFlowStack& stack) {
    SetUpRateUsPopupForSequencer(stack);
    SetupUnlockedFeaturesForSequencer(stack);
}

void MainMenuScreenSequencer::SetUpRateUsPopupForSequencer(IFlowStack& stack) {
    // Checked only now and not again when the popup's turn comes, as the entry is given no
    // `hasOffer`.
    if (!_setting.Rating.CanShowRateUsPopup()) return;
    const auto popup = std::make_shared<FSRateUsPopup>(_setting.Rating, _setting.Settings);
    Enqueue(_setting.Order.GetMenuPopupPriority(PriorityPopupType::RateUs),
            std::make_unique<FSScreenState>(popup, stack));
}

void MainMenuScreenSequencer::SetupUnlockedFeaturesForSequencer(IFlowStack& stack) {
    for (const FeatureType feature : _unlockFeaturesData.ActiveFeatures()) {
        // Null means that the feature is skipped, and the loop goes on with the next one.
        if (const UnlockFeatureDisplayData* display = CanShowFeature(feature))
            GuardedPiece([&] { return "The announcement of " + EnumName(feature); },
                         [&] { Announce(feature, *display, stack); });
    }
}

void MainMenuScreenSequencer::Announce(FeatureType feature, const UnlockFeatureDisplayData& display,
                                       IFlowStack& stack) {
    // Both priorities are looked up before the first `Enqueue`, so a lookup that throws leaves
    // neither entry in the queue.
    const auto priorityOf = [this](PriorityPopupType type) { return _setting.Order.GetMenuPopupPriority(type); };
    const int priority = priorityOf(FeatureTypeUtils::GetPopupTypeForFeature(feature));
    std::optional<int> lessonPriority;
    if (_setting.Tutorials.HasLesson(feature))
        lessonPriority = priorityOf(FeatureTypeUtils::GetTutorialTypeForFeature(feature));

    const auto popup = std::make_shared<NewFeature::UI::FSNewFeaturePopup>(
        feature, display.IconTemplatePath, display.Description, _unlockFeaturesData.NotInteractablePopupDuration());
    // Queued ahead of the lesson, which matters when the priorities are equal: at 20 and 20 the
    // popup comes first, but a lesson at 10 would precede a popup at 20.
    Enqueue(priority, std::make_unique<FSScreenState>(popup, stack));
    if (lessonPriority) {
        Enqueue(*lessonPriority, std::make_unique<TutorialScreenState>(_setting.Tutorials, feature));
    } else {
        // Without a lesson, reading the popup is what marks the feature as seen. The callback
        // captures the unlock service and not `this`, so it does not depend on the sequencer still
        // being there.
        popup->OnRead.Subscribe(
            [&unlocks = _setting.Unlocks, feature] { unlocks.SetFeatureSeen(feature, ShouldSave::Yes); });
    }
}

const UnlockFeatureDisplayData* MainMenuScreenSequencer::CanShowFeature(FeatureType feature) const {
    if (!_setting.Unlocks.IsFeatureInState(feature, FeatureStatusType::Unlocked)) {
        LogUtils::DebugLog(Format("Feature state is not in feature type: {0}", feature));
        return nullptr;
    }

    // Nothing is wrong with that: the shop opens without a word, and so stays unlocked for good.
    const UnlockFeatureDisplayData* display = _unlockFeaturesData.FeaturesUI().Find(feature);
    // Both refusals return null to the caller; only the log tells them apart.
    if (!display) LogUtils::DebugLog(Format("No UI data for feature type: {0}", feature));
    return display;
}

}  // namespace Veskar::Mirel::Game::Sequencing
