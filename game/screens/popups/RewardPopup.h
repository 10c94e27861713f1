#pragma once

// Shows what the player has just been given in the menu: by the shop, or by a merge. It gives nothing itself. When he
// continues, currencies and gear fly from it to their places.

#include "framework/flow/FSBase.h"
#include "game/economy/payment/IPayoutModel.h"
#include "game/screens/popups/FVPopup.h"

namespace Veskar::Mirel::Game::Shop {
class RewardsGrid;
}

namespace Veskar::Mirel::Game {

struct ICollectionParticleHandler;
struct IGearIconProvider;

class FMRewardPopup final : public Framework::Flow::FMBaseUI {
public:
    Ref<Shop::RewardsGrid> RewardsGrid;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMRewardPopup, (FMBaseUI), RewardsGrid)
};

using FVRewardPopup = FVPopup<FMRewardPopup>;

class FSRewardPopup final : public Framework::Flow::FSBase {
public:
    /// The icon provider outlives the popup. Without a particle handler nothing flies.
    FSRewardPopup(const IGearIconProvider& gearIconProvider, const Shop::PayoutList& rewardPayouts,
                  Ref<ICollectionParticleHandler> collectionParticleHandler);

protected:
    void StateEntry_Attaching() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    void HandleParticleCollection();

    const IGearIconProvider& _gearIconProvider;
    Shop::PayoutList _sortedRewardPayouts;
    Ref<ICollectionParticleHandler> _collectionParticleHandler;
};

}  // namespace Veskar::Mirel::Game
