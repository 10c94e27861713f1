/*
 * Keeps the packs' priorities in a table by name, and beside it a list of pointers to the same
 * entries for lookup by rank. The table owns each entry through a unique_ptr, so the pointers stay
 * good as it grows. SetPackPriority adds or changes an entry and usually sorts the list
 * afterwards; until a sort, a new pack stands at the end.
 */
#include "content/catalogue/PackPriorityManager.h"

#include <algorithm>

#include "engine/base/Format.h"

namespace Veskar::Framework::Content {

std::string PrioritizedPack::CreateReportString() const {
    return Format("{0}: priority {1}", Name, Priority);
}

std::optional<float> PackPriorityManager::TryGetPackPriority(std::string_view pack) const {
    const auto* known = _prioritizedPacksByName.Find(pack);
    if (!known) return std::nullopt;
    return (*known)->Priority;
}

const PrioritizedPack* PackPriorityManager::GetPrioritizedPackWithPriorityRank(int rank) const {
    return rank >= 0 && rank < PrioritizedPackCount() ? _prioritizedPacksByPriorityOrder[rank] : nullptr;
}

const std::string& PackPriorityManager::GetPackNameWithPriorityRank(int rank) const {
    // Throws for a rank out of range, where the function above gives null.
    return _prioritizedPacksByPriorityOrder.at(rank)->Name;
}

std::string PackPriorityManager::CreateReportString() const {
    std::string report = "PackPriorityManager report\n";
    for (const PrioritizedPack* pack : _prioritizedPacksByPriorityOrder) report += pack->CreateReportString() + '\n';
    return report;
}

bool PackPriorityManager::SetPackPriority(const std::string& pack, float priority, bool increaseOnly,
                                          bool suppressSort) {
    const auto [place, isNew] = _prioritizedPacksByName.try_emplace(pack);
    if (isNew) {
        place->second = std::make_unique<PrioritizedPack>(PrioritizedPack{pack});
        _prioritizedPacksByPriorityOrder.push_back(place->second.get());
    }
    PrioritizedPack& entry = *place->second;
    if (increaseOnly && priority < entry.Priority) return false;
    // A new entry already holds 0, so without isNew a first priority of 0 would return here,
    // before the event and the sort.
    if (!isNew && priority == entry.Priority) return false;

    entry.Priority = priority;
    // Raised before the sort: a handler sees the new priority but still the old ranks.
    OnPackPriorityChanged.Raise(entry);
    if (AutoSort && !suppressSort) SortPackPriorityList();
    return true;
}

void PackPriorityManager::SortPackPriorityList() {
    std::ranges::stable_sort(_prioritizedPacksByPriorityOrder, std::greater(), &PrioritizedPack::Priority);
    // Raised after each sort, even if no pack has moved.
    OnPackPriorityListReordered.Raise();
}

}  // namespace Veskar::Framework::Content
