/*
 * Turns a request for an asset into an open bundle and the asset in it, and closes bundles once
 * nothing holds them. Pack events fill a table of bundle infos; a load looks its name up there,
 * goes through the dependencies and ends in `Keep`, which enters the bundle among the loaded ones.
 * The sync load recurses with one shared `Descent`, while the async load yields to nested routines
 * that get copies of it and share file openings. Release runs the other way: a bundle that reports
 * a zero count is unloaded, which lets go of its dependencies and may free them in turn.
 */
#include "content/packs/AssetBundleManager.h"

#include <algorithm>

#include "content/packs/PackUtils.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

using Logging::LogUtils;

// `Admits` lets a name through while fewer than this many dependants wait for it, so the bundle
// that was asked for stands at depth 0 and the last one accepted at depth 99. This bounds the
// recursion.
constexpr std::size_t k_refusedDependencyDepth = 100;

std::string BothNames(const std::string& name, const AssetBundleInfo& info) {
    return Format("{0} ({1})", name, info.UnobfuscatedName);
}

// Needs `info.Pack`, which `AddAssetBundleInfoFromPack` sets on the registered copy.
std::string PathOfBundle(const std::string& name, const AssetBundleInfo& info) {
    return info.Pack->GetFullPathForPackRelativePath(PackUtils::GetAssetBundleFileRelativePathInPack(name));
}

/// Empty when a bundle can give it.
std::string WhyNotProcessable(const VirtualResourceInfo* resource) {
    if (!resource) return "Can't process null VirtualResourceInfo";

    // Reads `resource->Name`, so it can be called only after the null check above.
    const auto because = [&](std::string_view reason) {
        return Format("Can't process asset from VirtualResourceInfo {0} because {1}", resource->Name, reason);
    };
    if (resource->Type != VirtualResourceType::AssetBundleResource) {
        return because(Format("its type {0} isn't AssetBundleResource", resource->Type));
    }
    if (!resource->AssetBundle) return because("its AssetBundle field is null");
    if (resource->AssetBundle->Name.empty()) return because("its AssetBundle.Name is null or empty");
    return "";
}

}  // namespace

AssetBundleManager::AssetBundleManager(ContentPackManager& packManager) {
    packManager.OnPackAdded.Subscribe(this, &AssetBundleManager::AddAssetBundleInfoFromPack);
    packManager.OnPackRemoved.Subscribe(this, &AssetBundleManager::RemoveAssetBundleInfoForPack);
}

// The first pack to supply a name keeps it: `try_emplace` leaves a present entry as it is, and the
// later one is logged and skipped. What is registered is a copy, so the changes below don't touch
// the pack's own table.
void AssetBundleManager::AddAssetBundleInfoFromPack(const std::shared_ptr<const Pack>& pack) {
    if (!pack->AssetBundles()) return;

    for (const auto& [name, info] : *pack->AssetBundles()) {
        const auto [entry, isNew] = _assetBundleInfo.try_emplace(name, info);
        AssetBundleInfo& registered = entry->second;
        if (!isNew) {
            LogUtils::ErrorLog(
                Format("Can't add AssetBundleInfo for {0} in pack {1} because {2} has already been supplied by {3}",
                       BothNames(name, info), pack->Name(), name, registered.Pack->Name()));
            continue;
        }
        registered.Pack = pack;
        // Settled once here, so that `Keep` and `Retain` can compare with concrete modes.
        if (registered.RetentionMode == AssetBundleRetentionMode::Unspecified) {
            registered.RetentionMode = AssetBundleUtils::k_defaultAssetBundleRetentionMode;
        }
    }
}

// A name goes only if this very pack supplied it. When packs A and B both list a bundle and A came
// first, removing B logs an error and leaves A's entry in place. Loaded bundles aren't touched.
void AssetBundleManager::RemoveAssetBundleInfoForPack(const std::shared_ptr<const Pack>& pack) {
    if (!pack->AssetBundles()) return;

    for (const auto& [name, info] : *pack->AssetBundles()) {
        const auto registered = _assetBundleInfo.find(name);
        const bool isTracked = registered != _assetBundleInfo.end();
        if (isTracked && registered->second.Pack == pack) {
            _assetBundleInfo.erase(registered);
            // Routines that wait for this opening own it and go on. A later load under the same
            // name starts an opening of its own instead of joining one for the removed pack's
            // file.
            _asyncLoadingAssetBundles.erase(name);
            continue;
        }
        LogUtils::ErrorLog(Format("Can't remove AssetBundleInfo for {0} in pack {1} because {2}", BothNames(name, info),
                                  pack->Name(),
                                  isTracked ? "it was supplied by another pack " + registered->second.Pack->Name()
                                            : "it isn't tracked by the manager"));
    }
}

// Judges the entry alone, not whether its bundle is registered or its file exists.
bool AssetBundleManager::IsVirtualResourceProcessableBySystem(const VirtualResourceInfo* resource, bool logError) {
    const std::string objection = WhyNotProcessable(resource);
    if (logError && !objection.empty()) LogUtils::ErrorLog(objection);
    return objection.empty();
}

Asset* AssetBundleManager::LoadAsset(const VirtualResourceInfo& resourceInfo, const std::type_info& kind) {
    if (!IsVirtualResourceProcessableBySystem(&resourceInfo, /*logError*/ true)) return nullptr;

    const std::string& bundleName = resourceInfo.AssetBundle->Name;
    // Fresh for each request, so a bundle that failed is passed over for the rest of this load but
    // tried again by the next one.
    Descent descent;
    const Bundle bundle = GetOrLoadAssetBundle(bundleName, descent);
    if (!bundle) {
        LogUtils::ErrorLog("Failed to load AssetBundle " + bundleName);
        return nullptr;
    }

    Asset* asset = bundle->LoadAsset(resourceInfo.FileSystemPath, kind);
    if (!asset) {
        LogUtils::ErrorLog(
            Format("Failed to load asset {0} from asset bundle {1}", resourceInfo.FileSystemPath, bundleName));
        return nullptr;
    }
    // Comes after the asset has been taken out, since under `ImmediateRelease` the check may end
    // in closing the bundle.
    Retain(asset, bundle);
    return asset;
}

// The entry comes by value because it is read again after waits, when the one it was copied from
// may be gone. Each way out calls `onAssetLoaded` once.
Routine AssetBundleManager::LoadAssetAsync(VirtualResourceInfo resourceInfo, const std::type_info& kind,
                                           int somePriority, AssetCallback<Asset> onAssetLoaded) {
    if (!IsVirtualResourceProcessableBySystem(&resourceInfo, /*logError*/ true)) co_return onAssetLoaded(nullptr);

    Bundle bundle;
    // The inner routine writes its result into this frame, so `bundle` means something only after
    // the yield.
    co_yield LoadAssetBundleAsync(resourceInfo.AssetBundle->Name, {}, bundle);
    if (!bundle) {
        LogUtils::ErrorLog("Failed to load AssetBundle " + resourceInfo.AssetBundle->Name);
        co_return onAssetLoaded(nullptr);
    }

    Ref<Asset> loaded;  // a release that had to wait for the load may yet take it
    // `Retain` is called for a null asset too: the `ImmediateRelease` check is due either way, and
    // the counting branch tests for null itself.
    co_yield bundle->LoadAssetAsync(resourceInfo.FileSystemPath, kind, somePriority, [&](Asset* asset) {
        loaded = asset;
        Retain(asset, bundle);
    });
    onAssetLoaded(loaded.Get());
}

AssetBundleManager::Bundle AssetBundleManager::TryGetLoadedAssetBundle(std::string_view name) const {
    const auto loaded = _loadedAssetBundles.find(name);
    return loaded == _loadedAssetBundles.end() ? nullptr : loaded->second;
}

// `Dependants` is the chain of loads that wait for this one, so a name found in it would wait for
// itself. If A needs B and B needs A, the chain is A, B when A comes up again, and A is refused.
bool AssetBundleManager::Descent::Admits(const std::string& dependency) const {
    const bool closesCircle = std::ranges::find(Dependants, dependency) != Dependants.end();
    if (!closesCircle && Dependants.size() < k_refusedDependencyDepth) return true;

    LogUtils::ErrorLog(Format("Can't load AssetBundle {0} because {1}", dependency,
                              closesCircle ? "it depends on itself" : "it lies too deep among the dependencies"));
    return false;
}

// An open bundle is taken before the circle and depth tests, which matter only for a name that has
// yet to be opened. The push and pop around the load give the caller its chain back unchanged,
// while `Failed` grows for the whole request: if B and C both need a broken D, it is tried for B
// and passed over for C.
AssetBundleManager::Bundle AssetBundleManager::GetOrLoadAssetBundle(const std::string& name, Descent& descent) {
    if (Bundle loaded = TryGetLoadedAssetBundle(name)) return loaded;
    // A name that `Admits` refuses isn't put into `Failed`, because the refusal is about its place
    // in this chain and another chain may still reach it.
    if (descent.Failed.contains(name) || !descent.Admits(name)) return nullptr;

    descent.Dependants.push_back(name);
    Bundle bundle = LoadAssetBundle(name, descent);
    descent.Dependants.pop_back();
    if (!bundle) descent.Failed.insert(name);
    return bundle;
}

AssetBundleManager::Bundle AssetBundleManager::LoadAssetBundle(const std::string& name, Descent& descent) {
    if (!_assetBundleInfo.contains(name)) {
        LogUtils::ErrorLog(Format("Can't load AssetBundle {0} because the manager has no AssetBundleInfo", name));
        return nullptr;
    }
    const AssetBundleInfo& info = _assetBundleInfo.at(name);
    const std::string path = PathOfBundle(name, info);
    const std::optional<std::string> file = info.Pack->FindFile(path);
    if (!file) {
        LogUtils::ErrorLog(Format("Can't load AssetBundle {0} because the file {1} doesn't exist", name, path));
        return nullptr;
    }

    // The hold is taken by name, so it doesn't need the bundle object, which is made only in
    // `Keep`.
    HoldDependencies(name, info, descent);
    std::unique_ptr<AssetBundle> opened = AssetBundle::Open(*file);
    if (!opened) {
        LogUtils::ErrorLog(Format("Failed to load AssetBundle {0} from file {1}", BothNames(name, info), path));
        return nullptr;
    }
    return Keep(name, info, std::move(opened));
}

// Opens what is missing and enters `name` as a dependant of each dependency; `ReleaseDependencies`
// undoes this at the unload. One that can't be had is logged, and the loop goes on to the next.
void AssetBundleManager::HoldDependencies(const std::string& name, const AssetBundleInfo& info, Descent& descent) {
    for (const std::string& dependency : info.Dependencies) {
        if (const Bundle needed = GetOrLoadAssetBundle(dependency, descent)) {
            needed->AddDependantAssetBundle(name);
        } else {
            LogUtils::ErrorLog(
                Format("Failed to load dependency {0} for AssetBundle {1}", dependency, BothNames(name, info)));
        }
    }
}

// Follows the course of the sync load, but other loads, unloads and pack changes can happen at
// each yield, so the state is looked at again after the waits. `name` and `descent` are copies
// that live in the routine's frame; `result` belongs to the caller and must outlive the routine.
Routine AssetBundleManager::LoadAssetBundleAsync(std::string name, Descent descent, Bundle& result) {
    result = TryGetLoadedAssetBundle(name);
    if (result || !descent.Admits(name)) co_return;

    if (!_assetBundleInfo.contains(name)) {
        LogUtils::ErrorLog(Format("Can't async load AssetBundle {0} because the manager has no AssetBundleInfo", name));
        co_return;
    }
    const AssetBundleInfo info = _assetBundleInfo.at(name);  // a copy, since the pack may go during a wait
    const std::string path = PathOfBundle(name, info), names = BothNames(name, info);
    const std::optional<std::string> file = info.Pack->FindFile(path);
    if (!file) {
        LogUtils::ErrorLog(Format("Can't async load AssetBundle {0} because the file {1} doesn't exist", names, path));
        co_return;
    }

    // The dependencies get the chain with this name added. `descent` stays as it came for the
    // retry at the end, where `Admits` would otherwise find the name in its own chain and refuse
    // it.
    Descent deeper = descent;
    deeper.Dependants.push_back(name);
    for (const std::string& dependency : info.Dependencies) {
        Bundle needed;
        co_yield LoadAssetBundleAsync(dependency, deeper, needed);
        if (!needed) {
            LogUtils::ErrorLog(Format("Failed to async load dependency {0} for AssetBundle {1}", dependency, names));
            co_return;
        }
        // Done before the next wait, so that this dependency is already held while its siblings
        // load.
        needed->AddDependantAssetBundle(name);
    }

    const std::shared_ptr<Opening> opening = ShareOpening(name, *file);
    while (!opening->HasEnded()) co_yield Wait::NextFrame();

    // Routines that shared the opening all get this same bundle, but only the first to arrive may
    // keep it. For the others the name is already loaded, and a second `Keep` would replace an
    // object that others count on, or the bundle has been closed again and is of no more use.
    const std::shared_ptr<AssetBundle> opened = opening->Result();
    if (!opened) {
        LogUtils::ErrorLog(Format("Failed to async load AssetBundle {0} from file {1}", names, path));
    } else if (opened->IsOpen() && !_loadedAssetBundles.contains(name)) {
        // Takes `deeper`, so that a dependency that leads back to `name` is still refused. There
        // is no wait between the test above and `Keep`, so no other routine can enter the name in
        // the meantime.
        HoldDependencies(name, info, deeper);  // a load that came and went during the waits has let go of them
        result = Keep(name, info, opened);
    } else {
        // Another load was quicker, and may even have closed the bundle again.
        co_yield LoadAssetBundleAsync(name, descent, result);
    }
}

// Joins the opening under way for this name or starts one. One that has ended isn't used again, as
// its bundle may have been kept and closed since. For a new name the table makes an empty weak
// pointer, which locks to null and so leads to a new opening.
std::shared_ptr<AssetBundleManager::Opening> AssetBundleManager::ShareOpening(const std::string& name,
                                                                              const std::string& file) {
    std::weak_ptr<Opening>& latest = _asyncLoadingAssetBundles[name];
    std::shared_ptr<Opening> opening = latest.lock();
    // The right-hand assignment runs first, so `opening` owns the new task before the weak pointer
    // refers to it.
    if (!opening || opening->HasEnded()) latest = opening = std::make_shared<Opening>(AssetBundle::OpenAsync(file));
    return opening;
}

AssetBundleManager::Bundle AssetBundleManager::Keep(const std::string& name, const AssetBundleInfo& info,
                                                    std::shared_ptr<AssetBundle> opened) {
    using enum AssetBundleRetentionMode;
    const auto bundle = std::make_shared<LoadedAssetBundle>(name, info, std::move(opened));
    bundle->OnZeroReferenceCount.Subscribe(this, &AssetBundleManager::OnLoadedAssetBundleZeroReferenceCount);
    // `InvokeReleaseSignal` finds the bundles to let go by this mark.
    if (info.RetentionMode == ReleaseOnSignal || info.RetentionMode == ReleaseAndOnSignalAndKillAssets) {
        bundle->SetSignalScope();
    }
    // Both loads make sure that the name isn't loaded before they come here, so this adds an entry
    // and doesn't replace one.
    return _loadedAssetBundles[name] = bundle;
}

// Bundles in the signal modes need nothing here, as they wait for `InvokeReleaseSignal`.
void AssetBundleManager::Retain(Asset* asset, const Bundle& bundle) {
    const AssetBundleRetentionMode mode = bundle->Info().RetentionMode;
    if (mode == AssetBundleRetentionMode::ImmediateRelease) bundle->CheckForZeroReferenceCount();
    if (mode == AssetBundleRetentionMode::ReferenceCount && asset) AddCountedAssetToLoadedAssetBundle(*asset, bundle);
}

// The bundle that first counted an asset goes on counting it, because `try_emplace` leaves its
// entry alone. Two loads of one asset make one entry here and two calls of `AddCountedAsset`.
void AssetBundleManager::AddCountedAssetToLoadedAssetBundle(const Asset& asset, const Bundle& bundle) {
    _countedAssetsForAssetBundles.try_emplace(&asset, bundle).first->second->AddCountedAsset(asset);
}

bool AssetBundleManager::RemoveCountedAssetFromLoadedAssetBundle(const Asset& asset, bool logError) {
    const auto counted = _countedAssetsForAssetBundles.find(&asset);
    if (counted == _countedAssetsForAssetBundles.end()) {
        if (logError) LogUtils::ErrorLog(Format("Asset {0} not tracked in a LoadedAssetBundle", asset.Name()));
        return false;
    }

    // A pointer of its own, since the bundle may reach zero in the next call, be unloaded and have
    // its entries swept from this table.
    const Bundle bundle = counted->second;
    // Erases by key and not through `counted`, which such an unload has made invalid. A key that
    // is already gone does no harm, and only the address of `asset` is used.
    if (bundle->RemoveCountedAsset(asset, /*test*/ false)) _countedAssetsForAssetBundles.erase(&asset);
    return true;
}

// Collects first and clears afterwards, because clearing a scope may unload the bundle, which
// takes it out of the table that the first loop walks.
void AssetBundleManager::InvokeReleaseSignal() {
    std::vector<Bundle> waiting;
    for (const auto& [name, bundle] : _loadedAssetBundles) {
        if (bundle->IsSignalScope()) waiting.push_back(bundle);
    }
    for (const Bundle& bundle : waiting) bundle->ClearSignalScope();
}

void AssetBundleManager::OnLoadedAssetBundleZeroReferenceCount(LoadedAssetBundle& bundle) {
    // One that was unloaded by name may still be checked, when its name already means another.
    if (FindIn(_loadedAssetBundles, bundle.Name()) == &bundle) UnloadAssetBundle(bundle.Name());
}

// The entry leaves the table first, so during the teardown the name already counts as not loaded
// and a second unload of it is refused.
bool AssetBundleManager::UnloadAssetBundle(const std::string& name) {
    const auto loaded = _loadedAssetBundles.extract(name);
    if (!loaded) {
        LogUtils::ErrorLog(Format("Can't unload AssetBundle {0} because the AssetBundle isn't loaded", name));
        return false;
    }

    // Dependencies that fall free come back in here. They queue up, so that no chain is too long for the stack.
    _unloading.push_back(loaded.mapped());
    // More than one in the queue means that an outer call is in the loop below and will get to
    // this one. True then says that the bundle is out of the table, not yet that it is closed. If
    // C needs B and B needs A, C's turn queues B, and B's turn queues A.
    if (_unloading.size() > 1) return true;

    // The front stays queued until it is done with, because the size test above relies on it.
    // Adding to the end of a deque leaves references to its elements valid, so `bundle` holds
    // while others queue up.
    for (; !_unloading.empty(); _unloading.pop_front()) {
        const Bundle& bundle = _unloading.front();
        ReleaseDependencies(*bundle);
        bundle->Close();
        // From here on a release of one of these assets finds no entry and gives false.
        std::erase_if(_countedAssetsForAssetBundles, [&](const auto& counted) { return counted.second == bundle; });
    }
    return true;
}

// The call on `needed` may bring its count to zero and come back into `UnloadAssetBundle`, hence
// the strong pointer. A dependency that was unloaded by name before is logged and passed over.
void AssetBundleManager::ReleaseDependencies(const LoadedAssetBundle& bundle) {
    for (const std::string& dependency : bundle.Info().Dependencies) {
        if (const Bundle needed = TryGetLoadedAssetBundle(dependency)) {
            needed->RemoveDependantAssetBundle(bundle.Name());
        } else {
            LogUtils::ErrorLog(
                Format("Failed to decrement dependency for {0} on {1} because the dependency isn't loaded",
                       bundle.LogName(), dependency));
        }
    }
}

}  // namespace Veskar::Framework::Content
