#include <set>

#include "services/backoff/BackOffTracker.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Core::CommunicationServices::Utils {
namespace {

using Tracker = BackOffTracker<std::string>;
constexpr double k_now = 1000;

std::vector<double> DelaysOf(Tracker tracker, int failures) {
    std::vector<double> delays;
    while (std::ssize(delays) < failures) {
        tracker.TrackAttemptFailed("file", k_now);
        delays.push_back(tracker.GetTimeToNextAttempt("file") - k_now);
    }
    return delays;
}

TEST(BackOff, DelaysFollowTheirCurveUpToTheCap) {
    using testing::ElementsAre;
    EXPECT_THAT(DelaysOf(Tracker::CreateBackOffTrackerExponential(5, 120), 5), ElementsAre(10, 20, 40, 80, 120));
    EXPECT_THAT(DelaysOf(Tracker::CreateBackOffTrackerLinear(20, 60, 15), 5), ElementsAre(20, 30, 45, 60, 60));
    EXPECT_THAT(DelaysOf(Tracker::CreateBackOffTrackerLinear(90, 60, 15), 2), ElementsAre(60, 60));
    EXPECT_EQ(DelaysOf(Tracker::CreateBackOffTrackerExponential(5, 120), 2000).back(), 120);
}

TEST(BackOff, JitterDrawsEveryWholeSecondBelowItsBoundAndNeverOverflows) {
    TestWorld world;
    std::set<double> drawn;
    for (int draw = 0; draw < 200; ++draw)
        drawn.insert(DelaysOf(Tracker::CreateBackOffTrackerFullJitter(2, 120), 1)[0]);
    EXPECT_THAT(drawn, testing::ElementsAre(0, 1, 2, 3));
    EXPECT_THAT(DelaysOf(Tracker::CreateBackOffTrackerFullJitter(5, 1LL << 40), 100), testing::Each(testing::Ge(0)));
}

TEST(BackOff, AKeyWaitsUntilItsTimeHasPassedAndASuccessForgetsIt) {
    Tracker tracker = Tracker::CreateBackOffTrackerExponential(5, 120);
    tracker.TrackAttemptFailed("file", k_now);
    EXPECT_TRUE(tracker.CanMakeAttempt("other", k_now));
    EXPECT_FALSE(tracker.CanMakeAttempt("file", k_now + 10));
    EXPECT_TRUE(tracker.CanMakeAttempt("file", k_now + 10.001));

    tracker.TrackAttemptSuccessful("file");
    EXPECT_EQ(tracker.GetAttemptsCount("file"), 0u);

    auto byPointer = BackOffTracker<const int*>::CreateBackOffTrackerExponential(5, 120);
    byPointer.TrackAttemptFailed(nullptr, k_now);
    EXPECT_FALSE(byPointer.HasAttempted(nullptr));
}

}  // namespace
}  // namespace Veskar::Core::CommunicationServices::Utils
