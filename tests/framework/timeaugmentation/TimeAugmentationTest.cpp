#include "engine/base/Clock.h"
#include "framework/timeaugmentation/TimeAugmentationService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Timing::TimeAugmentation {
namespace {

TEST(TimeAugmentation, TellsOfEverySettingUntilItIsReset) {
    Referable listener;
    std::vector<float> heard;
    TimeAugmentation channel;
    channel.SubscribeToChange(&listener, [&](float scale) { heard.push_back(scale); });
    channel.SetTimeScale(2);
    channel.SetTimeScale(2);
    channel.Reset();
    channel.SetTimeScale(3);
    EXPECT_THAT(heard, testing::ElementsAre(2, 2, 1));
}

TEST(TimeAugmentation, ChannelsScaleTheFrameEachOnTheirOwn) {
    TestWorld world;
    world.RunFrames();
    TimeAugmentationService service(3);
    for (const int channel : {-1, 1, 3}) service.SetTimeScale(channel, 0.5f);

    EXPECT_FLOAT_EQ(service.DeltaTime(1), Clock::FrameTime() / 2);
    for (const int channel : {-1, 0, 2, 3}) {
        EXPECT_FALSE(service.HasAugmentation(channel));
        EXPECT_EQ(service.DeltaTime(channel), Clock::FrameTime());
    }
    service.ResetAllTimeScales();
    EXPECT_FALSE(service.HasAugmentation(1));
}

}  // namespace
}  // namespace Veskar::Framework::Timing::TimeAugmentation
