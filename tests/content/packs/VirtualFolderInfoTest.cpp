/*
 * Tests the tree behind the virtual paths without mounting any pack. Small trees that supply the
 * same a/b.json are merged into one Root and taken out again, and Chain spells out which packs
 * supply the path, from the visible entry down through the ones it hides. The order follows
 * priority and conflict mode. Further tests cover failed removals, the exact matching of paths,
 * and a helper that compares the write times of files on disk.
 */
#include <filesystem>

#include "content/packs/VirtualUtils.h"
#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "tests/content/packs/PackWorld.h"

namespace Veskar::Framework::Content {
namespace {

struct VirtualMap : testing::Test {
    using enum VirtualConflictMode;

    /// The tree of a pack that supplies "a/b.json".
    static std::unique_ptr<VirtualFolderInfo> Tree(const std::string& pack, int priority = 0) {
        auto root = std::make_unique<VirtualFolderInfo>();
        const auto entry = std::make_shared<VirtualResourceInfo>();
        entry->Name = "b.json";
        entry->Pack = pack;
        entry->Priority = priority;
        root->GetOrAddSubFolder("a").VirtualResources.emplace(entry->Name, entry);
        return root;
    }

    const VirtualResourceInfo* Find(std::string_view path) const {
        return BaseUtils::GetResource(Root, VirtualUtils::SplitVirtualPath(path));
    }

    /// The packs that supply it, the visible one first.
    std::string Chain() const {
        std::string packs;
        // Each entry owns the one it covers through Hides, so following these links lists the
        // whole stack.
        for (const auto* entry = Find("a/b.json"); entry; entry = entry->Hides.get()) packs += entry->Pack;
        return packs;
    }

    TestWorld World;
    VirtualFolderInfo Root;
};

TEST_F(VirtualMap, PriorityAndModeDecideTheOrder) {
    // A higher priority lies on top: with 5, 1 and 3, C slips in between A and B, giving "ACB".
    // The mode settles ties. With 5, 3 and 3, C meets B's equal priority below the visible A and
    // is refused, put under B or put over it. At priority 0 a tie is no conflict, and the later
    // pack goes on top even under PrioritizeExisting.
    const struct {
        VirtualConflictMode Mode;
        int Priorities[3];  // of A, B and C
        const char* Chain;
    } cases[] = {
        {FailOnEqualPriority, {0, 0, 0}, "CBA"}, {PrioritizeExisting, {0, 0, 1}, "CBA"},
        {FailOnEqualPriority, {5, 1, 3}, "ACB"}, {FailOnEqualPriority, {5, 3, 1}, "ABC"},
        {FailOnEqualPriority, {5, 3, 3}, "AB"},  {PrioritizeExisting, {5, 3, 3}, "ABC"},
        {PrioritizeIncoming, {5, 3, 3}, "ACB"},  {FailOnExisting, {0, 1, 2}, "A"},
    };
    for (const auto& [mode, priorities, chain] : cases) {
        Root.VirtualSubFolders.clear();
        for (int index = 0; index < 3; ++index) {
            const std::string pack(1, 'A' + index);
            // A merge must succeed exactly when the pack's letter is in the expected chain. The
            // tree is a temporary that dies with this statement, so Root has to share the entry
            // and not point into the tree.
            EXPECT_EQ(Root.TestAndMerge(Tree(pack, priorities[index]).get(), mode), Contains(chain, pack));
        }
        EXPECT_EQ(Chain(), chain);
    }
    World.ExpectError("Failed to merge b.json into a because of existing resource b.json");
    EXPECT_EQ(World.CountLogged("existing resource b.json with equal priority 5"), 1);
}

TEST_F(VirtualMap, ARemovalUncoversTheNextEntryAndLeavesNothingBehind) {
    const auto a = Tree("A"), b = Tree("B"), c = Tree("C");
    for (const auto* tree : {a.get(), b.get(), c.get()}) Root.Merge(tree, FailOnEqualPriority, false);

    // With true the call only tells whether the removal would work, so the chain below is
    // unchanged.
    EXPECT_TRUE(Root.Remove(c.get(), true));
    EXPECT_EQ(Chain(), "CBA");
    // B lies in the middle, so C has to be linked to A before B goes. After that the top is
    // removed, and then the last entry.
    Root.Remove(b.get(), false);
    EXPECT_EQ(Chain(), "CA");
    Root.Remove(c.get(), false);
    EXPECT_EQ(Chain(), "A");
    Root.Remove(a.get(), false);
    // The folder a must vanish along with its last resource.
    EXPECT_TRUE(Root.Empty());

    // The same entry goes in a second time. If it still pointed to what it once hid, the chain
    // would be longer than "C".
    Root.Merge(c.get(), FailOnEqualPriority, false);
    EXPECT_EQ(Chain(), "C");
}

TEST_F(VirtualMap, SaysWhyItCannotRemove) {
    const auto stranger = Tree("X");
    // A trial run must fail without a word, and the real run must fail with the reason. Root grows
    // a little between the calls, so that each one gets further before it fails: no folder, an
    // empty folder, a foreign entry, then a foreign entry that hides another.
    const auto expectFailure = [&](const char* reason) {
        EXPECT_FALSE(Root.Remove(stranger.get(), true));
        EXPECT_EQ(World.CountLogged(reason), 0);
        EXPECT_FALSE(Root.Remove(stranger.get(), false));
        World.ExpectError(reason);
    };
    expectFailure("contents of folder a because no such sub-folder exists");
    Root.GetOrAddSubFolder("a");
    expectFailure("b.json because no resources exist in the folder a.");
    Root.Merge(Tree("A").get(), FailOnEqualPriority, false);
    expectFailure("originated from pack A whereas the resource to be removed originated from pack X");
    Root.Merge(Tree("B").get(), FailOnEqualPriority, false);
    expectFailure("nor 1 hidden resources with the same name matched the pack of the resource to be removed (X).");
}

TEST_F(VirtualMap, TakesPathsLetterForLetter) {
    Root.Merge(Tree("A").get(), FailOnEqualPriority, false);

    // Nothing is normalised: a slash too many, another case or a step up with .. each makes a
    // different path, which isn't found.
    for (const char* path : {"", "a", "/a/b.json", "a/b.json/", "a//b.json", "A/b.json", "a/../a/b.json"}) {
        EXPECT_FALSE(Find(path)) << path;
    }
    EXPECT_EQ(BaseUtils::GetFolder(Root, VirtualUtils::SplitVirtualPath("")), &Root);
    // The slash at the end adds an empty folder name, and a has no such subfolder. The empty path
    // above has no names and gives the root itself.
    EXPECT_FALSE(BaseUtils::GetFolder(Root, VirtualUtils::SplitVirtualPath("a/")));
    EXPECT_THAT(BaseUtils::GetResources(Root, true), testing::ElementsAre(Find("a/b.json")));
    EXPECT_EQ(Root.GetStructureString("", true, true, false), "[]\n   [a]\n");
    EXPECT_EQ(Root.GetStructureString("", true, true, true), "[]\n   [a]\n    - b.json (D)\n");

    for (const bool isResource : {true, false}) {
        const VirtualPathInfo path = VirtualUtils::CreateSkeletonVirtualResourcePathFromString("x/y/z", isResource);
        EXPECT_EQ(BaseUtils::GetPathString(path), "/x/y/z");
        // The root counts too. As a resource, z is no folder, which leaves the root, x and y; as a
        // folder it makes four.
        EXPECT_EQ(path.IndexedFolderCount(), isResource ? 3 : 4);
    }
}

TEST(BaseUtils, OnlyMatchingFilesInSubFoldersCountAsWrittenLater) {
    namespace fs = std::filesystem;
    const TemporaryFolder folder;
    WriteFiles(folder.Path(), {{"Top.txt"}, {"Sub/Inner.json"}});
    // Sets the folder's own time back but leaves Inner.json new, so the answer has to come from
    // the file.
    fs::last_write_time(folder / "Sub", fs::last_write_time(folder / "Sub") - std::chrono::hours(2));
    const DateTime anHourAgo = DateTime::FromUnixSeconds(std::time(nullptr) - 3600);

    // Top.txt is new and matches, but it lies directly in the folder and not in a subfolder.
    EXPECT_FALSE(BaseUtils::IsRecursiveFolderWriteTimeAfter(folder.Path(), anHourAgo, "*.txt"));
    EXPECT_TRUE(BaseUtils::IsRecursiveFolderWriteTimeAfter(folder.Path(), anHourAgo, "*.json"));
}

}  // namespace
}  // namespace Veskar::Framework::Content
