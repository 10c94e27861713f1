/*
 * Keeps what one owner has loaded in a map by kind and path, and gives it all back to the content
 * system together. Loads and stores share the map, so a stored asset answers later loads of the
 * same kind and path.
 */
#include "content/packs/CASK.h"

#include "engine/assets/Template.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {

Asset* CASK::LoadAsset(const std::string& path, const std::type_info& kind) {
    // A new key gets an empty reference here, so it takes the same way as one whose asset is gone.
    // After a failed load the empty entry stays, and `ReleaseAssets` skips it.
    Ref<Asset>& cached = _assets[{kind, path}];
    if (!cached) cached = _cas->LoadAsset(path, kind);
    return cached.Get();
}

bool CASK::StoreAsset(Asset& asset, const std::string& path, const std::type_info& kind) {
    if (path.empty()) {
        Logging::LogUtils::WarningLog(
            Format("CASK storing asset {0} without CAS path. This will be cleaned up as normal, but the CASK cache "
                   "cannot prevent redundant duplicates of this item being loaded.",
                   asset.Name()));
    }
    Ref<Asset>& cached = _assets[{kind, path}];
    if (cached) return false;

    cached = asset;
    return true;
}

Template* CASK::LoadTemplate(const std::string& path) {
    return LoadAsset<Template>(path);
}

void CASK::ReleaseAssets() {
    // The map is emptied before the first release, so whatever is loaded from then on goes into a
    // fresh one.
    for (const auto& [key, asset] : std::exchange(_assets, {})) {
        if (asset && _cas) _cas->ReleaseAsset(*asset);
    }
}

CASKSelfDestruct* CASK::UniqueSelfDestructingCASK(SceneObject* anchor, ContentAbstractionSystem& cas) {
    CASKSelfDestruct* present = anchor ? anchor->GetComponent<CASKSelfDestruct>() : nullptr;
    return present ? present : CreateSelfDestructingCASK(anchor, cas);
}

CASKSelfDestruct* CASK::CreateSelfDestructingCASK(SceneObject* anchor, ContentAbstractionSystem& cas) {
    return AttachCASKAsSelfDestructing(anchor, std::make_unique<CASK>(cas));
}

CASKSelfDestruct* CASK::AttachCASKAsSelfDestructing(SceneObject* anchor, std::unique_ptr<CASK> cask) {
    if (!anchor) return nullptr;

    auto& holder = anchor->AddComponent<CASKSelfDestruct>();
    holder.SetCASK(std::move(cask));
    return &holder;
}

void CASKSelfDestruct::OnDestroyed() {
    // Nothing is given back while the application quits, provided that `OnQuit` has come first.
    if (_isApplicationQuittingFlag || !_cask) return;
    _cask->ReleaseAssets();
    _cask.reset();
}

}  // namespace Veskar::Framework::Content
