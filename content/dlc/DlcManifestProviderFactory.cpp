/*
 * Creates the three manifest providers for a service and supplies what they depend on. The factory
 * receives its dependencies once and passes the same shared instances to each provider it makes. A
 * call creates a new provider, which the caller owns.
 */
#include "content/dlc/DlcManifestProviderFactory.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/GameContentManifestProvider.h"
#include "content/dlc/LiveContentManifestProvider.h"

namespace Veskar::Core::DLCService {

DlcManifestProviderFactory::DlcManifestProviderFactory(
    std::shared_ptr<GameManager::GameManagerService> gameManagerService,
    std::shared_ptr<ContentEngineService::ContentEngineService> contentEngineService,
    std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _gameManagerService(std::move(gameManagerService)),
      _contentEngineService(std::move(contentEngineService)),
      _fileSystem(std::move(fileSystem)) {
    // The checks read the members, because the parameters have been moved from and would be null
    // here whatever was passed.
    auto& check = DLCLog().Assert();
    check.IsNotNull(_gameManagerService,
                    "[DlcManifestProviderFactory] The GameManagerService reference cannot be null!");
    check.IsNotNull(_contentEngineService, "[DlcManifestProviderFactory] The ContentEngineService reference is null!");
}

// Returns the wider game interface, which has the version, platform, language and quality setters
// that `DLCService` forwards to. It needs no content engine.
std::unique_ptr<IDlcGameManifestProvider> DlcManifestProviderFactory::CreateGameContentManifestProvider(
    IDLCService& service) const {
    return std::make_unique<GameContentManifestProvider>(service, _gameManagerService, _fileSystem);
}

// Unlike the game content provider, this one and the event provider also receive the content
// engine service.
std::unique_ptr<IDlcManifestProvider> DlcManifestProviderFactory::CreateOtaContentManifestProvider(
    IDLCService& service) const {
    return std::make_unique<ManifestSources::OTAContentManifestProvider>(service, _gameManagerService,
                                                                         _contentEngineService, _fileSystem);
}

std::unique_ptr<IDlcManifestProvider> DlcManifestProviderFactory::CreateEventContentManifestProvider(
    IDLCService& service) const {
    return std::make_unique<ManifestSources::EventContentManifestProvider>(service, _gameManagerService,
                                                                           _contentEngineService, _fileSystem);
}

}  // namespace Veskar::Core::DLCService
