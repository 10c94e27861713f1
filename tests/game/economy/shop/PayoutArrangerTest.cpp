#include "game/economy/shop/PayoutArranger.h"
#include "tests/game/economy/shop/ShopWorld.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

TEST(PayoutArranger, AddsUpBlueprintsAndSortsForThePopup) {
    using enum CurrencyType;
    using enum GearQualityType;
    const auto some = [](int count, CurrencyType type) { return std::make_shared<CurrencyPayoutModel>(type, count); };
    const auto gear = [](GearQualityType quality) { return std::make_shared<GearPayoutModel>("hat", quality); };
    const PayoutList paid{some(1, Energy),          some(3, ChestBluePrint), gear(Green),  some(500, Gold),
                          some(2, LeaderToken),     some(4, ChestBluePrint), gear(Purple), some(20, Gem),
                          some(5, WeaponBluePrint), some(1, ScavengerToken), gear(Grey),   some(7, Gold)};
    const Texts before = InShort(paid);

    PayoutList shown = Payouts::PayoutArranger::RecombineGearPayoutsInList(paid);
    std::ranges::stable_sort(shown, Payouts::PayoutModelComparer());
    EXPECT_EQ(InShort(shown),
              (Texts{"20 Gem", "hat Purple 1", "hat Green 1", "hat Grey 1", "1 ScavengerToken", "2 LeaderToken",
                     "5 WeaponBluePrint", "7 ChestBluePrint", "500 Gold", "7 Gold", "1 Energy"}));
    EXPECT_EQ(InShort(paid), before);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
