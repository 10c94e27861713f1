/*
 * Wraps a zip archive in an asset library of its own and turns entry names into that library's
 * paths. Closing hands the loaded assets to the library of what ships, then drops the bundle's
 * library; later calls find none and answer with nothing.
 */
#include "engine/assets/AssetBundle.h"

#include <algorithm>

#include "engine/assets/AssetLibrary.h"
#include "engine/base/Global.h"
#include "engine/base/Tasks.h"

namespace Orvane {

std::unique_ptr<AssetBundle> AssetBundle::Open(const std::string& file) {
    std::unique_ptr<IAssetFiles> files = OpenAssetArchive(file);
    if (!files) return nullptr;
    return std::unique_ptr<AssetBundle>(new AssetBundle(file, std::move(files)));
}

Task<std::shared_ptr<AssetBundle>> AssetBundle::OpenAsync(std::string file) {
    const auto files = std::make_shared<std::unique_ptr<IAssetFiles>>();
    // Only the archive is opened on the worker. The bundle is built after the wait, because its
    // constructor enters it in the shared list of bundles.
    co_await RunOnWorker([files, file] { *files = OpenAssetArchive(file); });
    co_return std::shared_ptr<AssetBundle>(*files ? new AssetBundle(file, std::move(*files)) : nullptr);
}

AssetBundle::AssetBundle(const std::string& file, std::unique_ptr<IAssetFiles> files)
    : _library(std::make_unique<AssetLibrary>(std::string(LastWordOf(file)), std::move(files))),
      _paths(_library->PathsBelow("")) {}

AssetBundle::~AssetBundle() {
    Close(LoadedAssets::LiveOn);
}

Asset* AssetBundle::LoadAny(std::string_view entry) {
    return _library ? _library->Load(PathOf(entry)) : nullptr;
}

std::shared_ptr<const AssetRequest> AssetBundle::LoadAsync(std::string_view entry, int priority) {
    return _library ? _library->LoadAsync(PathOf(entry), priority) : Assets::LoadAsync("", priority);
}

void AssetBundle::Close(LoadedAssets assets) {
    AssetLibrary* heir = GlobalIfMade<AssetLibrary>();
    // Without an heir the assets are destroyed along with the library.
    if (_library && heir) assets == LoadedAssets::LiveOn ? _library->Bequeath(*heir) : _library->Retire(*heir);
    _library.reset();
    _paths.clear();
}

std::string_view AssetBundle::PathOf(std::string_view entry) const {
    // The binary search needs `_paths` sorted, as `PathsBelow` returns them. With a file
    // "v1.2.png" the entry "v1.2" is a path already and stays whole, while "v1.2.png" loses its
    // extension.
    return std::binary_search(_paths.begin(), _paths.end(), entry) ? entry : WithoutExtension(entry);
}

}  // namespace Orvane
