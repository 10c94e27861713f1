/*
 * Puts 50 gold in an account and spends it through the wallet: a price of 51 is refused, and one
 * of 20 leaves 30 in the account itself.
 */
#include "game/shell/AccountRerollWallet.h"
#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(AccountRerollWallet, TakesAllOfAPriceFromTheAccountOrNothing) {
    AccountWorld world;
    AccountRerollWallet wallet(*world.Accounts);
    world.Set(CurrencyType::Gold, 50);

    EXPECT_EQ(wallet.GetQuantity(CurrencyType::Gold), 50);
    EXPECT_FALSE(wallet.TrySpend(CurrencyType::Gold, 51));
    EXPECT_TRUE(wallet.TrySpend(CurrencyType::Gold, 20));
    EXPECT_EQ(world.Quantity(CurrencyType::Gold), 30);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
