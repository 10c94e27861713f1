#include "tests/support/Follows.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(DebugMenu, OpensOverARunAndPausesIt) {
    const Phone phone;
    DebugMenuWorld game(phone);
    game.GoToArena();
    ASSERT_TRUE(Follows(game, "picture debug-access \n tap OpenDebugMenu"));
    EXPECT_EQ(Clock::TimeScale(), 0);
    game.ExpectTidyPage("debug-landing");

    ASSERT_TRUE(Follows(game, "tap Autobot \n expect Safe/Top/Title Autobot"));
    game.ExpectTidyPage("debug-autobot");
    ASSERT_TRUE(Follows(game, "tap DebugBack \n tap DebugClose"));
    EXPECT_EQ(Clock::TimeScale(), 1);
    game.GoToMenu();
    LeavePicture("debug-access-menu");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
