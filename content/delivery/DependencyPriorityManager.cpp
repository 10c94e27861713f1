/*
 * Keeps a list of dependencies by name and works out pack priorities from it. Changes end in
 * `FollowUp`, which sorts the list and then applies it to the packs, unless either step is
 * switched off. The two ways to prioritize packs differ in the rule that they hand to
 * `RaisePackPriorities`, which walks the list and raises the packs. Ranks are positions in the
 * list, so they match the priorities as of the last sort.
 */
#include "content/delivery/DependencyPriorityManager.h"

#include <cmath>
#include <set>

#include "content/catalogue/PackPriorityManager.h"
#include "engine/base/Format.h"

namespace Veskar::Framework::Content {

float DependencyPriorityManager::GetDependencyPriority(const std::string& dependency) const {
    const auto entry = std::ranges::find(_dependencies, dependency, &PrioritizedDependency::Name);
    return entry == _dependencies.end() ? 0 : entry->Priority;
}

std::optional<std::string> DependencyPriorityManager::GetDependencyNameWithPriorityRank(int rank) const {
    const ResolvedDependency dependency = GetCachedDependencyWithPriorityRank(rank);
    return dependency ? std::optional(dependency->Name()) : std::nullopt;
}

ResolvedDependency DependencyPriorityManager::GetCachedDependencyWithPriorityRank(int rank) const {
    return rank >= 0 && rank < PrioritizedDependencyCount() ? _dependencies[rank].Dependency : nullptr;
}

std::string DependencyPriorityManager::CreateReportString() const {
    std::string report = "DependencyPriorityManager report\n";
    for (const PrioritizedDependency& entry : _dependencies) {
        report += Format("{0}: priority {1}", entry.Name(), entry.Priority) + "\n";
        report += entry.Dependency->CreateReportString() + "\n";
    }
    return report;
}

// The dependency must not be null, as its name is read at once. It replaces the object already
// listed under its name even when `IncreaseOnly` refuses the priority: asking 0.5 for an entry at
// 0.8 keeps 0.8, but with the new object's packs.
void DependencyPriorityManager::SetDependencyPriority(ResolvedDependency dependency, float priority,
                                                      DependencyChange change) {
    const auto known = std::ranges::find(_dependencies, dependency->Name(), &PrioritizedDependency::Name);
    const bool isNew = known == _dependencies.end();
    PrioritizedDependency& entry = isNew ? _dependencies.emplace_back(PrioritizedDependency{dependency}) : *known;

    const bool isAnotherObject = entry.Dependency != dependency;
    const bool takesPriority = change.IncreaseOnly ? priority > entry.Priority : priority != entry.Priority;
    entry.Dependency = std::move(dependency);
    if (takesPriority) entry.Priority = priority;

    // A copy, as a handler may change the list.
    if (takesPriority || isNew) OnDependencyPriorityChanged.Raise(PrioritizedDependency(entry));
    // Another object may name other packs, so it needs a follow-up even at the same priority.
    // Handlers of the event above run before this sort, and see the old order.
    if (takesPriority || isAnotherObject) FollowUp(change);
}

void DependencyPriorityManager::RemoveDependency(const ResolvedDependency& dependency, DependencyChange change) {
    if (!dependency) return;
    // Compares names, so the entry goes even if it holds another object than the one passed in.
    if (std::erase_if(_dependencies, [&](const auto& entry) { return entry.Name() == dependency->Name(); }) > 0)
        FollowUp(change);
}

void DependencyPriorityManager::FollowUp(DependencyChange change) {
    if (AutoSort && !change.SuppressSort) SortDependencyPriorityList();
    if (AutoApply && !change.SuppressApply) ApplyPrioritiesToPacks();
}

void DependencyPriorityManager::SortDependencyPriorityList() {
    // Stable, so dependencies of equal priority keep the order they had.
    std::ranges::stable_sort(_dependencies, std::greater(), &PrioritizedDependency::Priority);
    OnDependencyPriorityListReordered.Raise();
}

void DependencyPriorityManager::PrioritizePacks(float dependencySpan, std::optional<float> nonDependencyPriority) {
    const float span = std::max(dependencySpan, 0.f);
    // The weight moves a pack from the span towards its dependency's priority: with span 0.25 and
    // priority 0.75, weight 0.5 gives 0.25 + 0.5 * 0.5 = 0.5.
    RaisePackPriorities([span](int, float priority, float weight) { return span + (priority - span) * weight; },
                        nonDependencyPriority);
}

void DependencyPriorityManager::PrioritizePacksFromDependencyPriority(float highestPriorityValue,
                                                                      float lowestPriorityValue, float dependencySpan,
                                                                      std::optional<float> nonDependencyPriority) {
    const float span = std::max(dependencySpan, 0.f);
    // At least 1, or a single dependency would divide 0 by 0 below.
    const auto lastRank = static_cast<float>(std::max(PrioritizedDependencyCount() - 1, 1));
    RaisePackPriorities(
        [=](int rank, float, float weight) {
            // For a range from 1 down to 0, a span of 0.25 and three dependencies, the bands begin
            // at 0.75, 0.375 and 0. Weight 0.5 in the middle one gives 0.375 + 0.125 = 0.5.
            const float bottomOfBand =
                std::lerp(highestPriorityValue - span, lowestPriorityValue, static_cast<float>(rank) / lastRank);
            return bottomOfBand + span * weight;
        },
        nonDependencyPriority);
}

void DependencyPriorityManager::RaisePackPriorities(const PackPriorityRule& priorityOf,
                                                    std::optional<float> nonDependencyPriority) {
    bool hasChanged = false;
    // Sorting is put off to the end, and left out when nothing has changed. As priorities are only
    // increased, a pack that several dependencies name ends at the highest value, whatever their
    // order.
    const auto raise = [&](const std::string& pack, float priority) {
        hasChanged |=
            _packPriorityManager.SetPackPriority(pack, priority, /*increaseOnly=*/true, /*suppressSort=*/true);
    };

    std::set<std::string> named;
    int rank = 0;
    for (const PrioritizedDependency& entry : std::vector(_dependencies)) {  // a handler may change the list
        for (const PackDependency& pack : entry.Dependency->Packs()) {
            raise(pack.Name, priorityOf(rank, entry.Priority, pack.Priority()));
            named.insert(pack.Name);
        }
        ++rank;
    }
    if (nonDependencyPriority) {
        for (const std::string& pack : _packPriorityManager.GetPrioritizedPackList()) {
            if (!named.contains(pack)) raise(pack, *nonDependencyPriority);
        }
    }
    if (hasChanged) _packPriorityManager.SortPackPriorityList();
}

}  // namespace Veskar::Framework::Content
