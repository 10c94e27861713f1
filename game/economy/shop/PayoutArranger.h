#pragma once

// How a reward popup lays out what was paid:
//
//     PayoutList shown = PayoutArranger::RecombineGearPayoutsInList(rewards);
//     std::ranges::stable_sort(shown, PayoutModelComparer());

#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Mirel::Game::Payouts {

struct PayoutArranger {
    /// Blueprints of one kind become one payout, at the place of the first. The given payouts stay as they are.
    static Shop::PayoutList RecombineGearPayoutsInList(const Shop::PayoutList& payouts);
};

/// Gems; gear, the best first; squad tokens, the leader's last; blueprints by slot; gold; energy.
struct PayoutModelComparer {
    /// Whether `x` comes before `y`.
    bool operator()(const std::shared_ptr<Shop::IPayoutModel>& x, const std::shared_ptr<Shop::IPayoutModel>& y) const;
};

}  // namespace Veskar::Mirel::Game::Payouts
