#include "engine/scene/SceneObject.h"
#include "tests/engine/scene/Witness.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

const WorldSettings k_stepPerFrame{.Time = {.FrameLength = 0.02}};

TEST(Component, LivesThroughItsCallbacksInOrder) {
    TestWorld world(k_stepPerFrame);
    SceneObject& object = SceneObject::Create("a");
    object.SetActive(false);
    auto& witness = object.AddComponent<Witness>([](Witness& it) { it.SetEnabled(false); });
    world.RunFrames(1);
    EXPECT_EQ(Witness::TakeStory(), "");

    object.SetActive(true);
    EXPECT_EQ(Witness::TakeStory(), "a.wake ");
    witness.SetEnabled(true);
    world.RunFrames(1);
    EXPECT_EQ(Witness::TakeStory(), "a.on a.start a.step a.frame a.late ");

    object.SetActive(false);
    world.RunFrames(1);
    object.SetActive(true);
    world.RunFrames(1);
    EXPECT_EQ(Witness::TakeStory(), "a.off a.on a.step a.frame a.late ");
}

TEST(Component, AnExceptionEndsThatOneCall) {
    TestWorld world(k_stepPerFrame);
    world.Add<Witness>("a", [](Witness& it) { it.Cue = "frame", it.Act = [] { throw Error("oops"); }; });
    world.Add<Witness>("b");
    world.RunFrames(1);
    Witness::TakeStory();

    world.RunFrames(1);

    EXPECT_EQ(Witness::TakeStory(), "a.step b.step a.frame b.frame a.late b.late ");
    world.ExpectError("oops");
}

TEST(Component, OneThatHidesItsObjectWhileWakingKeepsTheRestAsleep) {
    TestWorld world;
    auto tree = SceneObject::CreateOffStage("a");
    SceneObject* root = tree.get();
    tree->AddComponent<Witness>([&](Witness& it) { it.Cue = "wake", it.Act = [root] { root->SetActive(false); }; });
    tree->AddChild("b").AddComponent<Witness>();

    SceneObject::Place(std::move(tree)).Destroy();
    world.RunFrames(1);

    EXPECT_EQ(Witness::TakeStory(), "a.wake a.gone ");
}

TEST(Destroying, TakesATreeOutOfPlayAtOnceAndAwayAtTheEndOfTheFrame) {
    TestWorld world(k_stepPerFrame);
    auto& killer = world.Add<Witness>("killer");
    SceneObject& list = SceneObject::Create("list");
    const Ref<Witness> victim = list.AddChild("old").AddChild("victim").AddComponent<Witness>();
    const Ref<Transform> transform = victim->GetTransform();
    killer.Cue = "frame";
    killer.Act = [&] {
        list.DestroyChildren();
        victim->GetObject().Destroy();
        EXPECT_EQ(list.AddChild("new").SiblingIndex(), 0);
        EXPECT_EQ(list.GetComponentInChildren<Witness>(Include::Inactive), nullptr);
        EXPECT_EQ(victim->GetComponent<Witness>(), victim.Get());
        Witness::TakeStory();
    };

    world.RunFrames(1);

    EXPECT_EQ(Witness::TakeStory(), "killer.late victim.off victim.gone ");
    EXPECT_FALSE(victim);
    EXPECT_FALSE(transform);
}

TEST(Destroying, OneComponentAloneOrAfterScaledSeconds) {
    TestWorld world;
    SceneObject& object = SceneObject::Create("a");
    const Ref<Witness> first = object.AddComponent<Witness>(), second = object.AddComponent<Witness>();
    Clock::SetTimeScale(0.5f);

    first->RemoveFromObject();
    object.DestroyAfter(1);
    EXPECT_EQ(object.GetComponent<Witness>(), second.Get());
    world.Run(1.9);
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    world.Run(0.1);
    EXPECT_FALSE(second);
}

TEST(Destroying, TheRestKeepTheirOrderWhenMostHaveGone) {
    TestWorld world(k_stepPerFrame);
    std::vector<SceneObject*> objects;
    for (int index = 0; index < 12; ++index) objects.push_back(&world.Add<Witness>(std::to_string(index)).GetObject());
    for (int index = 0; index < 12; ++index)
        if (index % 4 != 1) objects[index]->Destroy();
    world.RunFrames(1);

    objects[1]->SetActive(false);
    objects[5]->SetActive(false);
    objects[1]->SetActive(true);
    Witness::TakeStory();
    world.RunFrames(1);

    EXPECT_EQ(Witness::TakeStory(), "1.step 9.step 1.frame 9.frame 1.late 9.late ");
}

struct INamed {
    virtual std::string Title() const = 0;
};
struct Captain : Witness, INamed {
    std::string Title() const override { return "Captain " + Name(); }
};

TEST(SceneObject, AHandleUntilHiddenDoesNotSeeTheNextTime) {
    TestWorld world;
    SceneObject& parent = SceneObject::Create("parent");
    SceneObject& object = parent.AddChild("object");
    const Ref<Transform> handle = object.UntilHidden();
    EXPECT_EQ(handle.Get(), &object.GetTransform());

    parent.SetActive(false);
    EXPECT_FALSE(object.UntilHidden());
    parent.SetActive(true);
    EXPECT_FALSE(handle);
    EXPECT_TRUE(object.UntilHidden());
}

TEST(Finding, ByClassInterfaceAndPath) {
    TestWorld world;
    SceneObject& ship = world.Add<Captain>("ship").GetObject();
    SceneObject& hold = ship.AddChild("hold");
    SceneObject& cabin = ship.AddChild("deck").AddChild("cabin");
    hold.AddComponent<Captain>();
    hold.SetActive(false);

    EXPECT_EQ(cabin.GetComponentInParents<INamed>()->Title(), "Captain ship");
    EXPECT_EQ(Scenes::FindComponents<Witness>().size(), 1u);
    EXPECT_EQ(Scenes::FindComponents<INamed>(Include::Inactive).at(1)->Title(), "Captain hold");
    EXPECT_EQ(ship.FindChild("deck/cabin"), &cabin);
    EXPECT_EQ(Scenes::FindObject("deck/cabin")->Path(), "ship/deck/cabin");
    EXPECT_EQ(Scenes::FindObject("/deck"), nullptr);
    EXPECT_EQ(Scenes::FindObject("hold"), nullptr);
}

TEST(Transform, ANewParentKeepsTheWorldPoseOrTheLocalOne) {
    TestWorld world;
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetTransform().SetLocalPose({10, 0, 0}, Quaternion::Euler(0, 90, 0), {2, 2, 2});
    SceneObject& holder = parent.AddChild("holder");
    SceneObject& object = SceneObject::Create("object");
    Transform& transform = object.GetTransform();
    transform.SetPosition({12, 0, 0});

    object.SetParent(&holder);
    EXPECT_EQ(transform.Position(), (Vector3{12, 0, 0}));
    EXPECT_EQ(transform.LocalPosition(), (Vector3{0, 0, 1}));
    EXPECT_EQ(transform.Forward(), Vector3::Forward());
    EXPECT_EQ(transform.LocalToWorld().ApplyToPoint({1, 2, 3}), (Vector3{13, 2, 3}));

    const auto stamp = transform.ChangeStamp();
    parent.GetTransform().Move({0, 1, 0});
    EXPECT_GT(transform.ChangeStamp(), stamp);

    object.SetParent(nullptr, Keep::LocalPose);
    EXPECT_EQ(transform.Position(), (Vector3{0, 0, 1}));
    EXPECT_THROW(parent.SetParent(&holder), ArgumentError);
}

}  // namespace
}  // namespace Orvane
