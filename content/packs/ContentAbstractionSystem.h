#pragma once

// The one door to content by virtual path. It keeps the system map in step with the registered packs, and serves a
// path by the type of its entry: from what ships with the game, from a bundle, or from a file of a pack.
//
// A path that leads nowhere gives nothing, quietly; any other failure gives nothing and logs an error. No file outside
// a pack's folder is read. Main thread only, and its routines must not be advanced once it is gone.

#include "content/packs/AssetCallback.h"
#include "content/packs/VirtualFolderInfo.h"
#include "engine/base/Routine.h"
#include "framework/flow/views/LoadFromCASViewProvider.h"

namespace Veskar::Framework::Content {

class AssetBundleManager;
class ContentPackManager;
class Pack;

class ContentAbstractionSystem : public Flow::ITemplateSource, public Referable {
public:
    using TextCallback = std::function<void(std::optional<std::string>)>;

    ContentAbstractionSystem(ContentPackManager& packManager, AssetBundleManager& assetBundleManager);

    template <AssetKind T>
    T* LoadAsset(std::string_view path) {
        return static_cast<T*>(LoadAsset(path, typeid(T)));
    }
    Asset* LoadAsset(std::string_view path, const std::type_info& kind);
    template <AssetKind T>
    Routine LoadAssetAsync(std::string path, AssetCallback<T> onAssetLoaded, int somePriority = 0) {
        return LoadAssetAsync(std::move(path), typeid(T), AsCallbackForAnyAsset(std::move(onAssetLoaded)),
                              somePriority);
    }

    /// Takes back one load. False for an asset that no `ReferenceCount` bundle counts.
    bool ReleaseAsset(const Asset& asset);
    /// Lets go of the bundles that wait for it.
    void InvokeReleaseSignal();

    /// Of a pack's file, or of an asset whose extension is that of a text.
    std::optional<std::string> LoadAllBytes(std::string_view path);
    /// Without a byte order mark.
    std::optional<std::string> LoadAllText(std::string_view path);
    /// A file is read on a worker. If that fails, so does the routine, and no callback follows.
    Routine LoadAllTextAsync(std::string path, TextCallback onTextLoaded);

    /// Null when there is none. Good until a pack is removed.
    const VirtualResourceInfo* GetVirtualResourceInfo(std::string_view path) const;
    bool CanLoadResourceAsAsset(std::string_view path) const;
    bool CanLoadResourceAsData(std::string_view path) const;
    /// `list` and, after it, the names in a folder, which are whole virtual paths if `full`. None without that folder.
    std::optional<std::vector<std::string>> GetResourceNamesAtPath(const std::string& path, bool full, bool recursive,
                                                                   std::vector<std::string> list = {},
                                                                   bool includeAssets = true,
                                                                   bool includeData = true) const;

    std::string GetVirtualMapStructureString(bool showResources) const;
    /// Empty when there is no such folder.
    std::string GetVirtualMapFolderString(std::string_view path, bool showResources, bool showSubFolders,
                                          bool recurse) const;

    std::unique_ptr<Flow::ITemplateCache> MakeCache() override;
    /// The cache must come from `MakeCache`.
    void AttachAsSelfDestructing(SceneObject& object, std::unique_ptr<Flow::ITemplateCache> cache) override;

private:
    void OnPackAdded(const std::shared_ptr<const Pack>& pack);
    void OnPackRemoved(const std::shared_ptr<const Pack>& pack);

    const VirtualFolderInfo* GetVirtualFolderFromMap(std::string_view path) const;
    /// Each logs an entry that cannot be loaded in this way, and gives null for it.
    const VirtualResourceInfo* FindAsset(std::string_view path) const;
    const VirtualResourceInfo* FindData(std::string_view path) const;
    std::shared_ptr<const Pack> PackOf(const VirtualResourceInfo& entry) const;

    Routine LoadAssetAsync(std::string path, const std::type_info& kind, AssetCallback<Asset> onAssetLoaded,
                           int somePriority);
    /// Copies what was loaded for the path, and releases it.
    std::optional<std::string> TakeBytes(const TextAsset* asset, std::string_view path);

    VirtualFolderInfo _virtualMap;
    ContentPackManager& _packManager;
    AssetBundleManager& _assetBundleManager;
};

}  // namespace Veskar::Framework::Content
