// Whatever goes wrong while the game's services fetch a pack, half of one is never mounted, and the next start finishes
// the job. A sample of the faults is tried as a rule; `SOAK=1 ./test ContentCut` tries them all.

#include "content/dlc/DLCSettingsModels.h"
#include "content/packs/ContentPackManager.h"
#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "game/shell/DeferredServices.h"
#include "game/shell/content/GameContentService.h"
#include "game/shell/content/GameDLCService.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "gmsdk/remotesettings/RemoteSettingsService.h"
#include "standins/http/Faults.h"
#include "tests/support/Files.h"
#include "tests/support/Soak.h"
#include "tests/support/dlc/CuttableFileSystem.h"
#include "tests/support/dlc/DlcWorld.h"
#include "tests/support/packs/SamplePack.h"

namespace Veskar::Game {
namespace {

namespace DLC = Core::DLCService;
namespace Storage = Core::FileManagement;

constexpr const char* k_cutPack = "V1_ALL_ANY_UNI_DATA";

struct PlaceWithOnePack : DLC::DlcPlace {
    PlaceWithOnePack() {
        // With this file first, half of the pack could be mounted.
        std::iter_swap(Files.begin(), std::ranges::find(Files, "Info.json", &ZipEntry::Name));
        Publish(Format("dlc/1.0/{0}_1.zip", k_cutPack), ZipOf(Files));
    }

    std::vector<ZipEntry> Files = Framework::Content::SamplePack::Files(k_cutPack);
};

/// The game's content services without the game around them, whose saves would share the disk's steps.
struct CutStart : DLC::DlcWorld {
    explicit CutStart(const PlaceWithOnePack& place, std::shared_ptr<Storage::IFileSystem> files = {})
        : DlcWorld(place, {.UseChecksum = false, .Files = std::move(files)}) {
        Assets::AddFile("BuildInfo/PostBuildInfo.json", R"({"ManifestName": "1.0"})");
        Assets::AddFile("BuildInfo/ContentPriorityList.json", R"({"Dependencies": [{"Key": "DATA", "Value": 1}]})");
        Delivery.emplace(Packs, *Dlc, Packs.BuildInfoProvider(), Settings);
        Packs.PackManager().OnPackAdded.Subscribe([&place](const auto& pack) {
            for (const ZipEntry& file : place.Files)
                EXPECT_EQ(ContentOf(pack->GetFullPathForPackRelativePath(file.Name)), file.Content) << file.Name;
        });
        ExpectWarning("Impossible to find a fallback");
        ConnectContent();
    }
    ~CutStart() { Quit(); }

    /// Until nothing more happens. True when the pack is mounted.
    bool Fetches() {
        DeferredDLCService initialiser(*Delivery);
        initialiser.Start();
        EXPECT_TRUE(RunUntil([&] { return initialiser.IsComplete(); }, 100));
        Settle();
        return Packs.PackManager().HasPack(k_cutPack);
    }

    Core::RemoteSettingsService::RemoteSettingsService Settings{
        ContentEngine,
        Core::RemoteSettingsService::SettingsTypesOf<DLC::DLCServiceSettingsModel,
                                                     DLC::GameContentManifestSettingsModel>(),
        "Settings/GameSettings"};
    GameContentService Packs;
    std::optional<GameDLCService> Delivery;
};

TEST(ContentCut, AtEachRequest) {
    std::vector<Faults::NamedFault> faults = Faults::Quick();
    if (IsSoaking()) faults.push_back({"stall", Faults::Silence()});

    int turn = 0;
    for (const char* route : {"/dlc/*", "/files/*"}) {
        for (const auto& [name, fault] : faults) {
            for (const int times : {1, 3}) {
                if (!IsSoaking() && ++turn % 5 != 0) continue;
                SCOPED_TRACE(Format("{0} at {1}, {2} times", name, route, times));
                PlaceWithOnePack place;
                {
                    CutStart start(place);
                    start.AllowAnyLog();
                    start.Server->Spoil("GET", route, fault, times);
                    start.Fetches();
                    EXPECT_GT(start.Server->RequestCount("GET", route), 0);
                }
                EXPECT_TRUE(CutStart(place).Fetches());
            }
        }
    }
}

/// False when there were fewer steps.
bool FetchOnFaultyDisk(int step, DiskFault fault) {
    PlaceWithOnePack place;
    FaultyDisk disk;
    {
        CutStart start(place, std::make_shared<Storage::CuttableFileSystem>(disk));
        start.AllowAnyLog();
        disk.GoWrongAt(step, fault);
        start.Fetches();
    }

    const auto expectToFinishOn = [&](const std::string& folder, IDisk& survivor) {
        EXPECT_TRUE(CutStart(place, std::make_shared<Storage::UnencryptedFileSystem>(folder, survivor)).Fetches());
    };
    if (fault == DiskFault::Stops && IsSoaking()) disk.ForEachOutcomeOfAPowerCut(expectToFinishOn);
    expectToFinishOn(disk.Folder(), SystemDisk());
    return disk.HasGoneWrong();
}

TEST(ContentCut, AtEachStepOfTheDisk) {
    for (const auto& [fault, stride] :
         {std::pair(DiskFault::Stops, 3), {DiskFault::RunsFull, 7}, {DiskFault::FailsOnce, 11}}) {
        int step = 0;
        for (bool isOver = false; !isOver; step += IsSoaking() ? 1 : stride) {
            SCOPED_TRACE(Format("fault {0}, step {1}", static_cast<int>(fault), step));
            isOver = !FetchOnFaultyDisk(step, fault);
        }
        EXPECT_GT(step, 20);
    }
}

}  // namespace
}  // namespace Veskar::Game
