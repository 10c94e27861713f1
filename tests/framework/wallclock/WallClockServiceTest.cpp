#include "engine/base/Clock.h"
#include "framework/wallclock/WallClockService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::WallClock {
namespace {

const DateTime k_noon = DateTime::Utc(2024, 3, 1, 12);

struct WallClockTest : testing::Test {
    WallClockTest() {
        TimeZone::SetFixedOffset(TimeSpan::FromHours(1));
        Clock::SetUtcNow(k_noon.AddSeconds(0.4));
        Service.emplace();
    }

    std::unique_ptr<MonitoredWallClockTime> Watch(std::string name, DateTime target, bool needsTicked = false) {
        auto monitor = std::make_unique<MonitoredWallClockTime>(WallClockTime(*Service, target), needsTicked);
        monitor->TickedEvent.Subscribe([=, this] { Heard += name; });
        monitor->ExpiredEvent.Subscribe([this] { Heard += "!"; });
        return monitor;
    }

    /// Updates that long after noon, and tells who ticked and, with a "!", expired.
    std::string At(double seconds) {
        Clock::SetUtcNow(k_noon.AddSeconds(seconds));
        Service->Update();
        return std::exchange(Heard, "");
    }

    TestWorld World;
    std::optional<WallClockService> Service;
    std::string Heard;
};

TEST_F(WallClockTest, TicksOnceASecondAndFiresOnce) {
    const auto ticking = Watch("a", k_noon.AddSeconds(3), true);
    const auto quiet = Watch("b", k_noon.AddSeconds(2));
    const auto past = Watch("c", k_noon, true);

    EXPECT_EQ(At(0.9), "");
    EXPECT_EQ(At(1.5), "a");
    EXPECT_EQ(ticking->ToString(), "00:00:02");
    EXPECT_EQ(At(2), "b!a");
    EXPECT_EQ(At(3), "a!");
    EXPECT_EQ(At(4), "");
    EXPECT_EQ(past->ToString(), "00:00:00");
}

TEST_F(WallClockTest, ALocalTargetFollowsTheTimeZone) {
    const auto local = Watch("a", DateTime(2024, 3, 1, 14, 0, 0, DateTimeKind::Local));
    const auto universal = Watch("b", DateTime(2024, 3, 1, 14));
    EXPECT_EQ(At(1), "");
    Service->DebugOverrideTimeZone = TimeSpan::FromHours(2);
    EXPECT_EQ(At(2), "a!");
}

TEST_F(WallClockTest, GoesBackOnlyByTheDebugOffset) {
    At(-3600);
    EXPECT_EQ(Service->ClockUtc(), k_noon);
    Service->SetDebugOffset(TimeSpan::FromHours(-1));
    At(0.5);
    EXPECT_EQ(Service->ClockUtc(), k_noon.AddHours(-1));
}

TEST_F(WallClockTest, AHandlerMayDisposeOfOrDestroyWhatIsDueInTheSameSecond) {
    auto first = Watch("a", k_noon.AddSeconds(1), true);
    auto disposed = Watch("b", k_noon.AddSeconds(2), true);
    auto destroyed = Watch("c", k_noon.AddSeconds(3), true);
    const auto last = Watch("d", k_noon.AddSeconds(4));
    first->ExpiredEvent.Subscribe([&] {
        disposed->Dispose();
        destroyed.reset();
        first.reset();
    });
    EXPECT_EQ(At(5), "a!d!");
    EXPECT_EQ(At(6), "");
}

}  // namespace
}  // namespace Veskar::Framework::WallClock
