// The shipped game from its first launch on: its first three arenas, and with SOAK=1 all of them.

#include "engine/device/Hardware.h"
#include "tests/career/Career.h"
#include "tests/support/Soak.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_mostRuns = 200;
constexpr int k_mostMegabytes = 150;

bool GoesOn(Career& career) {
    if (IsSoaking()) return !career.HasWonEverything() && career.Runs().size() < k_mostRuns;
    return career.Runs().size() < 3;
}

int MegabytesInUse() {
    return static_cast<int>(MemoryUse::Measure().Resident / 1'000'000);
}

TEST(CareerTest, LeadsFromTheFirstLaunchToTheLastArena) {
    const Phone phone;
    Career career(phone);
    while (GoesOn(career)) {
        career.PlayOneRun();
        career.SpendWhatItHas();
        EXPECT_LT(MegabytesInUse(), k_mostMegabytes);
    }
    EXPECT_TRUE(!IsSoaking() || career.HasWonEverything());
}

TEST(CareerTest, IsTheSameAfterARestartBetweenAnyTwoRuns) {
    const Phone phone;
    Career career(phone);
    while (GoesOn(career)) {
        career.PlayOneRun();
        career.SpendWhatItHas();
        const std::vector<std::string> before = career.Belongings();
        career.Restart();
        career.PlayUntil([&] { return career.Game().TopState() == "FSMainMenu"; });
        EXPECT_EQ(career.Belongings(), before);
    }
    EXPECT_TRUE(!IsSoaking() || career.HasWonEverything());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
