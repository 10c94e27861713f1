#pragma once

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/SceneObject.h"
#include "tests/support/TestWorld.h"

namespace Orvane {

/// Has members to animate, and keeps what events tell it.
struct Puppet : Component {
    enum class Mood { Calm, Cross };
    ORVANE_NESTED_ENUM(Mood, Calm, Cross)

    float Amount = 0;
    int Count = 0;
    Colour Paint;
    Vector2 Offset;
    Mood Temper = Mood::Calm;
    std::optional<float> Width;
    ORVANE_MEMBERS(Puppet, (Component), Amount, Count, Paint, Offset, Temper, Width)

    void Say(const std::string& word) {
        Said += word;
        OnSaid.Raise();
    }

    std::string Said;
    Event<> OnSaid;
};

/// Frames last a tenth of a second.
class AnimationWorld : public testing::Test {
protected:
    explicit AnimationWorld(std::vector<void (*)(TypeRegistry&)> registrations = {})
        : world({.Time = {.FrameLength = 0.1}, .Registrations = std::move(registrations)}) {
        Global<TypeRegistry>().Add<Puppet>().Operation("Say", &Puppet::Say);
        world.RunFrames();
    }

    /// An object with a puppet, these further components, and a child "Arm".
    SceneObject& Spawn(const std::string& components) {
        const std::string path = Format("Test/Doll{0}", ++_spawned);
        Assets::AddFile(path + ".json", R"({ "Name": "Doll", "Children": [{ "Name": "Arm", "Position": [1, 2, 3] }],
                                            "Components": [{ "$type": "Puppet" }, )" +
                                            components + "] }");
        SceneObject& object = Assets::Load<Template>(path)->Instantiate();
        puppet = object.GetComponent<Puppet>();
        return object;
    }

    static void AddClip(const std::string& name, const std::string& members) {
        Assets::AddFile("Test/" + name + ".json", R"({ "$type": "AnimationClip", )" + members + "}");
    }

    TestWorld world;
    Puppet* puppet = nullptr;

private:
    int _spawned = 0;
};

}  // namespace Orvane
