/*
 * Checks the service that stops game time while there is a reason to pause. Reasons can be added
 * and removed directly, or held by an object that gives its hold up when it goes, and both ways
 * end in the same clock, joystick handler and events. The fixture puts the service into an app's
 * service manager, where a component made from JSON can reach it too.
 */
#include "engine/base/Clock.h"
#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Operations.h"
#include "framework/flow/mono/AppMono.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/common/timescale/Types.h"
#include "tests/player/joystick/JoystickWorld.h"

namespace Veskar::Mirel::Game::Services {
namespace {

class Pausing : public Core::Template::Joystick::JoystickWorld {
protected:
    TimeScaleService& time =
        world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager().AddNewService<TimeScaleService>();
};

TEST_F(Pausing, LastsWhileAnyReasonIsLeftHoweverOftenItWasAdded) {
    time.Bind(&handler);
    time.AddPauseReason(PauseReason::UI);
    time.AddPauseReason(PauseReason::SceneTransition);
    time.AddPauseReason(PauseReason::SceneTransition);
    time.RemovePauseReason(PauseReason::UI);
    EXPECT_EQ(Clock::TimeScale(), 0);
    EXPECT_FALSE(handler.IsEnabled());

    // A reason added twice goes with one removal, unlike holds, which are counted by holder.
    time.RemovePauseReason(PauseReason::SceneTransition);
    EXPECT_EQ(Clock::TimeScale(), 1);
    EXPECT_TRUE(handler.IsEnabled());
}

TEST_F(Pausing, IsHeldUntilTheLastOfItsHoldersHasGoneThoughAListenerFails) {
    time.OnResume.Subscribe([] { throw Error("deaf"); });
    std::optional<PauseHold> popup = time.Hold(PauseReason::UI);
    PauseHold screen = time.Hold(PauseReason::UI);
    popup.reset();
    EXPECT_EQ(Clock::TimeScale(), 0);

    // The new hold is made before the old one is let go by the assignment, so the game stays
    // paused throughout.
    screen = time.Hold(PauseReason::SceneTransition);
    EXPECT_EQ(Clock::TimeScale(), 0);
    screen.reset();
    // The listener throws during this resume, and time must still run again; the error ends up in
    // the log.
    EXPECT_EQ(Clock::TimeScale(), 1);
    world.ExpectError("deaf");
}

TEST_F(Pausing, IsToldOfEveryTimeAndBeforeTheTimeScaleChanges) {
    std::vector<std::pair<bool, float>> seen;
    const auto look = [&] { seen.emplace_back(time.IsPaused(), Clock::TimeScale()); };
    time.OnPause.Subscribe(look);
    time.OnResume.Subscribe(look);

    time.GameSpeed = 2;
    // Removing a reason that was not there still tells the listeners, and afterwards the new speed
    // reaches the clock.
    time.RemovePauseReason(PauseReason::Debug);
    time.AddPauseReason(PauseReason::UI);
    time.RemovePauseReason(PauseReason::UI);
    // Each pair is the state already changed and the clock not yet: the first sees 1 before the
    // speed of 2 applies, the pause sees 2, and the resume still sees 0.
    EXPECT_THAT(seen, testing::ElementsAre(std::pair(false, 1), std::pair(true, 2), std::pair(false, 0)));
}

TEST_F(Pausing, IsAskedForByNameAndOutlivesTheJoystick) {
    time.Bind(&handler);
    // The bound handler goes with the joystick, so the pause and resume below have to work without
    // it.
    joystick.Destroy();
    world.RunFrames();

    RegisterTimeScaleTypes(Global<TypeRegistry>());
    Assets::AddFile(
        "Switch.json",
        R"({ "Name": "Switch", "Components": [{ "$type": "PauseReasonChanger", "PauseReason": "Debug" }] })");
    CallOperation(Assets::Load<Template>("Switch")->Instantiate(), {"AddPauseReason"});
    EXPECT_EQ(Clock::TimeScale(), 0);

    time.RemovePauseReason(PauseReason::Debug);
    EXPECT_FALSE(time.IsPaused());
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Services
