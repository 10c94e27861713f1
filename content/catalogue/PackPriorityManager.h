#pragma once

// How urgently each pack is wanted; more is more urgent. A pack is known from its first priority on, and for good.
// Events are raised inside the call that causes them. Main thread only.

#include <memory>
#include <optional>

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Framework::Content {

struct PrioritizedPack {
    std::string CreateReportString() const;

    std::string Name;
    float Priority = 0;
};

class PackPriorityManager {
public:
    int PrioritizedPackCount() const { return static_cast<int>(_prioritizedPacksByName.size()); }
    std::optional<float> TryGetPackPriority(std::string_view pack) const;
    /// As of the last sort, 0 being the most urgent. Null for a rank that is none.
    const PrioritizedPack* GetPrioritizedPackWithPriorityRank(int rank) const;
    /// The rank must be one.
    const std::string& GetPackNameWithPriorityRank(int rank) const;
    /// In the order in which they became known.
    std::vector<std::string> GetPrioritizedPackList() const { return _prioritizedPacksByName.Keys(); }
    std::string CreateReportString() const;

    /// Whether anything has changed. A new pack counts as changed even at 0.
    bool SetPackPriority(const std::string& pack, float priority, bool increaseOnly = false, bool suppressSort = false);
    /// Packs of equal priority keep their order.
    void SortPackPriorityList();

    bool AutoSort = true;  // after each change
    Event<const PrioritizedPack&> OnPackPriorityChanged;
    Event<> OnPackPriorityListReordered;

private:
    OrderedMap<std::string, std::unique_ptr<PrioritizedPack>> _prioritizedPacksByName;
    std::vector<const PrioritizedPack*> _prioritizedPacksByPriorityOrder;
};

}  // namespace Veskar::Framework::Content
