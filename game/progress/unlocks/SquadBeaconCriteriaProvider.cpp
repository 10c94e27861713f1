/*
 * Builds the criterion that settles the beacon lesson within one run. Three ways to finish are
 * joined in a composite: surviving long enough unlocks the feature, a used-up beacon marks it
 * seen, and leaving the game scene only ends the wait. Whichever passes completes the whole, and
 * the controller drops it at its next check.
 */
#include "game/progress/unlocks/SquadBeaconCriteriaProvider.h"

#include "engine/assets/Require.h"
#include "framework/logging/LogUtils.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/unlocks/UnlockPrerequisites.h"
#include "game/progress/unlocks/UnlocksCriteriaData.h"

namespace Veskar::Mirel::Game::Unlocks {
namespace {

std::shared_ptr<ICriteria> InAnyFrameWith(std::shared_ptr<IPrerequisite> prerequisite, std::function<void()> onPassed) {
    return std::make_shared<Criteria>(std::move(onPassed), CheckOnUpdate::Yes,
                                      Criteria::Prerequisites{std::move(prerequisite)});
}

}  // namespace

std::shared_ptr<ICriteria> SquadBeaconCriteriaProvider::Construct() {
    using UI::Data::UnlocksCriteriaData;
    constexpr FeatureType feature = FeatureType::SquadBeacon;
    const auto& [seconds, arena] = Assets::Require<UnlocksCriteriaData>().SquadBeaconDuration;

    // The lambdas hold the service and not `this`, since the provider may be gone when they run.
    const auto unlock = [&unlocks = _unlockFeatureService] {
        if (unlocks.IsFeatureLocked(feature)) unlocks.UnlockFeature(feature, ShouldSave::Yes);
    };
    const auto setSeen = [&unlocks = _unlockFeatureService] { unlocks.SetFeatureSeen(feature, ShouldSave::No); };
    // The status stays as it was; passing is enough to take the criterion out of the controller.
    const auto giveUp = [] { Framework::Logging::LogUtils::DebugLog("Squad Beacon Feature Not Completed"); };

    // If the time is reached and a beacon used up in the same check, the feature is unlocked first
    // and then stored as seen.
    return std::make_shared<CriteriaOrComposite>(CriteriaOrComposite::Children{
        InAnyFrameWith(std::make_shared<MinDurationArenaSurvivedPrerequisite>(seconds, arena), unlock),
        InAnyFrameWith(std::make_shared<UsedSquadBeaconPrerequisite>(_squadService), setSeen),
        InAnyFrameWith(std::make_shared<SwitchScenePrerequisite>(GameSceneName), giveUp)});
}

}  // namespace Veskar::Mirel::Game::Unlocks
