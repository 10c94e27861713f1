/*
 * Launches the game, pauses it in the arena and shows an advert on top, checking that the reward
 * comes once and that the game stays paused until a later Escape.
 */
#include "engine/base/Clock.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/adverts/AdsService.h"
#include "tests/support/Follows.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Game::Services::Ads {
namespace {

TEST(AdvertsWiring, AnAdvertRunsOverThePausedGameAndTakesAllInput) {
    const Mirel::Game::Phone phone;
    Mirel::Game::Launch world(phone);
    ASSERT_TRUE(Follows(world, "tap Accept \n wait FSFtueGame 20 \n tap PauseArena \n wait ResumePause"));
    world.Run(1);
    ASSERT_EQ(Clock::TimeScale(), 0);
    IAdsService& ads = *AppService<AdsService>();

    int rewards = 0;
    ads.RequestAndShowAd("Play On", [&] { ++rewards; }, {});
    world.Strike(Key::Escape);
    // Taps 32 times down the screen, from y = 20 to 1260. Neither these nor the Escape may end the
    // advert or close the pause beneath it.
    for (float y = 20; y < 1280; y += 40) world.Tap({360, y});
    EXPECT_EQ(rewards, 0);
    world.Run(5);
    EXPECT_EQ(rewards, 1);
    EXPECT_EQ(Clock::TimeScale(), 0);

    world.Strike(Key::Escape);
    world.Run(1);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

}  // namespace
}  // namespace Veskar::Game::Services::Ads
