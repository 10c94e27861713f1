#include <unistd.h>

#include "content/archives/ZipExtractor.h"
#include "content/catalogue/CatalogUtils.h"
#include "content/unpacking/EmbeddedContentInitializer.h"
#include "tests/content/unpacking/Build.h"

namespace Veskar::Framework::Content {
namespace {

struct Unpacking : testing::Test {
    /// How many frames it took.
    int Unpack(IFileSystem& files) {
        EmbeddedContentInitializer initializer(Service.CatalogManager(), files);
        int frames = 0;
        for (; !initializer.Ready() && frames < 100; ++frames) initializer.Update();
        EXPECT_TRUE(initializer.Ready() && Service.CatalogManager().Ready());
        return frames;
    }

    TestWorld World;
    TemporaryFolder Root;
    UnencryptedFileSystem Files{Root / "device"};
    TestContentService Service;
};

std::string ArchiveOf(const std::string& designation, const std::string& text) {
    return ZipOf(PackBuilder("V1_ALL_ANY_UNI_" + designation).Data(designation + ".txt", text).Files());
}

TEST_F(Unpacking, IsReadyWithoutAnyBuildInformation) {
    EXPECT_EQ(Unpack(Files), 2);
    EXPECT_TRUE(CatalogUtils::PersistentDataCatalogExists(Files));
}

TEST_F(Unpacking, GoesOnFromWhatEachPackHasOnTheDevice) {
    ShipArchives({{"V1_ALL_ANY_UNI_A_1", ArchiveOf("A", "Build")},
                  {"V1_ALL_ANY_UNI_B_1", ArchiveOf("B", "Build")},
                  {"V1_ALL_ANY_UNI_C_1", ArchiveOf("C", "Build")}});
    Files.SaveFile("DLC/V1_ALL_ANY_UNI_B_1.zip", ArchiveOf("B", "Archive"));
    Files.SaveFile("DLC/V1_ALL_ANY_UNI_B_1.draft/Stale", "");
    WriteFiles(Files.GetPath("DLC/V1_ALL_ANY_UNI_C_1"),
               PackBuilder("V1_ALL_ANY_UNI_C").Data("C.txt", "Folder").Files());
    Unpack(Files);

    EXPECT_EQ(Service.CAS().LoadAllText("A.txt"), "Build");
    EXPECT_EQ(Service.CAS().LoadAllText("B.txt"), "Archive");
    EXPECT_EQ(Service.CAS().LoadAllText("C.txt"), "Folder");
    EXPECT_EQ(Service.CatalogManager().TryGetRequestKeyForPack("V1_ALL_ANY_UNI_A"), "");
    EXPECT_TRUE(Files.FileExists("DLC/V1_ALL_ANY_UNI_A_1.zip"));
    EXPECT_FALSE(Files.FileExists("DLC/V1_ALL_ANY_UNI_B_1/Stale") || Files.FileExists("DLC/V1_ALL_ANY_UNI_C_1.zip"));
}

TEST_F(Unpacking, HostileArchivesAndNamesReachNothingOutsideTheirFolders) {
    std::vector<ZipEntry> escapes = PackBuilder("V1_ALL_ANY_UNI_A").Files();
    escapes.insert(escapes.end(), {{"../V1_ALL_ANY_UNI_A_1.zip", "x"},
                                   {"../V1_ALL_ANY_UNI_GONE_1/Info.json", "x"},
                                   {"..\\..\\..\\above", "x"},
                                   {Root / "rooted", "x"},
                                   {"link", "../../..", 0120777},
                                   {"link/through", "x"}});
    const ZipEntry info{"Info.json", PackBuilder("V1_ALL_ANY_UNI_LIAR").Info()};
    ShipArchives({{"V1_ALL_ANY_UNI_A_1", ZipOf(escapes)},
                  {"V1_ALL_ANY_UNI_LIAR_1", ZipOf({info, {.Name = "a", .Content = "Long", .ClaimedSize = 1}})},
                  {"V1_ALL_ANY_UNI_BOMB_1", ZipOf({info, {.Name = "a", .ClaimedSize = 3u << 30}})},
                  {"V1_ALL_ANY_UNI_GONE_1", std::nullopt},
                  {"V1_ALL_ANY_UNI_UP/../../saves_1", std::nullopt},
                  {"PLAIN", ArchiveOf("PLAIN", "")}});
    Unpack(Files);

    EXPECT_THAT(TreeOf(Root.Path()), testing::ElementsAre(testing::Key("device/DLC/V1_ALL_ANY_UNI_A_1.zip"),
                                                          testing::Key("device/DLC/V1_ALL_ANY_UNI_A_1/Info.json"),
                                                          testing::Key("device/DLC/V1_ALL_ANY_UNI_A_1/link/through"),
                                                          testing::Key("device/DLC/V1_ALL_ANY_UNI_BOMB_1.zip"),
                                                          testing::Key("device/DLC/V1_ALL_ANY_UNI_LIAR_1.zip")));
    EXPECT_EQ(Files.LoadFile("DLC/V1_ALL_ANY_UNI_A_1.zip"), ZipOf(escapes));
    EXPECT_EQ(Service.CatalogManager().GetAllPackNames().size(), 4u);
    EXPECT_TRUE(Service.PackManager().HasPack("V1_ALL_ANY_UNI_A"));
    EXPECT_EQ(World.CountLogged("Error unzipping"), 3);
    EXPECT_EQ(World.CountLogged("Skipping the pre-packed archive"), 2);
    World.AllowAnyLog();
}

TEST_F(Unpacking, TheCatalogueIsReplacedOnlyByAWholeOne) {
    Files.SaveFile("DLC/Old", "");
    const Tree old = TreeOf(Files.GetPath("DLC"));
    PrePackedCatalogInstantiator instantiator(Files);

    EXPECT_FALSE(instantiator.EnsureCatalogIsUnpacked());
    World.ExpectWarning("Failed to load pre-packed catalog asset PrePackedContent/PrePackedContent");
    ShipCatalogue({{"a", "A"}, {.Name = "b", .Content = "B", .ClaimedCrc = 7}});
    EXPECT_THROW(instantiator.EnsureCatalogIsUnpacked(), Core::FileManagement::ArchiveError);
    ShipCatalogue({{"New", ""}, {"../save", "x"}, {"../DLC.old/planted", "x"}});
    EXPECT_TRUE(CatalogUtils::EnsurePrePackedCatalogIsCreated(Files));
    EXPECT_EQ(TreeOf(Files.GetPath("DLC")), old);

    EXPECT_TRUE(instantiator.EnsureCatalogIsUnpacked());
    EXPECT_EQ(TreeOf(Root.Path()), (Tree{{"device/DLC/New", ""}}));
    World.AllowAnyLog();
}

TEST(UnpackingOnTheRealClock, StopsForTheFrameWhenItsSliceIsSpent) {
    struct SlowFiles : UnencryptedFileSystem {
        using UnencryptedFileSystem::UnencryptedFileSystem;
        void SaveFile(const std::string&, std::string_view) override {
            usleep(50'000);
            ++SavedCount;
        }
        int SavedCount = 0;
    };
    TestWorld world({.Time = {.IsVirtual = false}});
    TemporaryFolder device;
    SlowFiles files(device.Path());
    TestContentService service;
    std::vector<ShippedArchive> archives;
    for (int number = 0; number < 10; ++number) archives.push_back({Format("PACK_{0}", number), ""});
    ShipArchives(archives);

    EmbeddedContentInitializer(service.CatalogManager(), files).Update();
    EXPECT_THAT(files.SavedCount, testing::AllOf(testing::Ge(1), testing::Le(4)));
}

}  // namespace
}  // namespace Veskar::Framework::Content
