#pragma once

// Walks over a tree of folders. A path is its segments, taken as they stand: an empty one, "." or ".." is a name like
// any other.

#include <span>

#include "content/packs/VirtualFolderInfo.h"

namespace Orvane {
class DateTime;
}

namespace Veskar::Framework::Content {

struct VirtualPathInfo;

namespace BaseUtils {

/// Descends through the segments from `from` up to `to`, -1 being all. The empty path names `folder` itself.
const VirtualFolderInfo* GetFolder(const VirtualFolderInfo& folder, std::span<const std::string> path, int from = 0,
                                   int to = -1);
const VirtualResourceInfo* GetResource(const VirtualFolderInfo& folder, std::span<const std::string> path);

/// Each appends to `list`, depth first.
std::vector<const VirtualFolderInfo*> GetFolders(const VirtualFolderInfo& folder, bool recursive,
                                                 std::vector<const VirtualFolderInfo*> list = {});
std::vector<const VirtualResourceInfo*> GetResources(const VirtualFolderInfo& folder, bool recursive,
                                                     std::vector<const VirtualResourceInfo*> list = {});

/// From the root down to `tip`.
std::vector<const VirtualFolderInfo*> BuildFolderList(const VirtualFolderInfo* tip);
/// Below a root without name it begins with "/".
std::string GetPathString(const VirtualPathInfo& path);

/// On the device: whether a folder below `rootPath`, or a file in one that matches the wildcards, was written later.
bool IsRecursiveFolderWriteTimeAfter(const std::string& rootPath, DateTime compare, const std::string& searchPattern);

}  // namespace BaseUtils
}  // namespace Veskar::Framework::Content
