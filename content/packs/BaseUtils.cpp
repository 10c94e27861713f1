/*
 * Finds and lists entries in a tree of virtual folders, builds paths back out of it, and apart
 * from that compares write times on disk. `GetResource` lets `GetFolder` descend through all
 * segments but the last. The listing functions move one vector through the whole recursion. The
 * pointers they return lead into the tree, which keeps owning the nodes.
 */
#include "content/packs/BaseUtils.h"

#include <algorithm>
#include <filesystem>

#include <fnmatch.h>

#include "content/packs/VirtualPathInfo.h"
#include "engine/base/DateTime.h"

namespace Veskar::Framework::Content::BaseUtils {

const VirtualFolderInfo* GetFolder(const VirtualFolderInfo& folder, std::span<const std::string> path, int from,
                                   int to) {
    if (path.size() == 1 && path[0].empty()) return &folder;
    if (to == -1) to = static_cast<int>(path.size());

    const VirtualFolderInfo* reached = &folder;
    // `to` is exclusive: for a, b, c with `to` at 2 it enters a and then b. A missing folder makes
    // `reached` null and ends the walk.
    for (int index = from; reached && index < to; ++index) reached = reached->GetSubFolder(path[index]);
    return reached;
}

const VirtualResourceInfo* GetResource(const VirtualFolderInfo& folder, std::span<const std::string> path) {
    // Has to come first: an empty path would make `to` -1, which `GetFolder` reads as all, and has
    // no last segment.
    if (path.empty()) return nullptr;
    const VirtualFolderInfo* holder = GetFolder(folder, path, 0, static_cast<int>(path.size()) - 1);
    return holder ? holder->GetResource(path.back()) : nullptr;
}

std::vector<const VirtualFolderInfo*> GetFolders(const VirtualFolderInfo& folder, bool recursive,
                                                 std::vector<const VirtualFolderInfo*> list) {
    for (const auto& [name, subFolder] : folder.VirtualSubFolders) {
        list.push_back(subFolder.get());
        if (recursive) list = GetFolders(*subFolder, recursive, std::move(list));
    }
    return list;
}

std::vector<const VirtualResourceInfo*> GetResources(const VirtualFolderInfo& folder, bool recursive,
                                                     std::vector<const VirtualResourceInfo*> list) {
    for (const auto& [name, resource] : folder.VirtualResources) list.push_back(resource.get());
    if (!recursive) return list;

    for (const auto& [name, subFolder] : folder.VirtualSubFolders) {
        list = GetResources(*subFolder, recursive, std::move(list));
    }
    return list;
}

std::vector<const VirtualFolderInfo*> BuildFolderList(const VirtualFolderInfo* tip) {
    std::vector<const VirtualFolderInfo*> folders;
    for (const VirtualFolderInfo* folder = tip; folder; folder = folder->VirtualParent) folders.push_back(folder);
    // The walk goes from the tip up through the parents, so the list has to be turned round.
    std::ranges::reverse(folders);
    return folders;
}

std::string GetPathString(const VirtualPathInfo& path) {
    std::string text;
    for (const VirtualFolderInfo* folder : path.VirtualFolders) text += folder->Name + VirtualPathInfo::FolderSeparator;
    if (path.VirtualResource) return text + path.VirtualResource->Name;

    // Each folder has added a separator behind its name, which is one too many when no resource
    // follows: a nameless root and a folder a give "/a/", cut to "/a".
    if (!text.empty()) text.pop_back();
    return text;
}

bool IsRecursiveFolderWriteTimeAfter(const std::string& rootPath, DateTime compare, const std::string& searchPattern) {
    namespace fs = std::filesystem;
    // Throws `filesystem_error` when the folder can't be opened.
    for (fs::recursive_directory_iterator entry(rootPath), end; entry != end; ++entry) {
        // Direct entries of `rootPath` have depth 0, so files lying there are passed over, while
        // folders count at any depth.
        const bool counts =
            entry->is_directory() || (entry.depth() > 0 && entry->is_regular_file() &&
                                      fnmatch(searchPattern.c_str(), entry->path().filename().c_str(), 0) == 0);
        if (!counts) continue;

        const auto written = std::chrono::file_clock::to_sys(entry->last_write_time()).time_since_epoch();
        if (DateTime::FromUnixMilliseconds(written / std::chrono::milliseconds(1)) > compare) return true;
    }
    return false;
}

}  // namespace Veskar::Framework::Content::BaseUtils
