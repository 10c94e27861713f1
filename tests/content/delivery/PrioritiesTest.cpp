#include "content/delivery/BaseBackgroundContentPrioritizer.h"
#include "engine/assets/Assets.h"
#include "tests/content/delivery/DeliveryWorld.h"

namespace Veskar::Framework::Content {
namespace {

ResolvedDependency DependencyOf(std::string name, std::vector<PackDependency> packs) {
    return std::make_shared<ContentDependency>(std::move(name), std::move(packs));
}

TEST(ContentDependency, NamesEachPackOnceWithItsHighestWeight) {
    PlaceWith place({"DATA", "LEVELS_A", "LEVELS_B"});
    DeliveryWorld world(place);
    VirtualContentDependency needs("Needs");
    EXPECT_TRUE(needs.AddRequest(VirtualPackDependency("LEVELS_B", 0.4f)));
    EXPECT_TRUE(needs.AddRequest(VirtualPackDependency("DATA", -0.3f)));
    EXPECT_FALSE(needs.AddRequest(VirtualPackDependency("DATA", 1)));
    EXPECT_TRUE(needs.AddRequest(VirtualPackDependency("@NONSENSE", 1)));
    EXPECT_TRUE(needs.AddRequest(VirtualPackDependency("LEVELS_*", 1.7f)));
    EXPECT_EQ(needs.TryResolve(world.Catalog), nullptr);

    world.Start();
    const ResolvedDependency packs = needs.TryResolve(world.Catalog);
    EXPECT_EQ(packs->CreateReportString(),
              "Needs packs: V1_ALL_ANY_UNI_LEVELS_B: Priority 1, V1_ALL_ANY_UNI_DATA: Priority 0, "
              "V1_ALL_ANY_UNI_LEVELS_A: Priority 1");
    EXPECT_EQ(packs->GetIndexedPackName(-1), "");
    world.ExpectError("Invalid pack name index -1");
    world.ExpectError("NONSENSE");
}

TEST(DependencyPriorityManager, OnlyEverRaisesPacks) {
    PackPriorityManager packs;
    DependencyPriorityManager manager(packs);
    int changes = 0, sorts = 0;
    manager.OnDependencyPriorityChanged.Subscribe([&] { ++changes; });
    manager.OnDependencyPriorityListReordered.Subscribe([&] { ++sorts; });
    packs.SetPackPriority("stray", 0);

    const auto shop = DependencyOf("Shop", {PackDependency("heavy", 1), PackDependency("light", 0)});
    manager.SetDependencyPriority(shop, 0.05f);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("heavy"), 0.05f);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("light"), 0.25f);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("stray"), 0.1f);

    manager.SetDependencyPriority(shop, 0.8f);
    manager.SetDependencyPriority(shop, 0.8f);
    manager.SetDependencyPriority(shop, 0.6f, {.IncreaseOnly = true});
    manager.SetDependencyPriority(DependencyOf("Idle", {}), 0);
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(sorts, 2);

    manager.SetDependencyPriority(DependencyOf("Idle", {}), 0.5f);
    manager.SetDependencyPriority(shop, 0.3f);
    EXPECT_EQ(manager.GetDependencyNameWithPriorityRank(0), "Idle");
    manager.RemoveDependency(shop);
    EXPECT_EQ(manager.GetDependencyPriority("Shop"), 0);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("heavy"), 0.8f);
    EXPECT_EQ(packs.GetPackNameWithPriorityRank(0), "heavy");
}

TEST(DependencyPriorityManager, CanGoByRank) {
    PackPriorityManager packs;
    DependencyPriorityManager manager(packs);
    manager.AutoApply = false;
    manager.SetDependencyPriority(DependencyOf("Last", {PackDependency("c", 0)}), 0.1f);
    manager.SetDependencyPriority(DependencyOf("First", {PackDependency("a", 1)}), 0.3f);
    manager.SetDependencyPriority(DependencyOf("Middle", {PackDependency("b", 0.5f)}), 0.2f);

    manager.PrioritizePacksFromDependencyPriority(1, 0.2f, 0.2f);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("a"), 1);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("b"), 0.6f);
    EXPECT_FLOAT_EQ(*packs.TryGetPackPriority("c"), 0.2f);
}

struct ListedBackground final : BaseBackgroundContentPrioritizer {
    explicit ListedBackground(DeliveryWorld& world)
        : BaseBackgroundContentPrioritizer(world.Catalog, world.Priorities) {
        FollowCatalog();
    }
    VirtualContentDependency CreateVirtualContentDependency() const override {
        VirtualContentDependency dependency("Background");
        AddVirtualDependenciesFromContentPriorityList(dependency, 0.9f, 0.1f);
        return dependency;
    }
};

TEST(BackgroundContentPrioritizer, ClampsTheListsWeightsAndSurvivesABrokenList) {
    PlaceWith place({"A", "B", "C"});
    DeliveryWorld world(place);
    world.Start();

    Assets::AddFile("BuildInfo/ContentPriorityList.json", R"({"Dependencies": 7})");
    const ListedBackground misled(world);
    EXPECT_EQ(world.PackPriorities.PrioritizedPackCount(), 0);
    world.ExpectError("Malformed data");

    Assets::AddFile("BuildInfo/ContentPriorityList.json",
                    R"({"Dependencies": [{"Key": "A", "Value": 0.05}, {"Key": "B", "Value": 5}]})");
    const ListedBackground background(world);
    EXPECT_FLOAT_EQ(*world.PackPriorities.TryGetPackPriority(Named("A")), 0.265f);
    EXPECT_FLOAT_EQ(*world.PackPriorities.TryGetPackPriority(Named("B")), 0.385f);
    EXPECT_EQ(world.PackPriorities.TryGetPackPriority(Named("C")), std::nullopt);
}

}  // namespace
}  // namespace Veskar::Framework::Content
