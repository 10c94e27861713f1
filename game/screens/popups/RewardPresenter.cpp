/*
 * Holds back reward popups until the screen is free for them. Each request builds its popup state
 * at once and starts a task, which looks again every frame and pushes the state when no other
 * reward popup is in the way.
 */
#include "game/screens/popups/RewardPresenter.h"

#include "engine/base/Tasks.h"
#include "engine/scene/Scenes.h"
#include "game/screens/popups/RewardPopup.h"

namespace Veskar::Mirel::Game {

void RewardPresenter::PresentRewards(Framework::Flow::IFlowStack& flowStack,
                                     std::shared_ptr<const IGearIconProvider> gearIconProvider,
                                     const Shop::PayoutList& rewards,
                                     Ref<ICollectionParticleHandler> collectionParticleHandler) {
    PushInTurn(&flowStack, std::make_shared<FSRewardPopup>(*gearIconProvider, rewards, collectionParticleHandler));
}

Task<> RewardPresenter::PushInTurn(Ref<Framework::Flow::IFlowStack> stack, std::shared_ptr<FSRewardPopup> popup) {
    // Tells after each wait whether this object still exists; it must be tested before any member
    // is touched again.
    const Ref self(this);
    while (IsScreenTaken()) {
        co_await NextFrame();
        if (!self || !stack) co_return;
    }
    // Noted before the push moves the pointer away. Being weak, it expires by itself when the last
    // owner drops the state.
    _lastPushed = popup;
    stack->Push(std::move(popup));
}

bool RewardPresenter::IsScreenTaken() const {
    // Our last popup may still wait in the stack's queue; a merge pushes its own.
    return !_lastPushed.expired() || Scenes::FindComponent<FMRewardPopup>();
}

}  // namespace Veskar::Mirel::Game
