#include "framework/timer/TimerBase.h"
#include "framework/timer/TimerMonitoringService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Game::Timer {
namespace {

class MemoryTimer final : public TimerBase {
public:
    using TimerBase::TimerBase;
    DateTime StartTime() const override { return _startTime; }
    TimeSpan Duration() const override { return _duration; }
    DateTime PausedSince() const override { return _pausedSince; }
    TimeSpan TimePaused() const override { return _timePaused; }

private:
    void StoreStartTime(DateTime startTime) override { _startTime = startTime; }
    void StoreDuration(TimeSpan duration) override { _duration = duration; }
    void StorePausedSince(DateTime pausedSince) override { _pausedSince = pausedSince; }
    void StoreTimePaused(TimeSpan timePaused) override { _timePaused = timePaused; }

    DateTime _startTime, _pausedSince;
    TimeSpan _duration, _timePaused;
};

struct Timers : testing::Test, Framework::WallClock::ITimeService {
    DateTime ClockUtc() const override { return Now; }
    DateTime ClockLocal() const override { return Now.AddHours(2); }

    std::shared_ptr<MonitoredTimer> Started(const std::string& name, int seconds, bool isUtcTime = true) {
        auto timer = std::make_shared<MonitoredTimer>(std::make_shared<MemoryTimer>(name, *this, isUtcTime));
        timer->TimerExpiredEvent.Subscribe([this](MonitoredTimer& expired) { Expiries += expired.Name(); });
        TimerUtils::InitializeOrExtendTimer(*timer, TimeSpan::FromSeconds(seconds));
        return timer;
    }

    std::shared_ptr<MonitoredTimer> Monitored(const std::string& name, int seconds) {
        auto timer = Started(name, seconds);
        Service.AddTimer(timer);
        return timer;
    }

    /// Tells who expired.
    std::string Pass(int seconds) {
        Now = Now.AddSeconds(seconds);
        Service.Update();
        return std::exchange(Expiries, "");
    }

    TestWorld World;
    DateTime Now{2024, 3, 1, 10};
    TimerMonitoringService Service;
    std::string Expiries;
};

TEST_F(Timers, StandStillDuringAPauseAndExpireOnlyPastTheirDuration) {
    const auto timer = Monitored("a", 600);
    Pass(120);
    EXPECT_TRUE(timer->Pause());
    EXPECT_FALSE(timer->Pause());
    Pass(180);
    EXPECT_TRUE(timer->Resume());
    Pass(60);
    EXPECT_EQ(timer->DebugString(),
              "Name: a  Started 03/01/2024 10:00  Ending 03/01/2024 10:13  Elapsed 0:03:00  Remaining 0:07:00"
              "  Duration 0:10:00  Paused for 0:03:00  Expiry Latch False");

    EXPECT_EQ(Pass(420), "");
    EXPECT_EQ(Pass(1), "a");
    EXPECT_EQ(Pass(1), "");
}

TEST_F(Timers, ExpireInOrderOfTheirEndsAlsoWhenExtended) {
    const auto extended = Monitored("a", 5);
    Monitored("b", 20);
    Monitored("c", 20);
    Service.RemoveTimer(*Monitored("d", 1));
    TimerUtils::InitializeOrExtendTimer(*extended, TimeSpan::FromSeconds(30));

    EXPECT_EQ(Pass(21), "cb");
    EXPECT_EQ(Pass(15), "a");
}

TEST_F(Timers, ALocalOneDoesNotWaitForALaterOneInUtc) {
    Monitored("a", 600);
    Service.AddTimer(Started("b", 10, /*isUtcTime=*/false));
    EXPECT_EQ(Pass(11), "b");
}

TEST_F(Timers, OneThatIsStartedAgainHoldsUpNoOther) {
    const auto restarted = Monitored("a", 10);
    Monitored("b", 12);
    Pass(9);
    restarted->Start();
    EXPECT_EQ(Pass(4), "b");
}

TEST_F(Timers, ARestartForgetsEarlierPauses) {
    const auto timer = Monitored("a", 10);
    timer->Pause();
    Pass(100);
    timer->Resume();
    EXPECT_EQ(Pass(11), "a");

    TimerUtils::InitializeOrExtendTimer(*timer, TimeSpan::FromSeconds(30));
    EXPECT_EQ(Pass(31), "a");
}

TEST_F(Timers, AnExpiryHandlerMayStartItsTimerAgainOrRemoveIt) {
    Monitored("a", 10)->TimerExpiredEvent.Subscribe(
        [](MonitoredTimer& timer) { TimerUtils::InitializeOrExtendTimer(timer, TimeSpan::FromSeconds(5)); });
    Monitored("b", 8)->TimerExpiredEvent.Subscribe([this](MonitoredTimer& timer) { Service.RemoveTimer(timer); });

    EXPECT_EQ(Pass(11), "ba");
    EXPECT_EQ(Pass(6), "a");
}

TEST_F(Timers, OneThatRanOutUnwatchedIsAnnouncedOnBeingAdded) {
    const auto timer = Started("a", 10);
    Pass(11);
    Service.AddTimer(timer);
    Service.AddTimer(timer);
    EXPECT_EQ(Expiries, "a");
    World.ExpectError("timer with name a already added");
}

TEST_F(Timers, OneStartedTwiceIsAnnouncedOnce) {
    Monitored("a", 10)->Start();
    EXPECT_EQ(Pass(11), "a");
    World.ExpectError("expiry latch state AlreadyExpired. Removing");
}

}  // namespace
}  // namespace Veskar::Game::Timer
