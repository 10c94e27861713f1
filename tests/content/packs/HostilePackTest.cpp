/*
 * Mounts packs that are malformed or point outside their own folder and checks that they yield
 * nothing from there, while ordinary entries go on working. Links, paths and pipes are tried for
 * data, for bundles and for Info.json. After that come bundles that depend on themselves or on a
 * very long chain, and an Info.json damaged in many ways. The failures are checked by what a load
 * returns and by how often a message was logged.
 */
#include <sys/stat.h>

#include "content/packs/PackInfoJsonReader.h"
#include "engine/base/Format.h"
#include "tests/content/packs/PackWorld.h"
#include "tests/support/Damage.h"
#include "tests/support/packs/SamplePack.h"

namespace Veskar::Framework::Content {
namespace {

struct HostilePack : PackWorld {
    // These packs provoke many errors, so unexpected log lines must not fail the test.
    HostilePack() { World.AllowAnyLog(); }

    // The mode is octal: 0120000 marks a symbolic link and 0777 gives its permissions. The content
    // of such an entry is the link's target.
    static ZipEntry Link(std::string name, std::string target) { return {std::move(name), std::move(target), 0120777}; }
};

TEST_F(HostilePack, ReadsNoDataOutsideItsFolder) {
    // The name pack2 begins with pack, so comparing paths as mere strings would take it for part
    // of the pack's folder.
    WriteFiles(Device.Path(), {{"Secret.txt", "secret"}, {"pack2/Secret.txt", "secret"}});
    // The last ones test the path itself. Own.txt with a zero byte has eight characters, and a C
    // function would stop at the zero and open the real Own.txt; 10,000 letters exceed what a file
    // name may hold.
    const std::string targets[] = {
        "../../Secret.txt",
        "../../pack2/Secret.txt",
        Device / "Secret.txt",
        Device / "pack/../Secret.txt",
        "Link",
        "Door/Secret.txt",
        "Loop",
        "Pipe",
        "",
        "/dev/zero",
        {"Own.txt\0", 8},
        std::string(10'000, 'a'),
    };
    PackBuilder pack("EVIL");
    pack.Data("Own.txt", "own").File(Link("Data/Link", "../../Secret.txt"));
    // Door leads to the folder that holds Secret.txt, so a path may look local until its middle
    // part is resolved. Loop points to itself and can't be resolved.
    pack.File(Link("Data/Door", Device.Path())).File(Link("Data/Loop", "Loop"));
    for (int index = 0; index < std::ssize(targets); ++index) {
        pack.Resource(std::to_string(index), ConventionalData, targets[index]);
    }
    ASSERT_TRUE(Mount(pack.Resource("Shipped.txt", Resources, Device / "Secret").Files()));
    // Opening a pipe for reading blocks until somebody writes to it. The test would hang here if
    // the kind of file were not checked beforehand.
    ASSERT_EQ(mkfifo((Device / "pack/Data/Pipe").c_str(), 0600), 0);

    EXPECT_EQ(CAS.LoadAllText("Own.txt"), "own");
    EXPECT_EQ(CAS.LoadAllText("Shipped.txt"), std::nullopt);
    for (int index = 0; index < std::ssize(targets); ++index) {
        EXPECT_EQ(CAS.LoadAllText(std::to_string(index)), std::nullopt) << index;
        // The blocking read answers with nothing where the asynchronous one throws.
        EXPECT_THROW(LoadTextAsync(std::to_string(index)), Error) << index;
    }
}

TEST_F(HostilePack, OpensNoBundleAndNoInfoOutsideItsFolder) {
    // The builder writes the first bundle where its name says: beside the pack.
    ASSERT_TRUE(Mount(PackBuilder("EVIL")
                          .Bundle("../../outside", {{"Climbed.txt", ""}, {"Linked.txt", ""}})
                          .Bundle("link", {})
                          .File(Link("AssetBundles/link", "../../outside"))
                          .Resource("ThroughLink.txt", AssetBundleResource, "Linked.txt", "link")
                          .Files()));
    // Proves that the link leads to a real bundle that opens. The loads below therefore fail
    // because of where it lies and not because it is missing.
    ASSERT_TRUE(AssetBundle::Open(Device / "pack/AssetBundles/link"));
    for (const char* path : {"Climbed.txt", "ThroughLink.txt"}) {
        EXPECT_FALSE(CAS.LoadAsset<TextAsset>(path) || LoadAsync(path)) << path;
    }
    // Two paths, each loaded in two ways.
    EXPECT_EQ(World.CountLogged("doesn't exist"), 4);

    // Frees the name EVIL, so that the mount below can't be refused merely for repeating it.
    Unmount();
    EXPECT_FALSE(Mount({Link("Info.json", "../pack/Info.json")}, "other"));
}

TEST_F(HostilePack, BundlesInACircleLoadWithoutTheLinkThatClosesIt) {
    Mount(PackBuilder("EVIL")
              .Bundle("a", {{"A.txt", "a"}}, ReleaseOnSignal, {"a", "b", "b"})
              .Bundle("b", {}, ImmediateRelease, {"a"})
              .Files());

    EXPECT_FALSE(LoadAsync("A.txt"));
    EXPECT_EQ(CAS.LoadAllText("A.txt"), "a");
    CAS.InvokeReleaseSignal();
    // In a circle each bundle could keep the other open. Skipping the closing link lets both go at
    // the signal.
    EXPECT_FALSE(IsOpen("a") || IsOpen("b"));
    World.ExpectError("Can't load AssetBundle a because it depends on itself");
}

TEST_F(HostilePack, DependenciesEndAHundredDeepAndABrokenOneIsTriedOnce) {
    // Each is broken and needs the next one twice: followed blindly, that doubles the work with each step.
    PackBuilder pack("EVIL");
    for (int depth = 0; depth < 120; ++depth) {
        const std::string name = std::to_string(depth), next = std::to_string(depth + 1);
        pack.Bundle(name, {{name + ".txt", ""}}, ReleaseOnSignal, {next, next}).File({"AssetBundles/" + name, "torn"});
    }
    Mount(pack.Files());

    EXPECT_FALSE(CAS.LoadAsset<TextAsset>("0.txt") || LoadAsync("0.txt"));
    // Bundles 0 to 99 each fail once, and the asynchronous load adds no second attempt. Bundle 100
    // is refused for its depth before its file is touched.
    EXPECT_EQ(World.CountLogged("from file"), 100);
    World.ExpectError("Can't load AssetBundle 100 because it lies too deep");
}

TEST_F(HostilePack, ADamagedInfoIsRefusedOrComesAndGoesWithoutATrace) {
    const std::vector<ZipEntry> files = SamplePack::Files("WINTER");
    // The whole pack is written first, because each mount below supplies just Info.json and the
    // entries that survive the damage need their files.
    WriteFiles(Device / "pack", files);
    const std::string& info = std::ranges::find(files, "Info.json", &ZipEntry::Name)->Content;

    int mountedCount = 0;
    for (unsigned seed = 0; seed < 600; ++seed) {
        // A refusal is a valid outcome, so such a seed is passed over.
        if (!Mount({{"Info.json", Damaged(info, seed)}})) continue;
        ++mountedCount;
        const auto paths = CAS.GetResourceNamesAtPath("", true, true);
        for (const std::string& path : *paths) {
            CAS.LoadAllBytes(path);
            // Every load is paired with a release, and the signal after the loop closes the
            // bundles that wait for it.
            if (const Asset* asset = CAS.LoadAsset<Asset>(path)) CAS.ReleaseAsset(*asset);
        }
        CAS.InvokeReleaseSignal();
        Unmount();
        // With the pack gone, the map must be back to its bare root, or the entries of one seed
        // would leak into the next.
        ASSERT_EQ(CAS.GetVirtualMapStructureString(true), "[]\n") << seed;
    }
    // If every damaged file were refused, the checks in the loop would never run and the test
    // would prove nothing.
    EXPECT_GT(mountedCount, 10);
}

}  // namespace
}  // namespace Veskar::Framework::Content
