#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Operations.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

struct Sound : IAsset {};
struct Picture : IAsset {};

struct Door : Component {
    void Plain() { Heard += "plain;"; }
    void WithSound(Sound*) { Heard += "sound;"; }
    void WithText(const std::string& text) { Heard += text + ";"; }
    void WithInteger(int number) { Heard += std::to_string(number) + ";"; }
    void WithFloat(float number) { Heard += number == 0.5f ? "half;" : "?"; }
    void WithEvent(const OperationEvent& event) { Heard += "event " + event.Operation + ";"; }
    void Jam() { throw Error("jammed"); }

    std::string Heard;
};

struct Gate : Door {};

TEST(Operations, AreTriedInAFixedOrder) {
    TestWorld world;
    auto door = Global<TypeRegistry>().Add<Door>();
    Gate& gate = world.Add<Gate>("Gate");
    Sound sound;
    Picture picture;
    const auto call = [&](IAsset& object) { EXPECT_TRUE(CallOperation(gate, {"Open", &object, "text", 7, 0.5f})); };

    door.Operation("Open", &Door::WithEvent);
    call(sound);
    door.Operation("Open", &Door::WithFloat);
    call(sound);
    door.Operation("Open", &Door::WithInteger);
    call(sound);
    door.Operation("Open", &Door::WithSound).Operation("Open", &Door::WithText);
    call(picture);
    call(sound);
    door.Operation("Open", &Door::Plain);
    call(sound);

    EXPECT_EQ(gate.Heard, "event Open;half;7;text;sound;plain;");
}

TEST(Operations, GoToTheFirstOrToAll) {
    TestWorld world;
    Global<TypeRegistry>().Add<Door>().Operation("Open", &Door::Plain).Operation("Jam", &Door::Jam);
    Door& first = world.Add<Door>("Hall");
    SceneObject& hall = first.GetObject();
    Door& second = hall.AddComponent<Door>();
    first.SetEnabled(false);

    OperationCall{{"Open"}, hall}.Invoke();
    SendOperation(hall, {"Open"});
    EXPECT_EQ(first.Heard, "plain;plain;");
    EXPECT_EQ(second.Heard, "plain;");

    SendOperation(hall, {"Jam"});
    world.ExpectError("jammed");
    EXPECT_EQ(world.CountLogged("jammed"), 2);

    EXPECT_FALSE(SendOperation(hall, {.Operation = "Knock", .RequiresReceiver = false}));
    EXPECT_FALSE(CallOperation(hall, {"Lock"}));
    world.ExpectError("'Hall' has no receiver for the operation \"Lock\"");
}

}  // namespace
}  // namespace Veskar
