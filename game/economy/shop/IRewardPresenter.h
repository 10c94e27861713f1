#pragma once

#include "engine/base/Ref.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Framework::Flow {
struct IFlowStack;
}

namespace Veskar::Mirel::Game {
struct ICollectionParticleHandler;
struct IGearIconProvider;
}  // namespace Veskar::Mirel::Game

namespace Veskar::Mirel::Game::Shop {

struct IRewardPresenter {
    virtual ~IRewardPresenter() = default;

    /// Pushes the popup that shows what the player has received. `rewards` are in the order in which they were paid.
    virtual void PresentRewards(Framework::Flow::IFlowStack& flowStack,
                                std::shared_ptr<const IGearIconProvider> gearIconProvider, const PayoutList& rewards,
                                Ref<ICollectionParticleHandler> collectionParticleHandler) = 0;
};

}  // namespace Veskar::Mirel::Game::Shop
