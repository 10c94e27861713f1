#pragma once

// Keeps a priority for each named dependency, and turns those into the priorities of their packs. A pack's priority
// only ever rises: it keeps the highest that any dependency has given it, also when that one is lowered or removed.

#include <functional>

#include "content/delivery/ContentDependency.h"
#include "engine/base/Event.h"

namespace Veskar::Framework::Content {

class PackPriorityManager;

struct PrioritizedDependency {
    const std::string& Name() const { return Dependency->Name(); }

    ResolvedDependency Dependency;  // the last that was registered under its name
    float Priority = 0;
};

struct DependencyChange {
    bool IncreaseOnly = false;
    bool SuppressSort = false;
    bool SuppressApply = false;
};

class DependencyPriorityManager {
public:
    /// What a pack of weight 0 gets. One of weight 1 gets the priority of its dependency.
    static constexpr float k_packPrioritySpan = 0.25f;
    /// The least for a known pack that no dependency names.
    static constexpr float k_unprioritizedPackPriority = 0.1f;

    explicit DependencyPriorityManager(PackPriorityManager& packPriorityManager)
        : _packPriorityManager(packPriorityManager) {}

    // What follows a change.
    bool AutoSort = true;
    bool AutoApply = true;

    Event<const PrioritizedDependency&> OnDependencyPriorityChanged;
    Event<> OnDependencyPriorityListReordered;

    int PrioritizedDependencyCount() const { return static_cast<int>(_dependencies.size()); }
    /// 0 for a name that is not registered.
    float GetDependencyPriority(const std::string& dependency) const;
    // Rank 0 is the highest. None outside the list.
    std::optional<std::string> GetDependencyNameWithPriorityRank(int rank) const;
    ResolvedDependency GetCachedDependencyWithPriorityRank(int rank) const;
    std::string CreateReportString() const;

    void SetDependencyPriority(ResolvedDependency dependency, float priority, DependencyChange change = {});
    /// By its name. Null, or one that is not registered, changes nothing.
    void RemoveDependency(const ResolvedDependency& dependency, DependencyChange change = {});
    void SortDependencyPriorityList();

    void ApplyPrioritiesToPacks() { PrioritizePacks(k_packPrioritySpan, k_unprioritizedPackPriority); }
    /// Without `nonDependencyPriority`, the packs that no dependency names are left alone.
    void PrioritizePacks(float dependencySpan, std::optional<float> nonDependencyPriority = {});
    /// By rank instead of priority: each dependency gets a band as wide as the span, the first at the top of the
    /// range and the last at its bottom.
    void PrioritizePacksFromDependencyPriority(float highestPriorityValue, float lowestPriorityValue,
                                               float dependencySpan, std::optional<float> nonDependencyPriority = {});

private:
    using PackPriorityRule = std::function<float(int rank, float dependencyPriority, float packWeight)>;

    void FollowUp(DependencyChange change);
    void RaisePackPriorities(const PackPriorityRule& priorityOf, std::optional<float> nonDependencyPriority);

    PackPriorityManager& _packPriorityManager;
    std::vector<PrioritizedDependency> _dependencies;  // highest first, as of the last sort
};

}  // namespace Veskar::Framework::Content
