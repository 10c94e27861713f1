#pragma once

#include "content/packs/BaseUtils.h"

namespace Veskar::Framework::Content {

/// The way from the root of a virtual map to a folder or a resource.
struct VirtualPathInfo {
    static constexpr char FolderSeparator = '/';

    explicit VirtualPathInfo(const VirtualFolderInfo* folder) : VirtualFolders(BaseUtils::BuildFolderList(folder)) {}
    explicit VirtualPathInfo(const VirtualResourceInfo& resource)
        : VirtualFolders(BaseUtils::BuildFolderList(resource.VirtualFolder)), VirtualResource(&resource) {}

    int IndexedFolderCount() const { return static_cast<int>(VirtualFolders.size()); }
    /// Each is null when there is none.
    const VirtualFolderInfo* GetIndexedFolder(int index) const {
        return index >= 0 && index < IndexedFolderCount() ? VirtualFolders[index] : nullptr;
    }
    const VirtualFolderInfo* VirtualRoot() const { return GetIndexedFolder(0); }

    std::string FileSystemPath;                            // the caller's to set
    std::vector<const VirtualFolderInfo*> VirtualFolders;  // root first
    const VirtualResourceInfo* VirtualResource = nullptr;
    /// Only a path that lies in no map has folders of its own.
    std::shared_ptr<const VirtualFolderInfo> Skeleton;
};

}  // namespace Veskar::Framework::Content
