#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "framework/utils/scene/CameraUtils.h"
#include "framework/utils/scene/ComponentsToggle.h"
#include "framework/utils/scene/ParticleSystemUtils.h"
#include "framework/utils/scene/SceneObjectUtils.h"
#include "framework/utils/scene/TransformUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils {
namespace {

TEST(SceneObjectUtils, FindsWhatIsHiddenOnlyWhenAsked) {
    TestWorld world;
    Scenes::Define("Menu", [](SceneObject& holder) {
        SceneObject& panel = holder.AddChild("Panel");
        panel.AddChild("On/Off").AddComponent<Camera>();
        panel.SetActive(false);
    });
    Scenes::LoadNow("Menu");

    EXPECT_EQ(SceneObjectUtils::TryFindSceneObjectByName("On/Off"), nullptr);
    EXPECT_EQ(SceneObjectUtils::TryGetComponentInScene<Camera>(), nullptr);
    const SceneObject* found = SceneObjectUtils::TryFindSceneObjectByName("On/Off", Include::Inactive);
    ASSERT_NE(found, nullptr);
    EXPECT_EQ(TransformUtils::GetFullHierarchyPath(found->GetTransform()), "/Panel/On/Off");
    EXPECT_EQ(SceneObjectUtils::TryGetComponentInScene<Camera>(Include::Inactive), found->GetComponent<Camera>());
}

TEST(TransformUtils, CopiesAPoseOnlyBetweenChildrenOfTheSameName) {
    TestWorld world;
    const auto build = [](const char* secondLimb, float x) -> Transform& {
        SceneObject& body = SceneObject::Create("Body");
        for (const char* limb : {"Arm", secondLimb}) {
            body.AddChild(limb).AddChild("Tip").GetTransform().SetLocalPosition({x, 0, 0});
        }
        return body.GetTransform();
    };
    Transform& copy = build("Leg", 1);
    TransformUtils::CopyHierarchyTransformSettings(copy, build("Tail", 2));
    EXPECT_EQ(TransformUtils::TryFind(copy, "Arm/Tip")->LocalPosition().x, 2);
    EXPECT_EQ(TransformUtils::TryFind(copy, "Leg/Tip")->LocalPosition().x, 1);
}

TEST(TransformUtils, AGlobalScaleUndoesThatOfTheParent) {
    TestWorld world;
    SceneObject& parent = SceneObject::Create("Parent");
    parent.GetTransform().SetLocalPose({5, 5, 5}, {}, {2, 4, 8});
    Transform& child = parent.AddChild("Child").GetTransform();
    TransformUtils::SetGlobalScale(child, {2, 2, 2});
    EXPECT_EQ(child.Scale(), (Vector3{2, 2, 2}));
}

TEST(CameraUtils, AWidgetCoversAPointThatIsSeen) {
    TestWorld world;
    const auto& camera = world.Add<Camera>("Camera");
    const Vector3 point{1, -2, 10};
    EXPECT_TRUE(CameraUtils::CameraCanSeePoint(camera, point));
    EXPECT_FALSE(CameraUtils::CameraCanSeePoint(camera, point.WithZ(-10)));

    const Vector3 covering = CanvasUtils::ConvertWorldPositionToCanvas(camera, world.Add<Canvas>("Canvas"), point);
    EXPECT_LT(Distance(covering.XY(), camera.WorldToScreen(point).XY()), 0.01f);
}

TEST(ParticleSystemUtils, StoppedParticlesFadeWithinTheTimeGiven) {
    TestWorld world;
    auto& smoke = world.Add<ParticleSystem>("Smoke", [](ParticleSystem& it) { it.Lifetime = {10}; });
    smoke.Emit(3);
    ParticleSystemUtils::Stop(smoke, WithChildren::No, 0.5f);
    world.Run(0.4);
    EXPECT_TRUE(smoke.IsPlaying());
    world.Run(0.2);
    EXPECT_FALSE(smoke.IsPlaying());
}

TEST(ComponentsToggle, ActsOnlyOnAChange) {
    TestWorld world;
    auto& camera = world.Add<Camera>("Camera");
    ComponentBehaviours::ComponentsToggle toggle;
    toggle.Components = {nullptr, &camera};
    toggle.SetActive(false);
    EXPECT_TRUE(camera.IsEnabled());
    toggle.SetActive(true);
    toggle.SetActive(false);
    EXPECT_FALSE(camera.IsEnabled());
}

}  // namespace
}  // namespace Veskar::Framework::Utils
