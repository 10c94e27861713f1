#include "analytics/diagnostics/CrashLoggingService.h"
#include "app/AllTypes.h"
#include "app/Extensions.h"
#include "engine/device/Device.h"
#include "engine/device/TemporaryFolder.h"
#include "framework/flow/mono/AppMono.h"
#include "game/economy/events/GameEvents.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "tests/support/EventLines.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Game::Services::Analytics {
namespace {

TEST(AnalyticsWiring, EventsOfTheShippedGameAreReadBelowItsDataFolder) {
    const TemporaryFolder data;
    UiWorld world({.Registrations = {RegisterAllTypes}});
    Device::Settings().DataFolder = data.Path();
    world.ExpectWarning("GetRemoteTimeAsync] Request failed");  // there is no game server
    App::FillAppExtensions();
    Scenes::LoadNow(Mirel::Game::StartupSceneName);
    world.RunFrames();

    AnalyticsService& analytics = *AppService<AnalyticsService>();
    analytics.Initialise("p1");
    analytics.SendEvent(FirstLaunchEvent());

    const std::vector<JsonValue> lines = EventLines(data / "analytics/events.jsonl");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0]["user"]["current_player_stats"]["DefaultWeapon"].Text(), "");
    EXPECT_EQ(EventLines(data / "analytics/attribution.jsonl").size(), 1u);
    EXPECT_EQ(Core::Services::ServiceManager::Get<Core::CrashLoggingService>()->GetCrashProviderName(),
              "Veskar.Core.BasicCrashLoggingProvider");
}

}  // namespace
}  // namespace Veskar::Game::Services::Analytics
