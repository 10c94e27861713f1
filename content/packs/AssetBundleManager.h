#pragma once

// Knows the bundles of all registered packs, opens one when an asset of it is wanted, its dependencies first, and keeps
// it as long as its `AssetBundleRetentionMode` says. A bundle that is open, or being opened, outlives its pack.
//
// Every failure is logged and gives null; what was loaded before it stays. A dependency that closes a circle, or lies
// 100 deep, fails. Main thread only, and its routines must not be advanced once it is gone.

#include <deque>

#include "content/packs/ContentPackManager.h"
#include "content/packs/LoadedAssetBundle.h"

namespace Veskar::Framework::Content {

class AssetBundleManager : public Referable {
public:
    explicit AssetBundleManager(ContentPackManager& packManager);

    template <AssetKind T>
    T* LoadAsset(const VirtualResourceInfo& resourceInfo) {
        return static_cast<T*>(LoadAsset(resourceInfo, typeid(T)));
    }
    template <AssetKind T>
    Routine LoadAssetAsync(const VirtualResourceInfo& resourceInfo, int somePriority, AssetCallback<T> onAssetLoaded) {
        return LoadAssetAsync(resourceInfo, typeid(T), somePriority, AsCallbackForAnyAsset(std::move(onAssetLoaded)));
    }
    Asset* LoadAsset(const VirtualResourceInfo& resourceInfo, const std::type_info& kind);
    Routine LoadAssetAsync(VirtualResourceInfo resourceInfo, const std::type_info& kind, int somePriority,
                           AssetCallback<Asset> onAssetLoaded);
    static bool IsVirtualResourceProcessableBySystem(const VirtualResourceInfo* resource, bool logError);

    /// Takes back one load. False for an asset that no `ReferenceCount` bundle counts.
    bool ReleaseAsset(const Asset& asset) { return RemoveCountedAssetFromLoadedAssetBundle(asset, /*logError*/ false); }
    bool RemoveCountedAssetFromLoadedAssetBundle(const Asset& asset, bool logError);
    void InvokeReleaseSignal();
    /// Whatever its mode is, and whoever depends on it.
    bool UnloadAssetBundle(const std::string& name);

    /// Null unless it is open.
    std::shared_ptr<LoadedAssetBundle> TryGetLoadedAssetBundle(std::string_view name) const;

private:
    using Bundle = std::shared_ptr<LoadedAssetBundle>;
    using Opening = Task<std::shared_ptr<AssetBundle>>;

    /// One load's way through the dependencies.
    struct Descent {
        std::vector<std::string> Dependants;  // each waits for the next
        std::set<std::string> Failed;         // not tried again, however many others need them

        bool Admits(const std::string& dependency) const;
    };

    void AddAssetBundleInfoFromPack(const std::shared_ptr<const Pack>& pack);
    void RemoveAssetBundleInfoForPack(const std::shared_ptr<const Pack>& pack);

    Bundle GetOrLoadAssetBundle(const std::string& name, Descent& descent);
    Bundle LoadAssetBundle(const std::string& name, Descent& descent);
    void HoldDependencies(const std::string& name, const AssetBundleInfo& info, Descent& descent);
    /// Leaves `result` null when it fails.
    Routine LoadAssetBundleAsync(std::string name, Descent descent, Bundle& result);
    std::shared_ptr<Opening> ShareOpening(const std::string& name, const std::string& file);
    Bundle Keep(const std::string& name, const AssetBundleInfo& info, std::shared_ptr<AssetBundle> opened);

    /// Does what the bundle's mode asks for after a load from it.
    void Retain(Asset* asset, const Bundle& bundle);
    void AddCountedAssetToLoadedAssetBundle(const Asset& asset, const Bundle& bundle);
    void OnLoadedAssetBundleZeroReferenceCount(LoadedAssetBundle& bundle);
    void ReleaseDependencies(const LoadedAssetBundle& bundle);

    NameTable<AssetBundleInfo> _assetBundleInfo;
    NameTable<std::weak_ptr<Opening>> _asyncLoadingAssetBundles;  // owned by the routines that wait
    NameTable<Bundle> _loadedAssetBundles;
    std::unordered_map<const Asset*, Bundle> _countedAssetsForAssetBundles;
    std::deque<Bundle> _unloading;
};

}  // namespace Veskar::Framework::Content
