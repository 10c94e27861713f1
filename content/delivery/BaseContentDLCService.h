#pragma once

// Puts together all that lies between the packs of the content service and the files of the DLC service:
//
//     gates, moves, the background  ->  dependency priorities  ->  pack priorities  ->  four slots  ->  files
//     an installed file  ->  the catalogue  ->  a mounted pack  ->  an open gate
//
// It keeps the DLC service in step with the remote settings from the start, but nothing is read from the device or the
// server before `Initialize`. The services that it is given have to outlive it. Main thread only.

#include <memory>

#include "content/delivery/IContentDLCService.h"
#include "engine/base/Task.h"

namespace Veskar::Core::DLCService {
struct IDLCService;
}
namespace Veskar::Core::RemoteSettingsService {
struct IRemoteSettingsService;
}

namespace Veskar::Framework::Content {

class BaseBackgroundContentPrioritizer;
class BuildInfoProvider;
class ContentNavigationService;
class DependencyPriorityManager;
struct IContentDownloader;
struct IContentNavigationMapProvider;
struct PostBuildInfo;
namespace Download {
class DownloadSlotManager;
}

class BaseContentDLCService : public IContentDLCService, public Referable {
public:
    ~BaseContentDLCService() override;

    /// Starts the DLC service for the client's permutations. Call it once.
    Task<> Initialize();

    const ContentAvailabilityManager& AvailabilityManager() const override { return *_availabilityManager; }
    IContentService& ContentService() const override { return _contentService; }
    IContentGateBumpResponder& ContentPriorityProcessor() const override { return *_contentPriorityProcessor; }

protected:
    BaseContentDLCService(IContentService& contentService, Core::DLCService::IDLCService& dlcService,
                          BuildInfoProvider& buildInfoProvider,
                          Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService);
    /// The derived constructor calls it, once.
    void Create();

    // In the order in which they are called.
    virtual std::unique_ptr<IContentNavigationMapProvider> CreateContentNavigationMapProvider() = 0;
    virtual std::unique_ptr<IContentDownloader> CreateContentDownloader();
    virtual std::unique_ptr<IContentGateBumpResponder> CreatePriorityProcessor();
    virtual std::unique_ptr<BaseBackgroundContentPrioritizer> CreateBackgroundContentPrioritizer() = 0;

    DependencyPriorityManager& GetDependencyPriorityManager() const { return *_dependencyPriorityManager; }
    IContentDownloader& ContentDownloader() const { return *_contentDownloader; }

private:
    void OnRemoteSettingsUpdated();

    IContentService& _contentService;
    Core::DLCService::IDLCService& _dlcService;
    const PostBuildInfo& _postBuildInfo;
    Core::RemoteSettingsService::IRemoteSettingsService& _remoteSettingsService;

    // Each leans only on those above it.
    std::unique_ptr<DependencyPriorityManager> _dependencyPriorityManager;
    std::unique_ptr<IContentNavigationMapProvider> _contentNavigationMapProvider;
    std::unique_ptr<IContentDownloader> _contentDownloader;
    std::unique_ptr<Download::DownloadSlotManager> _downloadSlotManager;
    std::unique_ptr<ContentAvailabilityManager> _availabilityManager;
    std::unique_ptr<ContentNavigationService> _contentNavigationService;
    std::unique_ptr<IContentGateBumpResponder> _contentPriorityProcessor;
    std::unique_ptr<BaseBackgroundContentPrioritizer> _backgroundContentPrioritizer;
};

}  // namespace Veskar::Framework::Content
