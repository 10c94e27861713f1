#pragma once

// Has the packs fetched that nobody waits for. Whenever the catalogue becomes ready, it resolves the game's background
// dependency afresh and gives it the priority `Eventual`.

#include "content/delivery/ContentDependency.h"
#include "engine/base/Ref.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Content {

class DependencyPriorityManager;

/// What the build wants fetched, and how urgently.
struct BackgroundContentPriorityModel {
    struct WeightedRequest {
        std::string Key;
        float Value = 0;
        ORVANE_MEMBERS(WeightedRequest, (), Key, Value)
    };

    std::vector<WeightedRequest> Dependencies;
    ORVANE_MEMBERS(BackgroundContentPriorityModel, (), Dependencies)
};

class BaseBackgroundContentPrioritizer : public Referable {
public:
    static constexpr const char* k_contentPriorityListResourcesPath = "BuildInfo/ContentPriorityList";

    virtual ~BaseBackgroundContentPrioritizer() = default;

    void RequestUpdate() { UpdateAndPrioritizeDependency(); }
    void TryApplyPriorityToBackgroundDependency();

protected:
    BaseBackgroundContentPrioritizer(ContentCatalogManager& contentCatalogManager,
                                     DependencyPriorityManager& dependencyPriorityManager);
    /// The derived constructor's last step.
    void FollowCatalog();

    virtual VirtualContentDependency CreateVirtualContentDependency() const = 0;
    /// Each with its weight clamped to the range. A build without the list adds nothing.
    void AddVirtualDependenciesFromContentPriorityList(VirtualContentDependency& vcd, float maxPriority,
                                                       float minPriority) const;

private:
    void UpdateAndPrioritizeDependency();

    ContentCatalogManager& _contentCatalogManager;
    DependencyPriorityManager& _dependencyPriorityManager;
    const BackgroundContentPriorityModel _model;
    ResolvedDependency _backgroundDependency;
};

}  // namespace Veskar::Framework::Content
