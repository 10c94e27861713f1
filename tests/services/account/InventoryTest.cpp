#include "services/inventory/AccountInventory.h"
#include "services/inventory/DeferredInventory.h"
#include "tests/services/account/TestAccount.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Inventory {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

enum class Coin { Gold, Gems };
ORVANE_ENUM(Coin, Gold, Gems)
using Why = TransactionInfo<std::string>;

struct Listener : Referable {
    void Hear(Coin coin, std::int64_t quantity, std::int64_t delta, const Why& why) {
        Heard.push_back(Format("{0} {1} by {2}: {3}", coin, quantity, delta, why.CurrencyChangeReason));
    }
    std::vector<std::string> Heard;
};

struct Inventories : testing::Test {
    Inventories() {
        Real.AddDelegate(&OfReal, &Listener::Hear);
        Shown.AddDelegate(&OfShown, &Listener::Hear);
    }

    TestWorld World;
    Account::TestAccountService Service;
    Account::TestAccount<> Owner{Service};
    AccountInventory<Coin, std::string> Real{Owner};
    DeferredInventory<Coin, std::string> Shown{Real};
    Listener OfReal, OfShown;
    const Why Chest{"chest"}, Shop{"shop"};
};

TEST_F(Inventories, OnlyRealChangesAreToldAndNothingIsSpentThatIsNotHeld) {
    Real.SetQuantity(Coin::Gold, 50, Chest);
    Real.SetQuantity(Coin::Gold, 50, Chest);
    Real.ModifyQuantity(Coin::Gold, 0, Chest);
    EXPECT_FALSE(Real.TrySpendQuantity(Coin::Gold, 51, Shop));
    EXPECT_TRUE(Real.TrySpendQuantity(Coin::Gold, 50, Shop));
    EXPECT_THAT(OfReal.Heard, ElementsAre("Gold 50 by 50: chest", "Gold 0 by -50: shop"));
}

TEST_F(Inventories, CountsLiveInTheAccountsPresentRecord) {
    Real.ModifyQuantity(Coin::Gems, 3, Chest);
    EXPECT_EQ(Owner.Ints().TryGetValue("Inv_Gems"), 3);
    ASSERT_TRUE(Owner.TryDeserialize(R"({"Ints":{"m_data":{"Inv_Gold":9}}})"));
    EXPECT_EQ(Real.GetQuantity(Coin::Gold), 9);
    EXPECT_EQ(Real.GetQuantity(Coin::Gems), 0);

    World.ExpectError("Couldn't find cached key for 7");
    EXPECT_EQ(Real.SetQuantity(Coin(7), 5, Chest), 0);
}

TEST_F(Inventories, SumsStopAtTheLimits) {
    Real.SetQuantity(Coin::Gold, INT_MAX - 1, Chest);
    EXPECT_EQ(Real.ModifyQuantity(Coin::Gold, 10, Chest), INT_MAX);
    EXPECT_EQ(OfReal.Heard.back(), "Gold 2147483647 by 1: chest");
    Real.SetQuantity(Coin::Gold, INT_MIN, Shop);
    EXPECT_EQ(OfReal.Heard.back(), "Gold -2147483648 by -4294967295: shop");
    EXPECT_EQ(Real.ModifyQuantity(Coin::Gold, -1, Shop), INT_MIN);
}

TEST_F(Inventories, AListenerOfOneMemberHearsOnlyThatAndLast) {
    Listener ofGems;
    Real.AddDelegate(Coin::Gems, &ofGems, &Listener::Hear);
    Real.AddDelegate(Coin::Gems, [&] { EXPECT_EQ(OfReal.Heard.back().substr(0, 4), "Gems"); });
    Real.ModifyQuantity(Coin::Gold, 1, Chest);
    Real.ModifyQuantity(Coin::Gems, 2, Chest);
    Real.RemoveDelegate(Coin::Gems, &ofGems, &Listener::Hear);
    Real.ModifyQuantity(Coin::Gems, 2, Chest);
    EXPECT_THAT(ofGems.Heard, ElementsAre("Gems 2 by 2: chest"));
}

TEST_F(Inventories, ARewardIsSafeAtOnceAndShownInPortions) {
    const auto reward = Shown.CreateDeferredTransaction("Chest", Coin::Gold, 100, Chest);
    EXPECT_THAT(OfReal.Heard, ElementsAre("Gold 100 by 100: chest"));
    EXPECT_THAT(OfShown.Heard, IsEmpty());

    EXPECT_FALSE(reward->Deduct(30));
    Real.ModifyQuantity(Coin::Gold, -5, Shop);
    EXPECT_TRUE(reward->Deduct(1000));
    EXPECT_THAT(OfShown.Heard, ElementsAre("Gold 30 by 30: chest", "Gold 25 by -5: shop", "Gold 95 by 70: chest"));
    EXPECT_FALSE(Shown.HasDeferredTransaction(*reward));
    EXPECT_THROW(Shown.ModifyQuantity(Coin::Gold, 1, Chest), NotImplementedError);
}

TEST_F(Inventories, TransactionsOfOneNameMergeAndAreReleasedTogether) {
    const auto first = Shown.CreateDeferredTransaction("Chest", Coin::Gold, 10, Chest);
    EXPECT_EQ(Shown.CreateDeferredTransaction("Chest", Coin::Gold, 5, Chest), first);
    EXPECT_NE(Shown.CreateDeferredTransaction("Chest", Coin::Gold, 1, Chest, true, false), first);
    Shown.CreateDeferredTransaction("Chest", Coin::Gems, -4, Shop)->Deduct(1);
    Shown.CreateDeferredTransaction("Other", Coin::Gold, 100, Chest);

    Shown.RemoveAllDeferredTransactionsWithName("Chest");
    Shown.RemoveDeferredTransaction(*first);
    EXPECT_THAT(OfShown.Heard, ElementsAre("Gems -1 by -1: shop", "Gold 15 by 15: chest", "Gold 16 by 1: chest",
                                           "Gems -4 by -3: shop"));
}

}  // namespace
}  // namespace Veskar::Framework::Inventory
