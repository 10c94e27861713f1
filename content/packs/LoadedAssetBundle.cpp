/*
 * Loads assets from one open bundle and tracks what still needs it. Losing a dependant, the last
 * count of an asset or the signal scope leads to `CheckForZeroReferenceCount`, which raises
 * `OnZeroReferenceCount` when no hold is left. Asynchronous loads put that check off, and the last
 * of them to end makes up for it. The object must be owned by a `shared_ptr`, since both the loads
 * and the check call `shared_from_this`.
 */
#include "content/packs/LoadedAssetBundle.h"

#include "engine/base/ScopeExit.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

using Logging::LogUtils;

LoadedAssetBundle::LoadedAssetBundle(std::string name, AssetBundleInfo info, std::shared_ptr<AssetBundle> bundle)
    : _name(std::move(name)), _info(std::move(info)), _assetBundle(std::move(bundle)) {}

std::string LoadedAssetBundle::LogName() const {
    return _info.UnobfuscatedName.empty() ? _name : Format("{0} ({1})", _name, _info.UnobfuscatedName);
}

Asset* LoadedAssetBundle::LoadAsset(const std::string& path, const std::type_info& kind) {
    Asset* asset = IfOfKind(_assetBundle->LoadAny(path), kind);
    if (!asset) LogUtils::ErrorLog(Format("Failed to load asset {0} from AssetBundle {1})", path, LogName()));
    return asset;
}

Routine LoadedAssetBundle::LoadAssetAsync(std::string path, const std::type_info& kind, int somePriority,
                                          AssetCallback<Asset> onAssetLoaded) {
    ++_loadsUnderWay;
    // The captured pointer keeps this object alive while the routine is suspended. The load ends
    // only after the callback has returned, so an asset that the callback counts is already a hold
    // when the check runs.
    const ScopeExit endLoad([self = shared_from_this()] {
        if (--self->_loadsUnderWay == 0 && self->_isCheckPutOff) self->CheckForZeroReferenceCount();
    });

    const std::shared_ptr<const AssetRequest> request = _assetBundle->LoadAsync(path, somePriority);
    while (!request->IsDone()) co_yield Wait::NextFrame();

    Asset* asset = IfOfKind(request->Result<Asset>(), kind);
    if (!asset) LogUtils::ErrorLog(Format("Failed to load asset {0} from AssetBundle {1}", path, LogName()));
    onAssetLoaded(asset);
}

void LoadedAssetBundle::RemoveDependantAssetBundle(const std::string& name) {
    if (_dependants.erase(name) > 0) CheckForZeroReferenceCount();
}

bool LoadedAssetBundle::RemoveCountedAsset(const Asset& asset, bool test) {
    const auto counted = _countedAssets.find(&asset);
    if (counted == _countedAssets.end()) return false;
    // A test leaves the count as it is and runs no zero check.
    if (test) return counted->second == 1;
    if (--counted->second > 0) return false;

    _countedAssets.erase(counted);
    CheckForZeroReferenceCount();
    return true;
}

void LoadedAssetBundle::ClearSignalScope() {
    _signalScope = false;
    CheckForZeroReferenceCount();
}

void LoadedAssetBundle::CheckForZeroReferenceCount() {
    _isCheckPutOff = _loadsUnderWay > 0;
    if (_isCheckPutOff || IsDependedUpon()) return;

    // A handler may drop the last other pointer to this object, and the event being raised is a
    // member of it.
    const auto outlastsTheEvent = shared_from_this();
    OnZeroReferenceCount.Raise(*this);
}

void LoadedAssetBundle::Close() {
    const bool killsAssets = AssetBundleUtils::ShouldKillAssetsOnAssetBundleReleaseInRetentionMode(_info.RetentionMode);
    _assetBundle->Close(killsAssets ? LoadedAssets::GoToo : LoadedAssets::LiveOn);
}

}  // namespace Veskar::Framework::Content
