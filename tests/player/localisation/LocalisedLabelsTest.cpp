/*
 * Builds labels from JSON and checks that their text, font, alignment and material follow the
 * current language. The font manager keeps an entry per language with the loaded font and its
 * users, and the tests read these entries to see when a font is held or let go. The last test
 * checks the same kind of bookkeeping in the caching font provider by itself.
 */
#include "engine/render/Font.h"
#include "engine/render/Material.h"
#include "engine/ui/TextBlock.h"
#include "player/localisation/LTyplexFontManager.h"
#include "player/localisation/LocalisedLabels.h"
#include "tests/player/localisation/LanguageWorld.h"

namespace Veskar::Core::Localisation {
namespace {

// Returns a reference to the live entry, so each call shows its present users and font.
const LTyplexFontManager::FontInfo& TitleFontOf(const std::string& language) {
    return Services::ServiceManager::Get<LTyplexFontManager>()->LocaleOf(language).Fonts.at("Title");
}

TEST(LocalisedLabels, FollowTheLanguageFromTheirFirstFrame) {
    LanguageWorld world;
    world.Start("ja");
    world.Show(R"({"Name": "Go", "Template": "Prefabs/UI/Button", "Key": "Hello"},
        {"Name": "Level", "Components": [{"$type": "LocalisedTyplex", "LocalisedKey": "Lvl. {0}", "Dynamic": true}]},
        {"Name": "Fixed", "Components": [{"$type": "LocalisedTyplex", "LocaleKey": "ko"}]})");
    auto& go = world.Get<Label>("Go/Text");
    auto& level = world.Get<LocalisedTyplex>("Level");
    auto& fixed = world.Get<Label>("Fixed");
    EXPECT_EQ(go.Text(), "ja");
    EXPECT_EQ(go.GetFont()->Name(), "TitleJapanese");
    // A dynamic label stays empty until it is given arguments. It keeps them, and so can write "de
    // 07" after the language changes without another call to Localise.
    EXPECT_EQ(level.Text(), "");

    level.Localise({7});
    // "Hello" is also a key in the tables. That it stays unchanged shows that text set by hand is
    // not looked up, and LocaleKey holds the label to the Korean font.
    fixed.SetText("Hello");
    world.RunFrames();
    world.ChangeTo("de");
    EXPECT_EQ(go.Text(), "de");
    EXPECT_EQ(go.GetFont()->Name(), "Title");
    EXPECT_EQ(level.Text(), "de 07");
    EXPECT_EQ(fixed.Text(), "Hello");
    EXPECT_EQ(fixed.GetFont()->Name(), "Korean");
}

TEST(LocalisedLabels, TurnForArabicAndBackThoughWrittenBeforeTheyWoke) {
    LanguageWorld world;
    world.Start("ar");
    world.Show(
        R"({"Name": "Left", "Template": "Prefabs/UI/Text", "Alignment": "Left", "Realigns": true, "Active": false},
                  {"Name": "Centred", "Template": "Prefabs/UI/Text", "Realigns": true})");
    auto& left = world.Get<Label>("Left");
    // Written while the object is still inactive. The text must nevertheless be turned when the
    // label wakes, or it would appear in its stored order.
    left.SetText("واحد 12");
    left.GetObject().SetActive(true);
    world.RunFrames();
    EXPECT_EQ(left.Block().VisibleText(), "12 واحد");
    EXPECT_EQ(left.Alignment(), Anchor::Right);
    // Turning mirrors left to right, which leaves a centred label as it is.
    EXPECT_EQ(world.Get<Label>("Centred").Alignment(), Anchor::Centre);

    world.ChangeTo("en");
    EXPECT_FALSE(left.IsRightToLeft());
    EXPECT_EQ(left.Alignment(), Anchor::Left);
}

TEST(LocalisedLabels, HoldOnlyTheFontTheyShow) {
    // Runs once for the component that is itself a label and once for a Label with a separate
    // LocalisedText, as both have to release fonts alike.
    for (const std::string components : {R"("LocalisedTyplex")", R"("Label", "LocalisedText")"}) {
        LanguageWorld world;
        world.Start("fr");
        world.Show(R"({"Name": "Text", "Components": [)" + components + "]}");
        world.RunFrames();
        world.ChangeTo("de");  // the same entry
        // One user exactly: the label neither lost its claim nor made a second one when the
        // language changed within the entry.
        EXPECT_EQ(TitleFontOf("de").UsedBy.size(), 1u);

        world.ChangeTo("ar");  // the same font in another entry
        EXPECT_EQ(TitleFontOf("de").FontAsset, nullptr);
        world.ChangeTo("ja");
        EXPECT_EQ(TitleFontOf("ar").FontAsset, nullptr);

        world.Object("Text").Destroy();
        world.RunFrames();
        EXPECT_NE(TitleFontOf("ja").FontAsset, nullptr) << "the active language keeps its fonts";
        // The destroyed label no longer uses the Japanese font, but that font is freed only once
        // Japanese stops being the current language.
        world.ChangeTo("fr");
        EXPECT_EQ(TitleFontOf("ja").FontAsset, nullptr);
    }
}

TEST(LocalisedLabels, ShareOneCopyOfTheirMaterial) {
    LanguageWorld world;
    Assets::AddFile("Title Glow.json", R"({"$type": "Material", "FlashAmount": 0.5})");
    world.Start("ja");
    world.Show(R"({"Name": "A", "Components": [{"$type": "LocalisedTyplex", "Material": "@Title Glow"}]},
                  {"Name": "B", "Components": [{"$type": "LocalisedTyplex", "Material": "@Title Glow"}]})");
    // The cache key is what remains of "Title Glow" without the font name "Title", so the space in
    // front belongs to it.
    const Material* copy = TitleFontOf("ja").MaterialPresetCache.at(" Glow").get();
    EXPECT_EQ(copy->FlashAmount, 0.5f);
    EXPECT_EQ(world.Get<Label>("A").GetMaterial(), copy);
    EXPECT_EQ(world.Get<Label>("B").GetMaterial(), copy);
}

TEST(LocalisedLabels, KeepTheAuthoredFontWhenFontOrLibraryIsMissing) {
    for (const char* missing : {"Fonts/TitleJapanese.json", "Fonts/FontGroupLibrary.json"}) {
        LanguageWorld world;
        // Replaces the file's content with "null", so the asset cannot be loaded. The text is
        // still translated, and the font stays the one from the prefab.
        Assets::AddFile(missing, "null");
        world.Start("ja");
        world.Show(R"({"Name": "Text", "Template": "Prefabs/UI/Text", "Key": "Hello"})");
        world.RunFrames();
        EXPECT_EQ(world.Get<Label>("Text").Text(), "ja");
        EXPECT_EQ(world.Get<Label>("Text").GetFont()->Name(), "Title");
    }
}

TEST(LocalisedLabels, ShowTheirKeyAndComplainWithoutTheService) {
    // Start is not called, so there is no localisation service, and the label falls back to its
    // key.
    LanguageWorld world;
    world.ExpectError("No localisation manager set");
    world.Show(R"({"Name": "Text", "Template": "Prefabs/UI/Text", "Key": "Hello"})");
    world.RunFrames();
    EXPECT_EQ(world.Get<Label>("Text").Text(), "Hello");
}

TEST(FontProvider, LoadsAPathOnceAndFreesItAfterItsLastUser) {
    // Keeps the callbacks instead of calling them, so the test decides when a load finishes and
    // can make several requests while it is under way.
    struct SlowProvider : CachingFontProviderBase {
        bool LoadInternal(const std::string&, FontLoadedDelegate done) override { return Loads.push_back(done), true; }
        // Converts the new count to true, as it is at least 1 after the increment.
        bool FreeInternal(Font*) override { return ++Freed; }
        std::vector<FontLoadedDelegate> Loads;
        int Freed = 0;
    } provider;
    TestWorld world;
    Font font;
    // The addresses of these elements tell the users apart; their values are not read.
    int served = 0, users[3];
    const auto serve = [&](Font* given) { served += given == &font; };

    // User 1 asks twice but is served once. With user 0, and user 2 after the load, this makes
    // three served out of four requests, all from a single load.
    for (const int user : {0, 1, 1}) provider.Request("Wide", serve, &users[user]);
    provider.Loads.at(0)("Wide", &font);
    provider.Request("Wide", serve, &users[2]);
    EXPECT_EQ(provider.Loads.size(), 1u);
    EXPECT_EQ(served, 3);

    // Taken by reference, since the address of a copy would be a different user. The font must
    // still be there before the third return, and one return is enough for user 1 despite the two
    // requests.
    for (const int& user : users) {
        EXPECT_EQ(provider.Freed, 0);
        EXPECT_TRUE(provider.Return(&font, &user));
    }
    EXPECT_EQ(provider.Freed, 1);
    // The font has been freed by now, so a further return is refused.
    EXPECT_FALSE(provider.Return(&font, &users[0]));
}

}  // namespace
}  // namespace Veskar::Core::Localisation
