#include <fstream>

#include <zip.h>

#include "engine/assets/AssetBundle.h"
#include "engine/device/Device.h"
#include "tests/engine/assets/SampleKinds.h"

namespace Veskar::Sample {
namespace {

using Entries = std::vector<std::pair<std::string, std::string>>;

void WriteArchive(const std::string& file, const Entries& entries) {
    zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : entries) {
        const auto index =
            zip_file_add(archive, name.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
        zip_set_file_compression(archive, index, ZIP_CM_STORE, 0);
    }
    zip_close(archive);
}

struct AssetBundleTest : testing::Test {
    AssetBundleTest() {
        const Entries entries = {
            {"Note.txt", "the very first bytes"},
            {"Event/Yeti.json", R"({"$type": "Beast", "Rival": "@Event/Elk", "Fears": {"@Zoo/Crab": 1}})"},
            {"Event/Elk.json", R"({"$type": "Beast", "Health": 3})"},
            {"../Escape.txt", "out"},
        };
        WriteArchive(File, entries);
        Assets::AddFile("Zoo/Crab.json", R"({"$type": "Beast"})");
    }

    SampleWorld World;
    std::string File = Device::CacheFolder() + "/winter.zip";
};

TEST_F(AssetBundleTest, LoadsByEntryNameAndMayBeOpenTwice) {
    const auto bundle = AssetBundle::Open(File), again = AssetBundle::Open(File);
    const Beast* yeti = bundle->Load<Beast>("Event/Yeti.json");

    ASSERT_TRUE(yeti);
    EXPECT_EQ(yeti->Rival, bundle->Load<Beast>("Event/Elk"));
    EXPECT_TRUE(yeti->Fears.contains(Assets::Load<Beast>("Zoo/Crab")));
    EXPECT_NE(again->Load<Beast>("Event/Yeti"), yeti);
    EXPECT_FALSE(Assets::LoadAny("Event/Yeti"));
    EXPECT_THAT(bundle->Paths(), testing::ElementsAre("Event/Elk", "Event/Yeti", "Note"));
}

TEST_F(AssetBundleTest, AssetsOutliveItUnlessTheyAreToGoWithIt) {
    auto bundle = AssetBundle::Open(File), again = AssetBundle::Open(File);
    const Ref<Beast> staying = bundle->Load<Beast>("Event/Yeti"), going = again->Load<Beast>("Event/Yeti");
    const auto late = again->LoadAsync("Note");

    bundle.reset();
    again->Close(LoadedAssets::GoToo);
    World.RunFrames();

    EXPECT_EQ(staying->Rival->Health(), 3);
    EXPECT_FALSE(going);
    EXPECT_TRUE(late->IsDone());
    EXPECT_FALSE(late->Result<TextAsset>());
}

TEST_F(AssetBundleTest, PlainPointersToAssetsThatWentWithItDoNotDangle) {
    const auto bundle = World.Await(AssetBundle::OpenAsync(File));
    const Beast* yeti = bundle->Load<Beast>("Event/Yeti");
    const TextAsset* note = bundle->Load<TextAsset>("Note");

    bundle->Close(LoadedAssets::GoToo);

    EXPECT_EQ(yeti->Rival->Health(), 3);
    EXPECT_EQ(note->Text(), "");
    EXPECT_THAT(Assets::Loaded(), testing::Not(testing::Contains(yeti)));
}

TEST_F(AssetBundleTest, AChainOfReferencesEndsEvenIfItLeadsThroughManyBundles) {
    std::vector<std::unique_ptr<AssetBundle>> bundles;
    for (int link = 0; bundles.size() < 150;) {
        Entries entries;
        for (; entries.size() < 90; ++link) {
            entries.emplace_back(std::to_string(link) + ".json",
                                 R"({"$type": "Beast", "Rival": "@)" + std::to_string(link + 1) + "\"}");
        }
        WriteArchive(File, entries);
        bundles.push_back(AssetBundle::Open(File));
    }

    World.ExpectWarning("the chain of references that leads here is too long");
    World.ExpectWarning("cannot be read");
    EXPECT_TRUE(bundles.front()->LoadAny("0"));
}

TEST_F(AssetBundleTest, DamageIsNoticed) {
    constexpr int k_withinFirstEntry = 45;
    std::fstream(File, std::ios::in | std::ios::out | std::ios::binary).seekp(k_withinFirstEntry).put('!');
    World.ExpectWarning("winter.zip/Note.txt: the entry is damaged");
    EXPECT_FALSE(AssetBundle::Open(File)->LoadAny("Note"));

    std::ofstream(File) << "no archive";
    EXPECT_FALSE(AssetBundle::Open(File));
}

}  // namespace
}  // namespace Veskar::Sample
