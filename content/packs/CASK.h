#pragma once

// One owner's cache over the content system: it loads each thing once, and releases all of them in one go. In a
// `CASKSelfDestruct` it does so when that scene object is destroyed.

#include <map>
#include <typeindex>

#include "content/packs/ContentAbstractionSystem.h"
#include "engine/scene/Component.h"

namespace Veskar::Framework::Content {

class CASKSelfDestruct;

class CASK final : public Flow::ITemplateCache {
public:
    explicit CASK(ContentAbstractionSystem& cas) : _cas(cas) {}

    ContentAbstractionSystem& CAS() const { return *_cas; }

    /// The kind is part of the key. What failed to load, or has gone with its bundle, is loaded anew.
    template <AssetKind T>
    T* LoadAsset(const std::string& path) {
        return static_cast<T*>(LoadAsset(path, typeid(T)));
    }
    template <AssetKind T>
    bool TryLoadAsset(const std::string& path, T*& asset) {
        asset = LoadAsset<T>(path);
        return asset != nullptr;
    }
    /// For one that was loaded elsewhere. False, and nothing is stored, when kind and path are taken.
    template <AssetKind T>
    bool StoreAsset(T& asset, const std::string& path) {
        return StoreAsset(asset, path, typeid(T));
    }

    Template* LoadTemplate(const std::string& path) override;
    /// It can be used again afterwards.
    void ReleaseAssets() override;

    /// Each gives null for a null anchor. The first adds no component where the anchor has one already.
    static CASKSelfDestruct* UniqueSelfDestructingCASK(SceneObject* anchor, ContentAbstractionSystem& cas);
    static CASKSelfDestruct* CreateSelfDestructingCASK(SceneObject* anchor, ContentAbstractionSystem& cas);
    static CASKSelfDestruct* AttachCASKAsSelfDestructing(SceneObject* anchor, std::unique_ptr<CASK> cask);

private:
    Asset* LoadAsset(const std::string& path, const std::type_info& kind);
    bool StoreAsset(Asset& asset, const std::string& path, const std::type_info& kind);

    Ref<ContentAbstractionSystem> _cas;
    std::map<std::pair<std::type_index, std::string>, Ref<Asset>> _assets;
};

class CASKSelfDestruct : public Component {
public:
    /// Null once it has been destroyed.
    CASK* GetCASK() const { return _cask.get(); }
    void SetCASK(std::unique_ptr<CASK> cask) { _cask = std::move(cask); }

    void OnQuit() override { _isApplicationQuittingFlag = true; }
    void OnDestroyed() override;

private:
    std::unique_ptr<CASK> _cask;
    bool _isApplicationQuittingFlag = false;
};

}  // namespace Veskar::Framework::Content
