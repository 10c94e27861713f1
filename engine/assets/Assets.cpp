/*
 * Stands as plain functions before the one global library, which holds the state behind them.
 * `CopyAny` alone works without it: what it makes belongs to the caller until it is handed over
 * with `OwnAny`.
 */
#include "engine/assets/Assets.h"

#include "engine/assets/AssetLibrary.h"
#include "engine/base/Global.h"
#include "engine/reflect/Objects.h"

namespace Orvane::Assets {
namespace {

AssetLibrary& Library() {
    return Global<AssetLibrary>();
}

}  // namespace

Asset* LoadAny(std::string_view path) {
    return Library().Load(path);
}

std::vector<std::string> PathsBelow(std::string_view folder) {
    return Library().PathsBelow(folder);
}

std::shared_ptr<const AssetRequest> LoadAsync(std::string_view path, int priority) {
    return Library().LoadAsync(path, priority);
}

Asset& OwnAny(std::unique_ptr<Asset> asset, std::string_view path) {
    return Library().Own(std::move(asset), path);
}

std::unique_ptr<Asset> CopyAny(const Asset& original) {
    std::unique_ptr<Asset> copy = Clone(original);
    copy->SetName(original.Name());
    // Nothing loads a copy, so the call is made here, after the members and the name are in place.
    copy->OnLoaded();
    return copy;
}

bool Unload(const Asset& asset) {
    return Library().Unload(asset);
}

std::vector<Asset*> Loaded() {
    return Library().Loaded();
}

void AddFileKind(std::string_view extension, FileLoader loader) {
    Library().AddFileKind(extension, std::move(loader));
}

void AddFolder(std::string_view folder) {
    Library().AddFiles(OpenAssetFolder(folder));
}

void SetFolder(std::string_view folder) {
    // Dropping leaves just the first source, the files in memory, and the folder is then put right
    // behind it.
    Library().DropFolders();
    AddFolder(folder);
}

void AddFile(std::string_view name, std::string content) {
    Library().AddFile(name, std::move(content));
}

}  // namespace Orvane::Assets
