#include "game/economy/shop/OfferFlaws.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "game/economy/gear/GearPieceData.h"
#include "game/economy/shop/ShopOfferModels.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using Flaw = std::optional<std::string>;

constexpr const char* k_unknownQuality = "it names an unknown quality";
constexpr const char* k_impossibleLevel = "it gives gear of an impossible level";

/// Remote settings may give any number.
template <class Enum>
bool IsKnown(Enum value) {
    return std::ranges::count(EnumValues<Enum>(), value) > 0;
}

/// The slots that a roll can draw.
std::vector<GearPieceType> SlotsOf(const RandomGearDataModel& odds) {
    const auto& entries = odds.GearCategoryWeights.Items();
    if (entries.empty()) return {GearPieceType::Weapon};

    // Where the weights add up to nothing, an entry without one is drawn.
    std::vector<GearPieceType> slots{odds.GearCategoryWeights.TryGetItem(0)->Category};
    for (const WeightedCategory& entry : entries) {
        if (entry.Weight > 0) slots.push_back(entry.Item.Category);
    }
    return slots;
}

Flaw FlawOfRoll(const RandomGearDataModel& odds) {
    const auto* group = Assets::Load<GearPieceGroupData>(odds.GearPieceGroupPath);
    if (!group) return Format("\"{0}\" is no group of gear", odds.GearPieceGroupPath);
    if (odds.MinLevel < 1 || odds.MaxLevel < odds.MinLevel) return k_impossibleLevel;

    for (const GearPieceType slot : SlotsOf(odds)) {
        if (std::ranges::count(group->GearPieceData, slot, &GearPieceData::GearType) == 0)
            return Format("\"{0}\" has no gear for the slot {1}", odds.GearPieceGroupPath, EnumName(slot));
    }
    for (const WeightedQuality& entry : odds.GearQualityWeights.Items()) {
        if (!IsKnown(entry.Item.QualityType)) return k_unknownQuality;
    }
    return std::nullopt;
}

Flaw FlawOfPayout(const IPayoutModel* payout) {
    if (const auto* currency = As<CurrencyPayoutModel>(payout)) {
        if (currency->CurrencyType == CurrencyType::Empty || !IsKnown(currency->CurrencyType))
            return "a payout names no currency";
        if (currency->Quantity < 0) return "a payout is negative";
    } else if (const auto* gear = As<GearPayoutModel>(payout)) {
        if (!IsKnown(gear->Quality)) return k_unknownQuality;
        if (gear->GearLevel < 1) return k_impossibleLevel;
    } else if (const auto* roll = As<RandomGearPayoutModel>(payout)) {
        return FlawOfRoll(roll->RandomGearData);
    }
    return std::nullopt;
}

}  // namespace

std::optional<std::string> FindFlaw(const ShopOfferModel& offer) {
    if (std::ranges::none_of(offer.GetPaymentMethods(), [](const auto& method) { return method != nullptr; }))
        return "it has no payment method";

    const PayoutList payouts = offer.GetPayouts();
    for (const auto& payout : payouts) {
        if (Flaw flaw = FlawOfPayout(payout.get())) return flaw;
    }
    if (std::ranges::none_of(payouts, [](const auto& payout) { return payout && payout->GetQuantity() > 0; }))
        return "it gives nothing";

    const auto* chest = As<GearChestOfferModel>(&offer);
    if (chest && chest->HasAssuredRarity && !IsKnown(chest->AssuredRarity)) return k_unknownQuality;
    return std::nullopt;
}

}  // namespace Veskar::Mirel::Game::Shop
