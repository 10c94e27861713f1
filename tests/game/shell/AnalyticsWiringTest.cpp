/*
 * Launches the game up to its first transition and reads back the event files it wrote below the
 * phone's data folder, along with the name of the crash provider in use.
 */
#include "analytics/diagnostics/CrashLoggingService.h"
#include "tests/support/EventLines.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(AnalyticsWiring, EventsOfTheShippedGameAreReadBelowItsDataFolder) {
    const Phone phone;
    Launch game(phone);
    ASSERT_TRUE(game.Reaches("FSFtueTransition"));

    const std::vector<JsonValue> lines = EventLines(phone.Data / "analytics/events.jsonl");
    // Stops the test on a wrong count, because lines[0] would be out of bounds in an empty list.
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[0]["user"]["current_player_stats"]["DefaultWeapon"].Text(), "");
    EXPECT_EQ(lines[0]["user"]["current_gold"].AsInteger(), 5000);
    EXPECT_EQ(EventLines(phone.Data / "analytics/attribution.jsonl").size(), 2u);
    EXPECT_EQ(Core::Services::ServiceManager::Get<Core::CrashLoggingService>()->GetCrashProviderName(),
              "Veskar.Core.BasicCrashLoggingProvider");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
