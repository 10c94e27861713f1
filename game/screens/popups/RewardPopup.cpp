/*
 * Shows a list of payouts in a grid and, when the player continues, sends off their particles. The
 * constructor makes the state's own list, recombined and sorted, and both the grid and the
 * particle pass read that list, so what flies matches what was shown.
 */
#include "game/screens/popups/RewardPopup.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "framework/flow/views/ViewProviders.h"
#include "game/economy/shop/ICollectionParticleHandler.h"
#include "game/economy/shop/PayoutArranger.h"
#include "game/economy/shop/PayoutModels.h"
#include "game/screens/widgets/RewardsGrid.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_continue = "Continue";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMRewardPopup::GetFlowView() {
    return GetOrMakeView<FVRewardPopup>(*this);
}

FSRewardPopup::FSRewardPopup(const IGearIconProvider& gearIconProvider, const Shop::PayoutList& rewardPayouts,
                             Ref<ICollectionParticleHandler> collectionParticleHandler)
    : _gearIconProvider(gearIconProvider),
      _sortedRewardPayouts(Payouts::PayoutArranger::RecombineGearPayoutsInList(rewardPayouts)),
      _collectionParticleHandler(collectionParticleHandler) {
    // Stable, so payouts that the comparer holds equal keep the order in which the recombining
    // left them.
    std::ranges::stable_sort(_sortedRewardPayouts, Payouts::PayoutModelComparer());
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMRewardPopup>>();
}

void FSRewardPopup::StateEntry_Attaching() {
    ViewAs<FVRewardPopup>()->Popup->RewardsGrid->PopulateGrid(_sortedRewardPayouts, _gearIconProvider);
    FSBase::StateEntry_Attaching();
}

FSRewardPopup::ProcessResult FSRewardPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    if (message.AsString() == k_continue) {
        _stack->Pop();
        // This still reads the popup's view after the pop, for the place where the particles
        // start, so the view has to outlast the pop.
        HandleParticleCollection();
    }
    // Messages other than Continue also end here as handled: they do nothing and do not reach the
    // base class.
    return ProcessResult::OK_ActionedExclusive;
}

void FSRewardPopup::HandleParticleCollection() {
    if (!_collectionParticleHandler) return;

    Transform& source = ViewAs<FVRewardPopup>()->Popup->GetTransform();
    for (const auto& payout : _sortedRewardPayouts) {
        // Payouts of other types are passed over. A list of one currency, one gear piece and one
        // payout of a third type makes two calls.
        if (const auto* currency = As<Shop::CurrencyPayoutModel>(payout.get()))
            _collectionParticleHandler->CollectCurrencyParticles(source, currency->Quantity, currency->CurrencyType);
        else if (const auto* gear = As<Shop::GearPayoutModel>(payout.get()))
            _collectionParticleHandler->CollectGearParticle(source, gear->GearPieceId);
    }
}

}  // namespace Veskar::Mirel::Game
