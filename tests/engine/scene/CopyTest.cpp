#include "engine/base/Global.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/scene/Copy.h"
#include "tests/support/TestWorld.h"

namespace Veskar {
namespace {

struct ITarget {
    virtual ~ITarget() = default;
};

struct Marker : ITarget, Component {
    int Size = 0;
    ORVANE_MEMBERS(Marker, (), Size)
};

struct Turret : Component {
    void OnWake() override { Seen = {GetTransform().Position(), Aims.empty() ? -1 : Aims[0]->Size}; }
    void OnFrame() override { ++Frames; }

    std::vector<Ref<Marker>> Aims;
    Ref<ITarget> Target;
    Ref<Transform> Muzzle;
    Ref<SceneObject> Owner;
    ORVANE_MEMBERS(Turret, (), Aims, Target, Muzzle, Owner)

    std::pair<Vector3, int> Seen;
    int Frames = 0;
};

struct CopyTest : testing::Test {
    CopyTest() {
        Global<TypeRegistry>().Add<Marker>();
        Global<TypeRegistry>().Add<Turret>();

        SceneObject& tower = Original.GetObject();
        tower.GetTransform().SetLocalRotation(Quaternion::Euler(0, 90, 0));
        Marker& tip = tower.AddChild("Tip").AddComponent<Marker>();
        tip.Size = 4;
        tip.SetEnabled(false);
        tip.GetObject().SetLayer(3);
        Original.Aims = {tip, Outside};
        Original.Target = tip;
        Original.Muzzle = tip.GetTransform();
        Original.Owner = tower;
    }

    TestWorld World;
    Marker& Outside = World.Add<Marker>("Outside");
    Turret& Original = World.Add<Turret>("Tower");
};

TEST_F(CopyTest, ReferencesIntoTheOriginalLeadIntoTheCopy) {
    Turret& copy = Instantiate(Original);

    Marker* tip = copy.GetObject().FindChild("Tip")->GetComponent<Marker>();
    EXPECT_EQ(copy.Name(), "Tower");
    EXPECT_THAT(copy.Aims, testing::ElementsAre(tip, &Outside));
    EXPECT_EQ(copy.Target.Get(), tip);
    EXPECT_EQ(copy.Muzzle.Get(), &tip->GetTransform());
    EXPECT_EQ(copy.Owner.Get(), &copy.GetObject());
    EXPECT_FALSE(tip->IsEnabled());
    EXPECT_EQ(tip->GetObject().Layer(), 3);
}

TEST_F(CopyTest, ItIsCompleteAndInPlaceWhenItWakes) {
    Outside.GetTransform().SetLocalPosition({10, 0, 0});
    Turret& copy = Instantiate(Original, {.Parent = &Outside.GetObject(), .Position = Vector3{1, 2, 3}});

    EXPECT_EQ(copy.Seen, std::pair(Vector3{1, 2, 3}, 4));
    EXPECT_NEAR(copy.GetTransform().Rotation().EulerAngles().y, 90, 0.01);
    World.RunFrames(2);
    EXPECT_EQ(copy.Frames, 2);
}

TEST_F(CopyTest, AHiddenObjectServesAsATemplate) {
    Original.GetObject().SetActive(false);
    EXPECT_FALSE(Instantiate(Original).HasWoken());
    EXPECT_TRUE(Instantiate(Original, {.Active = true}).HasWoken());
}

TEST_F(CopyTest, AnUnregisteredComponentIsLeftOutAloud) {
    struct Stray : Marker {};
    Stray& stray = Original.GetObject().AddComponent<Stray>();
    Original.Target = stray;

    World.ExpectError("is not registered");
    EXPECT_FALSE(Instantiate(Original).Target);
    EXPECT_THROW(Instantiate(stray), InvalidOperationError);
}

}  // namespace
}  // namespace Veskar
