/*
 * Checks a search for colliders in a sphere round a transform, and an entity that reports when its
 * object is shown or hidden. The search writes into a vector owned by the caller, so its test
 * hands in the same one again and looks for leftovers.
 */
#include <gmock/gmock.h>

#include "engine/physics/Collider.h"
#include "game/common/actors/ContainerEntity.h"
#include "game/common/actors/OverlapNotifier.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;

TEST(OverlapNotifier, LeavesNothingOfAnEarlierSearch) {
    TestWorld world;
    SceneObject& centre = SceneObject::Create("Centre");
    for (const float x : {1.f, 3.f, 20.f}) world.Add<SphereCollider>("Ball").GetTransform().SetPosition({x, 0, 0});
    world.RunSteps();
    const OverlapNotifier notifier(centre.GetTransform(), LayerMask::All());

    std::vector<Collider*> found;
    EXPECT_TRUE(notifier.TryOverlap(5, found));
    EXPECT_EQ(found.size(), 2u);
    // Radius 1 reaches just the ball at x = 1; the two results of the search before are replaced,
    // and nulls pad the answer to the length of 3.
    EXPECT_TRUE(notifier.TryFixedLengthOverlap(1, 3, found));
    EXPECT_THAT(found, ElementsAre(testing::NotNull(), nullptr, nullptr));

    centre.Destroy();
    world.RunFrames();
    EXPECT_FALSE(notifier.TryOverlap(5, found));
}

TEST(ContainerEntity, TellsOfEachShowingAndHiding) {
    TestWorld world;
    std::string told;
    auto& entity = world.Add<ContainerEntity>("Crab");
    entity.Initialise([&] { told += '+'; }, [&] { told += '-'; });
    entity.GetObject().SetActive(false);
    entity.GetObject().SetActive(true);
    entity.GetObject().Destroy();
    world.RunFrames();
    // Destroying an object that is still active counts as a hiding, hence the last minus.
    EXPECT_EQ(told, "-+-");
}

}  // namespace
}  // namespace Veskar::Mirel::Game
