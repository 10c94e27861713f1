#include "app/AllTypes.h"
#include "app/Extensions.h"
#include "engine/base/Clock.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/adverts/AdsService.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "tests/support/Follows.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Game::Services::Ads {
namespace {

TEST(AdvertsWiring, AnAdvertRunsOverThePausedGameAndTakesAllInput) {
    namespace Connectivity = Core::ConnectivityService;
    UiWorld world({.Registrations = {RegisterAllTypes}});
    world.ExpectWarning("GetRemoteTimeAsync] Request failed");    // there is no game server
    world.ExpectWarning("is not present in the pooling config");  // the ground asks early for its actions
    App::FillAppExtensions();
    Scenes::LoadNow(Mirel::Game::StartupSceneName);
    ASSERT_TRUE(Follows(world, "wait FSGame 20 \n tap PauseArena \n wait ResumePause"));
    world.Run(1);
    ASSERT_EQ(Clock::TimeScale(), 0);
    Core::Services::ServiceManager::Get<Connectivity::ConnectivityService>()->ConnectivityOverrideState =
        Connectivity::ConnectivityOverrideStates::OverrideToConnected;
    AppService<Analytics::AnalyticsService>()->Initialise("p1");
    IAdsService& ads = *AppService<AdsService>();
    ads.Initialise("p1");

    int rewards = 0;
    ads.RequestAndShowAd("Play On", [&] { ++rewards; }, {});
    world.Strike(Key::Escape);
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
