/*
 * Checks containers that refer to parts of a scene. The first test builds an object from a JSON
 * template, follows its references into the new copy, then destroys what one of them points to.
 * The second records a model's pose under several paths and applies chosen parts of it to a small
 * tree of transforms.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/reflect/TypeRegistry.h"
#include "framework/datacontainers/Dictionaries.h"
#include "framework/datacontainers/InspectorInterfaceRef.h"
#include "framework/datacontainers/OrvaneTransformHierarchy.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::DataContainers {
namespace {

struct IOpenable {
    virtual ~IOpenable() = default;
};

struct Hinge : Component, IOpenable {};

struct Lever : Component {
    InspectorInterfaceRef<IOpenable> Opens;
    Utils::AttachmentDictionary Points;
    ORVANE_MEMBERS(Lever, (Component), Opens, Points)
};

void RegisterTypes(TypeRegistry& types) {
    types.Add<Hinge>();
    types.Add<Lever>();
}

TEST(SceneContainers, InACopyOfATemplateTheyReferToTheCopy) {
    TestWorld world({.Registrations = {RegisterTypes}});
    // The path "@/Door" starts at the object the template describes, so in the copy it has to lead
    // to that copy's own child, once as a component and once as a transform.
    Assets::AddFile("Test/Gate.json", R"({"Name": "Gate",
        "Components": [{"$type": "Lever", "Opens": "@/Door", "Points": {"Knob": "@/Door"}}],
        "Children": [{"Name": "Door", "Components": [{"$type": "Lever"}, {"$type": "Hinge"}]}]})");
    SceneObject& gate = Assets::Load<Template>("Test/Gate")->Instantiate();
    Lever& lever = *gate.GetComponent<Lever>();
    SceneObject& door = gate.Child(0);
    EXPECT_EQ(lever.Opens.Value(), door.GetComponent<Hinge>());
    EXPECT_EQ(lever.Points.at("Knob").Get(), &door.GetTransform());

    EXPECT_EQ(InspectorInterfaceRef<IOpenable>::Validate(&door).Value(), door.GetComponent<Hinge>());
    // The door also carries a Lever, which does not implement IOpenable: given that component
    // itself, Validate yields nothing, though given the whole object it finds the Hinge.
    EXPECT_FALSE(InspectorInterfaceRef<IOpenable>::Validate(door.GetComponent<Lever>()).HasValue());

    door.Destroy();
    world.RunFrames();
    EXPECT_FALSE(lever.Opens.HasValue());
}

TEST(OrvaneTransformHierarchy, PosesByFullPathAndOnlyWhatIsAskedFor) {
    TestWorld world;
    SceneObject& root = SceneObject::Create("Root");
    SceneObject& arm = root.AddChild("Arm");
    const Transform& hand = arm.AddChild("Hand").GetTransform();

    Transform& model = SceneObject::Create("Model").GetTransform();
    model.SetLocalPose({1, 2, 3}, Quaternion::Euler(0, 90, 0), {2, 2, 2});
    Hierarchy::OrvaneTransformHierarchy poses;
    // A bare "Arm" is not the arm's full path, so the arm stays at scale one, while
    // "Root/Arm/Hand" reaches the hand.
    for (const char* path : {"Root", "Arm", "Root/Arm/Hand"}) poses[path].Build(model);

    using enum Hierarchy::HierarchyApplyConditions;
    poses.Apply(Scale | Rotation, root.GetTransform());
    EXPECT_EQ(arm.GetTransform().Scale(), Vector3::One());
    EXPECT_EQ(hand.LocalScale(), model.LocalScale());
    EXPECT_NEAR(hand.Forward().x, 1, 1e-5);
    // Position was not among the flags, so it stays at zero until the second Apply.
    EXPECT_EQ(hand.LocalPosition(), Vector3());

    poses.Apply(Position, root.GetTransform());
    EXPECT_EQ(hand.LocalPosition(), model.LocalPosition());
}

}  // namespace
}  // namespace Veskar::Framework::DataContainers
