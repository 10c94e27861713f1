/*
 * Picks one next thing to do in the menus and returns the taps that lead to it. `NextPurchase`
 * asks its helpers in turn, and the first that returns a non-empty path ends the search; an empty
 * one means that it has nothing to offer. Nothing is bought or worn here, so each call judges the
 * present state of the services afresh.
 */
#include "tests/career/Wishes.h"

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/payment/FreePaymentMethod.h"
#include "game/economy/shop/CurrencyOffer.h"
#include "game/economy/shop/GearChestShopOffer.h"
#include "game/economy/shop/ShopService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "services/connectivityservice/ConnectivityService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_pearlPrice = 120;
constexpr int k_levelsAhead = 5;

bool IsOpen(FeatureType feature) {
    return !AppService<UnlockFeatureService>()->IsFeatureLocked(feature);
}

/// The number on its card after a few more levels, of which a better quality has more.
float PromiseOf(const GearPiece& piece, const GearGlobalData& rules) {
    const auto& [level, quality] = std::pair(piece.State->Level, piece.State->Quality);
    // Level 3 of at most 6 counts as min(8, 6) = 6. A piece already at 7 would stay at 7, thanks
    // to the max.
    const int soon = std::max(level, std::min(level + k_levelsAhead, rules.GetQualityMaxLevel(quality)));
    return piece.Data->GetTotalStatModifierForLevel(quality, soon).Value.GetValue();
}

// Returns the first spare piece that beats the worn one in its slot, not the best of all. As only
// a strictly higher promise counts, repeated calls climb to the best, and two equal pieces are not
// swapped for ever.
Taps WearTheBest(const GearService& gear) {
    const auto promiseOf = [&](const GearPiece& piece) { return PromiseOf(piece, gear.GetGearGlobalData()); };
    const std::vector<GearPiece> spare = gear.GetAllUnEquippedGear();
    for (std::size_t place = 0; place < spare.size(); ++place) {
        const GearPiece worn = gear.GetEquippedGear(spare[place].Data->GearType);
        // An empty slot has to be ruled out first, since `PromiseOf` reads the piece's state.
        if (!worn || promiseOf(spare[place]) > promiseOf(worn))
            return {"Tabs/Gear", Format("equip{0}", place), "equip"};
    }
    return {};
}

template <class Offers>
Taps TakeWhatIsFree(const Offers& offers) {
    for (const auto& offer : offers) {
        if (As<Shop::FreePaymentMethod>(&offer->PaymentMethod())) return {"Tabs/Shop", offer->ItemId() + "/Buttons"};
    }
    return {};
}

// Goes through the sections in their order and stops at the first with something free; only when
// none has any do the gems matter. With 119 gems the shop then offers nothing, with 120 a chest.
Taps VisitTheShop(const Shop::ShopService& shop, int gems) {
    for (const auto& section : *shop.GetShopDataModel().Sections) {
        Taps taps;
        if (const auto* packs = As<Shop::PackSectionModel>(section)) {
            const auto offers = shop.GetValidPackOffers(packs->Packs);
            const bool isFree = !offers.empty() && As<Shop::FreePaymentMethod>(&offers.back()->PaymentMethod());
            if (isFree) taps = {"Tabs/Shop", "BuyPack"};  // the last pack shows first
        }
        if (const auto* chests = As<Shop::GearChestSectionModel>(section))
            taps = TakeWhatIsFree(shop.GetValidGearChestOffers(chests->GearChests));
        if (const auto* currencies = As<Shop::CurrencySectionModel>(section))
            taps = TakeWhatIsFree(shop.GetValidCurrencyOffers(currencies->CurrencyPacks));
        if (!taps.empty()) return taps;
    }
    return gems >= k_pearlPrice ? Taps{"Tabs/Shop", "pearl_chest/Buttons"} : Taps();
}

Taps BuyTheCheapestLevel(const GearService& gear, const SquadUpgradeService& squad) {
    Taps taps;
    int lowestPrice = 0;
    const auto consider = [&](int price, Taps way) {
        // The start value 0 would turn down each price, hence the test for an empty path. On equal
        // prices the earlier stays, so gear goes before squad members: of 300, 200 and 200 the
        // second wins.
        if (!taps.empty() && price >= lowestPrice) return;
        lowestPrice = price;
        taps = std::move(way);
    };
    for (const GearPieceType slot : EnumValues<GearPieceType>()) {
        const GearPiece worn = gear.GetEquippedGear(slot);
        // Costs are looked up by the level to be reached, not the present one.
        if (worn && gear.CanLevelUpGear(*worn.State, *worn.Data))
            consider(gear.GetGearGlobalData().GetLevelUpCostForLevel(worn.State->Level + 1).CurrencyAmount,
                     {"Tabs/Gear", Format("unequip{0}", slot), "upgrade"});
    }
    for (const auto& [member, state] : squad.GetAllAvailableSquads()) {
        if (IsOpen(FeatureType::SquadMeta) && squad.HasUnlockedSquadMember(*member) &&
            squad.CanUpgradeSquadMember(*member, *state))
            consider(member->GetUpgradeCostForLevel(state->Level + 1).Amount,
                     {"Tabs/Arena", "Tabs/Squad", "upgrade_" + member->SquadId});
    }
    return taps;
}

}  // namespace

Taps NextPurchase(GameAccount& account) {
    GearService& gear = *AppService<GearService>();
    // While gear is locked nothing else is tried, not even the shop or the squad.
    if (!IsOpen(FeatureType::Gear)) return {};
    if (IsOpen(FeatureType::Merge) && !gear.GetGearMergeProvider().GetMergeableGear(GearPieceType::None).empty())
        return {"Tabs/Gear", "Merge", "mergeAll", "Continue"};
    if (Taps taps = WearTheBest(gear); !taps.empty()) return taps;
    const auto* connectivity = Core::Services::ServiceManager::Get<Core::ConnectivityService::ConnectivityService>();
    if (IsOpen(FeatureType::Shop) && connectivity->ConnectionStatus()) {  // else nothing is sold
        const auto gems = static_cast<int>(account.Inventory.GetQuantity(CurrencyType::Gem));
        if (Taps taps = VisitTheShop(*AppService<Shop::ShopService>(), gems); !taps.empty()) return taps;
    }
    return BuyTheCheapestLevel(gear, *AppService<SquadUpgradeService>());
}

}  // namespace Veskar::Mirel::Game
