#pragma once

// What ships with the game, by path: "Data/Enemy/Runner" is `assets/Data/Enemy/Runner.json`.
//
// The same path is always the same object, for code and for every reference in other assets. The library owns them
// all until the world ends, so a plain pointer is the way to hold one, and what the game writes into an asset stays.
// What is wrong in a file is logged with file and line, and loading goes on with the default. Main thread only.

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace Orvane {

/// A load that ends at the start of the next frame, those of higher priority first.
class AssetRequest {
public:
    bool IsDone() const { return _isDone; }

    /// Null before it is done, and for what is missing or of another kind.
    template <class T>
    T* Result() const {
        return _asset ? static_cast<T*>(_asset->Offer(typeid(T))) : nullptr;
    }

private:
    friend class AssetLibrary;

    Ref<Asset> _asset;
    bool _isDone = false;
};

namespace Assets {

/// Null if there is no such file, or the path leaves the folder.
Asset* LoadAny(std::string_view path);

/// Null too if it is of another kind. A template also answers for its root object and that object's components.
template <class T>
T* Load(std::string_view path) {
    Asset* asset = LoadAny(path);
    return asset ? static_cast<T*>(asset->Offer(typeid(T))) : nullptr;
}

/// The paths of all assets in a folder and below it, in alphabetical order. Loads nothing.
std::vector<std::string> PathsBelow(std::string_view folder);

/// All of one kind in a folder and below it, in the order of their paths.
template <class T>
std::vector<T*> LoadAll(std::string_view folder) {
    std::vector<T*> assets;
    for (const std::string& path : PathsBelow(folder)) {
        if (T* asset = Load<T>(path)) assets.push_back(asset);
    }
    return assets;
}

std::shared_ptr<const AssetRequest> LoadAsync(std::string_view path, int priority = 0);

/// Hands over an asset that was made in code. With a path, loading finds it there from now on.
Asset& OwnAny(std::unique_ptr<Asset> asset, std::string_view path = "");

template <class T>
T& Own(std::unique_ptr<T> asset, std::string_view path = "") {
    return static_cast<T&>(OwnAny(std::move(asset), path));
}

/// A new asset with the defaults of its class, which the library owns.
template <class T>
T& Make(std::string name = "") {
    T& asset = Own(std::make_unique<T>());
    asset.Asset::SetName(std::move(name));
    return asset;
}

std::unique_ptr<Asset> CopyAny(const Asset& original);

/// The copy has members of its own, and shares the assets that they refer to. Its class must be registered.
template <class T>
std::unique_ptr<T> Copy(const T& original) {
    return std::unique_ptr<T>(static_cast<T*>(CopyAny(original).release()));
}

/// Frees an asset that the caller knows to be out of use; its path loads afresh after. One that authored data
/// refers to stays: then the answer is false.
bool Unload(const Asset& asset);

/// In the order in which they came.
std::vector<Asset*> Loaded();

/// How many faults have been reported in the files read so far.
int FaultCount();

/// Makes the asset from the bytes of a file; it throws if they are no good.
using FileLoader = std::function<std::unique_ptr<Asset>(std::string bytes)>;

/// For files that are not JSON: `AddFileKind(".ttf", ...)`, called where the package registers its types.
void AddFileKind(std::string_view extension, FileLoader loader);

/// Looks in this folder before all that were there. At first there is the folder "assets" beside the program.
void AddFolder(std::string_view folder);
/// Looks in this folder alone.
void SetFolder(std::string_view folder);
/// A file that exists in memory only, and comes before those of the folders: `AddFile("Data/Runner.json", "{...}")`.
void AddFile(std::string_view name, std::string content);

}  // namespace Assets
}  // namespace Orvane
