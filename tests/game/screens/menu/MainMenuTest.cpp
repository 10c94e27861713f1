#include "tests/support/Follows.h"
#include "tests/support/Screens.h"
#include "tests/support/shell/MenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(MainMenu, PlayPaysTheEntryAndLeadsIntoTheArenaShown) {
    const Phone phone;
    MenuWorld game(phone, [](GameAccount& account) { account.ArenaAccountProgression.CompleteArena(0); });
    const auto energy = game.Account().Inventory.GetQuantity(CurrencyType::Energy);
    ExpectTidyAtEverySize(game, "menu");
    ASSERT_TRUE(Follows(game, "tap Play"));
    ASSERT_TRUE(game.Reaches("FSGame"));
    EXPECT_EQ(game.Account().Inventory.GetQuantity(CurrencyType::Energy), energy - 5);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
