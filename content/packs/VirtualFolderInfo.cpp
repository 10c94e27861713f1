/*
 * Merges the trees of packs into one map and takes them out again, folder by folder. Each name in
 * a folder leads to a chain of entries linked by `Hides`, whose first one is visible and sits in
 * the table. Merging finds the link where the newcomer belongs and hangs the rest of the chain
 * below it; removing finds an entry by its pack and closes the gap. Neither leaves an empty chain
 * in the table. A trial run takes the same path with `test` set, so that a merge can be refused
 * before anything changes.
 */
#include "content/packs/VirtualFolderInfo.h"

#include "framework/logging/LogUtils.h"

namespace Veskar::Framework::Content {
namespace {

using Logging::LogUtils;

template <class Pointer>
typename Pointer::element_type* ValueAt(const NameTable<Pointer>& table, int index) {
    // An index counts in the table's own order, so adding or removing a name can shift the index
    // of others.
    return index >= 0 && index < std::ssize(table) ? std::next(table.begin(), index)->second.get() : nullptr;
}

template <class Value>
std::vector<std::string> NamesIn(const NameTable<Value>& table) {
    std::vector<std::string> names;
    for (const auto& [name, value] : table) names.push_back(name);
    return names;
}

}  // namespace

VirtualFolderInfo* VirtualFolderInfo::GetIndexedSubFolder(int index) const {
    return ValueAt(VirtualSubFolders, index);
}

VirtualResourceInfo* VirtualFolderInfo::GetIndexedResource(int index) const {
    return ValueAt(VirtualResources, index);
}

std::vector<std::string> VirtualFolderInfo::GetSubFolderNames() const {
    return NamesIn(VirtualSubFolders);
}

std::vector<std::string> VirtualFolderInfo::GetResourceNames() const {
    return NamesIn(VirtualResources);
}

VirtualFolderInfo& VirtualFolderInfo::GetOrAddSubFolder(const std::string& name) {
    // The lookup inserts an empty pointer for a new name, and the reference lets it be filled in
    // place without a second search.
    std::unique_ptr<VirtualFolderInfo>& folder = VirtualSubFolders[name];
    if (!folder) {
        folder = std::make_unique<VirtualFolderInfo>();
        folder->Name = name;
        folder->VirtualParent = this;
    }
    return *folder;
}

bool VirtualFolderInfo::Merge(const VirtualFolderInfo* mergeIn, VirtualConflictMode conflictMode, bool test) {
    if (!mergeIn) return true;

    bool succeeded = true;
    for (const auto& [name, incoming] : mergeIn->VirtualResources) {
        // `&=` does not short-circuit, so the remaining entries are still tried after a conflict.
        succeeded &= MergeResource(name, incoming, conflictMode, test);
    }
    for (const auto& [name, incoming] : mergeIn->VirtualSubFolders) {
        // A trial must not create folders. A missing one can be skipped, as nothing in it could
        // conflict.
        VirtualFolderInfo* folder = test ? GetSubFolder(name) : &GetOrAddSubFolder(name);
        if (folder) succeeded &= folder->Merge(incoming.get(), conflictMode, test);
    }
    return succeeded;
}

bool VirtualFolderInfo::MergeResource(const std::string& name, const std::shared_ptr<VirtualResourceInfo>& incoming,
                                      VirtualConflictMode conflictMode, bool test) {
    const auto known = VirtualResources.find(name);
    if (known == VirtualResources.end()) {
        // The copy has a `Hides` of its own, so what is hung below it later does not alter the
        // entry in `mergeIn`.
        if (!test) VirtualResources.emplace(name, std::make_shared<VirtualResourceInfo>(*incoming));
        return true;
    }
    if (conflictMode == VirtualConflictMode::FailOnExisting) {
        LogUtils::ErrorLog(
            Format("Failed to merge {0} into {1} because of existing resource {0}", incoming->Name, Name));
        return false;
    }

    // Find the link of the chain that is to lead to the newcomer.
    const VirtualResourceInfo& top = *known->second;
    const int priority = incoming->Priority;
    // `link` is the address of the pointer to change, so the slot in the table and the `Hides` of
    // an entry are handled alike. With priorities 5, 3, 1 and a newcomer of 3, the walk stops at
    // the `Hides` of the 5, which leads to the old 3.
    std::shared_ptr<VirtualResourceInfo>* link = &known->second;
    while (*link && (*link)->Priority > priority) link = &(*link)->Hides;

    // The visible entry is left out, because a newcomer of equal priority takes its place in each
    // mode that gets this far.
    const auto leadsToHiddenEqual = [&] { return *link && link->get() != &top && (*link)->Priority == priority; };
    if (conflictMode == VirtualConflictMode::FailOnEqualPriority && leadsToHiddenEqual()) {
        LogUtils::ErrorLog(
            Format("Failed to merge {0} into {1} because of existing resource {2} with equal priority {3}",
                   incoming->Name, Name, top.Name, top.Priority));
        return false;
    }
    while (conflictMode == VirtualConflictMode::PrioritizeExisting && leadsToHiddenEqual()) link = &(*link)->Hides;

    // In the chain 5, 3, 1 a new 3 lands between the 5 and the old 3, or with `PrioritizeExisting`
    // between the old 3 and the 1. Whatever `incoming` hid before is overwritten. If it already
    // hung at this link, it would come to hide itself, and a walk down the chain would not end.
    if (!test) incoming->Hides = std::exchange(*link, incoming);
    return true;
}

bool VirtualFolderInfo::TestAndMerge(const VirtualFolderInfo* mergeIn, VirtualConflictMode conflictMode) {
    // The trial compares with the unchanged map. That is enough, because a name occurs once in a
    // folder of `mergeIn`, so its entries do not meet each other.
    if (!Merge(mergeIn, conflictMode, /*test*/ true)) return false;
    if (Merge(mergeIn, conflictMode, /*test*/ false)) return true;

    LogUtils::ErrorLog("Test merge succeeded but real merge failed");
    return false;
}

bool VirtualFolderInfo::Remove(const VirtualFolderInfo* mergeIn, bool test) {
    if (!mergeIn) return true;

    bool succeeded = true;
    for (const auto& [name, incoming] : mergeIn->VirtualResources) {
        if (RemoveResource(name, *incoming, test)) continue;
        succeeded = false;
        if (test) continue;
        // A failed removal changes nothing, so the reason can still be read from the chain.
        LogUtils::ErrorLog(
            Format("Failed to remove resource {0} because {1}", incoming->Name, WhyNotRemovable(name, *incoming)));
    }
    for (const auto& [name, incoming] : mergeIn->VirtualSubFolders) {
        if (VirtualFolderInfo* folder = GetSubFolder(name)) {
            succeeded &= folder->Remove(incoming.get(), test);
            // The recursion has already erased the deeper folders, so an emptied branch disappears
            // from the bottom up. Pointers to an erased folder become invalid.
            if (!test && folder->Empty()) VirtualSubFolders.erase(name);
            continue;
        }
        succeeded = false;
        if (test) continue;
        LogUtils::ErrorLog(
            Format("Failed to remove contents of folder {0} because no such sub-folder exists in folder {1}",
                   incoming->Name, Name));
    }
    return succeeded;
}

bool VirtualFolderInfo::RemoveResource(const std::string& name, const VirtualResourceInfo& incoming, bool test) {
    const auto known = VirtualResources.find(name);
    if (known == VirtualResources.end()) return false;

    // The first match from the top is the one taken out; the priority plays no part.
    std::shared_ptr<VirtualResourceInfo>* link = &known->second;
    while (*link && (*link)->Pack != incoming.Pack) link = &(*link)->Hides;
    if (!*link) return false;
    if (test) return true;

    // The entry may live on in its pack. It lets go of what it hid, or merging it again would bring that back.
    *link = std::exchange((*link)->Hides, nullptr);
    // When the visible entry goes, the next hidden one has moved into the slot. If there was none,
    // the name must go too, since merging and listing dereference the slot unchecked.
    if (!known->second) VirtualResources.erase(known);
    return true;
}

// Meant for use after `RemoveResource` has failed: it takes for granted that no pack in the chain
// matched and only tells the cases apart.
std::string VirtualFolderInfo::WhyNotRemovable(const std::string& name, const VirtualResourceInfo& incoming) const {
    if (VirtualResources.empty()) return Format("no resources exist in the folder {0}.", Name);

    const VirtualResourceInfo* visible = GetResource(name);
    if (!visible) return Format("no such resource exists in folder {0}", Name);
    if (!visible->Hides) {
        return Format(
            "the existing resource in folder {0} originated from pack {1} whereas the resource to be removed "
            "originated from pack {2}",
            Name, visible->Pack, incoming.Pack);
    }

    int hiddenCount = 0;
    // The visible entry is not counted, so a chain of three gives 2.
    for (const VirtualResourceInfo* hidden = visible->Hides.get(); hidden; hidden = hidden->Hides.get()) ++hiddenCount;
    return Format(
        "neither visible resource in folder nor {0} hidden resources with the same name matched the pack of the "
        "resource to be removed ({1}).",
        hiddenCount, incoming.Pack);
}

std::string VirtualFolderInfo::GetStructureString(const std::string& tab, bool resources, bool folders,
                                                  bool recurse) const {
    std::string text = Format("{0}[{1}]\n", tab, Name);
    if (resources) {
        for (const auto& [name, resource] : VirtualResources) {
            text += Format("{0} - {1}\n", tab, resource->GetStructureString());
        }
    }
    if (folders) {
        for (const auto& [name, folder] : VirtualSubFolders) {
            // Without `recurse` all three flags are false one level down, so a sub-folder shows
            // only its own line.
            text += folder->GetStructureString(tab + "   ", resources && recurse, recurse, recurse);
        }
    }
    return text;
}

}  // namespace Veskar::Framework::Content
