#pragma once

// A folder of a virtual map. Each pack brings a tree of them, and all trees are merged into one, the system map. Where
// two packs supply one path, priority decides which entry is visible; the others hang hidden beneath it, and the next
// comes into view when the visible one is removed. Main thread only.

#include <vector>

#include "content/packs/NameTable.h"
#include "content/packs/VirtualResourceInfo.h"

namespace Veskar::Framework::Content {

/// Unless it is `FailOnExisting`, an entry whose priority is at least the visible one's comes on top. The other modes
/// differ in what happens when it meets a hidden entry of its own priority.
enum class VirtualConflictMode { PrioritizeIncoming, PrioritizeExisting, FailOnEqualPriority, FailOnExisting };

struct VirtualFolderInfo {
    VirtualFolderInfo() = default;
    /// It stays where it is, since its sub-folders point to it.
    VirtualFolderInfo(const VirtualFolderInfo&) = delete;
    VirtualFolderInfo& operator=(const VirtualFolderInfo&) = delete;

    /// Each is null when there is none.
    VirtualFolderInfo* GetSubFolder(std::string_view name) const { return FindIn(VirtualSubFolders, name); }
    VirtualResourceInfo* GetResource(std::string_view name) const { return FindIn(VirtualResources, name); }
    VirtualFolderInfo* GetIndexedSubFolder(int index) const;
    VirtualResourceInfo* GetIndexedResource(int index) const;

    int IndexedSubFolderCount() const { return static_cast<int>(VirtualSubFolders.size()); }
    int IndexedResourceCount() const { return static_cast<int>(VirtualResources.size()); }
    std::vector<std::string> GetSubFolderNames() const;
    std::vector<std::string> GetResourceNames() const;
    bool Empty() const { return VirtualResources.empty() && VirtualSubFolders.empty(); }

    /// One that is added knows its name and its parent.
    VirtualFolderInfo& GetOrAddSubFolder(const std::string& name);

    /// A conflict is logged and left out, the rest joins; false if there was one. A test logs alike and changes
    /// nothing. A new name gets a copy of its entry, a known one shares the entry with `mergeIn`: so remove a tree
    /// before merging it again.
    bool Merge(const VirtualFolderInfo* mergeIn, VirtualConflictMode conflictMode, bool test);
    /// All or nothing.
    bool TestAndMerge(const VirtualFolderInfo* mergeIn, VirtualConflictMode conflictMode);
    /// Takes out the entries of that tree, known by their pack, and the sub-folders that this empties. One that is not
    /// there is logged and makes the answer false. A test neither logs nor changes anything.
    bool Remove(const VirtualFolderInfo* mergeIn, bool test);

    /// For debugging: a line for the folder, and one for each thing in it.
    std::string GetStructureString(const std::string& tab, bool resources, bool folders, bool recurse) const;

    std::string Name;
    std::string FileSystemPath;  // as "Info.json" gives it
    VirtualFolderInfo* VirtualParent = nullptr;
    NameTable<std::unique_ptr<VirtualFolderInfo>> VirtualSubFolders;
    NameTable<std::shared_ptr<VirtualResourceInfo>> VirtualResources;  // the visible entries

private:
    bool MergeResource(const std::string& name, const std::shared_ptr<VirtualResourceInfo>& incoming,
                       VirtualConflictMode conflictMode, bool test);
    bool RemoveResource(const std::string& name, const VirtualResourceInfo& incoming, bool test);
    std::string WhyNotRemovable(const std::string& name, const VirtualResourceInfo& incoming) const;
};

}  // namespace Veskar::Framework::Content
