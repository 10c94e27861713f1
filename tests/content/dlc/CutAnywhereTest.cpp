// Whatever goes wrong on the way, half a file never counts as installed, and the next start finishes the job. A sample
// of the faults is tried as a rule; `SOAK=1 ./test CutAnywhere` tries them all.

#include "tests/content/dlc/DlcStories.h"
#include "tests/support/Soak.h"
#include "tests/support/dlc/CuttableFileSystem.h"

namespace Veskar::Core::DLCService {
namespace {

const std::vector<ZipEntry> k_packContent = {{"Info.json", "{ }"}, {"Data/a.txt", "AAAA"}, {"Data/b.txt", "BBBB"}};
constexpr const char* k_plainContent = "Plain content";

void PublishIn(DlcPlace& place, const std::string& path) {
    place.Publish(path, path.ends_with(".zip") ? ZipOf(k_packContent) : k_plainContent);
}

void ExpectWhole(const std::string& installationPath) {
    if (installationPath.ends_with(".txt")) return [&] { EXPECT_EQ(ContentOf(installationPath), k_plainContent); }();
    for (const ZipEntry& entry : k_packContent)
        EXPECT_EQ(ContentOf(installationPath + "/" + entry.Name), entry.Content);
}

/// Without checksums, as in the game: nothing but the order of the steps protects the files.
struct WatchedWorld : DlcWorld {
    explicit WatchedWorld(const DlcPlace& place, std::shared_ptr<FileManagement::IFileSystem> files = {})
        : DlcWorld(place, {.UseChecksum = false, .Files = std::move(files)}) {
        Dlc->OnDLCFileStateChange().Subscribe([this](const std::string& id, State state, ManifestType) {
            if (state == State::Installed) ExpectWhole(Dlc->GetDLCFileInstallationPath(id));
        });
    }

    void ExpectToFinish(std::size_t fileCount) {
        Start();
        InstallAll();
        EXPECT_EQ(Dlc->GetAllDLCFileIdsForState(State::Installed).size(), fileCount);
    }
};

TEST(CutAnywhere, EachRequest) {
    const Names published = {"dlc/1.0/pack.zip", "dlc/1.0/plain.txt", "patch.zip", "events/fair/stalls.zip"};
    std::vector<Faults::NamedFault> faults = Faults::Quick();
    faults.push_back({"stall at once", Faults::Silence()});
    faults.push_back({"stall half-way", [](const auto& route) {
                          Answer answer = Faults::CutShort()(route);
                          answer.Stalls = true;
                          return answer;
                      }});

    const auto play = [&](std::size_t spoilt, const Fault& fault) {
        DlcPlace place;
        for (const std::string& path : published) PublishIn(place, path);
        std::vector<ServedRequest> requests;
        {
            WatchedWorld world(place);
            world.AllowAnyLog();
            world.Dlc->SetDownloadRequestTimeoutInSeconds(1);
            world.ConnectContent();
            const std::size_t first = world.Server->RequestCount();
            if (fault) world.Server->Spoil(first + spoilt, fault);
            world.Await(world.InitialiseDlc());
            world.Settle();
            world.InstallAll();
            requests.assign(world.Server->Requests().begin() + static_cast<int>(first), world.Server->Requests().end());
        }
        WatchedWorld(place).ExpectToFinish(published.size());
        for (const std::string& path : FilesBelow(place.Device.Path()))
            EXPECT_THAT(path, testing::Not(testing::HasSubstr(".temp")));
        return requests;
    };

    const std::vector<ServedRequest> requests = play(0, {});
    ASSERT_EQ(requests.size(), 2 + published.size());
    int turn = 0;
    for (std::size_t spoilt = 0; spoilt < requests.size(); ++spoilt) {
        const std::string& path = requests[spoilt].Path;
        for (const auto& [name, fault] : faults) {
            // Only a checksum could tell another whole answer from a plain file. The SDK's time limit is real time.
            if (name == "empty object" && path.ends_with(".txt")) continue;
            const bool isSlow = name.starts_with("stall") && !path.starts_with("/files/");
            if (!IsSoaking() && (isSlow || ++turn % 7 != 0)) continue;
            SCOPED_TRACE(name + " at " + path);
            play(spoilt, fault);
        }
    }
}

/// Installs the file and uninstalls it again, with the disk going wrong at one step. False when there were fewer steps.
bool PlayOnFaultyDisk(const std::string& name, int step, DiskFault fault) {
    DlcPlace place;
    PublishIn(place, "dlc/1.0/" + name);
    FaultyDisk disk;
    {
        WatchedWorld world(place, std::make_shared<FileManagement::CuttableFileSystem>(disk));
        world.AllowAnyLog();
        world.Start();
        disk.GoWrongAt(step, fault);

        DLCFile& file = world.File(name);
        const auto runUntil = [&](State state) {
            EXPECT_TRUE(
                world.RunUntil([&] { return file.State() == state || file.State() == State::CriticalError; }, 60))
                << ToText(file.State());
        };
        file.SetDownloadPriority(1);
        runUntil(State::Installed);
        if (!disk.HasGoneWrong()) file.RequestUninstall();
        world.Settle();
    }

    const auto expectToFinishOn = [&](const std::string& folder, IDisk& survivor) {
        WatchedWorld(place, std::make_shared<FileManagement::UnencryptedFileSystem>(folder, survivor))
            .ExpectToFinish(1);
    };
    const bool wentWrong = disk.HasGoneWrong();
    if (fault == DiskFault::Stops) {
        disk.ForEachOutcomeOfAPowerCut([&](const std::string& folder, IDisk& survivor) {
            if (IsSoaking()) return expectToFinishOn(folder, survivor);
            if (std::filesystem::exists(folder + "/DLC/plain.txt")) ExpectWhole(folder + "/DLC/plain.txt");
            if (std::filesystem::exists(folder + "/DLC/pack/zip_manifest.data")) ExpectWhole(folder + "/DLC/pack");
        });
    }
    expectToFinishOn(disk.Folder(), SystemDisk());
    return wentWrong;
}

void SweepDiskSteps(DiskFault fault, int stride) {
    for (const auto& [name, leastSteps] : {std::pair("pack.zip", 20), {"plain.txt", 4}}) {
        int step = 0;
        for (bool isOver = false; !isOver; step += IsSoaking() ? 1 : stride) {
            SCOPED_TRACE(Format("{0}, step {1}", name, step));
            isOver = !PlayOnFaultyDisk(name, step, fault);
        }
        EXPECT_GT(step, leastSteps);
    }
}

TEST(CutAnywhere, TheProcessOrThePowerEnds) {
    SweepDiskSteps(DiskFault::Stops, 2);
}

TEST(CutAnywhere, TheDiskRunsFull) {
    SweepDiskSteps(DiskFault::RunsFull, 5);
}

TEST(CutAnywhere, OneStepFails) {
    SweepDiskSteps(DiskFault::FailsOnce, 7);
}

}  // namespace
}  // namespace Veskar::Core::DLCService
