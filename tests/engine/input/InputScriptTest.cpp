#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/input/InputScript.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(InputScript, PlaysEveryKindOfEventAtItsSecond) {
    TestWorld world;
    InputScript script = InputScript::Parse(
        "# out of order, and with another system's line ends\r\n"
        "6 focus off\r\n\r\n"
        "1.5 touch 0 began 360 200  # the stick\n2 mouse down 10 20\n3 key down 27\n4 axis Horizontal 0.5\n5 pause on");

    script.PlayUntil(1.9);
    Input::BeginFrame();
    ASSERT_EQ(Input::PressCount(), 1);
    EXPECT_EQ(Input::Touches()[0].Position, Vector2(360, 200));

    script.PlayUntil(5);
    Input::BeginFrame();
    EXPECT_EQ(Input::GetMouse().Position, Vector2(10, 20));
    EXPECT_TRUE(Input::KeyWentDown(Key::Escape));
    EXPECT_EQ(Input::AxisValue(Axis::Horizontal), 0.5f);
    EXPECT_TRUE(Lifecycle::IsPaused());
    EXPECT_TRUE(Lifecycle::HasFocus());

    script.PlayUntil(6);
    EXPECT_FALSE(Lifecycle::HasFocus());
    EXPECT_TRUE(script.IsOver());
}

TEST(InputScript, NamesTheLineItCannotRead) {
    for (const std::string line :
         {"touch 0 began 1 1", "-1 pause on", "nan pause on", "1 jump", "1 touch 0 begun 1 1", "1 touch 0 began 1",
          "1 mouse down 1 inf", "1 key down 27x", "1 key down 9999", "1 axis Horizontal 2", "1 pause on off", "1"}) {
        EXPECT_THAT([&] { InputScript::Parse("0 focus on\n" + line); },
                    testing::ThrowsMessage<Error>(testing::StartsWith("line 2: expected ")))
            << line;
    }
}

}  // namespace
}  // namespace Orvane
