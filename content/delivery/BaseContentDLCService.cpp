#include "content/delivery/BaseContentDLCService.h"

#include "content/catalogue/BaseContentService.h"
#include "content/catalogue/BuildInfoProvider.h"
#include "content/catalogue/ClientPermutationSetManager.h"
#include "content/delivery/BaseBackgroundContentPrioritizer.h"
#include "content/delivery/BuiltInContentDownloader.h"
#include "content/delivery/BuiltInContentPriorityProcessor.h"
#include "content/delivery/ContentAvailabilityManager.h"
#include "content/delivery/ContentNavigationService.h"
#include "content/delivery/DependencyPriorityManager.h"
#include "content/delivery/DownloadSlotManager.h"
#include "content/delivery/DownloadUtils.h"
#include "content/dlc/DLCSettingsModels.h"
#include "content/dlc/IDLCService.h"
#include "gmsdk/remotesettings/IRemoteSettingsService.h"

namespace Veskar::Framework::Content {
namespace {

namespace DLC = Core::DLCService;

constexpr float k_downloadThresholdPriority = 1e-5f;

}  // namespace

BaseContentDLCService::BaseContentDLCService(IContentService& contentService, DLC::IDLCService& dlcService,
                                             BuildInfoProvider& buildInfoProvider,
                                             Core::RemoteSettingsService::IRemoteSettingsService& remoteSettingsService)
    : _contentService(contentService),
      _dlcService(dlcService),
      _postBuildInfo(buildInfoProvider.GetPostBuildInfo()),
      _remoteSettingsService(remoteSettingsService) {}

BaseContentDLCService::~BaseContentDLCService() = default;

void BaseContentDLCService::Create() {
    _remoteSettingsService.OnRemoteSettingsUpdated.Subscribe(this, &BaseContentDLCService::OnRemoteSettingsUpdated);

    PackPriorityManager& packPriorities = _contentService.PackPriorityManager();
    _dependencyPriorityManager = std::make_unique<DependencyPriorityManager>(packPriorities);
    _contentNavigationMapProvider = CreateContentNavigationMapProvider();
    _contentDownloader = CreateContentDownloader();
    _downloadSlotManager = std::make_unique<Download::DownloadSlotManager>(*_contentDownloader, packPriorities);
    _availabilityManager =
        std::make_unique<ContentAvailabilityManager>(_contentService.CatalogManager(), *_contentDownloader);
    _contentNavigationService = std::make_unique<ContentNavigationService>(
        *_contentNavigationMapProvider, /*gatingSystem=*/nullptr, *_dependencyPriorityManager);
    _contentPriorityProcessor = CreatePriorityProcessor();
    _backgroundContentPrioritizer = CreateBackgroundContentPrioritizer();

    _dlcService.OnInitialised().Subscribe(_backgroundContentPrioritizer.get(),
                                          &BaseBackgroundContentPrioritizer::TryApplyPriorityToBackgroundDependency);
}

std::unique_ptr<IContentDownloader> BaseContentDLCService::CreateContentDownloader() {
    return std::make_unique<BuiltInContentDownloader>(_contentService.CatalogManager(), _dlcService,
                                                      _contentService.PackPriorityManager(),
                                                      k_downloadThresholdPriority);
}

std::unique_ptr<IContentGateBumpResponder> BaseContentDLCService::CreatePriorityProcessor() {
    return std::make_unique<BuiltInContentPriorityProcessor>(*_contentNavigationService, *_dependencyPriorityManager,
                                                             _contentService.CatalogManager(), *_contentDownloader,
                                                             *_downloadSlotManager);
}

void BaseContentDLCService::OnRemoteSettingsUpdated() {
    const auto downloads = _remoteSettingsService.GetDataModelCopy<DLC::DLCServiceSettingsModel>();
    _dlcService.SetDownloadSlots(downloads->DownloadSlotsCount);
    _dlcService.SetInstallSlots(downloads->InstallSlotsCount);
    _dlcService.SetMaxDownloadAttempts(downloads->MaxDownloadAttempts);
    _dlcService.SetDownloadRequestTimeoutInSeconds(downloads->DownloadRequestTimeoutInSeconds);

    const auto manifest = _remoteSettingsService.GetDataModelCopy<DLC::GameContentManifestSettingsModel>();
    _dlcService.SetGameContentMinSecondsRefresh(manifest->MinSecondsRefresh);
    _dlcService.SetGameContentMaxSecondsRefresh(manifest->MaxSecondsRefresh);
    _dlcService.SetGameContentVersion(DownloadUtils::GetGameContentManifestVersion(_postBuildInfo, *manifest));
}

Task<> BaseContentDLCService::Initialize() {
    OnRemoteSettingsUpdated();

    const PermutationSet& active = _contentService.PermutationSetManager().ActivePermutations;
    co_await _dlcService.Initialise(
        DLC::ManifestProviderStartupPolicy::LocalOverRemote, DLC::ManifestProviderReloadPolicy::NextSession,
        DownloadUtils::PlatformPermutationsToDLCPlatformFlags(active.Platform.Name),
        DownloadUtils::LanguagePermutationsToDLCLanguageFlags(active.Locale.Name),
        DownloadUtils::QualityPermutationsToDLCQualityFlags(active.Quality.Name), _dlcService.GameContentVersion());
}

}  // namespace Veskar::Framework::Content
