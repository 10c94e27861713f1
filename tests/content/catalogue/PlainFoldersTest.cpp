// Folders that are no packs: the source tree, and patches.

#include "content/catalogue/ContentPatchManager.h"
#include "content/catalogue/ContentUtils.h"
#include "tests/support/TestWorld.h"
#include "tests/support/packs/MountedPacks.h"

namespace Veskar::Framework::Content {
namespace {

// The mode of a symbolic link in octal: the type bits 0120000 and the permissions 0777. In
// WriteFiles the text of such an entry is the link's target.
constexpr std::uint32_t k_link = 0120777;

TEST(SourceTree, FoldersWithAMeaningLeaveTheVirtualPath) {
    TestWorld world;
    // The second row shows that _DLC_, with nothing after its designation, vanishes, while _A_b_c
    // keeps b_c. The third has near misses that stay, such as Resources2 and the unknown quality
    // XX; its lone _ becomes an empty name, hence the double slash.
    for (const auto& [source, virtualPath] :
         {std::pair("Content/Levels/_DLC_Maps/Resources/P_ANDROID/Level1.json", "Content/Levels/Maps/Level1.json"),
          {"_dlc/_DLC_/DisabledResources/_A_b_c/x", "dlc/b_c/x"},
          {"Resources2/Q_XX/X_Y/__X/_/x", "Resources2/Q_XX/X_Y/__X//x"}})
        EXPECT_EQ(ContentUtils::ReformatPathAsVirtual(source), virtualPath);
    world.ExpectWarning("Folder name __X is not a valid Designation");
}

TEST(SourceTree, AVirtualPathLeadsToTheOneFileThatFits) {
    TestWorld world;
    TemporaryFolder tree;
    // The last entry links Resources back to the root of the tree. A search that followed it would
    // find each file again under the same virtual path, and nothing would be the only match any
    // more.
    WriteFiles(tree.Path(), {{"_DLC_Maps/Resources/Q_HI/One.json"},
                             {"_DLC_Maps/Resources/Q_LO/One.json"},
                             {"_DLC_Maps/Q_XX/One.json"},
                             {"_DLC_/Maps/Two[1].json"},
                             {"_DLC_/Maps/Twins.a"},
                             {"_DLC_/Maps/Twins.b"},
                             {"Resources", ".", k_link}});
    PermutationSet low;
    low.Quality.SetName("LO");
    const auto fileFor = [&](const char* path, const ContentUtils::SourceSearch& search = {}) {
        return ContentUtils::TryResolveSingleFilePathFromVirtualPath(path, tree.Path(), search, false);
    };

    // Both Q_HI and Q_LO hold a match, and the quality decides. Q_XX is no valid tag, so it
    // remains part of the virtual path and its file is no candidate.
    EXPECT_EQ(fileFor("Maps/One.*", {low}), tree / "_DLC_Maps/Resources/Q_LO/One.json");
    // Brackets are plain characters in a path, although * is a wildcard.
    EXPECT_EQ(fileFor("Maps/Two[1].json"), tree / "_DLC_/Maps/Two[1].json");
    // The same file is refused as a resource, since it lies below no Resources folder.
    EXPECT_FALSE(fileFor("Maps/Two[1].json", {.ValidateAsResource = true}));
    for (const char* path : {"Maps/Twins.*", "One.json", "DLC/One.json", " "})
        EXPECT_FALSE(fileFor(path, {low})) << path;

    // A resource path starts below the Resources folder and has no extension.
    EXPECT_EQ(ContentUtils::TryResolveSingleResourcePathFromVirtualPath("Maps/One.json", tree.Path(), low), "Q_LO/One");
    // Without a quality both files fit, and the search reports them all instead of picking one.
    EXPECT_FALSE(ContentUtils::TryResolveSingleResourcePathFromVirtualPath("Maps/One.json", tree.Path()));
    world.ExpectError("because 2 resources matched the path.\nQ_HI/One\nQ_LO/One");
}

TEST(Patches, HideAPacksFilesUntilTheyAreRemoved) {
    TestWorld world;
    MountedPacks content;
    content.Mount(PackBuilder("WINTER").Data("Texts/Hello.txt", "Old").Files());
    // Both links lead out of the patch folder, leak to the file beside it and up to the folder
    // above. Neither may make the secret readable under a virtual path.
    WriteFiles(content.Device.Path(), {{"secret", "Secret"},
                                       {"patch/Hello.txt", "New"},
                                       {"patch/More/Extra.txt", "Extra"},
                                       {"patch/leak", "../secret", k_link},
                                       {"patch/up", "..", k_link}});
    ContentPatchManager patches(content.Packs);

    // Empty and blank names in the target folder are dropped, so patch/Hello.txt lands on
    // Texts/Hello.txt and hides the file of WINTER.
    EXPECT_TRUE(patches.ApplyPatch({content.Device / "patch", "/ /Texts/", "FIX"}));
    EXPECT_EQ(content.CAS.LoadAllText("Texts/Hello.txt"), "New");
    EXPECT_EQ(content.CAS.LoadAllText("Texts/More/Extra.txt"), "Extra");
    EXPECT_FALSE(content.CAS.LoadAllText("Texts/up/secret"));
    EXPECT_FALSE(content.CAS.LoadAllText("Texts/leak"));
    // The link is reported, yet it doesn't stop the rest of the patch from being applied.
    world.ExpectError("leak");

    EXPECT_TRUE(patches.RemovePatch("FIX"));
    EXPECT_EQ(content.CAS.LoadAllText("Texts/Hello.txt"), "Old");
}

TEST(Patches, AreRefusedWithAReasonAndNotRemembered) {
    TestWorld world;
    MountedPacks content;
    content.Mount(PackBuilder("WINTER").Files());
    WriteFiles(content.Device / "patch", {{"Hello.txt"}});
    ContentPatchManager patches(content.Packs);
    patches.ApplyPatch({content.Device / "patch", "", "FIX"});

    for (const auto& [folder, name, reason] :
         {std::tuple("patch", "FIX", "a patch with the same pack name is already applied"),
          {"patch", "WINTER", "the ContentPackManager already has a pack with this name"},
          {"nowhere", "LOST", "Couldn't find directory at"},
          {"pack", "TWIN", "TWIN"}}) {
        EXPECT_FALSE(patches.ApplyPatch({content.Device / folder, "", name})) << name;
        world.ExpectError(reason);
    }
    // A refused patch leaves no entry behind, so there is nothing to remove under its name.
    EXPECT_FALSE(patches.RemovePatch("TWIN"));
    world.ExpectError("Can't remove patch TWIN because no patch with that pack name is currently applied");
    // The clash over the name WINTER must not cost the pack that had it first.
    EXPECT_TRUE(content.Packs.HasPack("WINTER"));

    // This takes the folder away without telling the patch manager. It still knows FIX, so
    // RemovePatch gets past its own check and fails at the ContentPackManager.
    content.Unmount("patch");
    EXPECT_FALSE(patches.RemovePatch("FIX"));
    world.ExpectError("ContentPackManager does not recognize the pack");
}

}  // namespace
}  // namespace Veskar::Framework::Content
