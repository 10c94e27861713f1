/*
 * Sends haptic triggers through the service and its queue down to the device's vibration hook,
 * which notes the effect names in _felt. The queue moves on when Run calls HandleUpdate, so a test
 * must let time pass with Run before it looks at what was felt. One test uses a queue of its own
 * with the adapter that logs.
 */
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "framework/flow/mono/AppMono.h"
#include "player/haptics/HapticFeedbackService.h"
#include "player/haptics/HapticService.h"
#include "player/haptics/HapticTrigger.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Haptics {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Vibration : public testing::Test {
protected:
    Vibration() {
        Device::Settings().Vibrate = [this](const std::string& effect, int) { _felt.push_back(effect); };
        _haptics.Initialise();
    }

    // Measures unscaled time, so it also ends when a test has set the time scale to 0. The queue
    // is updated before each frame.
    void Run(double seconds) {
        for (const double end = Clock::UnscaledTime() + seconds; Clock::UnscaledTime() < end; _world.RunFrames())
            _queue.HandleUpdate(Clock::FrameTime());
    }

    TestWorld _world;
    Core::Haptics::HapticFeedbackService _queue{1, 2};
    HapticService& _haptics =
        _world.Add<Flow::Mono::AppMono>("Application").ServiceManager().AddNewService<HapticService>(_queue);
    std::vector<std::string> _felt;
};

TEST_F(Vibration, PlaysOneAtATimeByPriorityAndDropsWhatIsBeyondItsLimits) {
    // With scaled time standing still, the effects must still start and end.
    Clock::SetTimeScale(0);
    _haptics.TriggerSelection(1);
    _haptics.TriggerLight(5);
    // Light and Medium share priority 5, and the later one plays first. Selection has priority 1
    // and comes last although it was triggered first.
    _haptics.TriggerMedium(5);
    _haptics.TriggerHard(9);  // the buffer is full
    Run(0.05);
    EXPECT_THAT(_felt, ElementsAre("vibrateAsImpactMedium"));

    _haptics.TriggerHard(9);  // an effect is running
    Run(1);
    EXPECT_THAT(_felt, ElementsAre("vibrateAsImpactMedium", "vibrateAsImpactLight", "vibrateAsSelection"));
}

TEST_F(Vibration, ADelayStandsStillWhileItIsSwitchedOff) {
    // Of the 0.5 s delay, 0.3 s pass before the switch-off. The second spent switched off does not
    // count, the next 0.1 s makes 0.4, and the last 0.2 s goes past the end.
    _haptics.TriggerHard(1, 0.5f);
    Run(0.3);
    _haptics.SetEnabled(false);
    // Triggered while switched off, so it is dropped and not kept for later: Light never shows up
    // in _felt.
    _haptics.TriggerLight();
    Run(1);
    // 7 is the fallback for a missing entry, so reading 0 proves that the choice was stored.
    EXPECT_EQ(Preferences::GetInt("Haptic", 7), 0);

    _haptics.SetEnabled(true);
    Run(0.1);
    EXPECT_THAT(_felt, IsEmpty());
    Run(0.2);
    EXPECT_THAT(_felt, ElementsAre("vibrateAsImpactHard"));
}

TEST_F(Vibration, AtADeskEachEffectIsLoggedAndEnds) {
    Core::Haptics::HapticFeedbackService queue(1, 2, std::make_unique<Core::Haptics::EditorHapticsAdapter>());
    queue.SetEnabled(true);
    queue.QueueHapticEffect(HapticEffectType::ImpactHard, 1, 0);
    // An update of zero seconds is enough to start an effect without delay. Nothing updates this
    // queue afterwards, so its capacity must come back through passing frames alone.
    queue.HandleUpdate(0);
    EXPECT_EQ(_world.CountLogged("[EditorHapticsAdapter] Playing haptic effect: ImpactHard"), 1);
    EXPECT_FALSE(queue.HasCapacity());
    EXPECT_TRUE(_world.RunUntil([&] { return queue.HasCapacity(); }));
}

TEST_F(Vibration, ATriggerPlaysItsAssetOrSaysThatItHasNone) {
    // The trigger is given no asset of its own. The data passed by hand therefore plays, while the
    // plain call below has nothing to play and reports the object's name.
    auto& trigger = _world.Add<HapticTrigger>("Chest");
    HapticData light;
    light.EffectType = HapticEffectType::ImpactLight;
    trigger.TriggerHapticWithData(&light);
    Run(0.2);
    EXPECT_THAT(_felt, ElementsAre("vibrateAsImpactLight"));

    _world.ExpectError("TriggerHaptic was called but no HapticData was provided on object `Chest`");
    trigger.TriggerHaptic();
}

}  // namespace
}  // namespace Veskar::Framework::Haptics
