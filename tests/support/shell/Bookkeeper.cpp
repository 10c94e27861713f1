/*
 * Weighs what an account spends against what it receives, frame by frame, and reports a difference
 * as a failed expectation. Book is called on inventory changes and collects them in _frame.
 * CloseFrame then lets the Settle methods find what was gained, take its price off Spent and count
 * it in the tally; what is left must be zero. Gear has to be settled before the offers, which draw
 * on GearGained. Known levels, the worth of the gear and the owed run outlive the frame.
 */
#include "tests/support/shell/Bookkeeper.h"

#include <cmath>

#include <gtest/gtest.h>

#include "engine/assets/Require.h"
#include "engine/base/Casts.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/energy/EnergyService.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/shop/ShopDataModel.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr const char* k_refillItem = "Continue Play";

std::vector<GearPiece> AllGear() {
    const GearService& gear = *AppService<GearService>();
    std::vector<GearPiece> pieces = gear.GetAllUnEquippedGear();
    // Worn pieces are missing from the list above and are fetched slot by slot; an empty slot
    // tests false. Without them, putting a piece on would look like losing it.
    for (const GearPieceType slot : EnumValues<GearPieceType>()) {
        if (const GearPiece worn = gear.GetEquippedGear(slot)) pieces.push_back(worn);
    }
    return pieces;
}

Shop::OfferModels<Shop::ShopOfferModel> AllOffers() {
    Shop::OfferModels<Shop::ShopOfferModel> offers;
    // Generic, because the sections hold lists of different models, which are all stored as their
    // common base.
    const auto add = [&](const auto& models) { offers.insert(offers.end(), models.begin(), models.end()); };
    for (const auto& section : *AppService<Shop::ShopService>()->GetShopDataModel().Sections) {
        if (const auto* packs = As<Shop::PackSectionModel>(section)) add(packs->Packs);
        if (const auto* chests = As<Shop::GearChestSectionModel>(section)) add(chests->GearChests);
        if (const auto* currencies = As<Shop::CurrencySectionModel>(section)) add(currencies->CurrencyPacks);
    }
    return offers;
}

/// Null for an offer that takes no currency.
const Shop::CurrencySpendPaymentMethodModel* PriceOf(const Shop::ShopOfferModel& offer) {
    // The first method that takes a currency decides the price.
    for (const auto& method : offer.GetPaymentMethods()) {
        if (const auto* price = As<Shop::CurrencySpendPaymentMethodModel>(method)) return price;
    }
    return nullptr;
}

}  // namespace

int EntryPriceOf(int arenaIndex) {
    const auto& arenas = Assets::Require<ArenaProgressionData>(ArenaProgressionData::ResourcePath).DataModel;
    // at() throws for an index outside the list, so a wrong arena does not pass as a free one.
    const ArenaEntryData& arena = arenas.ArenaEntryList.at(arenaIndex);
    return arena.UseGlobalEntryCost ? AppService<Energy::EnergyService>()->DefaultArenaEntryCost()
                                    : arena.EntryCurrencyCost;
}

Bookkeeper::Bookkeeper(GameAccount& account, Tally& tally) : _account(account), _tally(tally) {
    // The delegate holds a bare pointer to this object and must not be called once the object is
    // gone.
    account.Inventory.AddDelegate(this, [this](CurrencyType currency, std::int64_t held, std::int64_t change,
                                               const auto& info) { Book(currency, held, change, info); });
    // These first calls only take stock: present levels are stored as already paid for. The whole
    // worth of the gear would count as gained, which is why the frame is cleared afterwards.
    SettleGear();
    SettleSquad();
    _frame = {};
}

void Bookkeeper::Book(CurrencyType currency, std::int64_t held, std::int64_t change,
                      const CurrencyTransactionInfo& info) {
    EXPECT_GE(held, 0) << EnumName(currency);
    if (change < 0) {
        // The change is negative, so subtracting it adds: a change of -50 raises Spent by 50.
        // PaidFor keeps the same sum by item, to tell later which purchase it was for.
        _frame.Spent[currency] -= change;
        _frame.PaidFor[info.PurchasedItem][currency] -= change;
    } else if (info.CurrencyChangeReason == CurrencyChangeReason::ShopPurchase) {
        if (info.PurchasedItem.empty())  // a refill
            _frame.EnergyBought += change;
        else
            _frame.Delivered[info.PurchasedItem][currency] += change;
    }
}

void Bookkeeper::CloseFrame() {
    // Reaching the game scene redeems the paid run. This comes before SettleEntry, so that a run
    // paid in this frame stays owed until a later one.
    if (Scenes::ActiveName() == GameSceneName) _isRunOwed = false;
    SettleGear();
    SettleSquad();
    SettleRefill();
    // Without a booked payment or delivery no offer can have left a trace, so the shop is not
    // searched.
    if (!_frame.PaidFor.empty() || !_frame.Delivered.empty()) {
        for (const auto& offer : AllOffers()) SettleOffer(*offer);
    }
    SettleEntry();

    // A level that costs 50 adds 50 in Book and takes 50 off when it is settled, leaving 0. A
    // positive rest is money without goods, a negative one goods without full payment.
    for (const auto& [currency, rest] : _frame.Spent)
        EXPECT_EQ(rest, 0) << EnumName(currency) << (rest > 0 ? " went for nothing" : " is owed for goods");
    _frame = {};
}

void Bookkeeper::SettleGear() {
    const GearGlobalData& prices = AppService<GearService>()->GetGearGlobalData();
    std::int64_t worth = 0;
    for (const auto& [state, kind] : AllGear()) {
        // Three pieces of one quality weigh as much as one of the next: 3 + 3 + 3 for quality 1 is
        // 9, the weight of quality 2. Merging them therefore neither gains nor loses worth.
        worth += std::lround(std::pow(3, static_cast<int>(state->Quality)));
        // A piece seen for the first time is stored at its present level and costs nothing. For a
        // known one the reference moves the stored level up step by step: from 2 to 4 the costs of
        // levels 3 and 4 are taken off, and the next frame starts at 4.
        for (int& level = _gearLevels.try_emplace(state, state->Level).first->second; level < state->Level;) {
            const GearLevelUpCost cost = prices.GetLevelUpCostForLevel(++level);
            _frame.Spent[cost.CurrencyType] -= cost.CurrencyAmount;
            _frame.Spent[kind->GetBluePrintCurrency()] -= cost.GearBluePrintAmount;
            EXPECT_LE(level, prices.GetQualityMaxLevel(state->Quality));
            ++_tally["gear level"];
        }
    }
    // Stores the new worth and subtracts the old one in a single step.
    _frame.GearGained = worth - std::exchange(_gearWorth, worth);
    EXPECT_GE(_frame.GearGained, 0) << "gear is lost";
}

void Bookkeeper::SettleSquad() {
    const SquadUpgradeService& squad = *AppService<SquadUpgradeService>();
    for (const auto& [member, state] : squad.GetAllAvailableSquads()) {
        // The same walk as for gear, but by the member's id: only levels above the stored one are
        // charged.
        for (int& level = _squadLevels.try_emplace(member->SquadId, state->Level).first->second;
             level < state->Level;) {
            ++level;
            // A level has two prices, one of them in squad tokens, and each is taken off its own
            // currency.
            for (const auto& cost : {member->GetUpgradeCostForLevel(level), member->GetSquadTokenCostForLevel(level)})
                _frame.Spent[cost.Currency] -= cost.Amount;
            EXPECT_TRUE(squad.HasUnlockedSquadMember(*member)) << member->SquadId;
            ++_tally["squad level"];
        }
    }
}

void Bookkeeper::SettleRefill() {
    const bool isPaid = _frame.PaidFor.contains(k_refillItem);
    // Energy that came without a payment counts as a refill by advert, so either trace is enough
    // to go on.
    if (!isPaid && _frame.EnergyBought == 0) return;

    const Energy::EnergyDataModel& energy = AppService<Energy::EnergyService>()->Data();
    if (isPaid) _frame.Spent[energy.CurrencyType] -= energy.CurrencyAmount;
    // Checked only below the maximum, since a full store may have taken less than the refill
    // offers.
    if (_account.Inventory.GetQuantity(CurrencyType::Energy) < energy.AbsoluteMaximum)
        EXPECT_GE(_frame.EnergyBought, isPaid ? energy.BuyEnergyAmount : energy.AdRewardEnergyAmount);
    ++_tally[isPaid ? "refill" : "refill by advert"];
}

// A chest that cost nothing leaves no trace among the currencies, and is not looked at.
void Bookkeeper::SettleOffer(const Shop::ShopOfferModel& offer) {
    const bool isPaid = _frame.PaidFor.contains(offer.ItemId);
    if (!isPaid && !_frame.Delivered.contains(offer.ItemId)) return;

    SCOPED_TRACE(offer.ItemId);
    const auto* price = PriceOf(offer);
    // Without a currency price nothing is taken off, so anything spent on such an offer would
    // remain as a rest.
    if (price) _frame.Spent[price->CurrencyType] -= price->Cost;
    // Counted before the checks below, which need to know whether this is the first purchase.
    const int purchases = ++_tally[offer.ItemId];
    if (offer.ItemId.starts_with("prize")) EXPECT_EQ(purchases, 1);

    const auto* currencyOffer = As<Shop::CurrencyOfferModel>(&offer);
    // The bonus belongs to the first purchase alone: with a quantity of 100 and a bonus of 20, 120
    // must arrive the first time and 100 after that.
    const int bonus = currencyOffer && purchases == 1 ? currencyOffer->BonusAmount : 0;
    for (const auto& payout : offer.GetPayouts()) {
        if (const auto* amount = As<Shop::CurrencyPayoutModel>(payout))
            EXPECT_EQ(_frame.Delivered[offer.ItemId][amount->CurrencyType], amount->Quantity + bonus);
        else
            EXPECT_GT(_frame.GearGained--, 0) << "a piece is missing";
    }
}

void Bookkeeper::SettleEntry() {
    // Spent energy is taken as the price of entering the selected arena, which therefore must not
    // change between the payment and the end of the frame.
    if (!_frame.Spent.contains(CurrencyType::Energy)) return;

    const int index = _account.ArenaAccountProgression.GetCurrentlySelectedArena();
    _frame.Spent[CurrencyType::Energy] -= EntryPriceOf(index);
    EXPECT_LE(index, _account.ArenaAccountProgression.GetMaxUnlockedArena());
    // Marks the run as owed and tests the former mark: a second payment before the game scene was
    // reached fails.
    EXPECT_FALSE(std::exchange(_isRunOwed, true)) << "one run is paid twice";
    ++_tally["run"];
}

}  // namespace Veskar::Mirel::Game
