#include "game/shell/content/GameDLCService.h"

#include "content/catalogue/BaseContentService.h"
#include "content/delivery/BaseBackgroundContentPrioritizer.h"
#include "content/delivery/ContentNavigationNode.h"
#include "content/delivery/IContentDownloader.h"
#include "content/delivery/PriorityUtils.h"
#include "content/packs/PackUtils.h"

namespace Veskar::Game {
namespace {

namespace Content = Framework::Content;

class GameContentNavigationMapProvider final : public Content::IContentNavigationMapProvider {
public:
    const Content::ContentNavigationNode& GetRootNode() const override { return _rootNode; }

private:
    Content::ContentNavigationNode _rootNode{"", nullptr, /*entryPoint=*/true,
                                             std::make_shared<GameRootVirtualDependencyGenerator>()};
};

class GameBackgroundContentPrioritizer final : public Content::BaseBackgroundContentPrioritizer {
public:
    GameBackgroundContentPrioritizer(Content::ContentCatalogManager& catalog,
                                     Content::DependencyPriorityManager& priorities)
        : BaseBackgroundContentPrioritizer(catalog, priorities) {
        FollowCatalog();
    }

private:
    static constexpr float k_maxWeight = 1;
    static constexpr float k_minWeight = 0.1f;

    Content::VirtualContentDependency CreateVirtualContentDependency() const override {
        Content::VirtualContentDependency dependency("BackgroundDownloading");
        AddVirtualDependenciesFromContentPriorityList(dependency, k_maxWeight, k_minWeight);
        AddVirtualDependenciesBasedOnSaveData(dependency, k_maxWeight);
        return dependency;
    }

    /// No pack depends on how far the player has come, so this request matches none.
    static void AddVirtualDependenciesBasedOnSaveData(Content::VirtualContentDependency& vcd, float maxPriority) {
        vcd.AddRequest(Content::VirtualPackDependency("DELIBERATELY_DOESNT_EXIST", maxPriority));
    }
};

}  // namespace

void GameRootVirtualDependencyGenerator::AddVirtualDependencyRequests(
    Content::VirtualContentDependency& vcd, const Content::IDependencyGeneratorParameters*) const {
    const float always = Content::PriorityUtils::GetTemporalPriorityLevelValue(Content::TemporalPriorityLevel::Always);
    constexpr std::string_view k_requests[] = {Content::PackUtils::k_defaultConsolidatedResourcesDesignation, "DATA"};
    for (const std::string_view request : k_requests)
        vcd.AddRequest(Content::VirtualPackDependency(std::string(request), always));
}

GameDLCService::GameDLCService(Content::IContentService& contentService, Core::DLCService::IDLCService& dlcService,
                               Content::BuildInfoProvider& buildInfoProvider,
                               Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService)
    : BaseContentDLCService(contentService, dlcService, buildInfoProvider, remoteSettingsService) {
    Create();
}

std::optional<std::int64_t> GameDLCService::TryGetRemainingDownloadSize() {
    return ContentDownloader().TryGetRemainingDownloadSize(/*includePartial=*/true);
}

std::unique_ptr<Content::IContentNavigationMapProvider> GameDLCService::CreateContentNavigationMapProvider() {
    return std::make_unique<GameContentNavigationMapProvider>();
}

std::unique_ptr<Content::BaseBackgroundContentPrioritizer> GameDLCService::CreateBackgroundContentPrioritizer() {
    return std::make_unique<GameBackgroundContentPrioritizer>(ContentService().CatalogManager(),
                                                              GetDependencyPriorityManager());
}

}  // namespace Veskar::Game
