// The same 1,000 look-ups by virtual path among 100,000 paths and among 1,000. The aim: at most twice as long.

#include <chrono>

#include <benchmark/benchmark.h>

#include "content/packs/AssetBundleManager.h"
#include "content/packs/ContentAbstractionSystem.h"
#include "engine/base/Format.h"

namespace Veskar::Framework::Content {
namespace {

constexpr int k_pathCount = 100'000;
// 100'000 / 100 gives the 1,000 paths that are looked up. It is also the step of the small map, so
// that both maps hold every wanted path.
constexpr int k_wantedEvery = 100;
// Shares no factor with 100, so the wanted numbers reach all folders: 0, 100 and 200 fall into
// Season0, Season26 and Season15.
constexpr int k_folderCount = 37;

std::string FolderOf(int number) {
    return Format("Season{0}", number % k_folderCount);
}

std::string NameOf(int number) {
    return Format("Thing{0}.json", number);
}

/// Holds every `step`-th of the paths.
struct SystemMap {
    // Step 1 puts about 2,700 files into each folder, step 100 about 27. The number of folders is
    // 37 in both, so only their fill differs.
    explicit SystemMap(int step) {
        PackInfo info{"BENCH", std::make_unique<VirtualFolderInfo>()};
        VirtualFolderInfo& events = info.VirtualMap->GetOrAddSubFolder("Events");
        for (int number = 0; number < k_pathCount; number += step) {
            const auto entry = std::make_shared<VirtualResourceInfo>();
            entry->Name = NameOf(number);
            events.GetOrAddSubFolder(FolderOf(number)).VirtualResources.emplace(entry->Name, entry);
        }
        Packs.AddPackWithPathAndInfo("bench", std::move(info));
    }

    double SecondsToFind(const std::vector<std::string>& paths, benchmark::State& state) const {
        const auto start = std::chrono::steady_clock::now();
        for (const std::string& path : paths) {
            if (!CAS.GetVirtualResourceInfo(path)) state.SkipWithError("A path was not found.");
        }
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    }

    // `Bundles` and `CAS` are built from `Packs`, so it must stay declared before them. All three
    // exist before the constructor's body adds the pack.
    ContentPackManager Packs;
    AssetBundleManager Bundles{Packs};
    ContentAbstractionSystem CAS{Packs, Bundles};
};

void LookUpVirtualPaths(benchmark::State& state) {
    const SystemMap large(1), small(k_wantedEvery);
    std::vector<std::string> paths;
    for (int number = 0; number < k_pathCount; number += k_wantedEvery) {
        // Must be put together as the map was: 300 gives "Events/Season4/Thing300.json".
        paths.push_back(Format("Events/{0}/{1}", FolderOf(number), NameOf(number)));
    }

    double amongMany = 0, amongFew = 0;
    for (auto _ : state) {
        // Both maps are searched in the same turn, so that a disturbance of the machine tends to
        // meet both. Only the large map's time is reported as the iteration's.
        amongFew += small.SecondsToFind(paths, state);
        const double seconds = large.SecondsToFind(paths, state);
        state.SetIterationTime(seconds);
        amongMany += seconds;
    }
    state.counters["xAmong1000"] = amongMany / amongFew;
}
BENCHMARK(LookUpVirtualPaths)
    ->Name("content_1000_look_ups_among_100000")
    ->UseManualTime()
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veskar::Framework::Content
