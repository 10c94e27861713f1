// An hour in which one pack more is wanted every minute or so, while the network is gone every few minutes, each time
// in another way. One hour is played as a rule; `SOAK=1 ./test BadNetwork` plays twenty.

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/net/Network.h"
#include "tests/content/delivery/DeliveryWorld.h"
#include "tests/support/Soak.h"

namespace Veskar::Framework::Content {
namespace {

constexpr int k_packCount = 30;

std::string NameOf(int pack) {
    return "P" + std::to_string(pack);
}

void PlayAnHour(int seed) {
    Core::DLCService::DlcPlace place;
    for (int pack = 0; pack < k_packCount; ++pack)
        place.Publish("dlc/1.0/" + Named(NameOf(pack)) + "_1.zip", ArchiveOf(NameOf(pack)));
    DeliveryWorld world(place);
    world.AllowAnyLog();
    world.Start();

    const std::vector<Fault> outages = {Faults::HangUpBefore(), Faults::CutShort(), Faults::Status(503)};
    Fault outage;
    int lostRequests = 0;
    const Fault loseRequests = [&](const std::function<Answer()>& route) {
        return outage ? ++lostRequests, outage(route) : route();
    };
    world.Server->Spoil("*", "/*", loseRequests, 1'000'000);

    RandomGenerator random(seed);
    int wanted = 0;
    while (Clock::UnscaledTime() < 3600) {
        if (wanted < k_packCount) world.Want(NameOf(wanted++), random.Range(0.3f, 1.f));
        outage = outage ? nullptr : outages[random.Index(outages.size())];
        Network::Settings().ForcedReachability =
            outage && random.Chance(0.3f) ? std::optional(Reachability::None) : std::nullopt;
        world.Run(outage ? random.Range(20.f, 120.f) : random.Range(60.f, 180.f));
    }

    EXPECT_GT(lostRequests, 10);
    for (int pack = 0; pack < k_packCount; ++pack) EXPECT_TRUE(world.IsMounted(NameOf(pack))) << NameOf(pack);
}

TEST(BadNetwork, AnHourOfDownloadsEndsWithEveryPackInstalled) {
    for (int seed = 1; seed <= SoakSize(1, 20); ++seed) {
        SCOPED_TRACE(seed);
        PlayAnHour(seed);
    }
}

}  // namespace
}  // namespace Veskar::Framework::Content
