#pragma once

// Shows what the shop pays out in the reward popup. One object of the scene serves all of those popups, so a payout
// that comes while another is shown, as that of a late advert may, waits for its turn.

#include "engine/base/Task.h"
#include "game/economy/shop/IRewardPresenter.h"

namespace Veskar::Mirel::Game {

class FSRewardPopup;

class RewardPresenter final : public Shop::IRewardPresenter, public Referable {
public:
    void PresentRewards(Framework::Flow::IFlowStack& flowStack,
                        std::shared_ptr<const IGearIconProvider> gearIconProvider, const Shop::PayoutList& rewards,
                        Ref<ICollectionParticleHandler> collectionParticleHandler) override;

private:
    /// Gives up when the stack has gone with its scene.
    Task<> PushInTurn(Ref<Framework::Flow::IFlowStack> stack, std::shared_ptr<FSRewardPopup> popup);
    bool IsScreenTaken() const;

    std::weak_ptr<FSRewardPopup> _lastPushed;
};

}  // namespace Veskar::Mirel::Game
