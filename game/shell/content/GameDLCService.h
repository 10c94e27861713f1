#pragma once

// Downloads as this game wants them: a map of one node that needs the root packs, and the build's priority list in the
// background. The game ships whole, so the application makes this service and never initialises it; a
// `DeferredDLCService` would.

#include "content/delivery/BaseContentDLCService.h"
#include "content/delivery/ContentDependency.h"
#include "framework/service/IService.h"
#include "player/consent/IRemainingDownload.h"

namespace Veskar::Game {

/// The packs that everything needs.
struct GameRootVirtualDependencyGenerator final : Framework::Content::IVirtualDependencyGenerator {
    void AddVirtualDependencyRequests(Framework::Content::VirtualContentDependency& vcd,
                                      const Framework::Content::IDependencyGeneratorParameters*) const override;
};

class GameDLCService final : public Framework::Content::BaseContentDLCService,
                             public Framework::Consent::IRemainingDownload,
                             public Framework::Service::IService {
public:
    GameDLCService(Framework::Content::IContentService& contentService, Core::DLCService::IDLCService& dlcService,
                   Framework::Content::BuildInfoProvider& buildInfoProvider,
                   Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService);

    std::optional<std::int64_t> TryGetRemainingDownloadSize() override;

private:
    std::unique_ptr<Framework::Content::IContentNavigationMapProvider> CreateContentNavigationMapProvider() override;
    std::unique_ptr<Framework::Content::BaseBackgroundContentPrioritizer> CreateBackgroundContentPrioritizer() override;
};

}  // namespace Veskar::Game
