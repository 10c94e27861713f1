// Each step of the disk goes wrong in each way. No folder that counts is ever half there, and the next start finishes
// the job.

#include "content/catalogue/CatalogUtils.h"
#include "content/unpacking/EmbeddedContentInitializer.h"
#include "tests/content/unpacking/Build.h"
#include "tests/support/dlc/CuttableFileSystem.h"

namespace Veskar::Framework::Content {
namespace {

using Work = std::function<void(IFileSystem&)>;

/// Does `work` after `setUp`, and hands what it may leave to `nextStart`.
void CutAtEachStep(const Work& setUp, const Work& work, const Work& nextStart) {
    const auto startOn = [&](const std::string& folder, IDisk& disk) {
        UnencryptedFileSystem files(folder, disk);
        nextStart(files);
    };

    int step = 0;
    for (const DiskFault fault : {DiskFault::Stops, DiskFault::FailsOnce, DiskFault::RunsFull}) {
        bool hasGoneWrong = true;
        for (step = 0; hasGoneWrong; ++step) {
            SCOPED_TRACE(Format("fault {0} at step {1}", fault, step));
            FaultyDisk disk;
            Core::FileManagement::CuttableFileSystem files(disk);
            setUp(files);
            disk.GoWrongAt(step, fault);
            try {
                work(files);
            } catch (const std::system_error&) {
                EXPECT_TRUE(disk.HasGoneWrong());
            }
            hasGoneWrong = disk.HasGoneWrong();

            if (fault == DiskFault::Stops) disk.ForEachOutcomeOfAPowerCut(startOn);
            disk.Recover();
            startOn(disk.Folder(), disk);
        }
    }
    EXPECT_GT(step, 4);
}

struct CutUnpacking : testing::Test {
    CutUnpacking() { World.AllowAnyLog(); }

    static void Nothing(IFileSystem&) {}
    void SaveOldCatalogue(IFileSystem& files) const {
        for (const ZipEntry& entry : Old) files.SaveFile("DLC/" + entry.Name, entry.Content);
    }

    TestWorld World;
    const std::vector<ZipEntry> Old = {{"A/Info.json", "Old"}, {"A/Data", "Old data"}};
    const std::vector<ZipEntry> New = {{"A/Info.json", "New"}, {"B/Info.json", "Other"}};
};

TEST_F(CutUnpacking, APackOfTheBuild) {
    const std::vector<ZipEntry> pack =
        PackBuilder("V1_ALL_ANY_UNI_A").Data("a.txt", "AAAA").Data("b.txt", "BB").Files();
    ShipArchives({{"V1_ALL_ANY_UNI_A_1", ZipOf(pack)}});
    const auto start = [&](IFileSystem& files) {
        TestContentService service;
        EmbeddedContentInitializer initializer(service.CatalogManager(), files);
        while (!initializer.Ready()) initializer.Update();

        const std::shared_ptr<const Pack> mounted = service.PackManager().GetPack("V1_ALL_ANY_UNI_A");
        if (mounted) EXPECT_EQ(TreeOf(mounted->FileSystemPath()), TreeOf(pack));
        return mounted != nullptr;
    };
    CutAtEachStep(Nothing, start, [&](IFileSystem& files) { EXPECT_TRUE(start(files)); });
}

TEST_F(CutUnpacking, TheFirstCatalogue) {
    ShipCatalogue(New);
    const auto start = [&](IFileSystem& files) {
        EXPECT_TRUE(CatalogUtils::EnsurePrePackedCatalogIsCreated(files));
        EXPECT_EQ(TreeOf(files.GetPath("DLC")), TreeOf(New));
    };
    CutAtEachStep(Nothing, start, start);
}

TEST_F(CutUnpacking, TheCataloguesReplacement) {
    const auto replace = [&](IFileSystem& files) {
        ShipCatalogue(New);
        CatalogUtils::EnsurePrePackedCatalogIsCreated(files, true);
    };
    CutAtEachStep([&](IFileSystem& files) { SaveOldCatalogue(files); }, replace,
                  [&](IFileSystem& files) {
                      ShipCatalogue({{"Third"}});  // which would show if neither of the two were left
                      CatalogUtils::EnsurePrePackedCatalogIsCreated(files);
                      EXPECT_THAT(TreeOf(files.GetPath("DLC")), testing::AnyOf(TreeOf(Old), TreeOf(New)));

                      replace(files);
                      EXPECT_EQ(TreeOf(files.GetPath("DLC")), TreeOf(New));
                      EXPECT_EQ(TreeOf(files.GetPath("")).size(), New.size());
                  });
}

TEST_F(CutUnpacking, TheCataloguesDeletion) {
    CutAtEachStep([&](IFileSystem& files) { SaveOldCatalogue(files); }, CatalogUtils::CreateEmptyPersistentDataCatalog,
                  [&](IFileSystem& files) {
                      if (!CatalogUtils::PersistentDataCatalogExists(files)) return;
                      EXPECT_THAT(TreeOf(files.GetPath("DLC")), testing::AnyOf(TreeOf(Old), Tree()));
                  });
}

}  // namespace
}  // namespace Veskar::Framework::Content
