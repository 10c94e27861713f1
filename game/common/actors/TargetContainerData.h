#pragma once

// The registry of targets, and the answers to "who is there on these layers?". An answer is kept for a second of
// unscaled time, so a newcomer may be missing from it for that long; one that has left reads as none at once. The list
// is the cache itself: it is refilled in place, and lives as long as the registry.

#include <map>
#include <optional>
#include <string>

#include "game/common/actors/ContainerData.h"
#include "game/common/actors/Target.h"

namespace Veskar::Mirel::Game {

class TargetContainerData : public ContainerData<Target> {
public:
    static constexpr const char* ResourcePath = "Variables/TargetContainer";
    static constexpr double MaxCacheValidityTimeInSeconds = 1;
    static constexpr int ListInitialisationSize = 100;

    /// Each is its target's `UntilRemoved`.
    using Targets = std::vector<Ref<Target>>;

    /// The active ones, the newest first.
    const Targets& Find(LayerMask layerMask);
    /// Kept by the tag alone: within the second, another mask gets the first one's answer.
    const Targets& Find(LayerMask layerMask, TargetTag tag);
    /// The oldest whose object has this name.
    Target* FindByName(const std::string& name);

    void Remove(Ref<Target> target) override;
    void Clear() override;

private:
    struct Answer {
        Targets Found;
        double Expiry = 0;
    };

    const Targets& Refreshed(Answer& answer, LayerMask layerMask, std::optional<TargetTag> tag);

    std::map<std::uint32_t, Answer> _cachedTargetsByLayer;
    std::map<TargetTag, Answer> _cachedTargetsByTag;
    std::map<std::string, Ref<Target>> _cachedTargetsByName;

    ORVANE_MEMBERS(TargetContainerData, (Asset))
};

}  // namespace Veskar::Mirel::Game
