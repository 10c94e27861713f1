/*
 * Exercises CAS from the outside: what a virtual path yields as an asset, text, bytes or listing
 * while packs are mounted and unmounted. The first test runs a sample pack through sprites, sound
 * and a screen on a flow stack, and follows the bundles until they close. The others use small
 * packs to cover priority, the kinds of entry, wrong requests and listings. The last two check the
 * CASK cache, which keeps what it loads and gives it back together, or not at all when the game
 * quits.
 */
#include "content/packs/CASK.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "framework/flow/FSBase.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "player/audio/AudioService.h"
#include "tests/content/packs/PackWorld.h"
#include "tests/support/packs/SamplePack.h"

namespace Veskar::Framework::Content {
namespace {

using VirtualPaths = PackWorld;
using testing::Optional;
using testing::UnorderedElementsAre;

// A flow state whose view is loaded from the sample pack's screen path, so pushing it on a stack
// brings up the screen.
struct FSWinter : Flow::FSBase {
    explicit FSWinter(ContentAbstractionSystem& cas) {
        _viewProvider = std::make_shared<Flow::LoadFromCASViewProvider>(cas, SamplePack::ScreenPath);
    }
};

TEST_F(VirtualPaths, GiveATextASpriteASoundAndAScreen) {
    ASSERT_TRUE(Mount(SamplePack::Files("WINTER")));

    EXPECT_EQ(CAS.LoadAllText(SamplePack::TextPath), SamplePack::Text);

    const Sprite* flake = CAS.LoadAsset<Sprite>(SamplePack::SpritePath);
    ASSERT_TRUE(flake);
    EXPECT_FLOAT_EQ(flake->Size().x, 0.24f);

    auto& audio = World.Add<Flow::Mono::AppMono>("App").ServiceManager().AddNewService<Audio::AudioService>(
        std::make_shared<Audio::CasAudioProvider>(CAS), std::make_shared<Audio::AudioModel>(), true);
    audio.Play("Bell");
    EXPECT_TRUE(std::ranges::any_of(Scenes::FindComponents<AudioSource>(), &AudioSource::IsPlaying));

    Flow::FlowStack stack;
    stack.Push(std::make_shared<FSWinter>(CAS));
    World.RunFrames();
    const auto pictures = Scenes::FindComponents<Picture>();
    ASSERT_EQ(pictures.size(), 1u);
    // The same pointer as the direct load above, so the screen shares the sprite and has no copy
    // of its own.
    EXPECT_EQ(pictures[0]->GetSprite(), flake);

    // The screen holds its own bundle, and through it the sprite's.
    CAS.InvokeReleaseSignal();
    EXPECT_TRUE(IsOpen("art"));
    // The screen's cache lives on this object. Destroying it gives the screen back, and with the
    // screen's bundle goes the last hold on art; the frame that follows lets the destruction take
    // effect.
    Scenes::FindComponents<CASKSelfDestruct>().at(0)->GetObject().Destroy();
    World.RunFrames();
    EXPECT_FALSE(IsOpen("screens") || IsOpen("art"));
}

TEST_F(VirtualPaths, FollowThePacksThatComeAndGo) {
    // Priority 1 beats the default although LOW is mounted later. Removing HIGH uncovers LOW's
    // entry, and removing that leaves no text at all.
    Mount(PackBuilder("HIGH").Data("Note.txt", "high", 1).Files(), "high");
    Mount(PackBuilder("LOW").Data("Note.txt", "low").Files(), "low");
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), "high");
    Unmount("high");
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), "low");
    Unmount("low");
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), std::nullopt);
}

TEST_F(VirtualPaths, ReadEveryKindOfEntryAsText) {
    // The text starts with the UTF-8 byte order mark. Reading bytes must keep these three bytes,
    // and reading text must drop them, whatever kind of entry supplies the file.
    const std::string marked = "\xEF\xBB\xBFtext";
    Assets::AddFile("Shipped.txt", marked);
    Mount(PackBuilder("A")
              .Data("Plain.bin", marked)
              .Bundle("notes", {{"Bundled.txt", marked}}, ReferenceCount)
              .Resource("Shipped.json", Resources, "Shipped")
              .Resource("Patched.txt", ConventionalData, Device / "pack/Data/Plain.bin")
              .Files());

    for (const char* path : {"Plain.bin", "Bundled.txt", "Shipped.json", "Patched.txt"}) {
        EXPECT_EQ(CAS.LoadAllBytes(path), marked) << path;
        EXPECT_EQ(CAS.LoadAllText(path), "text") << path;
        EXPECT_EQ(LoadTextAsync(path), "text") << path;
    }
    // Three reads went through the bundle, and each must have returned its count, or it would
    // still be open.
    EXPECT_FALSE(IsOpen("notes"));
}

TEST_F(VirtualPaths, GiveNothingThatIsAskedForInTheWrongWay) {
    Mount(PackBuilder("A")
              .Data("Texts/Note.txt", "")
              .Resource("Picture.png", Resources, "Picture")
              .Resource("Lost.txt", Resources, "Lost")
              .Files());
    // Written by hand because its entry names a pack other than the one that declares it.
    Mount({{"Info.json", R"({"Name": "B", "VirtualMap": {"VirtualResources": {"Stray": {"Pack": "C"}}}})"}}, "other");

    // A folder, a path that leads nowhere, and plain data, which can be read as text but is not an
    // asset.
    for (const char* path : {"Texts", "Nowhere", "Texts/Note.txt"}) {
        EXPECT_FALSE(CAS.LoadAsset<TextAsset>(path) || LoadAsync(path)) << path;
    }
    for (const char* path : {"Texts", "Nowhere", "Picture.png", "Lost.txt", "Stray"}) {
        // An optional that holds an empty text still counts as true, so this passes only when
        // there is no text at all.
        EXPECT_FALSE(CAS.LoadAllText(path) || LoadTextAsync(path)) << path;
    }
    World.ExpectError("resource Texts/Note.txt is not a Orvane Asset (type: ConventionalData)");
    World.ExpectError("cannot be simulated as Conventional Data (type: Resources  extension: png)");
    World.ExpectError("resource Lost.txt failed to load as a text asset for simulation");
    World.ExpectError("names the pack C, which isn't registered");
}

TEST_F(VirtualPaths, AreListed) {
    Mount(PackBuilder("A").Data("Top.bin", "").Data("a/b/Deep.bin", "").Resource("a/Icon.png", Resources, "").Files());

    EXPECT_THAT(CAS.GetResourceNamesAtPath("", true, true),
                Optional(UnorderedElementsAre("Top.bin", "a/b/Deep.bin", "a/Icon.png")));
    // The names handed in are kept and the found ones join them. Without the descent into
    // subfolders, a/b/Deep.bin is left out.
    EXPECT_THAT(CAS.GetResourceNamesAtPath("a", true, false, {"Old"}),
                Optional(UnorderedElementsAre("Old", "a/Icon.png")));
    // With these flags the entry of type Resources drops out, and the name is given relative to a.
    EXPECT_THAT(CAS.GetResourceNamesAtPath("a", false, true, {}, false, true),
                Optional(UnorderedElementsAre("b/Deep.bin")));
    // The folder b exists only below a. An unknown folder gives no list, rather than an empty one.
    EXPECT_FALSE(CAS.GetResourceNamesAtPath("b", true, true));
}

TEST_F(VirtualPaths, ACacheLoadsOnceTriesAgainAfterAFailureAndReleasesAll) {
    CASK cache(CAS);
    // No pack is mounted yet. The cache must not remember this failure, or the load after mounting
    // would fail too.
    EXPECT_FALSE(cache.LoadAsset<TextAsset>("Note.txt"));
    Mount(PackBuilder("A").Bundle("notes", {{"Note.txt", ""}}, ReferenceCount).Files());

    TextAsset* note = nullptr;
    ASSERT_TRUE(cache.TryLoadAsset("Note.txt", note));
    EXPECT_EQ(cache.LoadAsset<TextAsset>("Note.txt"), note);
    // The path is already taken in the cache, so storing under it again is refused.
    EXPECT_FALSE(cache.StoreAsset(*note, "Note.txt"));
    cache.ReleaseAssets();
    // Had the repeated load taken a count that the cache did not return, the bundle would still be
    // open.
    EXPECT_FALSE(IsOpen("notes"));
}

TEST_F(VirtualPaths, ACacheOnAnObjectReleasesNothingWhenTheGameQuits) {
    Mount(PackBuilder("A").Bundle("notes", {{"Note.txt", ""}}, ReferenceCount).Files());
    SceneObject& anchor = SceneObject::Create("Anchor");
    CASKSelfDestruct* holder = CASK::UniqueSelfDestructingCASK(&anchor, CAS);
    // Asking again for the unique holder finds the one already on the object, whereas the Create
    // call below adds another.
    EXPECT_EQ(CASK::UniqueSelfDestructingCASK(&anchor, CAS), holder);
    EXPECT_NE(CASK::CreateSelfDestructingCASK(&anchor, CAS), holder);
    holder->GetCASK()->LoadAsset<TextAsset>("Note.txt");

    // Quitting takes the scene down, holder included, but the cache must not release its assets
    // then, so the bundle stays open.
    World.Quit();
    EXPECT_TRUE(IsOpen("notes"));
}

}  // namespace
}  // namespace Veskar::Framework::Content
