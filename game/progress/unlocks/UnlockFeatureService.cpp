/*
 * Keeps the status of features in the active account, and owns the criteria that change it. The
 * constructor fills the controller; a later check runs a criterion's action, which calls back into
 * `UnlockFeature` or `SetFeatureSeen`. Both write through `Store`, but only unlocking raises the
 * event.
 */
#include "game/progress/unlocks/UnlockFeatureService.h"

#include "engine/base/GuardedPiece.h"
#include "engine/reflect/Enums.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/progress/unlocks/UnlockCriteriaFactory.h"

namespace Veskar::Mirel::Game {

UnlockFeatureService::UnlockFeatureService(ActiveAccountService& accountService, GearService& gearService,
                                           const UnlockFeaturesData& unlockFeaturesData)
    : _accountService(accountService) {
    // Comes before the loop, which already reads each status from the active account.
    ORVANE_ASSERT(_accountService.IsReady(), "Features are unlocked in an account");

    // Needed only while the criteria are built. They keep a reference to this service, so it must
    // stay at its address.
    const Unlocks::UnlockCriteriaFactory factory(*this, gearService);
    for (const FeatureType feature : unlockFeaturesData.ActiveFeatures())
        if (IsFeatureLocked(feature))
            GuardedPiece([&] { return "The criterion of " + EnumName(feature); },
                         [&] { _controller.Add(factory.Build(feature)); });
}

bool UnlockFeatureService::IsFeatureInState(FeatureType feature, FeatureStatusType status) const {
    return _accountService.ActiveAccount()->UnlockedFeaturesState.IsFeatureInState(feature, status);
}

void UnlockFeatureService::UnlockFeature(FeatureType feature, ShouldSave shouldSave) {
    Store(feature, FeatureStatusType::Unlocked, shouldSave);
    // Raised after the status is stored, so a listener that asks already finds the feature
    // unlocked.
    OnFeatureUnlocked.Raise(feature);
}

void UnlockFeatureService::SetFeatureSeen(FeatureType feature, ShouldSave shouldSave) {
    Store(feature, FeatureStatusType::Seen, shouldSave);
}

void UnlockFeatureService::BuildNewCriteria(Unlocks::ICriteriaProvider& provider, FeatureType feature) {
    // For a feature that is past `Locked` the provider is not even asked, so nothing is added to
    // the checks.
    if (IsFeatureLocked(feature)) _controller.Add(provider.Construct());
}

void UnlockFeatureService::Store(FeatureType feature, FeatureStatusType status, ShouldSave shouldSave) {
    GameAccount& account = *_accountService.ActiveAccount();
    account.UnlockedFeaturesState.SetFeatureState(feature, status);
    if (shouldSave == ShouldSave::Yes) account.RequestSave(/*local=*/true, /*remote=*/false);
}

}  // namespace Veskar::Mirel::Game
