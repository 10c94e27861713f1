#pragma once

// An open bundle and all that holds it open: the wait for the release signal, bundles that depend on it, counted
// assets. It never closes itself: a zero check that finds none of these tells the manager, which may end it in there.

#include <set>

#include "content/packs/AssetCallback.h"
#include "content/packs/PackInfo.h"
#include "engine/assets/AssetBundle.h"
#include "engine/base/Routine.h"

namespace Veskar::Framework::Content {

class LoadedAssetBundle : public std::enable_shared_from_this<LoadedAssetBundle> {
public:
    LoadedAssetBundle(std::string name, AssetBundleInfo info, std::shared_ptr<AssetBundle> bundle);

    const std::string& Name() const { return _name; }
    const AssetBundleInfo& Info() const { return _info; }
    /// "a81f (Icons)"
    std::string LogName() const;

    /// Null, with an error, when it holds no such asset of that kind.
    Asset* LoadAsset(const std::string& path, const std::type_info& kind);
    /// Zero checks wait until the callback has run, or the routine is dropped: none closes the bundle under a load.
    Routine LoadAssetAsync(std::string path, const std::type_info& kind, int somePriority,
                           AssetCallback<Asset> onAssetLoaded);

    // Whatever takes a hold away runs the zero check.
    void AddDependantAssetBundle(const std::string& name) { _dependants.insert(name); }
    void RemoveDependantAssetBundle(const std::string& name);
    void AddCountedAsset(const Asset& asset) { ++_countedAssets[&asset]; }
    /// Whether this was the asset's last count, or in a test would be.
    bool RemoveCountedAsset(const Asset& asset, bool test);
    void SetSignalScope() { _signalScope = true; }
    void ClearSignalScope();

    bool IsSignalScope() const { return _signalScope; }
    bool IsDependedUpon() const { return _signalScope || !_dependants.empty() || !_countedAssets.empty(); }
    void CheckForZeroReferenceCount();

    /// Its assets go too if the retention mode says so.
    void Close();

    Event<LoadedAssetBundle&> OnZeroReferenceCount;

private:
    std::string _name;
    AssetBundleInfo _info;
    std::shared_ptr<AssetBundle> _assetBundle;

    std::set<std::string> _dependants;
    std::unordered_map<const Asset*, int> _countedAssets;
    bool _signalScope = false;
    int _loadsUnderWay = 0;
    bool _isCheckPutOff = false;
};

}  // namespace Veskar::Framework::Content
