#include "engine/base/Format.h"
#include "engine/reflect/Members.h"
#include "framework/arbitration/ArbitrationManager.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Arbitration {
namespace {

using Offer = ArbitrationContestant<int, std::string>;

enum class Bar { Top, Bottom };
ORVANE_ENUM(Bar, Top, Bottom)

using Bars = EnumArbitrationManager<Bar, int, std::string>;

TEST(Arbitrator, TellsOfNewWinnersAndOfNewValues) {
    std::string log;
    const auto handler = std::make_shared<ArbitrationEventHandler<int, std::string>>();
    handler->OnWinningContestantChangedEvent.Subscribe([&](auto* winner) { log += winner ? winner->Name() : "none"; });
    handler->OnValueChangedEvent.Subscribe([&](const std::string& value) { log += "=" + value; });
    SortedListArbitrator<int, std::string> colour(handler);

    const auto menu = Offer::CreateContestant(2, "red", "Menu");
    EXPECT_TRUE(colour.AddContestant(menu));
    EXPECT_FALSE(colour.AddContestant(menu));
    colour.AddContestant(Offer::CreateContestant(1, "blue", "Scene"));
    EXPECT_EQ(std::exchange(log, {}), "Menu=red");

    colour.AddContestant(Offer::CreateContestant(3, "red", "Popup"));
    EXPECT_EQ(std::exchange(log, {}), "Popup");
    colour.RemoveContestant(menu);
    colour.RemoveContestantsByName("Popup");
    EXPECT_EQ(std::exchange(log, {}), "Scene=blue");

    colour.RemoveAllContestants();
    EXPECT_EQ(colour.CurrentValue(), "");
    colour.AddContestant(Offer::CreateContestant(1, "blue", "Again"));
    EXPECT_EQ(log, "noneAgain");
}

TEST(Arbitrator, CanLetTheLowestBidWin) {
    SortedListArbitrator<int, int> cheapest(nullptr, false);
    for (int bid : {5, 2, 7}) cheapest.AddContestant(ArbitrationContestantIntBid<int>::CreateContestant(bid, bid * 10));
    EXPECT_EQ(cheapest.CurrentValue(), 20);
}

TEST(ArbitrationManager, DeliversTheLatestValuesInBatches) {
    std::string log;
    Bars bars;
    bars.ArbitratorChanged.Subscribe([&](Bar bar, const std::string& value) { log += Format("{0}={1} ", bar, value); });
    bars.ArbitrationChanged.Subscribe([&] { log += "done"; });
    bars.Init();

    bars.AddContestant({Bar::Bottom, 0, "dim"});
    bars.AddContestants(Bars::All(1, "shown", {{Bar::Top, 1, "ignored"}, {Bar::Bottom, 2, "hidden"}}));
    bars.Update();
    bars.Update();
    EXPECT_EQ(std::exchange(log, {}), "Bottom=hidden Top=shown done");

    bars.RemoveContestant({Bar::Bottom, 2, "another record"});
    bars.Update();
    EXPECT_EQ(log, "");
    bars.RemoveContestant({Bar::Bottom, 2, "hidden"});
    bars.Update();
    EXPECT_EQ(log, "Bottom=dim done");
}

}  // namespace
}  // namespace Veskar::Framework::Arbitration
