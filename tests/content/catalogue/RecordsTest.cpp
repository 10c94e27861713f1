// What is written down about content: manifests, the build's information, sizes and digests.

#include <filesystem>

#include "content/catalogue/BuildInfoProvider.h"
#include "content/catalogue/CatalogUtils.h"
#include "content/catalogue/DataQuantity.h"
#include "content/catalogue/HashUtils.h"
#include "engine/assets/Assets.h"
#include "engine/device/Device.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/JsonErrors.h"
#include "services/files/FileSystem.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Content {
namespace {

TEST(CatalogManifests, AreReadFromTheCatalogueFolder) {
    TemporaryFolder device;
    Core::FileManagement::UnencryptedFileSystem files(device.Path());
    // A missing catalogue is an empty result and no exception.
    EXPECT_FALSE(CatalogUtils::TryLoadCatalogManifestFromCatalogPath(files));

    // The size of the pack is above the 32-bit range, so it also shows that sizes are kept in 64
    // bits.
    files.SaveFile("DLC/Catalog.json", R"({"Packs": {"A.zip": {"Size": 5000000000, "Manifest": {"Root": {
        "Files": [{"Name": "Info.json", "Size": 1}],
        "SubDirectories": [{"Name": "Data", "Files": [{"Name": "a", "Size": 20}, {"Name": "b", "Size": 300}]}]}}}}})");
    const CatalogManifestPack pack = CatalogUtils::TryLoadCatalogManifestFromCatalogPath(files)->Packs->at("A.zip");
    const PackManifest& manifest = pack.Manifest.value();

    EXPECT_EQ(pack.Size, 5'000'000'000);
    EXPECT_EQ(manifest.TotalFiles(), 3);
    // The total runs through all folders, 1 + 20 + 300 = 321, while DirectorySize of the root
    // counts only its own Info.json.
    EXPECT_EQ(manifest.TotalSize(), 321);
    EXPECT_EQ(manifest.GetDirectoryManifest("")->DirectorySize(), 1);
    EXPECT_EQ(manifest.GetFileManifest("Data/b")->Size, 300);
    // Paths are compared name by name and exactly: case matters, a leading slash is not skipped,
    // .. is not resolved, and a folder is not a file.
    for (const char* path : {"", "Data", "data/b", "x/y/b", "/Info.json", "Data/../Info.json"})
        EXPECT_FALSE(manifest.GetFileManifest(path)) << path;
}

TEST(CatalogManifests, HostileOnesAreRefusedOrHarmless) {
    const auto withRoot = [](const std::string& root) {
        return CatalogManifest::Parse(R"({"Packs": {"A": {"Manifest": {"Root": )" + root + "}}}}");
    };
    // Used in the root and again in its subfolder, this makes four sizes of INT64_MAX. The sum has
    // to stop at that value, because signed overflow is undefined in C++.
    const std::string huge = R"("Files": [{"Size": 9223372036854775807}, {"Size": 9223372036854775807}])";
    EXPECT_EQ(withRoot("{" + huge + R"(, "SubDirectories": [{)" + huge + "}]}")->Packs->at("A").Manifest->TotalSize(),
              INT64_MAX);
    EXPECT_FALSE(withRoot("null")->Packs->at("A").Manifest->GetFileManifest("a/b"));

    std::string deep;
    // Every level opens an object and an array and closes neither. The parser has to give up with
    // a JsonError before the nesting exhausts the stack.
    for (int level = 0; level < 100'000; ++level) deep += R"({"SubDirectories": [)";
    for (const std::string& root : {deep, std::string("{"), std::string(R"({"Files": [{"Size": 1e99}]})")})
        EXPECT_THROW(withRoot(root), JsonError);
}

TEST(BuildInfo, MayBeMissingAndIsReadBackAsItWasSaved) {
    TestWorld world;
    TemporaryFolder shipped;
    // Both settings point to one folder, so what the tool saves below is what other providers
    // load.
    Device::Settings().ShippedFolder = shipped.Path();
    Assets::SetFolder(shipped.Path());

    BuildInfoProvider early;
    // Missing information differs by kind: the pre-build one is an empty optional, the post-build
    // one an object with an empty name.
    EXPECT_FALSE(early.GetPreBuildInfo());
    EXPECT_EQ(early.GetPostBuildInfo().ManifestName, "");

    BuildInfoProvider tool;
    tool.SetPreBuildInfo({.DeleteFiles = {"a"}}, true);
    tool.SetPostBuildInfo({.ManifestName = "1.2", .UseAsFallbackSetting = true}, true);

    EXPECT_EQ(BuildInfoProvider().GetPostBuildInfo().ManifestName, "1.2");
    // This provider keeps the empty post-build information it has already handed out. The
    // pre-build information was not found then, so it is looked for again and now appears.
    EXPECT_EQ(early.GetPostBuildInfo().ManifestName, "");
    ASSERT_TRUE(early.GetPreBuildInfo());
    EXPECT_THAT(early.GetPreBuildInfo()->DeleteFiles, testing::ElementsAre("a"));
}

TEST(DataQuantities, TakeTheLargestUnitThatFits) {
    // Fractions are cut off, so 2047 bytes are 1 KB, and the sign shows only in Negative.
    // INT64_MIN is the edge case, as its magnitude has no positive 64-bit counterpart. INT64_MAX
    // reads as 8 EB although it is one byte short of that.
    for (const auto& [bytes, text] : {std::pair<std::int64_t, const char*>(0, "0 bytes"),
                                      {1023, "1023 bytes"},
                                      {2047, "1 KB"},
                                      {-2048, "2 KB"},
                                      {1 << 20, "1 MB"},
                                      {INT64_MAX, "8 EB"},
                                      {INT64_MIN, "8 EB"}}) {
        EXPECT_EQ(DataQuantity(bytes).AsIntegerString(), text);
        EXPECT_EQ(DataQuantity(bytes).Negative, bytes < 0);
    }
    EXPECT_EQ(DataQuantity(1536).AsFloatString("F"), "1.50 KB");
}

TEST(Digests, AreThoseOfTheStandards) {
    TemporaryFolder device;
    Core::FileManagement::UnencryptedFileSystem(device.Path()).SaveFile("abc", "abc");

    EXPECT_EQ(HashUtils::GetMD5HashStringForString("abc"), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(HashUtils::GetMD5HashStringForFileAtPath(device / "abc"), "900150983CD24FB0D6963F7D28E17F72");
    // A missing file gives an empty digest, but a file that opens and then can't be read must
    // throw. Otherwise the digest of a part would pass for that of the whole.
    EXPECT_EQ(HashUtils::GetMD5HashStringForFileAtPath(device / "missing"), "");
    std::filesystem::create_symlink("/proc/self/mem", device / "broken");  // whose every read fails
    EXPECT_THROW(HashUtils::GetMD5HashStringForFileAtPath(device / "broken"), std::system_error);
    // Every character outside ASCII becomes one question mark, not one for each of its UTF-8
    // bytes.
    EXPECT_EQ(HashUtils::ConvertStringToBytes("Grüße"), "Gr??e");
    EXPECT_EQ(HashUtils::CreateIntSeedFromString("abc"), 0x363E99A9);
}

}  // namespace
}  // namespace Veskar::Framework::Content
