#pragma once

// Hands the service the over-the-air or the event manifest: at the start, and whenever the content engine has new data.
// While that has nothing from the server, the cached manifest is used if it is this player's.

#include "content/dlc/IDlcManifestProvider.h"
#include "content/dlc/LiveContentManifests.h"

namespace Veskar::GameManager {
class GameManagerService;
}
namespace Veskar::Core::ContentEngineService {
class ContentEngineService;
}

namespace Veskar::Core::DLCService::ManifestSources {

template <class Entry>
class LiveContentManifestProvider final : public IDlcManifestProvider, public Referable {
public:
    LiveContentManifestProvider(IDLCService& dlcService,
                                std::shared_ptr<GameManager::GameManagerService> gameManagerService,
                                std::shared_ptr<ContentEngineService::ContentEngineService> contentEngineService,
                                std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    Task<> Initialise() override;
    bool IsUninitialised() const override { return !_isInitialised; }

private:
    using Manifest = LiveContentManifest<Entry>;

    void OnDataUpdated(const ContentEngineService::ContentCatalogModel& catalogModel);
    Manifest BuildAndCache(const ContentEngineService::ContentCatalogModel& contentData) const;
    /// Empty when there is none.
    Manifest CachedForThisPlayer() const;

    IDLCService& _dlcService;
    std::shared_ptr<GameManager::GameManagerService> _gameManagerService;
    std::shared_ptr<ContentEngineService::ContentEngineService> _contentEngineService;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    bool _isInitialised = false;
};

using OTAContentManifestProvider = LiveContentManifestProvider<OTAContentFileManifest>;
using EventContentManifestProvider = LiveContentManifestProvider<EventContentFileManifest>;

}  // namespace Veskar::Core::DLCService::ManifestSources
