#pragma once

// Connects the DLC service to the server SDK, of which the service itself knows nothing.

#include "content/dlc/IDlcManifestProvider.h"

namespace Veskar::GameManager {
class GameManagerService;
}
namespace Veskar::Core::ContentEngineService {
class ContentEngineService;
}

namespace Veskar::Core::DLCService {

class DlcManifestProviderFactory final : public IDlcManifestProviderFactory {
public:
    DlcManifestProviderFactory(std::shared_ptr<GameManager::GameManagerService> gameManagerService,
                               std::shared_ptr<ContentEngineService::ContentEngineService> contentEngineService,
                               std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    std::unique_ptr<IDlcGameManifestProvider> CreateGameContentManifestProvider(IDLCService& service) const override;
    std::unique_ptr<IDlcManifestProvider> CreateOtaContentManifestProvider(IDLCService& service) const override;
    std::unique_ptr<IDlcManifestProvider> CreateEventContentManifestProvider(IDLCService& service) const override;

private:
    std::shared_ptr<GameManager::GameManagerService> _gameManagerService;
    std::shared_ptr<ContentEngineService::ContentEngineService> _contentEngineService;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
};

}  // namespace Veskar::Core::DLCService
