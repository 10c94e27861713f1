/*
 * Runs the DLC service against a folder that a local server hosts, and waits until its files have
 * come to rest. `DlcPlace` changes what is hosted, and `DlcWorld` builds the content engine and
 * then the service that draws on it. A coroutine updates both each frame, so nothing moves unless
 * the test runs frames. The SDK must be connected before the service is initialised, as `Start`
 * does, and `Start`, `Refresh` and `InstallAll` all end by settling.
 */
#include "tests/support/dlc/DlcWorld.h"

#include <filesystem>

#include "content/dlc/DlcManifestProviderFactory.h"
#include "gmsdk/contentengine/ContentEngineService.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/timeservice/TimeService.h"

namespace Veskar::Core::DLCService {
namespace {

namespace fs = std::filesystem;

// A file that is ready to download rests only without a positive priority; with priority 1 it is
// still waiting its turn. A critical error counts as rest too, so settling does not mean success.
bool IsAtRest(const DLCFile& file) {
    using enum DLCFile::FSMState;
    return file.State() == Installed || file.State() == CriticalError ||
           (file.State() == ReadyToDownload && file.DownloadPriority() <= 0);
}

}  // namespace

void DlcPlace::Publish(const std::string& path, const std::string& bytes) {
    fs::create_directories(fs::path(LiveOps / path).parent_path());
    EXPECT_FALSE(SystemDisk().Write(LiveOps / path, bytes, FileAccess::Usual));
    MarkAsChanged(path);
}

void DlcPlace::Withdraw(const std::string& path) {
    EXPECT_TRUE(fs::remove(LiveOps / path));
    MarkAsChanged(path);
}

// Dates the folder that holds the file, not the file. The first change is set one second ahead of
// the clock and the second two, so two quick changes still differ. It has to follow the write or
// removal, which can date the folder itself.
void DlcPlace::MarkAsChanged(const std::string& path) {
    fs::last_write_time(fs::path(LiveOps / path).parent_path(),
                        fs::file_time_type::clock::now() + std::chrono::seconds(++_changeCount));
}

DlcWorld::DlcWorld(const DlcPlace& place, const DlcWorldSettings& settings)
    : SdkWorld({.Data = place.Device.Path(),
                .Server = {.LiveOpsFolder = place.LiveOps.Path()},
                .HasServer = settings.HasServer,
                .World = settings.World}) {
    ContentEngine = std::make_shared<ContentEngineService::ContentEngineService>(Connectivity, Time, Sdk, "", 0, Files,
                                                                                 EncryptedFiles);
    // Other files from the settings serve only the DLC service; the content engine keeps the
    // device's own.
    const auto files = settings.Files ? settings.Files : Files;
    Dlc = std::make_shared<DLCService>(DlcManifestProviderFactory(Sdk, ContentEngine, files), BuiltInFolder,
                                       settings.UseChecksum, files);
    KeepUpdating();
}

DlcWorld::~DlcWorld() {
    Quit();  // the tasks that still wait go before the services
}

// Waiting comes first, so no update happens within the constructor. The content engine goes before
// the service, which can then see its news in the same frame. The loop has no end of its own and
// stops when the world quits.
Task<> DlcWorld::KeepUpdating() {
    while (true) {
        co_await NextFrame();
        ContentEngine->HandleUpdate(0);
        Dlc->HandleUpdate(0);
    }
}

void DlcWorld::ConnectContent() {
    Await(Sdk->Connect(!Server));
    Await(ContentEngine->CompleteInitialisation());
}

Task<> DlcWorld::InitialiseDlc(ManifestProviderStartupPolicy startup, ManifestProviderReloadPolicy reload) {
    // The task is returned unawaited, so a test can act while it is under way. The warning is
    // expected only if the call has already logged it, because an expectation that nothing meets
    // would fail the test.
    const Task<> task = Dlc->Initialise(startup, reload, DLCPlatform::Android, DLCLanguage::English,
                                        DLCQualityLevel::High, ContentVersion);
    // Few tests have a manifest in their build, and the game has none.
    if (const char* noFallback = "Impossible to find a fallback game content asset manifest";
        CountLogged(noFallback) > 0)
        ExpectWarning(noFallback);
    return task;
}

void DlcWorld::Start(ManifestProviderStartupPolicy startup, ManifestProviderReloadPolicy reload) {
    ConnectContent();
    Await(InitialiseDlc(startup, reload));
    Settle();
}

void DlcWorld::Refresh() {
    ContentEngine->RequestRemoteContentData();
    // Gives the request a second to be answered before `UpdateData` takes up the result.
    Run(1);
    ContentEngine->UpdateData();
    Settle();
}

void DlcWorld::Settle() {
    const auto isAtRest = [this](const std::string& id) { return IsAtRest(*Dlc->GetDLCFile(id)); };
    // The ids are fetched anew for each check, so files that a new manifest adds are waited for as
    // well. With no files at all it holds at once.
    EXPECT_TRUE(RunUntil([&] { return std::ranges::all_of(Dlc->GetAllDLCFileIds(), isAtRest); }, 100));
    RunFrames(3);  // for the deletions that follow an error
}

void DlcWorld::InstallAll() {
    // The positive priority also keeps `Settle` from taking a file that is ready to download as
    // resting.
    for (const std::string& id : Dlc->GetAllDLCFileIds()) Dlc->SetDLCFileDownloadPriority(id, 1);
    Settle();
}

// If several files share the name, the first id wins.
DLCFile& DlcWorld::File(const std::string& name) const {
    for (const std::string& id : Dlc->GetAllDLCFileIds()) {
        if (Dlc->GetDLCFileName(id) == name) return *Dlc->GetDLCFile(id);
    }
    throw Error("No manifest names " + name);
}

std::vector<std::string> DlcWorld::Downloads() const {
    std::vector<std::string> names;
    for (const ServedRequest& request : Server->Requests()) {
        // "/files/dlc/1.0/pack.zip" gives "pack.zip". Repeated requests stay in the list, so a
        // second download shows. The world must have a server.
        if (request.Path.starts_with("/files/")) names.push_back(fs::path(request.Path).filename());
    }
    return names;
}

}  // namespace Veskar::Core::DLCService
