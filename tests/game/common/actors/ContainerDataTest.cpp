/*
 * Checks the containers that hold the targets present in the world. A long random run compares the
 * plain container with a vector kept beside it, and two shorter tests follow the answers that the
 * container of targets gives and keeps for a while. Handles link those two: one taken from an
 * answer stands for a single stay in the container, so it turns false on removal even when the
 * same target comes back at once.
 */
#include "engine/base/Random.h"
#include "game/common/actors/TargetContainerData.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

TEST(ContainerData, KeepsTheOrderOfAPlainListThroughAnyComingAndGoing) {
    TestWorld world;
    ContainerData<Target> container;
    std::vector<Ref<Target>> all, expected;
    for (int index = 0; index < 40; ++index) all.emplace_back(world.Add<Target>("Crab"));
    int events = 0;
    container.OnAdded.Subscribe([&] { ++events; });
    container.OnRemoved.Subscribe([&] { ++events; });

    for (int round = 1; round <= 3000; ++round) {
        const Ref<Target> target = all[Random::Index(all.size())];
        if (Random::Chance(0.5f)) {
            container.Add(target);
            if (std::ranges::count(expected, target) == 0) expected.push_back(target);
        } else {
            container.Remove(target);
            std::erase(expected, target);
        }
        if (round % 150 == 0) ASSERT_EQ(container.Find(), expected);
    }
    // An event comes even when a target is added twice or removed while absent, so 3000 calls make
    // 3000 events.
    EXPECT_EQ(events, 3000);
}

TEST(TargetContainerData, AnAnswerMissesNewcomersForASecondButNeverHoldsOneThatLeft) {
    TestWorld world;
    TargetContainerData targets;
    Target &crab = world.Add<Target>("Crab"), &ray = world.Add<Target>("Ray"), &hero = world.Add<Target>("Player");
    hero.GetObject().SetLayer(3);
    targets.Add(crab);
    targets.Add(hero);
    const auto& found = targets.Find(LayerMask::Of(0));
    ASSERT_THAT(found, testing::ElementsAre(crab.UntilRemoved()));
    int farewells = 0;
    crab.AddRemoveCallback(&hero, [&] { ++farewells; });

    targets.Remove(crab);
    targets.Add(crab);
    targets.Add(ray);
    world.Run(0.5);
    // Half a second on, the kept answer still has its one slot, now with a dead handle: crab's
    // return began a new stay, and neither that nor ray shows before the answer is a second old.
    EXPECT_THAT(targets.Find(LayerMask::Of(0)), testing::ElementsAre(testing::IsFalse()));

    world.Run(0.5);
    // The rebuilt answer has the newest first: ray was added after crab.
    EXPECT_THAT(targets.Find(LayerMask::Of(0)), testing::ElementsAre(ray.UntilRemoved(), crab.UntilRemoved()));
    EXPECT_EQ(targets.FindByName("Player"), &hero);

    targets.Remove(crab);
    targets.Clear();
    EXPECT_EQ(farewells, 1);
    EXPECT_EQ(&targets.Find(LayerMask::Of(0)), &found);
    EXPECT_TRUE(found.empty());
}

TEST(TargetContainerData, KnowsATargetByTheHandleOfItsOwnAnswer) {
    TestWorld world;
    TargetContainerData targets;
    const Ref<Target> both[] = {world.Add<Target>("Crab"), world.Add<Target>("Ray")};
    targets.Add(both);
    const Ref<Target> newest = targets.Find(LayerMask::All()).front();

    targets.Add(newest);
    EXPECT_EQ(targets.Count(), 2);
    // The handle passed in is one that this very call puts an end to, and the container must still
    // find and drop the right target by it.
    targets.Remove(newest);
    EXPECT_FALSE(targets.Contains(both[1]));
    EXPECT_EQ(targets.Count(), 1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
