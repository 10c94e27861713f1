#pragma once

// A zip archive of authored assets. Within one open bundle the same entry is the same object; opened twice, it gives
// two of each. A reference in it leads to its own entry, else to what ships with the game, else into another open one.

#include "engine/assets/Assets.h"
#include "engine/base/Task.h"

namespace Orvane {

class AssetLibrary;
struct IAssetFiles;

/// What becomes of the assets that were loaded from a bundle when it is closed.
enum class LoadedAssets { LiveOn, GoToo };

class AssetBundle {
public:
    /// Null if the file is missing or no zip archive.
    static std::unique_ptr<AssetBundle> Open(const std::string& file);
    /// The same, but the archive's list of entries is read on a worker.
    static Task<std::shared_ptr<AssetBundle>> OpenAsync(std::string file);
    /// Closes it; its assets live on.
    ~AssetBundle();

    /// By entry name, with or without its extension, which tells no two entries apart. Null if it is missing, or the
    /// bundle closed.
    Asset* LoadAny(std::string_view entry);

    template <class T>
    T* Load(std::string_view entry) {
        Asset* asset = LoadAny(entry);
        return asset ? static_cast<T*>(asset->Offer(typeid(T))) : nullptr;
    }

    /// If the bundle is closed first, it ends with nothing.
    std::shared_ptr<const AssetRequest> LoadAsync(std::string_view entry, int priority = 0);

    /// Of all entries, without extensions, in alphabetical order.
    const std::vector<std::string>& Paths() const { return _paths; }

    /// With `GoToo` their lives end, so that every `Ref` to one reads as none, and texts are emptied. The objects
    /// themselves stay until the world ends: copies of templates and other assets may still point to them.
    void Close(LoadedAssets assets);
    bool IsOpen() const { return _library != nullptr; }

private:
    AssetBundle(const std::string& file, std::unique_ptr<IAssetFiles> files);
    std::string_view PathOf(std::string_view entry) const;

    std::unique_ptr<AssetLibrary> _library;
    std::vector<std::string> _paths;
};

}  // namespace Orvane
