/*
 * Mounts small packs of text assets and checks when their bundles open and close. Each test lists
 * the pack's files with PackBuilder, mounts them, and loads through CAS, either in one blocking
 * call or as a Routine that the test advances itself, then asks IsOpen. The retention mode of a
 * bundle decides whether a load, the release signal, a release of the asset or an unload by name
 * closes it, so the tests differ mainly in the order of those steps. The later tests overlap, drop
 * or break loads.
 */
#include "tests/content/packs/PackWorld.h"

namespace Veskar::Framework::Content {
namespace {

struct Bundling : PackWorld {
    /// The bundle "notes", which holds "Note.txt".
    static std::vector<ZipEntry> Notes(AssetBundleRetentionMode mode, const char* text = "text",
                                       const char* pack = "A") {
        return PackBuilder(pack).Bundle("notes", {{"Note.txt", text}}, mode).Files();
    }

    TextAsset* LoadNote() { return CAS.LoadAsset<TextAsset>("Note.txt"); }
    // The callback writes through the reference it captured, so the caller's pointer must outlive
    // the routine.
    Routine LoadNoteInto(TextAsset*& note) {
        return CAS.LoadAssetAsync<TextAsset>("Note.txt", [&note](TextAsset* loaded) { note = loaded; });
    }
};

TEST_F(Bundling, EachModeKeepsItsBundleForAsLongAsItSays) {
    const struct {
        AssetBundleRetentionMode Mode;
        const char* GoesAt;
        // Whether the asset still exists, with its text, once the bundle has closed.
        bool AssetStays;
    } cases[] = {
        {Unspecified, "signal", true},
        {ImmediateRelease, "load", true},
        {ReleaseOnSignal, "signal", true},
        {ReleaseAndOnSignalAndKillAssets, "signal", false},
        {ReferenceCount, "release", false},
        {ManualRelease, "hand", true},
        {ManualReleaseAndKillAssets, "hand", false},
    };
    for (const auto& [mode, goesAt, assetStays] : cases) {
        for (const bool isAsync : {false, true}) {
            SCOPED_TRACE(testing::Message() << static_cast<int>(mode) << (isAsync ? " async" : ""));
            Mount(Notes(mode));
            Ref<TextAsset> note;
            // The steps run in this order, and the first one that finds the bundle closed
            // afterwards is the answer. For ReferenceCount, load and signal leave it open and
            // release closes it, so wentAt becomes "release"; ManualRelease passes through all
            // three and goes at "hand".
            const std::pair<const char*, std::function<void()>> steps[] = {
                {"load", [&] { note = isAsync ? LoadAsync("Note.txt") : LoadNote(); }},
                {"signal", [&] { CAS.InvokeReleaseSignal(); }},
                {"release", [&] { EXPECT_EQ(CAS.ReleaseAsset(*note), mode == ReferenceCount); }},
                {"hand", [&] { Bundles.UnloadAssetBundle("notes"); }},
            };
            // Stays empty if no step closes the bundle, which matches none of the expected names.
            std::string wentAt;
            for (const auto& [name, step] : steps) {
                step();
                if (IsOpen("notes")) continue;
                wentAt = name;
                break;
            }
            EXPECT_EQ(wentAt, goesAt);
            // The reference is tested first, because a mode that kills its assets leaves nothing
            // whose text could be read.
            EXPECT_EQ(note && note->Text() == "text", assetStays);
            // The next round mounts the same pack name and folder again, and either would be
            // refused while still tracked.
            Unmount();
        }
    }
}

TEST_F(Bundling, CountsEachLoadAndForgetsTheCountsOfWhatWasUnloadedByName) {
    Mount(Notes(ReferenceCount));
    const TextAsset* first = LoadNote();
    LoadNote();
    CAS.ReleaseAsset(*first);
    // Two loads and one release leave a count of one, so the bundle is still there to unload by
    // name.
    EXPECT_TRUE(Bundles.UnloadAssetBundle("notes"));

    LoadNote();
    // The unload dropped the old count. Releasing the earlier asset must not lower the count of
    // the fresh load, and the next line shows the bundle is still open.
    EXPECT_FALSE(CAS.ReleaseAsset(*first));
    EXPECT_TRUE(Bundles.UnloadAssetBundle("notes"));
    EXPECT_FALSE(Bundles.UnloadAssetBundle("notes"));
    World.ExpectError("Can't unload AssetBundle notes because the AssetBundle isn't loaded");
}

TEST_F(Bundling, ADependencyStaysUntilItsLastDependantHasGone) {
    Mount(PackBuilder("A")
              .Bundle("base", {{"Base.txt", ""}})
              .Bundle("left", {{"Left.txt", ""}}, ReleaseOnSignal, {"base"})
              .Bundle("right", {{"Right.txt", ""}}, ReferenceCount, {"base"})
              .Files());
    CAS.LoadAsset<TextAsset>("Left.txt");
    const TextAsset* right = LoadAsync("Right.txt");

    // The signal closes left but not right, which counts references, so base keeps one dependant
    // until right is released.
    CAS.InvokeReleaseSignal();
    EXPECT_FALSE(IsOpen("left"));
    EXPECT_TRUE(IsOpen("base"));
    CAS.ReleaseAsset(*right);
    EXPECT_FALSE(IsOpen("base"));
}

TEST_F(Bundling, TheFirstPackToDeclareABundleSuppliesIt) {
    Mount(Notes(ImmediateRelease, "first"));
    Mount(Notes(ImmediateRelease, "second", "B"), "other");
    // Both packs declare Note.txt as well, yet the text comes out of the one bundle called notes,
    // which A supplied. ImmediateRelease closes it after each read, so the second read has to open
    // it again and would fail if unmounting B had dropped A's declaration.
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), "first");
    Unmount("other");
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), "first");
    World.ExpectError("notes () in pack B because notes has already been supplied by A");
    World.ExpectError("notes () in pack B because it was supplied by another pack A");
}

TEST_F(Bundling, LoadsThatOverlapShareOneBundleAndOutliveTheirPack) {
    Mount(Notes(ReleaseOnSignal));
    TextAsset *first = nullptr, *second = nullptr;
    // Declared after the two pointers and so destroyed before them, since the routines write to
    // them.
    RoutineSet routines;
    routines.Start(LoadNoteInto(first));
    routines.Start(LoadNoteInto(second));
    // The pack goes while both loads are under way; they must still finish, and with the same
    // asset.
    Unmount();

    ASSERT_TRUE(World.RunUntil([&] { return first && second; }));
    EXPECT_EQ(first, second);
}

TEST_F(Bundling, NoOtherLoadClosesTheBundleUnderOneThatIsWaiting) {
    Mount(Notes(ImmediateRelease));
    TextAsset *quick = nullptr, *slow = nullptr;
    Routine quickLoad = LoadNoteInto(quick), slowLoad = LoadNoteInto(slow);
    quickLoad.Advance();
    slowLoad.Advance();
    // Only quickLoad is advanced here, so slowLoad stays at its first wait. Advance returns true
    // while work remains, which means the condition catches the moment when the bundle is open and
    // quickLoad has not finished.
    ASSERT_TRUE(World.RunUntil([&] { return quickLoad.Advance() && IsOpen("notes"); }));

    // In this mode a finished load lets the bundle go at once, which here would close it under the
    // two that are waiting.
    LoadNote();
    Finish(std::move(quickLoad));
    Finish(std::move(slowLoad));
    EXPECT_TRUE(quick && slow);
    EXPECT_FALSE(IsOpen("notes"));
}

TEST_F(Bundling, ABundleThatWasSlowToOpenHasItsDependenciesThoughAnotherLoadLetThemGo) {
    Mount(PackBuilder("A")
              .Bundle("base", {}, ImmediateRelease)
              .Bundle("notes", {{"Note.txt", ""}}, ReferenceCount, {"base"})
              .Files());
    TextAsset* note = nullptr;
    Routine slowLoad = LoadNoteInto(note);
    ASSERT_TRUE(World.RunUntil([&] { return slowLoad.Advance() && IsOpen("base"); }));
    // This blocking read opens notes, reads it and releases it, and base closes with it while
    // slowLoad still waits. The assertion below makes sure that this situation has really arisen.
    CAS.LoadAllText("Note.txt");
    ASSERT_FALSE(IsOpen("base"));

    Finish(std::move(slowLoad));
    EXPECT_TRUE(IsOpen("base"));
    CAS.ReleaseAsset(*note);
    EXPECT_FALSE(IsOpen("base"));
}

TEST_F(Bundling, ALoadThatIsDroppedHoldsNothing) {
    Mount(Notes(ReleaseOnSignal));
    TextAsset* note = LoadNote();
    Routine load = LoadNoteInto(note);
    load.Advance();
    CAS.InvokeReleaseSignal();

    // Assigning an empty routine destroys the load half way. The signal has already been sent and
    // is not repeated, so the bundle must be closed now without another one.
    load = {};
    EXPECT_FALSE(IsOpen("notes"));
}

TEST_F(Bundling, SaysWhyALoadFails) {
    // Each entry breaks at a different stage: no bundle named, a bundle nobody declares, an asset
    // missing from its bundle, an asset that is there but is no TextAsset, and a bundle file that
    // is not an archive.
    Mount(PackBuilder("A")
              .Resource("Unbundled", AssetBundleResource, "Note")
              .Resource("Undeclared", AssetBundleResource, "Note", "ghost")
              .Resource("Absent", AssetBundleResource, "Absent", "notes")
              .Bundle("notes", {{"Tree.json", R"({"Children": []})"}})
              .Bundle("torn", {{"Torn.txt", ""}})
              .File({"AssetBundles/torn", "no archive"})
              .Files());
    const std::pair<const char*, const char*> cases[] = {
        {"Unbundled", "Unbundled because its AssetBundle field is null"},
        {"Undeclared", "load AssetBundle ghost because the manager has no AssetBundleInfo"},
        {"Absent", "Failed to load asset Absent from AssetBundle notes"},
        {"Tree.json", "Failed to load asset Tree.json from AssetBundle notes"},
        {"Torn.txt", "load AssetBundle torn () from file"},
    };
    World.AllowAnyLog();
    for (const auto& [path, error] : cases) {
        // The second load runs only if the first gives null, so a passing case has failed both
        // ways and logged its reason twice.
        EXPECT_FALSE(CAS.LoadAsset<TextAsset>(path) || LoadAsync(path)) << path;
        EXPECT_EQ(World.CountLogged(error), 2) << error;
    }
}

}  // namespace
}  // namespace Veskar::Framework::Content
