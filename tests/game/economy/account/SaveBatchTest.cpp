#include "tests/support/AccountWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(SaveBatch, MakesOneSaveOfAllRequestsAtItsOutermostEnd) {
    AccountWorld world;
    Task<bool> early;
    {
        const SaveBatch purchase(*world.Accounts);
        early = world.Account().RequestSave(true, true);
        {
            const SaveBatch payout(*world.Accounts);
            world.Save();
        }
        world.Set(CurrencyType::Gem, 3);
        EXPECT_EQ(world.Accounts->Saves, 0);
        EXPECT_FALSE(early.HasEnded());
    }
    EXPECT_TRUE(early.Result());
    EXPECT_EQ(world.Accounts->Saves, 1);
    EXPECT_EQ(world.Accounts->RemoteSaves, 1);

    world.Restart();
    EXPECT_EQ(world.Quantity(CurrencyType::Gem), 3);
    { const SaveBatch nothingRequested(*world.Accounts); }
    EXPECT_EQ(world.Accounts->Saves, 0);
}

TEST(ActiveAccountService, DoesNotSaveAReplacedAccount) {
    AccountWorld world;
    const std::shared_ptr<GameAccount> replaced = world.Accounts->ActiveAccount();
    world.SwapAccount();

    world.ExpectWarning("not the active one");
    EXPECT_FALSE(replaced->RequestSave().Result());
    EXPECT_EQ(world.Accounts->Saves, 0);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
