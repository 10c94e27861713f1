// The shop's cooldowns in the whole game, on the clock that the server sets and the phone's uptime moves on.

#include <filesystem>

#include "framework/flow/mono/AppMono.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "tests/support/ListedOffers.h"
#include "tests/support/shell/Launch.h"

namespace Veskar::Mirel::Game::Shop {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr TimeSpan k_month = TimeSpan::FromDays(31);

/// At noon the player has taken all that costs nothing. The chest returns in an hour, the advert at midnight, the gems
/// in twenty hours and the prize never.
class ShopClock : public testing::Test {
protected:
    ShopClock() {
        Launch game(_phone);
        game.WinFirstArena();
        game.Account().ArenaAccountProgression.CompleteArena(0);
        game.Run(1);
        for (const char* itemId : {"prize_1", "deck_chest", "gems_pinch"})
            Find(itemId)->ProcessShopOfferPurchaseAttempt();

        EXPECT_TRUE(game.Reaches("FSGame"));
        Find("gems_pinch")->ProcessShopOfferPurchaseAttempt();
        EXPECT_TRUE(game.RunUntil([] { return Gifts().empty(); }, 10));
        game.Run(0.5);  // for the cloud's answer
    }

    static std::shared_ptr<ShopOffer> Find(const std::string& itemId) {
        return FindOffer(*AppService<ShopService>(), itemId);
    }

    /// Those of the four that can be had now.
    static std::vector<std::string> Gifts() {
        std::vector<std::string> gifts;
        if (Find("prize_1")) gifts.push_back("prize");
        if (Find("deck_chest")->PaymentMethod().Index() == 0) gifts.push_back("chest");
        if (const auto pinch = Find("gems_pinch")) gifts.push_back(pinch->PaymentMethod().Index() ? "advert" : "gems");
        return gifts;
    }

    /// Starts the game on a copy of the phone, so that each start finds what noon has left.
    Launch& Start(const LaunchSettings& settings) {
        _game.reset();
        _copy.emplace();
        Copy(_phone.Data, _copy->Data);
        Copy(*_phone.Cloud, *_copy->Cloud);
        _game.emplace(*_copy, settings);
        if (!settings.HasNetwork)
            _game->AllowAnyLog();
        else if (settings.ClockAhead > TimeSpan::Zero())
            _game->ExpectError("already expired at session creation");  // by the phone's clock
        EXPECT_TRUE(_game->Reaches("FSTransitionScreen"));
        return *_game;
    }

private:
    static void Copy(const TemporaryFolder& from, const TemporaryFolder& to) {
        std::filesystem::copy(from.Path(), to.Path(), std::filesystem::copy_options::recursive);
    }

    Phone _phone;
    std::optional<Phone> _copy;
    std::optional<Launch> _game;
};

TEST_F(ShopClock, CooldownsOutlastARestartAndEndEachInItsTime) {
    for (const bool hasNetwork : {true, false}) {
        SCOPED_TRACE(hasNetwork);
        Start({.Later = TimeSpan::FromMinutes(59), .HasNetwork = hasNetwork});
        EXPECT_THAT(Gifts(), IsEmpty());
        Start({.Later = TimeSpan::FromMinutes(61), .HasNetwork = hasNetwork});
        EXPECT_THAT(Gifts(), ElementsAre("chest"));
        Start({.Later = k_month, .HasNetwork = hasNetwork});
        EXPECT_THAT(Gifts(), ElementsAre("chest", "gems"));
    }
}

TEST_F(ShopClock, TheAdvertReturnsAtMidnightWhileTheGameRuns) {
    Launch& game = Start({.Later = TimeSpan::FromHours(12) - TimeSpan::FromSeconds(6)});
    EXPECT_THAT(Gifts(), ElementsAre("chest"));

    ASSERT_TRUE(game.RunUntil([] { return Gifts().size() > 1; }, 10));
    EXPECT_THAT(Gifts(), ElementsAre("chest", "advert"));
    EXPECT_NEAR((game.Server->Date() - DateTime::Utc(2030, 1, 2)).TotalSeconds(), 0.5, 1.5);
}

TEST_F(ShopClock, AClockSetAheadCountsOnlyAfterARebootAndWithoutTheServer) {
    constexpr TimeSpan later = TimeSpan::FromMinutes(5);
    Start({.Later = later, .ClockAhead = k_month, .HasNetwork = false});
    EXPECT_THAT(Gifts(), IsEmpty());
    Start({.Later = later, .ClockAhead = k_month});
    EXPECT_THAT(Gifts(), IsEmpty());
    Start({.Later = later, .ClockAhead = k_month, .Uptime = TimeSpan::Zero()});
    EXPECT_THAT(Gifts(), IsEmpty());

    Start({.Later = later, .ClockAhead = k_month, .Uptime = TimeSpan::Zero(), .HasNetwork = false});
    EXPECT_THAT(Gifts(), ElementsAre("chest", "gems"));
}

TEST_F(ShopClock, AClockSetBackHoldsUpNothingThatReturns) {
    Start({.Later = TimeSpan::FromHours(2), .ClockAhead = -k_month, .Uptime = TimeSpan::Zero(), .HasNetwork = false});
    EXPECT_THAT(Gifts(), ElementsAre("chest", "gems"));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Shop
