/*
 * Tests which packs a content catalogue admits, when it mounts them and what it answers to
 * requests, and how pack priorities are ranked. The `Catalog` fixture writes small packs to a
 * temporary folder and populates the manager with them; a pack counts as mounted once its text can
 * be read through the service. Population succeeds only once, so locale, whitelist and batches are
 * set before it. Later changes go through `UpdateContentForPack` or the buffers.
 */
#include <unistd.h>

#include "content/catalogue/PackManifest.h"
#include "content/catalogue/PackPriorityManager.h"
#include "engine/device/TemporaryFolder.h"
#include "tests/support/TestWorld.h"
#include "tests/support/packs/PackBuilder.h"
#include "tests/support/packs/TestContentService.h"

namespace Veskar::Framework::Content {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// A pack with this prefix is admitted here without any locale or whitelist being set.
const std::string k_any = "V1_ALL_ANY_UNI_";

struct Catalog : testing::Test {
    // An empty path stands for a pack that is known but not on the device.
    static ContentCatalogPack Absent(const std::string& name) { return {name, name + ".zip", ""}; }

    /// It holds one text, NAME.txt.
    ContentCatalogPack Installed(const std::string& name) {
        WriteFiles(Device / ("DLC/" + name), PackBuilder(name).Data(name + ".txt", "Hello").Files());
        return {name, name + ".zip", Device / ("DLC/" + name)};
    }

    bool Populate(std::vector<ContentCatalogPack> packs) {
        return World.Await(Manager.PopulateFromContentCatalogPackList(std::move(packs)));
    }
    bool IsMounted(const std::string& name) { return Service.CAS().LoadAllText(name + ".txt") == "Hello"; }
    static PackFilter FilterFor(const char* designation) { return {.Designations = {{{{designation}}}}}; }

    TestWorld World;
    TemporaryFolder Device;
    TestContentService Service;
    ContentCatalogManager& Manager = Service.CatalogManager();
};

TEST_F(Catalog, AdmitsWhatFitsTheClientOrTheWhitelist) {
    Service.PermutationSetManager().ChangeLocale(ContentLocale::Dutch);
    Manager.SetVirtualWhitelist({"@V1_IOS_*_UNI_MAPS", "shared", "@BROKEN"});
    // The first fits the client; the next two differ from it in locale or in the third part. The
    // whitelist's pattern lets in the iOS pack but not the OSX one with the same ending, while
    // `shared` matches whatever the other parts are, and in any letters.
    Populate({Absent("V1_ANDROID_ME_NL_DATA"), Absent("V1_ANDROID_ME_EN_DATA"), Absent("V1_ANDROID_HI_NL_DATA"),
              Absent("V1_IOS_HI_EN_MAPS"), Absent("V1_OSX_HI_EN_MAPS"), Absent("V1_OSX_LO_JA_SHARED"), Absent("DATA")});

    EXPECT_THAT(Manager.GetAllPackNames(),
                ElementsAre("V1_ANDROID_ME_NL_DATA", "V1_IOS_HI_EN_MAPS", "V1_OSX_LO_JA_SHARED"));
    EXPECT_EQ(Manager.TryGetRequestKeyForPack("V1_IOS_HI_EN_MAPS"), "V1_IOS_HI_EN_MAPS.zip");
    World.ExpectError("pack name BROKEN doesn't contain enough parts");
    World.ExpectError("Rejecting pack DATA because its permutations and designations could not be parsed");
}

TEST_F(Catalog, MountsWhatIsInstalledNowOrLaterAndIsPopulatedOnce) {
    int readyCount = 0;
    // Adds 0 if A is not yet readable, so a final count of 1 shows both that the event comes once
    // and that mounting precedes it.
    Manager.OnCatalogReady.Subscribe([&] { readyCount += IsMounted(k_any + "A"); });
    EXPECT_TRUE(Populate({Installed(k_any + "A"), Absent(k_any + "B"), {k_any + "C", "", Device / "nowhere"}}));
    EXPECT_FALSE(Manager.IsPackAvailable(k_any + "A"));
    EXPECT_FALSE(IsMounted(k_any + "B"));

    Manager.UpdateContentForPack(Installed(k_any + "B"));
    // It is not in the catalogue, so the count stays at the three names of the first population.
    Manager.UpdateContentForPack(Installed(k_any + "STRANGER"));
    World.Await(Manager.UpdateContentForAllPacks());  // adds none twice, which would be an error
    EXPECT_FALSE(Populate({Installed(k_any + "LATE")}));

    EXPECT_TRUE(IsMounted(k_any + "A") && IsMounted(k_any + "B"));
    EXPECT_EQ(Manager.GetAllPackNames().size(), 3u);
    EXPECT_EQ(readyCount, 1);
    World.ExpectWarning("Attempt to repopulate catalog denied because Ready = True and AllowRepopulate = False");
}

TEST_F(Catalog, MountsNoPackThatBearsAnothersName) {
    const std::string folder = Device / "copied", good = Device / "good";
    // The folder given for A holds a pack that calls itself B. Its text is A.txt, so a mistaken
    // mount would show under "A".
    WriteFiles(folder, PackBuilder(k_any + "B").Data("A.txt", "Hello").Files());
    WriteFiles(good, PackBuilder("v1_all_any_uni_b").Data("B.txt", "Hello").Files());  // names are read in any letters
    Populate({{k_any + "A", "", folder}, {k_any + "B", "", good}});
    EXPECT_FALSE(IsMounted("A"));
    EXPECT_TRUE(IsMounted("B"));
    World.ExpectError("it belongs to the pack " + k_any + "B");
    World.ExpectError("Couldn't create a valid pack object from data at path " + folder);
}

TEST_F(Catalog, AnswersRequests) {
    Populate({Absent("V1_ANDROID_ME_EN_DATA"), Absent(k_any + "DATA"), Absent(k_any + "DATA_LEVEL3")});

    EXPECT_THAT(Manager.GetPackNamesForPackRequest("data?"), ElementsAre("V1_ANDROID_ME_EN_DATA", k_any + "DATA"));
    // Only the pack for all platforms serves this; the other has ME where HI is asked for.
    EXPECT_THAT(Manager.GetPackNamesForPackRequest("@V1_NATIVE_HI_EN_DATA"), ElementsAre(k_any + "DATA"));
    // `#1-5` takes in LEVEL3, and the name passed along stays in front.
    EXPECT_THAT(Manager.GetPackNamesForLocalPackName("*_LEVEL#1-5", {"first"}),
                ElementsAre("first", k_any + "DATA_LEVEL3"));
    // The whitelist of the first test took `*` in the third part; as a platform it is an error.
    EXPECT_THAT(Manager.GetPackNamesForPackRequest("@V1_*_ANY_UNI_DATA"), IsEmpty());
    World.ExpectError("pack name has invalid Platform permutation *");
}

TEST_F(Catalog, MountsABatchOnlyWhileItIsComplete) {
    // WINTER_A matches both patterns, which must not keep the batch from being complete.
    Manager.SetVirtualPackBatches({{"Winter", {"WINTER_*", "WINTER_A"}}});
    Populate({Installed(k_any + "WINTER_A"), Installed(k_any + "WINTER_B"), Absent(k_any + "WINTER_C")});
    World.ExpectWarning("Batch Winter is still without pack " + k_any + "WINTER_C");
    EXPECT_FALSE(IsMounted(k_any + "WINTER_A") || IsMounted(k_any + "WINTER_B"));

    Manager.UpdateContentForPack(Installed(k_any + "WINTER_C"));
    EXPECT_TRUE(IsMounted(k_any + "WINTER_A") && IsMounted(k_any + "WINTER_B") && IsMounted(k_any + "WINTER_C"));

    Manager.UpdateContentForPack(Absent(k_any + "WINTER_B"));
    EXPECT_FALSE(IsMounted(k_any + "WINTER_A") || IsMounted(k_any + "WINTER_C"));
}

TEST_F(Catalog, HoldsAPackBackWhileAnyBufferMatchesIt) {
    Manager.AddBuffer("all", {PackFilter()});
    // Either filter is enough to hold a pack back, while the default filter of "all" matches each
    // of the three.
    Manager.AddBuffer("some", {FilterFor("B"), FilterFor("C")});
    Populate({Installed(k_any + "A"), Installed(k_any + "B"), Installed(k_any + "C")});
    const auto mounted = [&] {
        return std::array{IsMounted(k_any + "A"), IsMounted(k_any + "B"), IsMounted(k_any + "C")};
    };
    EXPECT_THAT(mounted(), ElementsAre(false, false, false));

    Manager.RemoveBuffer("all");
    EXPECT_THAT(mounted(), ElementsAre(true, false, false));
    // The same name replaces the old filters, which frees B.
    Manager.AddBuffer("some", {FilterFor("C")});
    EXPECT_THAT(mounted(), ElementsAre(true, true, false));
    Manager.ClearAllBuffers();
    EXPECT_THAT(mounted(), ElementsAre(true, true, true));
}

TEST_F(Catalog, AManifestReachesNoFolderOutsideItsPath) {
    Installed(k_any + "A");
    // These packs lie just outside `DLC`, the empty name being `Device` itself. Each bad key below
    // leads to one of them.
    for (const char* outside : {"", "V1_ALL_ANY_UNI_B", "V1_ALL_ANY_UNI_C", "V1_ALL_ANY_UNI_D"})
        WriteFiles(Device / outside, PackBuilder(k_any + "OUTSIDE").Files());
    int mountedCount = 0;
    Service.PackManager().OnPackAdded.Subscribe([&] { ++mountedCount; });

    // A manifest without `Packs` is refused and does not use up the one population.
    EXPECT_FALSE(World.Await(Manager.PopulateFromCatalogManifestAndContentPath({}, Device / "DLC")));
    CatalogManifest manifest;
    manifest.Packs.emplace();
    // The last key loses `.zip` and becomes `A/../..`, whose last part is the `..` of the error
    // below.
    for (const std::string& key : {k_any + "A.zip", "../" + k_any + "B.zip", "..\\" + k_any + "C.zip",
                                   Device / (k_any + "D.zip"), k_any + "A/../...zip"})
        manifest.Packs->try_emplace(key);
    EXPECT_TRUE(World.Await(Manager.PopulateFromCatalogManifestAndContentPath(manifest, Device / "DLC")));

    EXPECT_TRUE(IsMounted(k_any + "A"));
    EXPECT_EQ(mountedCount, 1);
    World.ExpectError("Rejecting pack .. because");
}

TEST(CatalogOnTheRealClock, YieldsWhenItsSliceIsSpentAndMayEndMeanwhile) {
    TestWorld world({.Time = {.IsVirtual = false}});
    TemporaryFolder device;
    std::vector<ContentCatalogPack> packs;
    for (const std::string& name : {k_any + "A", k_any + "B", k_any + "C"}) {
        WriteFiles(device / name, PackBuilder(name).Files());
        packs.emplace_back(name, "", device / name);
    }
    std::optional<TestContentService> service(std::in_place);
    // Each mount takes 210 ms of real time, which spends the slice and makes the population yield
    // between packs.
    service->PackManager().OnPackAdded.Subscribe([] { usleep(210'000); });

    const Task<bool> population = service->CatalogManager().PopulateFromContentCatalogPackList(packs);
    EXPECT_FALSE(service->PackManager().HasPack(k_any + "B"));
    EXPECT_FALSE(service->CatalogManager().PopulateFromContentCatalogPackList(packs).Result());
    world.ExpectWarning("denied because Ready = False");

    EXPECT_TRUE(world.RunUntil([&] { return service->PackManager().HasPack(k_any + "B"); }));
    EXPECT_FALSE(service->CatalogManager().Ready());
    // C is still to come; the population must end with false although its service is gone.
    service.reset();
    EXPECT_FALSE(world.Await(population));
}

TEST(PackPriorities, TellOfChangesAndRankTheMostUrgentFirst) {
    PackPriorityManager priorities;
    std::string told;
    // Names and dots record the order of the events: setting B to the same or a lower value adds
    // nothing, and C, whose sort is suppressed, gets no dot.
    priorities.OnPackPriorityChanged.Subscribe([&](const PrioritizedPack& pack) { told += pack.Name; });
    priorities.OnPackPriorityListReordered.Subscribe([&] { told += '.'; });

    EXPECT_TRUE(priorities.SetPackPriority("A", 0));
    EXPECT_TRUE(priorities.SetPackPriority("B", 0.5f));
    EXPECT_FALSE(priorities.SetPackPriority("B", 0.5f));
    EXPECT_FALSE(priorities.SetPackPriority("B", 0.25f, /*increaseOnly=*/true));
    EXPECT_TRUE(priorities.SetPackPriority("C", 1, /*increaseOnly=*/true, /*suppressSort=*/true));
    EXPECT_EQ(told, "A.B.C");
    // B still leads with 0.5, although C has 1, until the list is sorted.
    EXPECT_EQ(priorities.GetPackNameWithPriorityRank(0), "B");

    priorities.SortPackPriorityList();
    EXPECT_EQ(priorities.CreateReportString(),
              "PackPriorityManager report\nC: priority 1\nB: priority 0.5\nA: priority 0\n");
    // This list runs from the least urgent up, the reverse of the report.
    EXPECT_THAT(priorities.GetPrioritizedPackList(), ElementsAre("A", "B", "C"));
    EXPECT_FALSE(priorities.GetPrioritizedPackWithPriorityRank(-1) || priorities.GetPrioritizedPackWithPriorityRank(3));
    EXPECT_FALSE(priorities.TryGetPackPriority("D"));
}

}  // namespace
}  // namespace Veskar::Framework::Content
