#pragma once

// Opens the game to a new player feature by feature. A feature goes from `Locked` to `Unlocked` when its criterion
// passes, and on to `Seen` when its tutorial is over; the active account holds where each stands.
//
// It is made once the account is settled, right after the gear service and with the asset at
// `UnlockFeaturesData::ResourcePath`, and stays in the application's registry. There is nothing to start, and it does
// not tick: criteria are looked at only in `CheckUpdate` and `CheckAll`.

#include "engine/base/Event.h"
#include "framework/service/IService.h"
#include "game/progress/unlocks/Criteria.h"
#include "game/progress/unlocks/UnlockFeaturesData.h"

namespace Veskar::Mirel::Game {

class ActiveAccountService;
class GearService;

/// On the device, inside the call. Otherwise a change waits for the account's next save.
enum class ShouldSave { No, Yes };

class UnlockFeatureService final : public Framework::Service::IService {
public:
    /// Builds a criterion for each active feature that is locked now. The services outlive its use, and there is an
    /// active account.
    UnlockFeatureService(ActiveAccountService& accountService, GearService& gearService,
                         const UnlockFeaturesData& unlockFeaturesData);
    UnlockFeatureService(const UnlockFeatureService&) = delete;
    UnlockFeatureService& operator=(const UnlockFeatureService&) = delete;

    bool IsFeatureInState(FeatureType feature, FeatureStatusType status) const;
    bool IsFeatureLocked(FeatureType feature) const { return IsFeatureInState(feature, FeatureStatusType::Locked); }

    /// Whatever its status was.
    void UnlockFeature(FeatureType feature, ShouldSave shouldSave);
    void SetFeatureSeen(FeatureType feature, ShouldSave shouldSave);

    /// Only for a feature that is locked. The criterion stays, across scenes, until it has passed.
    void BuildNewCriteria(Unlocks::ICriteriaProvider& provider, FeatureType feature);

    /// In every frame of a run that is not covered by a popup. Gear, merging and the shop are not looked at.
    void CheckUpdate() { _controller.CheckUpdate(); }
    /// When a run ends, after its rewards and while its scene still stands; and when the menu opens.
    void CheckAll() { _controller.CheckAll(); }

    Event<FeatureType> OnFeatureUnlocked;

private:
    void Store(FeatureType feature, FeatureStatusType status, ShouldSave shouldSave);

    ActiveAccountService& _accountService;
    Unlocks::UnlockCriteriaController _controller;
};

}  // namespace Veskar::Mirel::Game
