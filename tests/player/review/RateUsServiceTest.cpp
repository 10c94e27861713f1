/*
 * Checks how often the review popup may appear and where a player is sent when the store gives no
 * ticket. A fake store notes what it was last told to show; the fixture moves the clock, starts a
 * new service on the same save folder and hands that note back, so earlier requests are known only
 * from saved files.
 */
#include "app/AllTypes.h"
#include "engine/base/Tasks.h"
#include "engine/device/Device.h"
#include "game/shell/QORVFileSystems.h"
#include "player/review/IAppStore.h"
#include "player/review/RateUsService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::RateUs {
namespace {

struct NotingStore final : IAppStore {
    std::optional<std::string> Ticket = "review";
    std::string Shown;

    Task<std::optional<std::string>> RequestReviewFlow() override { return CompletedTask(Ticket); }
    void LaunchReviewFlow(const std::string& ticket) override { Shown = ticket; }
    void OpenGpStorePage(const std::string&) override { Shown = "page"; }
    void OpenAmazonStorePage(const std::string&) override { Shown = "other page"; }
};

class Review : public testing::Test {
protected:
    /// What the store shows for a request after a new start, that many days after the last one.
    std::string AskAfter(int days, bool force = false) {
        Clock::SetUtcNow(Clock::UtcNow() + TimeSpan::FromDays(days));
        const Game::QORVFileSystems files(Device::SaveFolder());
        RateUsService(_store, files.Unencrypted, files.Encrypted).ShowInAppReviewPopup(force);
        return std::exchange(_store->Shown, {});
    }

    TestWorld _world{{.Registrations = {RegisterAllTypes}}};
    std::shared_ptr<NotingStore> _store = std::make_shared<NotingStore>();
};

TEST_F(Review, IsAskedForThreeTimesInAYearUnlessForced) {
    // Days 0, 100 and 200. On day 364 all three are still within the year; on day 365 the first
    // drops out.
    for (const int days : {0, 100, 100}) EXPECT_EQ(AskAfter(days), "review");
    EXPECT_EQ(AskAfter(164), "");
    EXPECT_EQ(AskAfter(1), "review");

    EXPECT_EQ(AskAfter(0, true), "review");
    // Day 465 frees the place of day 100, but day 200 and the two requests of day 365 still make
    // three.
    EXPECT_EQ(AskAfter(100), "") << "the forced one has taken the place that came free";
}

TEST_F(Review, IsAskedForAgainThoughTheClockWasOnceAhead) {
    for (const int days : {3650, 0, 0}) EXPECT_EQ(AskAfter(days), "review");
    // Day 650, with three requests dated day 3650: dates in the future must not count.
    EXPECT_EQ(AskAfter(-3000), "review");
}

TEST_F(Review, GoesTheWayOfTheBuildsStore) {
    using enum BuildManager::StoreVendor;
    _store->Ticket.reset();
    for (const auto& [vendor, shown] :
         {std::pair{GooglePlay, "page"}, {Amazon, "other page"}, {Apple, ""}, {BrowserGeneric, ""}}) {
        BuildManager::Build::Data().StoreVendor = vendor;
        // Forced, since the fourth request of one day would otherwise meet the limit.
        EXPECT_EQ(AskAfter(0, true), shown);
    }
}

}  // namespace
}  // namespace Veskar::Core::RateUs
