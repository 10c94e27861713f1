#include "game/shell/AccountRerollWallet.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(AccountRerollWallet, TakesAllOfAPriceFromTheAccountOrNothing) {
    AccountWorld world;
    AccountRerollWallet wallet(*world.Accounts);
    const auto gold = [&] { return world.Accounts->Inventory()->GetQuantity(CurrencyType::Gold); };
    const int owned = gold();

    EXPECT_TRUE(wallet.CanAfford(CurrencyType::Gold, owned));
    EXPECT_FALSE(wallet.CanAfford(CurrencyType::Gold, owned + 1));
    EXPECT_FALSE(wallet.TrySpend(CurrencyType::Gold, owned + 1));
    EXPECT_TRUE(wallet.TrySpend(CurrencyType::Gold, 20));
    EXPECT_EQ(gold(), owned - 20);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
