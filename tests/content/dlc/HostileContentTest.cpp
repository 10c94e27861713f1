#include "content/dlc/FileLoader.h"
#include "engine/net/WebRequest.h"
#include "tests/content/dlc/DlcStories.h"

namespace Veskar::Core::DLCService {
namespace {

TEST(HostileContent, AnAddressNamesAFileOnlyByAHarmlessLastSegment) {
    for (const std::string name : {"Pack_1-a.zip", "größe", "a..zip", "a.part", "a.temp.b.zip"})
        EXPECT_EQ(FileLoader::GetDestinationFilepath("/DLC", "https://host/x/" + name), "/DLC/" + name);

    for (const std::string name :
         {"", ".", "..", "...", ".zip", "..zip", "...zip", "a.zip?s=1", "a%2F..", "a\\..", "a b", "\xff",
          "GameContentManifest.json", "OTAContentManifest.json.zip", "EventsContentManifest.json", "a.zip.temp",
          "a.zip.temp.zip", "a.zip.temp.0.part", "GameContentManifest.json.draft.zip"}) {
        const std::string address = "https://host/x/" + name;
        EXPECT_EQ(FileLoader::GetDestinationFilepath("/DLC", address),
                  "/DLC/" + FileLoader::CalculateMD5FromString(address));
    }
    EXPECT_EQ(FileLoader::CalculateMD5FromString("a"), "0cc175b9c0f1b6a831c399e269772661");
}

TEST(HostileContent, NoManifestCostsAnotherFileItsContentOrShowsASignature) {
    DlcPlace place;
    DlcWorld world(place, {.UseChecksum = false});
    world.AllowAnyLog();
    world.Server->On("GET", "/host/*", Answer{.Body = ZipOf({{"x", "Intruder"}})});
    world.Server->On("GET", "/host/good.zip", Answer{.Body = ZipOf({{"x", "Good"}})});
    world.Files->SaveFile("DLC/GameContentManifest.json", "Cache");
    world.Files->SaveFile("save", "Save");

    const auto at = [&](const std::string& name) { return world.Server->Address("/host/" + name); };
    const Names installable = {at("good.zip"),
                               at(".zip"),
                               at("..zip"),
                               at("...zip"),
                               at("GameContentManifest.json.zip"),
                               at("bare"),
                               at("signed.zip?signature=secret"),
                               at("good.pack"),  // these four find their folder or file taken
                               at("good"),
                               at("bare_files.zip"),
                               at("twin/good.zip"),
                               at(FileLoader::CalculateMD5FromString(at("robbed/good.zip")))};
    const Names refused = {at("good.zip"), at("robbed/good.zip")};
    const Names failing = {"file:///etc/passwd", "../../save", at(std::string(300, 'a')),
                           world.Server->Address("/missing?signature=secret")};
    Names addresses;
    for (const Names& group : {installable, refused, failing})
        addresses.insert(addresses.end(), group.begin(), group.end());
    const auto manifest = ManifestOf(addresses);
    for (GameContentFileManifest& entry : manifest->dlc_manifest_list) {
        entry.type = DLCFile::Type::Zip;
        entry.size = std::numeric_limits<std::int64_t>::max();
        if (entry.source_url == at("good")) entry.type = DLCFile::Type::Asset;
    }
    world.Await(world.Dlc->LoadDLCManifest(manifest));
    world.Settle();
    world.InstallAll();

    EXPECT_EQ(world.Dlc->GetAllDLCFileIdsForState(State::Installed), installable);
    EXPECT_EQ(world.Dlc->GetAllDLCFileIdsForState(State::CriticalError), failing);
    EXPECT_EQ(world.CountLogged("its names belong to other files"), 1);
    EXPECT_EQ(world.Dlc->GetDownloadSizeOfAllDLCFiles(), std::numeric_limits<std::int64_t>::max());

    world.Await(world.Dlc->LoadDLCManifest(ManifestOf({at("good.zip")})));
    world.Settle();
    EXPECT_THAT(FilesBelow(place.Device / "DLC"),
                ElementsAre("GameContentManifest.json", "good/x", "good/zip_manifest.data"));
    EXPECT_EQ(world.Files->LoadFile("DLC/good/x"), "Good");
    EXPECT_EQ(world.Files->LoadFile("DLC/GameContentManifest.json"), "Cache");
    EXPECT_EQ(world.Files->LoadFile("save"), "Save");
    EXPECT_EQ(world.CountLogged("signature"), 0);
}

TEST(HostileContent, ABadArchiveLeavesNothingAndFreesItsSlot) {
    const std::map<std::string, std::string> archives = {
        {"bomb.zip",
         ZipOf({{"first", "x"}, {.Name = "bomb", .Content = std::string(10 << 20, '\0'), .ClaimedSize = 9}})},
        {"empty.zip", ZipOf({{"folder/", ""}})},
        {"escaping.zip", ZipOf({{"../../escaped", "x"}, {"../whole/x", "x"}})},
        {"file-and-folder.zip", ZipOf({{"a", "x"}, {"a/b", "x"}})},
        {"forged.zip",
         ZipOf({{"zip_manifest.data", R"({"files":[{"filePath":"a"}]})"}, {"a", "x"}, {.Name = "b", .ClaimedCrc = 1}})},
        {"text.zip", "No archive"},
    };
    DlcPlace place;
    for (const auto& [name, bytes] : archives) place.Publish("dlc/1.0/" + name, bytes);
    place.Publish("dlc/1.0/whole.zip", ZipOf({{"x", "Whole"}, {"zip_manifest.data", "Its own"}}));
    DlcWorld world(place);
    world.AllowAnyLog();
    world.Start();
    world.InstallAll();

    for (const auto& [name, bytes] : archives)
        EXPECT_EQ(world.File(name).Error(), DLCFile::ErrorType::InstallationFailure) << name;
    EXPECT_THAT(FilesBelow(place.Device / "DLC"),
                ElementsAre("GameContentManifest.json", "whole/x", "whole/zip_manifest.data"));
    EXPECT_THAT(world.Files->LoadFile("DLC/whole/zip_manifest.data"), testing::Not(testing::HasSubstr("zip_manifest")));
    EXPECT_FALSE(world.Files->FileExists("escaped"));
}

TEST(HostileContent, TheLocalServerGivesOnlyWhatItHosts) {
    DlcPlace place;
    place.Publish("dlc/1.0/a b", "Hosted");
    place.Publish("config/private", "Private");
    DlcWorld world(place);
    const auto statusOf = [&](const std::string& path) {
        return world.Await(Web::Send({.Address = world.Server->Address("/files/" + path)})).Status;
    };

    EXPECT_EQ(statusOf("dlc/1.0/a%20b"), 200);
    for (const char* path : {"", "dlc/1.0", "config/private", "dlc/%2E%2E/config/private", "dlc/..%2Fconfig%2Fprivate",
                             "dlc/%2Fetc%2Fpasswd"})
        EXPECT_EQ(statusOf(path), 404) << path;
}

}  // namespace
}  // namespace Veskar::Core::DLCService
