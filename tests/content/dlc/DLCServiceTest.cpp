#include "tests/content/dlc/DlcStories.h"

namespace Veskar::Core::DLCService {
namespace {

TEST(DLCService, DownloadsByPriorityAndNothingTwice) {
    DlcPlace place;
    for (const std::string name : {"a", "b", "c", "unwanted"})
        place.Publish("dlc/1.0/" + name + ".zip", ZipOf({{"Data/Name.txt", name}}));
    place.Publish("dlc/1.0/plain.txt", "Plain");
    {
        DlcWorld world(place);
        world.Dlc->SetDownloadSlots(0);  // means 1
        world.Start();
        EXPECT_THAT(world.Downloads(), IsEmpty());
        EXPECT_THAT(world.Server->Requests().back().Query, testing::HasSubstr("=android&"));

        std::vector<State> statesOfA;
        world.Dlc->OnDLCFileStateChange().Subscribe([&](const std::string& id, State state, ManifestType) {
            if (id.ends_with("/a.zip")) statesOfA.push_back(state);
            EXPECT_LE(world.Dlc->GetAllDLCFileIdsForState(State::Downloading).size(), 1u);
            EXPECT_LE(world.Dlc->GetAllDLCFileIdsForState(State::Installing).size(), 1u);
        });
        for (const auto& [name, priority] :
             {std::pair("a.zip", .2f), {"b.zip", 7}, {"c.zip", .5f}, {"plain.txt", .1f}, {"unwanted.zip", -.5f}})
            world.Dlc->SetDLCFileDownloadPriority(world.File(name).Id(), priority);
        world.Settle();

        EXPECT_THAT(world.Downloads(), ElementsAre("b.zip", "c.zip", "a.zip", "plain.txt"));
        EXPECT_THAT(statesOfA,
                    ElementsAre(State::Downloading, State::ReadyToInstall, State::Installing, State::Installed));
        EXPECT_EQ(world.File("b.zip").DownloadPriority(), 1);
        EXPECT_EQ(world.File("unwanted.zip").DownloadPriority(), -1);
        EXPECT_EQ(ContentOf(world.File("a.zip").InstallationFilePath() + "/Data/Name.txt"), "a");
        EXPECT_EQ(ContentOf(world.File("plain.txt").InstallationFilePath()), "Plain");
        EXPECT_EQ(ContentOf(place.Device / "DLC/a/zip_manifest.data"),
                  R"({"files":[{"filePath":"Data/Name.txt","sha512Checksum":"0cc175b9c0f1b6a831c399e269772661"}]})");
        EXPECT_EQ(world.Dlc->GetDownloadSizeOfDLCFilesForState(State::ReadyToDownload),
                  std::ssize(ContentOf(place.LiveOps / "dlc/1.0/unwanted.zip")));
    }

    DlcWorld world(place);
    world.Start();
    EXPECT_EQ(world.Dlc->GetAllDLCFileIdsForState(State::Installed).size(), 4u);
    world.InstallAll();
    EXPECT_THAT(world.Downloads(), ElementsAre("unwanted.zip"));
}

TEST(DLCService, TakesANewManifestAtTheNextStart) {
    DlcPlace place;
    for (const std::string name : {"kept", "old_1", "dropped"})
        place.Publish("dlc/1.0/" + name + ".zip", ZipOf({{"x", name}}));
    const auto startAndInstall = [&] {
        DlcWorld world(place);
        world.Start();
        world.InstallAll();
        return world.Downloads();
    };
    startAndInstall();
    const Names before = FilesBelow(place.Device / "DLC");

    place.Withdraw("dlc/1.0/dropped.zip");
    place.Withdraw("dlc/1.0/old_1.zip");
    place.Publish("dlc/1.0/old_2.zip", ZipOf({{"x", "new"}}));
    EXPECT_THAT(startAndInstall(), IsEmpty());
    EXPECT_EQ(FilesBelow(place.Device / "DLC"), before);

    EXPECT_THAT(startAndInstall(), ElementsAre("old_2.zip"));
    EXPECT_THAT(FilesBelow(place.Device / "DLC"),
                ElementsAre("GameContentManifest.json", "kept/x", "kept/zip_manifest.data", "old_2/x",
                            "old_2/zip_manifest.data"));
}

TEST(DLCService, LetsAFileAndAFolderTakeEachOthersName) {
    DlcPlace place;
    for (const std::string name : {"maps", "maps.zip", "maps"}) {
        place.Publish("dlc/1.0/" + name, ZipOf({{"x", "X"}}));
        DlcWorld world(place);
        world.Start(ManifestProviderStartupPolicy::RemoteOverLocal);
        world.InstallAll();
        EXPECT_EQ(world.File(name).State(), State::Installed) << name;
        place.Withdraw("dlc/1.0/" + name);
    }
}

TEST(DLCService, InstallsWhatCameWithTheBuildWithoutAskingTheServer) {
    DlcPlace place;
    DlcWorld world(place, {.UseChecksum = false});
    Assets::AddFile("GameContentManifest/GameContentManifest.json",
                    R"({"version_name": "MOCK.MANIFEST.VERSION", "dlc_manifest_list": [
        {"asset_id": "pack", "source_url": "https://build/pack.zip", "checksum": "-", "size": 1, "type": 1},
        {"asset_id": "note", "source_url": "https://build/note.txt", "checksum": "-", "size": 1, "type": 0},
        {"asset_id": "no type", "source_url": "https://build/other.txt", "checksum": "-", "size": 1}]})");
    Assets::AddFile("PrePackedContent/pack.zip", ZipOf({{"x", "X"}}));
    Assets::AddFile("PrePackedContent/note.txt", "Note");
    world.Start();
    world.Run(700);

    EXPECT_TRUE(world.Dlc->Initialised());
    EXPECT_EQ(world.Dlc->GameContentManifestSource(), GameContentManifest::Source::EmbeddedMock);
    EXPECT_EQ(world.Dlc->GetAllDLCFileIdsForState(State::Installed),
              (Names{"https://build/pack.zip", "https://build/note.txt"}));
    EXPECT_THAT(FilesBelow(place.Device / "DLC"), ElementsAre("note.txt", "pack/x", "pack/zip_manifest.data"));
    EXPECT_EQ(world.Server->RequestCount("GET", "/dlc/*"), 0);
}

TEST(DLCService, InstallsOverTheAirAndEventFilesAndFollowsTheContentEngine) {
    DlcPlace place;
    place.Publish("dlc/1.0/base.txt", "Base");
    place.Publish("patch.zip", ZipOf({{"x", "Patch"}}));
    place.Publish("setting.json", R"({"type": "some.setting", "payload": {}})");
    place.Publish("events/fair/stalls.zip", ZipOf({{"x", "Stalls"}}));
    place.Publish("events/fair/banner.png", "Banner");
    DlcWorld world(place);
    int updates = 0;
    world.Dlc->OnAnyManifestUpdated().Subscribe(world.Sdk.get(), [&] { return ++updates, CompletedTask(); });
    world.Start();
    EXPECT_EQ(updates, 3);
    EXPECT_EQ(world.Dlc->GetAllDLCFileIdsForManifestType(ManifestType::OTAContent).size(), 1u);
    EXPECT_THAT(world.Downloads(), IsEmpty());

    world.InstallAll();
    EXPECT_EQ(ContentOf(place.Device / "OTA/patch/x"), "Patch");
    EXPECT_THAT(FilesBelow(place.Device / "Events"),
                ElementsAre("EventsContentManifest.json", "banner.png", "stalls/x", "stalls/zip_manifest.data"));

    place.Withdraw("patch.zip");
    place.Withdraw("events/fair/stalls.zip");
    world.Refresh();
    EXPECT_EQ(world.Dlc->GetAllDLCFileIds().size(), 2u);
    EXPECT_THAT(FilesBelow(place.Device / "OTA"), ElementsAre("OTAContentManifest.json"));
    EXPECT_THAT(FilesBelow(place.Device / "Events"), ElementsAre("EventsContentManifest.json", "banner.png"));
}

TEST(DLCService, KeepsFilesOfOneNameApart) {
    DlcPlace place;
    place.Publish("dlc/1.0/banner.png", "Base");
    place.Publish("events/fair/banner.png", "Fair");
    place.Publish("events/gala/banner.png", "Gala");
    const auto contents = [](const DlcWorld& world) {
        Names found;
        for (const std::string& id : world.Dlc->GetAllDLCFileIds())
            found.push_back(ContentOf(world.Dlc->GetDLCFileInstallationPath(id)));
        return found;
    };
    for (const std::size_t downloads : {3u, 0u}) {
        DlcWorld world(place);
        world.Start();
        world.InstallAll();
        EXPECT_THAT(contents(world), ElementsAre("Base", "Fair", "Gala"));
        EXPECT_EQ(ContentOf(place.Device / "Events/banner.png"), "Fair");
        EXPECT_EQ(world.Downloads().size(), downloads);
        std::filesystem::remove(place.Device / "EventsOrigins.json");  // as earlier builds have left it
    }

    // One takes another's place, first while the game runs and then between two starts.
    {
        DlcWorld world(place);
        world.Start();
        place.Withdraw("events/fair/banner.png");
        place.Publish("events/hunt/banner.png", "Hunt");
        world.Refresh();
        world.InstallAll();
        EXPECT_THAT(contents(world), ElementsAre("Base", "Gala", "Hunt"));
    }
    for (const auto& [gone, come] : {std::pair("gala", "Ball"), {"hunt", "Quiz"}, {"ball", "Race"}}) {
        place.Withdraw(Format("events/{0}/banner.png", gone));
        place.Publish(Format("events/{0}/banner.png", ToLower(come)), come);
        DlcWorld world(place);
        world.Start();
        world.InstallAll();
        EXPECT_THAT(contents(world), testing::Contains(come));
        EXPECT_THAT(world.Downloads(), ElementsAre("banner.png"));
    }
}

TEST(DLCService, FetchesNothingAgainForANewSignature) {
    DlcPlace place;
    place.Publish("dlc/1.0/base.txt", "Base");
    place.Publish("patch.zip", ZipOf({{"x", "Patch"}}));
    int signature = 0;
    const Fault sign = [&](const auto& route) {
        Answer answer = route();
        answer.Body = Replace(answer.Body, "/patch.zip\"", Format("/patch.zip?signature={0}\"", ++signature));
        return answer;
    };
    for (const std::size_t downloads : {2u, 0u}) {
        DlcWorld world(place);
        world.Server->Spoil("*", "/*", sign, 1'000);
        world.Start();
        world.InstallAll();
        const std::string id = world.File("patch.zip").Id();
        world.Refresh();
        EXPECT_EQ(world.Dlc->GetDLCFileState(id), State::Installed);
        EXPECT_NE(world.File("patch.zip").SourceURL(), id);
        EXPECT_EQ(world.Dlc->GetDLCFileState(world.File("patch.zip").SourceURL()), State::Installed);
        EXPECT_EQ(world.Downloads().size(), downloads);
    }
}

TEST(DLCService, CleansItsFolderButSparesARunningDownload) {
    DlcPlace place;
    DlcWorld world(place, {.UseChecksum = false});
    const std::string running = world.Server->Address("/slow/a.zip"), dropped = world.Server->Address("/slow/b.zip");
    world.Server->On("GET", "/slow/*", Answer{.Body = "12345678", .CutAfter = 2, .Stalls = true});
    world.Dlc->SetDownloadRequestTimeoutInSeconds(0);
    world.Await(world.Dlc->LoadDLCManifest(ManifestOf({running, dropped, "https://host/idle.zip"})));
    world.Settle();
    float progress = 0;
    for (const std::string& id : {running, dropped}) {
        world.Dlc->SetDLCFileDownloadPriority(id, 1);
        ASSERT_TRUE(
            world.RunUntil([&] { return world.Dlc->TryGetDownloadProgressForFile(id, progress) && progress == .25f; }));
    }
    for (const char* path : {".hidden", "OTAContentManifest.json", "a.zip.temp", "idle.zip.temp",
                             "idle.zip.temp.0.part", "stray", "strays/x"})
        world.Files->SaveFile(std::string("DLC/") + path, "x");

    world.Await(world.Dlc->LoadDLCManifest(ManifestOf({running, "https://host/idle.zip"})));
    world.RunFrames(3);
    EXPECT_EQ(world.Dlc->GetAllDLCFileIds(), (Names{running, "https://host/idle.zip"}));
    EXPECT_EQ(world.Dlc->GetDLCFileState(running), State::Downloading);
    EXPECT_THAT(FilesBelow(place.Device / "DLC"),
                ElementsAre(".hidden", "OTAContentManifest.json", "a.zip.temp", "a.zip.temp.0.part"));
}

TEST(DLCService, AnswersForAnUnknownIdWithAWarning) {
    DlcPlace place;
    DlcWorld world(place);
    const std::string id = "https://host/none.zip?signature=secret";
    world.ExpectWarning("Impossible to find the DLC file with id: https://host/none.zip");

    EXPECT_EQ(world.Dlc->GetDLCFileState(id), State::None);
    EXPECT_EQ(world.Dlc->GetDLCFileName(id), std::nullopt);
    world.Dlc->RequestDLCFileUninstall(id);
    EXPECT_EQ(world.CountLogged("none.zip"), 3);
    EXPECT_EQ(world.CountLogged("signature"), 0);
}

}  // namespace
}  // namespace Veskar::Core::DLCService
