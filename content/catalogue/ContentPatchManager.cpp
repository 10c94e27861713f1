#include "content/catalogue/ContentPatchManager.h"

#include "content/catalogue/FolderListing.h"
#include "content/packs/ContentPackManager.h"
#include "content/packs/VirtualUtils.h"
#include "engine/base/Text.h"
#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

void FillFromDisk(VirtualFolderInfo& folder, const std::filesystem::path& path, const std::string& packName,
                  int priority) {
    const FolderListing listing(path);
    for (const std::filesystem::path& file : listing.Files) {
        const auto resource = std::make_shared<VirtualResourceInfo>();
        resource->Name = file.filename();
        resource->FileSystemPath = file;
        resource->Pack = packName;
        resource->Priority = priority;
        folder.VirtualResources.emplace(resource->Name, resource);
    }
    for (const std::filesystem::path& subFolder : listing.Folders)
        FillFromDisk(folder.GetOrAddSubFolder(subFolder.filename()), subFolder, packName, priority);
}

}  // namespace

std::optional<PackInfo> PackUtils::CreatePackInfoForRawDirectory(const std::string& path, const std::string& packName,
                                                                 std::string_view virtualMount, int priority) {
    if (std::error_code ignored; !std::filesystem::is_directory(path, ignored)) {
        Logging::LogUtils::ErrorLog(Format("Couldn't find directory at {0} to create pack info", path));
        return std::nullopt;
    }

    PackInfo info{packName, std::make_unique<VirtualFolderInfo>()};
    VirtualFolderInfo* mount = info.VirtualMap.get();
    for (const std::string& segment : VirtualUtils::SplitVirtualPath(virtualMount)) {
        if (!IsBlank(segment)) mount = &mount->GetOrAddSubFolder(segment);
    }
    FillFromDisk(*mount, std::filesystem::absolute(path), packName, priority);
    return info;
}

bool ContentPatchManager::ApplyPatch(const PatchInfo& info) {
    const char* objection = nullptr;
    if (_patches.contains(info.PackName)) {
        objection = "a patch with the same pack name is already applied";
    } else if (_packManager.HasPack(info.PackName)) {
        objection = "the ContentPackManager already has a pack with this name";
    }
    if (objection) {
        Logging::LogUtils::ErrorLog(Format("Can't apply patch {0} because {1}", info.PackName, objection));
        return false;
    }

    auto packInfo = PackUtils::CreatePackInfoForRawDirectory(info.FileSystemPath, info.PackName, info.VirtualMount);
    if (!packInfo || !_packManager.AddPackWithPathAndInfo(info.FileSystemPath, std::move(packInfo))) return false;

    _patches.emplace(info.PackName, info);
    return true;
}

bool ContentPatchManager::RemovePatch(const std::string& packName) {
    const auto patch = _patches.extract(packName);
    if (!patch) {
        Logging::LogUtils::ErrorLog(
            Format("Can't remove patch {0} because no patch with that pack name is currently applied", packName));
        return false;
    }
    if (_packManager.RemovePackWithPath(patch.mapped().FileSystemPath, false)) return true;

    Logging::LogUtils::ErrorLog(Format(
        "Removing patch {0} from ContentPatchManager but ContentPackManager does not recognize the pack", packName));
    return false;
}

}  // namespace Veskar::Framework::Content
