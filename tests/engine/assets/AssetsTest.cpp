/*
 * Checks how Assets turns JSON text, plain text and other file kinds into shared objects found by
 * path. The fixture first registers a small set of files in memory; a test may add more, states
 * which warnings it expects through World, and then loads by path and type. Loading follows
 * references from file to file, so one Load can bring in several assets and report faults from
 * each of them. Since the files refer to each other in circles, several tests look at when
 * OnLoaded runs as well as at what was read.
 */
#include <filesystem>
#include <fstream>

#include "engine/base/Casts.h"
#include "engine/device/Device.h"
#include "tests/engine/assets/SampleKinds.h"

namespace Veskar::Sample {
namespace {

using testing::ElementsAre;

// World is a member, so it stands before the constructor body adds the files. Crab and Eel name
// each other as Rival, which makes loading either of them a circle.
struct AssetsTest : testing::Test {
    AssetsTest() {
        // The second attack is a bare type name, short for an object of that type with its
        // defaults.
        Assets::AddFile("Zoo/Crab.json", R"({"$type": "Beast", "Health": 5, "Rival": "@Zoo/Sea/Eel", "Moves": "Hop",
            "Attacks": [{"$type": "Slam", "Radius": 3}, "Slam"], "Fears": {"@Zoo/Sea/Eel": 0.5}})");
        Assets::AddFile("Zoo/Sea/Eel.json", R"({"$type": "Beast", "Rival": "@Zoo/Crab", "Health": 7})");
        Assets::AddFile("Zoo/catalog.data.json", R"({"items": []})");
    }

    SampleWorld World;
};

// A list in the data replaces the template's list instead of adding to it: King has one attack
// while Crab keeps its two. What King does not name, such as Health 5 and Rival, comes from Crab.
TEST_F(AssetsTest, DataBeginsAsItsTemplateAndReplacesWhatItNames) {
    Assets::AddFile("Zoo/King.json", R"({"$type": "Beast", "Template": "Zoo/Crab", "Attacks": ["Slam"]})");
    Assets::AddFile("Zoo/Narcissus.json", R"({"$type": "Beast", "Template": "Zoo/Narcissus", "Health": 2})");
    const Beast& king = *Assets::Load<Beast>("Zoo/King");

    EXPECT_EQ(king.Health(), 5);
    EXPECT_EQ(king.Rival, Assets::Load<Beast>("Zoo/Sea/Eel"));
    EXPECT_EQ(king.Attacks.size(), 1u);
    EXPECT_EQ(Assets::Load<Beast>("Zoo/Crab")->Attacks.size(), 2u);

    // Naming itself as template costs only the template: the file's own Health of 2 is still read.
    World.ExpectWarning("Narcissus.json:1: the template holds itself");
    EXPECT_EQ(Assets::Load<Beast>("Zoo/Narcissus")->Health(), 2);
}

// Loading the eel leads to the crab, whose Rival is the eel that is still being loaded. The
// reference must yield that same unfinished object, or the circle would never close.
TEST_F(AssetsTest, TheSamePathIsTheSameObjectInCirclesToo) {
    Beast* eel = Assets::Load<Beast>("Zoo/Sea/Eel");
    Beast* crab = Assets::Load<Beast>("Zoo/Crab");

    ASSERT_TRUE(eel && crab);
    EXPECT_EQ(eel->Rival, crab);
    EXPECT_EQ(crab->Rival, eel);
    EXPECT_EQ(crab->Fears.at(eel), 0.5f);
    EXPECT_EQ(crab->Moves, Gait::Hop);
    EXPECT_EQ(As<Slam>(crab->Attacks.at(0))->Radius, 3);
    // Made from the bare name "Slam", so Radius keeps its default of 1.
    EXPECT_EQ(As<Slam>(crab->Attacks.at(1))->Radius, 1);
    EXPECT_EQ(eel->Name(), "Eel");
    EXPECT_NE(eel->Number(), crab->Number());
    EXPECT_EQ(crab->TimesLoaded, 1);
    // Eel.json gives Health after Rival, so the crab is reached before the 7 is read. Seeing 7
    // here means that OnLoaded waits until the members of the whole circle are filled in.
    EXPECT_EQ(crab->RivalHealthOnLoad, 7);
}

// A path leaves out the file's last extension, so "Zoo/Crab.json" finds nothing, while
// "Zoo/catalog.data.json" goes by "Zoo/catalog.data". Asking for the wrong type gives null and
// logs no expected warning.
TEST_F(AssetsTest, WhatIsMissingOrOfAnotherKindIsNone) {
    EXPECT_FALSE(Assets::Load<Beast>("Zoo/Wolf"));
    EXPECT_FALSE(Assets::Load<Beast>("Zoo/Crab.json"));
    EXPECT_FALSE(Assets::Load<Template>("Zoo/Crab"));
    EXPECT_FALSE(Assets::Load<TextAsset>("Zoo/catalog"));
    EXPECT_EQ(Assets::Load<TextAsset>("Zoo/catalog.data")->Text(), R"({"items": []})");
    // The catalog lies in the same folder but is a TextAsset, so it is left out; files in folders
    // further down are included.
    EXPECT_THAT(Assets::LoadAll<Beast>("Zoo"),
                ElementsAre(Assets::LoadAny("Zoo/Crab"), Assets::LoadAny("Zoo/Sea/Eel")));
    // A folder is matched by its whole name: "Zo" is only the start of "Zoo".
    EXPECT_THAT(Assets::LoadAll<Beast>("Zo"), ElementsAre());
}

TEST_F(AssetsTest, NoPathLeavesTheFolder) {
    const std::string outer = Device::CacheFolder();
    std::filesystem::create_directories(outer + "/shipped/Notes");
    // Lies beside the shipped folder, not in it, so a path that reaches it has climbed out.
    std::ofstream(outer + "/secret.txt") << "secret";
    // The three leading bytes are the UTF-8 byte order mark, which Text() must not hand on.
    std::ofstream(outer + "/shipped/Notes/a.txt") << "\xEF\xBB\xBFnote";
    Assets::AddFolder(outer + "/shipped");

    EXPECT_EQ(Assets::Load<TextAsset>("Notes/a")->Text(), "note");
    EXPECT_THAT(Assets::PathsBelow("Notes"), ElementsAre("Notes/a"));
    EXPECT_THAT(Assets::PathsBelow(".."), ElementsAre());
    // Some of these climb out, and others are merely a second spelling of "Notes/a". Those are
    // refused too, as one asset under two paths would break the rule that a path stands for one
    // object. The last has 11 visible characters, and the length of 12 keeps the zero byte that a
    // plain literal conversion would cut off.
    const std::string paths[] = {"../secret",
                                 "Notes/../../secret",
                                 outer + "/secret",
                                 "Notes//a",
                                 "./Notes/a",
                                 "Notes",
                                 "",
                                 std::string("Notes/a.txt\0", 12)};
    for (const std::string& path : paths) EXPECT_FALSE(Assets::LoadAny(path)) << path;
}

// Each fault costs only the value it sits in. The line breaks inside the raw string are what the
// line numbers in the warnings count, so reflowing the JSON changes the expected texts.
TEST_F(AssetsTest, FaultsAreToldWithFileAndLineAndLoadingGoesOn) {
    Assets::AddFile("Zoo/Brute.json", R"({"$type": "Beast",
        "Helth": 3,
        "Health": 1.5,
        "Rival": "@Zoo/Crob",
        "Attacks": [{"$type": "Slma"}, {"Radius": 2}, {"$type": "Slam", "Radius": "wide"}],
        "Fears": {"@Zoo/catalog.data": 1, "Zoo/Crab": 1, "@Zoo/Crab": 2},
        "Moves": "Hopp", "Moves": 7,
        "Moves": "Hop"})");
    for (const char* warning : {
             R"(assets/Zoo/Brute.json:2: unknown member "Helth" of Beast, did you mean "health"?)",
             R"(Brute.json:3: expected a whole number (at Health))",
             R"(Brute.json:4: unknown asset "Zoo/Crob", did you mean "Zoo/Crab"?)",
             R"(Brute.json:5: unknown type "Slma", did you mean "Slam"?)",
             R"(Brute.json:5: "$type" must say which kind of IAttack this is)",
             R"(Brute.json:5: expected a number (at Attacks[2].Radius))",
             R"(Brute.json:6: "Zoo/catalog.data" is a TextAsset, not a Beast)",
             R"(Brute.json:6: expected a reference)",
             R"(Brute.json:7: unknown Gait "Hopp", did you mean "Hop"?)",
             R"(Brute.json:7: no member of Gait has the value 7)",
             R"(Brute.json:7: "Moves" stands in this object already)",
             R"(Brute.json:8: "Moves" stands in this object already)",
         }) {
        World.ExpectWarning(warning);
    }

    const Beast* brute = Assets::Load<Beast>("Zoo/Brute");
    ASSERT_TRUE(brute);
    // 1.5 is refused rather than rounded, which leaves the default of 10.
    EXPECT_EQ(brute->Health(), 10);
    // The misspelt type and the object without "$type" are dropped. The Slam with a bad Radius
    // stays, as only its member failed.
    EXPECT_EQ(brute->Attacks.size(), 1u);
    // Only "@Zoo/Crab" survives: one key is of another type and the other lacks the "@" that marks
    // a reference.
    EXPECT_EQ(brute->Fears.size(), 1u);
    EXPECT_EQ(brute->Moves, Gait::Hop);
}

// The two packs name each other as Friends. Wolves does not hunt and so needs no attacks, while
// Dogs lacks its Leader and is thrown out, which has to clear the pointer that Wolves held to it.
TEST_F(AssetsTest, WhatLacksSomethingThatItNeedsIsNotUsedNorWhatDoesNothing) {
    Assets::AddFile("Zoo/Wolves.json", R"({"$type": "Pack", "Leader": "@Zoo/Crab",
        "Friends": "@Zoo/Dogs"})");
    Assets::AddFile("Zoo/Dogs.json", R"({"$type": "Pack",
        "Leader": null, "Hunts": true, "Friends": "@Zoo/Wolves",
        "Attacks": ["Slam", "Sulk", null]})");
    World.ExpectWarning("Dogs.json:3: a Sulk does nothing (at Attacks[1])");
    World.ExpectError("Dogs.json:2: Leader not set on pack: Dogs");
    // The Sulk at index 1 is registered as doing nothing, so its slot ends up empty and counts as
    // an attack that is not set.
    World.ExpectError("Dogs.json:3: Attack with index: 1 not set on pack: Dogs");
    World.ExpectWarning(R"(Wolves.json:2: the asset "Zoo/Dogs" cannot be read)");

    const Pack* wolves = Assets::Load<Pack>("Zoo/Wolves");
    ASSERT_TRUE(wolves) << "they do not hunt";
    EXPECT_EQ(wolves->Friends, nullptr);
    EXPECT_EQ(Assets::Load<Pack>("Zoo/Dogs"), nullptr);
}

// Three ways to fail: text that breaks off, a type that is not an Asset, and an OnLoaded that
// throws.
TEST_F(AssetsTest, AFileThatIsNoGoodIsToldOnce) {
    Assets::AddFile("Zoo/Torn.json", "{\n\"$type\": ");
    Assets::AddFile("Zoo/Odd.json", R"({"$type": "Slam"})");
    Assets::AddFile("Zoo/Unlucky.json", R"({"$type": "Beast", "Health": 13})");
    World.ExpectWarning("Torn.json:2: ");
    World.ExpectWarning("Odd.json:1: the type \"Slam\" cannot be made as Asset");
    World.ExpectWarning("Unlucky.json: an unlucky beast");

    // The three are Crab, Eel and Unlucky: a throw from OnLoaded is logged, but the beast stays.
    // The second round must add no lines, so a failure is remembered like a success.
    for (int round = 0; round < 2; ++round) EXPECT_EQ(Assets::LoadAll<Beast>("Zoo").size(), 3u);
    EXPECT_EQ(World.CountLogged("assets/Zoo/"), 3);
}

// The inner object needs no "$type", since Rival is declared as a Beast. It is named after the
// member that holds it.
TEST_F(AssetsTest, AnAssetMayBeWrittenInPlace) {
    Assets::AddFile("Zoo/Host.json",
                    R"({"$type": "Beast", "Rival": {"Health": 2, "Rival": "@Zoo/Host"}, "Health": 4})");
    const Beast* host = Assets::Load<Beast>("Zoo/Host");
    EXPECT_EQ(host->Rival->Health(), 2);
    EXPECT_EQ(host->Rival->Asset::Name(), "Rival");
    // The host's Health comes after Rival in the text, so the inner beast's OnLoaded must wait for
    // the host to be read in full.
    EXPECT_EQ(host->Rival->RivalHealthOnLoad, 4);
}

// Attacks belong to the beast through unique_ptr and are made anew, whereas Rival is a reference
// and keeps pointing at the same eel.
TEST_F(AssetsTest, ACopyHasItsOwnMembersAndSharesOtherAssets) {
    const Beast& crab = *Assets::Load<Beast>("Zoo/Crab");
    const Beast& copy = Assets::Own(Assets::Copy(crab), "Zoo/Twin");

    EXPECT_EQ(copy.Rival, crab.Rival);
    EXPECT_NE(copy.Attacks.at(0), crab.Attacks.at(0));
    EXPECT_NE(copy.Number(), crab.Number());
    // This field is not among the listed members, so the 7 comes from OnLoaded running on the copy
    // as well.
    EXPECT_EQ(copy.RivalHealthOnLoad, 7);
    EXPECT_EQ(Assets::Load<Beast>("Zoo/Twin"), &copy);
    // A path that is already taken is refused, or earlier pointers and later loads would disagree
    // about Zoo/Crab.
    EXPECT_THROW(Assets::Own(Assets::Copy(crab), "Zoo/Crab"), InvalidOperationError);
}

// The loader only builds the object. OnLoaded is run for it afterwards, hence TimesLoaded is 1,
// and an Error it throws becomes a warning with the file's path.
TEST_F(AssetsTest, OtherFilesGoThroughTheirLoader) {
    Assets::AddFileKind(".egg", [](std::string bytes) -> std::unique_ptr<Asset> {
        if (bytes.empty()) throw Error("nothing hatched");
        return std::make_unique<Beast>();
    });
    Assets::AddFile("Nest/Full.egg", "yolk");
    Assets::AddFile("Nest/Empty.egg", "");

    EXPECT_EQ(Assets::Load<Beast>("Nest/Full")->TimesLoaded, 1);
    EXPECT_FALSE(Assets::LoadAny("Nest/Empty"));
    World.ExpectWarning("assets/Nest/Empty.egg: nothing hatched");
}

TEST_F(AssetsTest, LoadsLaterByPriorityAndUnloadsWhatNoOtherNeeds) {
    const auto crab = Assets::LoadAsync("Zoo/Crab", 1);
    const auto catalog = Assets::LoadAsync("Zoo/catalog.data", 2);
    const auto missing = Assets::LoadAsync("Zoo/Wolf");
    // Asking starts nothing at once; the requests are served while frames run.
    EXPECT_FALSE(crab->IsDone());

    World.RunFrames();
    ASSERT_TRUE(missing->IsDone() && crab->Result<Beast>());
    // Numbers rise in the order in which assets are made, so the smaller one shows that priority 2
    // went before priority 1, although it was asked for later.
    EXPECT_LT(catalog->Result<TextAsset>()->Number(), crab->Result<Beast>()->Number());

    const std::size_t loaded = Assets::Loaded().size();
    // The eel that was loaded along with the crab still holds it as Rival, so unloading is
    // refused.
    EXPECT_FALSE(Assets::Unload(*crab->Result<Beast>()));
    EXPECT_TRUE(Assets::Unload(*catalog->Result<TextAsset>()));
    // The finished request does not keep the asset alive and must not hand out a dangling pointer.
    EXPECT_FALSE(catalog->Result<TextAsset>());
    EXPECT_EQ(Assets::Loaded().size(), loaded - 1);
    EXPECT_TRUE(Assets::Load<TextAsset>("Zoo/catalog.data"));
}

}  // namespace
}  // namespace Veskar::Sample
