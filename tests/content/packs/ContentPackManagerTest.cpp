/*
 * Checks how packs enter and leave the registry, and how their Info.json is read. The first tests
 * mount whole folders and look at the events, the refusals and the virtual map that results. The
 * later ones hand JSON straight to PackInfoJsonReader, once with odd but acceptable input and then
 * with input that must throw.
 */
#include "content/packs/PackInfoJsonReader.h"
#include "tests/content/packs/PackWorld.h"

namespace Veskar::Framework::Content {
namespace {

using PackRegistry = PackWorld;

TEST_F(PackRegistry, AnnouncesEachPackOnceItsTablesHaveChanged) {
    std::string story;
    // Each handler asks the registry whether the pack is there. One that fires before the tables
    // have changed writes "early" and spoils the story compared below.
    Packs.OnPackAdded.Subscribe([&] { story += Packs.HasPack("A") ? "added " : "early "; });
    Packs.OnPackRemoved.Subscribe([&] { story += Packs.HasPack("A") ? "early " : "removed "; });
    Packs.OnPackChanged.Subscribe(
        [&](const auto& pack, bool added) { story += (added ? "+" : "-") + pack->Name() + ' '; });

    EXPECT_TRUE(Mount(PackBuilder("A").Files()));
    EXPECT_TRUE(Unmount());
    // The pack is already gone, so this returns false and must add nothing to the story.
    EXPECT_FALSE(Packs.RemovePackWithPath(Device / "pack", false));
    EXPECT_EQ(story, "added +A removed -A ");
}

TEST_F(PackRegistry, RefusesWhatItCannotKeepApart) {
    Mount(PackBuilder("A").Data("Note.txt", "first").Files());
    // The last two cases collide with the pack mounted above, one by its name in a new folder and
    // one by its folder under a new name.
    const std::tuple<std::vector<ZipEntry>, const char*, const char*> cases[] = {
        {{{"Other.json", "{}"}}, "bare", "Couldn't find PackInfo file at"},
        {{{"Info.json", "{"}}, "cut", "cut/Info.json failed to deserialize"},
        {{{"Info.json", "{}"}}, "nameless", "it has no name"},
        {PackBuilder("A").Data("Note.txt", "second").Files(), "twin", "its name is already tracked"},
        {PackBuilder("B").Files(), "pack", "its path is already tracked"},
    };
    for (const auto& [files, folder, error] : cases) {
        EXPECT_FALSE(Mount(files, folder));
        World.ExpectError(error);
    }
    World.ExpectError("Couldn't create a valid pack object from data at path");
    // The refused twin had its own Note.txt, which must not have reached the virtual map.
    EXPECT_EQ(CAS.LoadAllText("Note.txt"), "first");
}

TEST(PackInfoJsonReader, TakesEachValueWholeAndLeavesDefaults) {
    const PackInfo info = PackInfoJsonReader().ReadPackInfo(
        "\xEF\xBB\xBF"
        R"({
        "VirtualMap": { "Name": { "Name": "inner" }, "VirtualSubFolders": null, "VirtualResources": {
            "a": { "Pack": null, "FileSystemPath": [null, {}], "Priority": /* low */ -7 }, "b": null } },
        "AssetBundles": { "x": { "Dependencies": null }, "y": { "Dependencies": ["x", "z"], "RetentionMode": 4 } },
        "Name": "LAST" })");

    EXPECT_EQ(info.Name, "LAST");
    // The value of this Name is an object, which must be passed over whole. Its inner Name may end
    // up neither here nor as the name of the pack.
    EXPECT_EQ(info.VirtualMap->Name, "");
    EXPECT_EQ(info.VirtualMap->GetResource("a")->Priority, -7);
    // An entry that is null still exists, with the defaults.
    EXPECT_EQ(info.VirtualMap->GetResource("b")->Type, VirtualResourceType::ConventionalData);
    EXPECT_EQ(info.AssetBundles.at("x").RetentionMode, AssetBundleRetentionMode::Unspecified);
    EXPECT_EQ(info.AssetBundles.at("y").RetentionMode, AssetBundleRetentionMode::ReferenceCount);
    EXPECT_THAT(info.AssetBundles.at("y").Dependencies, testing::ElementsAre("x", "z"));
}

TEST(PackInfoJsonReader, RefusesWhatBreaksTheFormat) {
    std::string abyss = R"({"VirtualMap":)";
    // Opens 100,000 nested folders, about 2.6 million characters. The reader has to throw; a plain
    // recursion this deep could exhaust the stack first.
    for (int level = 0; level < 100'000; ++level) abyss += R"({"VirtualSubFolders":{"a":)";

    // Among them are a key in the wrong case, a key that occurs twice, and a priority of
    // 2147483648, which is one more than a 32-bit int can hold.
    const std::string cases[] = {
        "",
        R"([{"Name": "A"}])",
        R"({"name": "A"})",
        R"({"VirtualMap": 3})",
        R"({"VirtualMap": {"VirtualResources": {"a": {}, "a": {}}}})",
        R"({"VirtualMap": {"VirtualResources": {"a": {"Type": null}}}})",
        R"({"VirtualMap": {"VirtualResources": {"a": {"Priority": 2147483648}}}})",
        R"({"AssetBundles": {"x": {"RetentionMode": "1"}}})",
        R"({"AssetBundles": {"x": {"Dependencies": [["y"]]}}})",
        abyss,
    };
    for (const std::string& json : cases)
        EXPECT_THROW(PackInfoJsonReader().ReadPackInfo(json), Error) << json.substr(0, 80);
}

}  // namespace
}  // namespace Veskar::Framework::Content
