// What downloadable content costs on the real clock: the installation of a large pack, and a frame with nothing to do.

#include <chrono>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "benchmarks/Allocations.h"
#include "content/dlc/DLCService.h"
#include "engine/base/Format.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/world/World.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {
namespace {

namespace fs = std::filesystem;
using State = DLCFile::FSMState;

// Measures a content service from outside, by calling HandleUpdate as a game would in each frame.
// InstallPack writes an archive of random bytes, links it into the service's folder and runs
// frames until the pack is no longer installing; command line tools do similar work as a
// yardstick. IdlePass lists many archives, lets the service finish its first look at them and then
// times updates alone. Both hand their manifest straight to the service. The memory figures come
// from Linux's /proc.
constexpr int k_packFileCount = 200;
// 104,857,600 / 200 = 524,288 bytes, or 512 KiB for each file.
constexpr int k_packFileBytes = 100 * 1024 * 1024 / k_packFileCount;

/// The manifests are handed in directly.
struct NoProviders : IDlcManifestProviderFactory {
    std::unique_ptr<IDlcGameManifestProvider> CreateGameContentManifestProvider(IDLCService&) const override {
        return nullptr;
    }
    std::unique_ptr<IDlcManifestProvider> CreateOtaContentManifestProvider(IDLCService&) const override {
        return nullptr;
    }
    std::unique_ptr<IDlcManifestProvider> CreateEventContentManifestProvider(IDLCService&) const override {
        return nullptr;
    }
};

void AddArchive(GameContentManifest& manifest, const std::string& name, const std::string& checksum) {
    GameContentFileManifest& entry = manifest.dlc_manifest_list.emplace_back();
    entry.asset_id = name;
    // InstallPack later asks the service for the pack by this very string, so the two must agree.
    entry.source_url = "https://host/" + name;
    entry.checksum = checksum;
    entry.size = 1;
    entry.type = DLCFile::Type::Zip;
}

// Uses the steady clock, which does not jump when the system's time is set.
double SecondsFor(auto work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Runs in the folder through the shell. Commands joined by && stop at the first failure, which is
// thrown as an error with their text.
void RunTools(const TemporaryFolder& folder, const std::string& commands) {
    if (std::system(Format("cd '{0}' && {1}", folder.Path(), commands).c_str()) != 0)
        throw Error("Failed: " + commands);
}

/// The most that the process has held since `ResetPeakMemory`.
double PeakMegabytes() {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    // Reads word by word up to the label; the number after it is in kB. Without the label the
    // stream has failed and the result stays 0.
    for (std::string word; status >> word && word != "VmHWM:";) {
    }
    status >> kilobytes;
    return kilobytes / 1024;
}

void ResetPeakMemory() {
    // On Linux, writing 5 here sets the peak back to what the process holds now.
    std::ofstream("/proc/self/clear_refs") << 5;
}

/// Of bytes that deflate only a little, like pictures and sounds.
void MakePack(const TemporaryFolder& folder) {
    // The default seed gives the same bytes, and so the same archive, in each run.
    std::minstd_rand random;
    std::string bytes(k_packFileBytes, '\0');
    fs::create_directories(folder / "source/Data");
    for (int number = 0; number < k_packFileCount; ++number) {
        // 200 of 256 values carry about 7.6 bits per byte, so about 95 percent of the size
        // remains.
        for (char& byte : bytes) byte = static_cast<char>(random() % 200);
        std::ofstream(folder / Format("source/Data/{0}.bin", number), std::ios::binary) << bytes;
    }
    // The sync gets the archive onto the disk now, so that writing it does not slow down the first
    // measurement.
    RunTools(folder, "(cd source && zip -q -1 -r ../pack.zip Data) && rm -r source && sync pack.zip");
}

/// From `Installing` to `Installed`, with checksums. It takes turns with the yardstick, which does the same work but
/// for the flushes: `md5sum` of the archive, `unzip`, `md5sum` of the files. The aims: "xTools" 1.5, "moreMB" 16 and
/// "longestFrameMs" 16 at most.
void InstallPack(benchmark::State& state) {
    World world({.Time = {.IsVirtual = false}});
    const TemporaryFolder folder;
    const auto files = std::make_shared<FileManagement::UnencryptedFileSystem>(folder.Path());
    MakePack(folder);
    const auto manifest = std::make_shared<GameContentManifest>();
    AddArchive(*manifest, "pack.zip", files->CalculateFileChecksum("pack.zip"));

    double ours = 0, theirs = 0, longestFrame = 0, moreMegabytes = 0;
    for (auto _ : state) {
        theirs += SecondsFor([&] {
            RunTools(folder, "md5sum pack.zip > sums && unzip -q pack.zip -d tools && md5sum tools/Data/* > sums");
        });
        // Clears away the results of the last pass. The hard link puts the archive in its place
        // without a copy, and removing DLC leaves the original alone.
        RunTools(folder, "rm -rf tools DLC && mkdir DLC && ln pack.zip DLC/");

        DLCService service(NoProviders(), "PrePackedContent", true, files);
        service.LoadDLCManifest(manifest);
        const auto pack = service.GetDLCFile("https://host/pack.zip");
        // Directly before the first reading, so that this is the present use and not an earlier
        // peak.
        ResetPeakMemory();
        const double megabytesBefore = PeakMegabytes();
        const double seconds = SecondsFor([&] {
            // The state is looked at after the first update, not before it, since that update is
            // what gets the installation going.
            do {
                // The comma runs both, one after the other, within one measured frame. The pause
                // of 16 ms below counts towards the total but not towards the longest frame.
                longestFrame = std::max(longestFrame, SecondsFor([&] { service.HandleUpdate(0), world.RunFrame(); }));
                std::this_thread::sleep_for(std::chrono::milliseconds(16));
            } while (pack->State() == State::Installing);
        });
        if (pack->State() != State::Installed) return state.SkipWithError("The pack was not installed.");

        // Only this time is reported, so the tools and the preparation stay out of it.
        state.SetIterationTime(seconds);
        ours += seconds;
        moreMegabytes = std::max(moreMegabytes, PeakMegabytes() - megabytesBefore);
    }
    // Compares the sums of all passes: 4.5 seconds against 3 would give 1.5.
    state.counters["xTools"] = ours / theirs;
    state.counters["moreMB"] = moreMegabytes;
    state.counters["longestFrameMs"] = longestFrame * 1000;
}
BENCHMARK(InstallPack)->Name("content_install_100MB")->Iterations(3)->UseManualTime()->Unit(benchmark::kMillisecond);

/// 500 files that nobody has asked for. The aim: no allocation.
void IdlePass(benchmark::State& state) {
    World world;
    const TemporaryFolder folder;
    DLCService service(NoProviders(), "PrePackedContent", false,
                       std::make_shared<FileManagement::UnencryptedFileSystem>(folder.Path()));
    const auto manifest = std::make_shared<GameContentManifest>();
    for (int number = 0; number < 500; ++number) AddArchive(*manifest, Format("{0}.zip", number), "unused");
    service.LoadDLCManifest(manifest);
    while (!service.GetAllDLCFileIdsForState(State::Initialise).empty()) world.RunFrame();
    // One update ahead of the measurement, so that what happens only once is not counted.
    service.HandleUpdate(0);

    const AllocationCounter allocations(state);
    for (auto _ : state) service.HandleUpdate(0);
}
BENCHMARK(IdlePass)->Name("content_idle_pass")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veskar::Core::DLCService
