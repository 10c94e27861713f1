// Times whole frames, logic and drawing, by the clock on the wall. That says something only on a machine with nothing
// else to do, so it is asked for: `TIMED=1 build/dev/bin/tests_game_screens_gear --gtest_filter='GearPace.*'`.

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <iostream>
#include <numeric>

#include "engine/render/Display.h"
#include "engine/ui/controls/ScrollView.h"
#include "tests/game/screens/gear/GearMenu.h"

namespace Veskar::Mirel::Game {
namespace {

/// Milliseconds for a frame.
struct Pace {
    double Mean = 0;
    double Worst = 0;
};

Pace TimeFrames(const char* name, GearMenu& game, int count, const std::function<void(int)>& before = {}) {
    using Watch = std::chrono::steady_clock;
    std::vector<double> times;
    for (int frame = 0; frame < count; ++frame) {
        const auto start = Watch::now();
        if (before) before(frame);
        game.RunFrames();
        Display::DrawUnseen();
        times.push_back(std::chrono::duration<double, std::milli>(Watch::now() - start).count());
    }
    const Pace pace{std::reduce(times.begin(), times.end()) / count, std::ranges::max(times)};
    std::cout << Format("{0}: mean {1:0.0} ms, worst {2:0.0} ms\n", name, pace.Mean, pace.Worst);
    return pace;
}

TEST(GearPace, ThreeHundredPiecesOpenWithoutAStallAndScrollAtSixtyFramesASecond) {
    if (!std::getenv("TIMED")) GTEST_SKIP() << "Set TIMED=1 on a quiet machine";
    const Phone phone;
    GearMenu game(phone, CrowdedGear());
    TimeFrames("the main menu, from its first picture", game, 60);

    game.Send("Gear");
    EXPECT_LE(TimeFrames("opening", game, 90).Worst, 50);
    ASSERT_EQ(game.TopState(), "FSGearScreen");

    constexpr int k_frames = 300;  // from the first row to the last
    auto& list = *Scenes::FindObject("GearScreen/Body/Halves/Shelf/List")->GetComponent<ScrollView>();
    const auto scroll = [&](int frame) { list.SetPosition({0, 1 - (frame + 1.f) / k_frames}); };
    EXPECT_LE(TimeFrames("scrolling", game, k_frames, scroll).Mean, 1000 / 60.0);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
