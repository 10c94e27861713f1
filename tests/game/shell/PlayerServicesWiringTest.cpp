#include "app/AllTypes.h"
#include "app/Extensions.h"
#include "engine/device/Device.h"
#include "engine/device/TemporaryFolder.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/economy/events/GameEvents.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "player/consent/ConsentService.h"
#include "player/haptics/HapticService.h"
#include "player/review/RateUsService.h"
#include "tests/support/EventLines.h"
#include "tests/support/UiWorld.h"

namespace Veskar::Game {
namespace {

using Framework::Consent::ConsentService;

/// One start of the application, without a game server.
struct OfflineStart : UiWorld {
    explicit OfflineStart(const TemporaryFolder& data) : UiWorld({.Registrations = {RegisterAllTypes}}) {
        Device::Settings().DataFolder = data.Path();
        App::FillAppExtensions();
        Place(R"({"Template": "Prefabs/Application"})");
        RunFrames(2);
    }
};

TEST(PlayerServicesWiring, AnAcceptedConsentIsToldWithEventsAndOutlastsTheProgram) {
    const TemporaryFolder data;
    {
        OfflineStart world(data);
        ConsentService& consent = *AppService<ConsentService>();
        world.Await(consent.InitialiseAsync());
        EXPECT_TRUE(consent.CanShowConsentPopup());

        auto& analytics = *AppService<Services::Analytics::AnalyticsService>();
        analytics.Initialise("p1");
        analytics.SendEvent(Services::Analytics::FirstLaunchEvent());
        consent.SetConsentStatus(Framework::Consent::ConsentStatus::Accepted);
        analytics.SendEvent(Services::Analytics::FirstLaunchEvent());
    }
    const std::vector<JsonValue> lines = EventLines(data / "analytics/events.jsonl");
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0]["user"]["targeted_ads_allowed"], JsonValue(false));
    EXPECT_EQ(lines[1]["user"]["targeted_ads_allowed"], JsonValue(true));

    OfflineStart world(data);
    world.Await(AppService<ConsentService>()->InitialiseAsync());
    EXPECT_FALSE(AppService<ConsentService>()->CanShowConsentPopup());
}

TEST(PlayerServicesWiring, TheDeviceAsksForAReviewAndVibratesUntilThatIsSwitchedOff) {
    const TemporaryFolder data;
    int vibrations = 0;
    int reviews = 0;
    for (int start = 0; start < 2; ++start) {
        OfflineStart world(data);
        Device::Settings().Vibrate = [&](const std::string&, int) { ++vibrations; };
        Device::Settings().RequestReview = [&] { ++reviews; };
        AppService<Framework::Haptics::HapticService>()->TriggerLight();
        Core::Services::ServiceManager::Get<Core::RateUs::RateUsService>()->ShowInAppReviewPopup(false);
        world.RunFrames(3);
        AppService<Mirel::Game::SettingsService>()->ToggleVibration(false);
        world.RunFrames();
    }
    EXPECT_EQ(vibrations, 1);
    EXPECT_EQ(reviews, 2);
}

}  // namespace
}  // namespace Veskar::Game
