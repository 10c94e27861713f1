#include "game/economy/shop/PayoutArranger.h"

#include <map>

#include "engine/base/Casts.h"
#include "game/economy/shop/PayoutModels.h"
#include "services/inventory/Inventory.h"

namespace Veskar::Mirel::Game::Payouts {
namespace {

enum class PayoutGroup { None, Gems, Gear, Tokens, Blueprints, LowerCurrencies, Other };

/// Its group, and its place in that.
std::pair<PayoutGroup, int> RankOf(const Shop::IPayoutModel* payout) {
    if (!payout) return {PayoutGroup::None, 0};
    if (const auto* gear = As<Shop::GearPayoutModel>(payout))
        return {PayoutGroup::Gear, -static_cast<int>(gear->Quality)};

    const auto* currency = As<Shop::CurrencyPayoutModel>(payout);
    if (!currency) return {PayoutGroup::Other, 0};

    const int number = static_cast<int>(currency->CurrencyType);
    if (currency->CurrencyType == CurrencyType::Gem) return {PayoutGroup::Gems, 0};
    if (currency->IsBlueprint()) return {PayoutGroup::Blueprints, number};
    if (currency->IsLowerCurrencyType()) return {PayoutGroup::LowerCurrencies, number};
    return {PayoutGroup::Tokens, -number};
}

}  // namespace

Shop::PayoutList PayoutArranger::RecombineGearPayoutsInList(const Shop::PayoutList& payouts) {
    Shop::PayoutList arranged;
    std::map<CurrencyType, std::shared_ptr<Shop::CurrencyPayoutModel>> totals;
    for (const auto& payout : payouts) {
        const auto* currency = As<Shop::CurrencyPayoutModel>(payout);
        if (!currency || !currency->IsBlueprint()) {
            arranged.push_back(payout);
        } else if (auto& total = totals[currency->CurrencyType]) {
            total->Quantity = Framework::Inventory::ToQuantity(std::int64_t{total->Quantity} + currency->Quantity);
        } else {
            total = std::make_shared<Shop::CurrencyPayoutModel>(*currency);
            arranged.push_back(total);
        }
    }
    return arranged;
}

bool PayoutModelComparer::operator()(const std::shared_ptr<Shop::IPayoutModel>& x,
                                     const std::shared_ptr<Shop::IPayoutModel>& y) const {
    return RankOf(x.get()) < RankOf(y.get());
}

}  // namespace Veskar::Mirel::Game::Payouts
