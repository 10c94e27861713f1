/*
 * Resolves virtual paths in one map merged from the packs' own maps, and loads what it finds as an
 * asset, as bytes or as text. A load looks up the entry, checks that it can be had in the wanted
 * form and then goes by its type: to the engine's resources, to the bundle manager, or to a file
 * in the pack. Data that is stored as an asset is loaded as a `TextAsset`, copied out and released
 * again.
 */
#include "content/packs/ContentAbstractionSystem.h"

#include "content/packs/AssetBundleManager.h"
#include "content/packs/CASK.h"
#include "content/packs/PackUtils.h"
#include "content/packs/VirtualUtils.h"
#include "engine/base/Tasks.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

using Logging::LogUtils;

/// A patch names its files by their full paths.
std::string PathOfData(const Pack& pack, const VirtualResourceInfo& entry) {
    const std::string& path = entry.FileSystemPath;
    return path.starts_with('/') ? path
                                 : pack.GetFullPathForPackRelativePath(PackUtils::GetDataFileRelativePathInPack(path));
}

// Plain files go through a `TextAsset` as well, so both sources are turned into text the same way.
// The string is built while that temporary still lives.
std::optional<std::string> AsText(std::optional<std::string> bytes) {
    if (!bytes) return std::nullopt;
    return std::string(TextAsset(std::move(*bytes)).Text());
}

// The choices stay the same and `Names` grows through the whole walk, so `Add` passes on only the
// folder and its prefix.
struct Listing {
    bool Recursive;
    bool IncludeAssets;
    bool IncludeData;
    std::vector<std::string> Names;

    void Add(const VirtualFolderInfo& folder, const std::string& prefix) {
        for (const auto& [name, entry] : folder.VirtualResources) {
            // An entry that can be had both ways is listed once, even with both flags set.
            if ((IncludeAssets && entry->CanLoadAsAsset()) || (IncludeData && entry->CanLoadAsData())) {
                Names.push_back(prefix + name);
            }
        }
        if (!Recursive) return;
        // The prefix gathers the way down: below "ui/" the folder icons is walked with
        // "ui/icons/".
        for (const auto& [name, subFolder] : folder.VirtualSubFolders) Add(*subFolder, prefix + name + '/');
    }
};

}  // namespace

ContentAbstractionSystem::ContentAbstractionSystem(ContentPackManager& packManager,
                                                   AssetBundleManager& assetBundleManager)
    : _packManager(packManager), _assetBundleManager(assetBundleManager) {
    packManager.OnPackAdded.Subscribe(this, &ContentAbstractionSystem::OnPackAdded);
    packManager.OnPackRemoved.Subscribe(this, &ContentAbstractionSystem::OnPackRemoved);
}

void ContentAbstractionSystem::OnPackAdded(const std::shared_ptr<const Pack>& pack) {
    _virtualMap.Merge(pack->VirtualMap(), VirtualConflictMode::FailOnEqualPriority, /*test*/ false);
}

void ContentAbstractionSystem::OnPackRemoved(const std::shared_ptr<const Pack>& pack) {
    _virtualMap.Remove(pack->VirtualMap(), /*test*/ false);
}

const VirtualResourceInfo* ContentAbstractionSystem::GetVirtualResourceInfo(std::string_view path) const {
    return BaseUtils::GetResource(_virtualMap, VirtualUtils::SplitVirtualPath(path));
}

const VirtualFolderInfo* ContentAbstractionSystem::GetVirtualFolderFromMap(std::string_view path) const {
    return BaseUtils::GetFolder(_virtualMap, VirtualUtils::SplitVirtualPath(path));
}

bool ContentAbstractionSystem::CanLoadResourceAsAsset(std::string_view path) const {
    const VirtualResourceInfo* entry = GetVirtualResourceInfo(path);
    return entry && entry->CanLoadAsAsset();
}

bool ContentAbstractionSystem::CanLoadResourceAsData(std::string_view path) const {
    const VirtualResourceInfo* entry = GetVirtualResourceInfo(path);
    return entry && entry->CanLoadAsData();
}

// A path without an entry gives null silently, while an entry of the wrong sort is logged first.
// Callers see the same null for both.
const VirtualResourceInfo* ContentAbstractionSystem::FindAsset(std::string_view path) const {
    const VirtualResourceInfo* entry = GetVirtualResourceInfo(path);
    if (!entry || entry->CanLoadAsAsset()) return entry;

    LogUtils::ErrorLog(Format("resource {0} is not a Orvane Asset (type: {1})", path, entry->Type));
    return nullptr;
}

// The counterpart of `FindAsset`, with the same silent null for a path without an entry. One entry
// may pass both.
const VirtualResourceInfo* ContentAbstractionSystem::FindData(std::string_view path) const {
    const VirtualResourceInfo* entry = GetVirtualResourceInfo(path);
    if (!entry || entry->CanLoadAsData()) return entry;

    LogUtils::ErrorLog(
        Format("resource {0} is not Conventional Data and cannot be simulated as Conventional Data (type: {1}  "
               "extension: {2})",
               path, entry->Type, entry->Extension()));
    return nullptr;
}

// An entry only names its pack, so the pack is looked up for each read. The shared pointer keeps
// it alive until the read is over, even if it is removed meanwhile.
std::shared_ptr<const Pack> ContentAbstractionSystem::PackOf(const VirtualResourceInfo& entry) const {
    if (std::shared_ptr<const Pack> pack = _packManager.GetPack(entry.Pack)) return pack;

    LogUtils::ErrorLog(Format("resource {0} names the pack {1}, which isn't registered", entry.Name, entry.Pack));
    return nullptr;
}

Asset* ContentAbstractionSystem::LoadAsset(std::string_view path, const std::type_info& kind) {
    const VirtualResourceInfo* entry = FindAsset(path);
    if (!entry) return nullptr;
    // `LoadAny` isn't told the kind, so an asset of another kind is turned into null afterwards.
    // The bundle manager gets the kind passed on instead.
    if (entry->Type == VirtualResourceType::Resources) return IfOfKind(Assets::LoadAny(entry->FileSystemPath), kind);
    return _assetBundleManager.LoadAsset(*entry, kind);
}

// The entry is read only before the first wait, since a pack change during a wait may alter the
// map it lies in.
Routine ContentAbstractionSystem::LoadAssetAsync(std::string path, const std::type_info& kind,
                                                 AssetCallback<Asset> onAssetLoaded, int somePriority) {
    const VirtualResourceInfo* entry = FindAsset(path);
    if (!entry) co_return onAssetLoaded(nullptr);

    if (entry->Type == VirtualResourceType::Resources) {
        const std::shared_ptr<const AssetRequest> request = Assets::LoadAsync(entry->FileSystemPath, somePriority);
        while (!request->IsDone()) co_yield Wait::NextFrame();
        onAssetLoaded(IfOfKind(request->Result<Asset>(), kind));
    } else {
        // The bundle routine takes its own copy of the entry and also takes over the duty to call
        // `onAssetLoaded`.
        co_yield _assetBundleManager.LoadAssetAsync(*entry, kind, somePriority, std::move(onAssetLoaded));
    }
}

bool ContentAbstractionSystem::ReleaseAsset(const Asset& asset) {
    return _assetBundleManager.ReleaseAsset(asset);
}

void ContentAbstractionSystem::InvokeReleaseSignal() {
    _assetBundleManager.InvokeReleaseSignal();
}

std::optional<std::string> ContentAbstractionSystem::LoadAllBytes(std::string_view path) {
    const VirtualResourceInfo* entry = FindData(path);
    if (!entry) return std::nullopt;
    // `FindData` has let the entry through as data, so one that is an asset too has its bytes
    // taken from a `TextAsset` and not from a file in the pack.
    if (entry->CanLoadAsAsset()) return TakeBytes(LoadAsset<TextAsset>(path), path);

    const std::shared_ptr<const Pack> pack = PackOf(*entry);
    if (!pack) return std::nullopt;
    // An `Error` from the read becomes a log line and an empty result, so the caller sees it like
    // the other failures.
    try {
        return pack->ReadFile(PathOfData(*pack, *entry));
    } catch (const Error& failure) {
        LogUtils::ErrorLog(Format("resource {0} failed to load: {1}", path, failure.what()));
        return std::nullopt;
    }
}

std::optional<std::string> ContentAbstractionSystem::LoadAllText(std::string_view path) {
    return AsText(LoadAllBytes(path));
}

// Follows `LoadAllBytes`, but waits for the asset or the file. If the pack isn't found, neither
// branch fills `bytes`, and the callback gets an empty result.
Routine ContentAbstractionSystem::LoadAllTextAsync(std::string path, TextCallback onTextLoaded) {
    const VirtualResourceInfo* entry = FindData(path);
    if (!entry) co_return onTextLoaded(std::nullopt);

    std::optional<std::string> bytes;
    if (entry->CanLoadAsAsset()) {
        // The callback runs while this routine waits at the yield, so `bytes` and `path` in its
        // frame are still there.
        co_yield LoadAssetAsync<TextAsset>(path, [&](const TextAsset* asset) { bytes = TakeBytes(asset, path); });
    } else if (const std::shared_ptr<const Pack> pack = PackOf(*entry)) {
        // The worker's function owns the pack pointer and a path worked out beforehand, so it
        // reads neither this frame nor the virtual map from the other thread.
        const Task<std::string> read =
            RunOnWorker([pack, file = PathOfData(*pack, *entry)] { return pack->ReadFile(file); });
        while (!read.HasEnded()) co_yield Wait::NextFrame();
        bytes = read.Result();
    }
    onTextLoaded(AsText(std::move(bytes)));
}

std::optional<std::string> ContentAbstractionSystem::TakeBytes(const TextAsset* asset, std::string_view path) {
    if (!asset) {
        LogUtils::ErrorLog(Format("resource {0} failed to load as a text asset for simulation", path));
        return std::nullopt;
    }
    // Copied before the release, which may unload the bundle and the asset with it. The release
    // takes back the one load made for this read, and has no effect on an asset that isn't
    // counted.
    std::string bytes = asset->Bytes();
    ReleaseAsset(*asset);
    return bytes;
}

std::optional<std::vector<std::string>> ContentAbstractionSystem::GetResourceNamesAtPath(const std::string& path,
                                                                                         bool full, bool recursive,
                                                                                         std::vector<std::string> list,
                                                                                         bool includeAssets,
                                                                                         bool includeData) const {
    const VirtualFolderInfo* folder = GetVirtualFolderFromMap(path);
    // An empty optional means that there is no such folder; a folder without matches gives `list`
    // back as it came.
    if (!folder) return std::nullopt;

    Listing listing{recursive, includeAssets, includeData, std::move(list)};
    // With `full`, the entry a.png in the folder "ui" is listed as "ui/a.png". For the empty path
    // nothing is put in front, as the names would otherwise begin with a slash.
    listing.Add(*folder, full && !path.empty() ? path + '/' : "");
    return std::move(listing.Names);
}

std::string ContentAbstractionSystem::GetVirtualMapStructureString(bool showResources) const {
    return _virtualMap.GetStructureString("", showResources, /*folders*/ true, /*recurse*/ true);
}

std::string ContentAbstractionSystem::GetVirtualMapFolderString(std::string_view path, bool showResources,
                                                                bool showSubFolders, bool recurse) const {
    const VirtualFolderInfo* folder = GetVirtualFolderFromMap(path);
    return folder ? folder->GetStructureString("", showResources, showSubFolders, recurse) : "";
}

std::unique_ptr<Flow::ITemplateCache> ContentAbstractionSystem::MakeCache() {
    return std::make_unique<CASK>(*this);
}

void ContentAbstractionSystem::AttachAsSelfDestructing(SceneObject& object,
                                                       std::unique_ptr<Flow::ITemplateCache> cache) {
    // The cache must be a `CASK`, as `MakeCache` makes it, because the cast doesn't check this.
    // Ownership goes to the new component on `object`.
    CASK::AttachCASKAsSelfDestructing(&object, std::unique_ptr<CASK>(static_cast<CASK*>(cache.release())));
}

}  // namespace Veskar::Framework::Content
