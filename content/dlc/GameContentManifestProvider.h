#pragma once

// Keeps the game content manifest current. It loads the stored one and asks the server once, in the order that the
// start-up policy says; then it asks again every few minutes until the world ends. A newer manifest is always cached,
// and loaded when the reload policy says so. With a built-in mock manifest it never asks.

#include "content/dlc/IDlcManifestProvider.h"

namespace Veskar::GameManager {
class GameManagerService;
}

namespace Veskar::Core::DLCService {

class GameContentManifestProvider final : public IDlcGameManifestProvider {
public:
    enum class FSMState { None = -1, Initialise, FirstRemoteRequest, RefreshRemote };
    ORVANE_NESTED_ENUM(FSMState, None, Initialise, FirstRemoteRequest, RefreshRemote)

    GameContentManifestProvider(IDLCService& dlcService,
                                std::shared_ptr<GameManager::GameManagerService> gameManagerService,
                                std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    void SetUpForInitialise(ManifestProviderStartupPolicy startup, ManifestProviderReloadPolicy reload,
                            DLCPlatform platform, DLCLanguage language, DLCQualityLevel quality,
                            std::string contentVersion) override;
    /// Ends when the first answer has been dealt with.
    Task<> Initialise() override;
    bool IsUninitialised() const override { return _state == FSMState::None; }

    const std::string& CurrentContentVersion() const override { return _currentContentVersion; }
    const GameContentManifestProviderRemoteRefreshResult& LastRemoteRefreshResult() const override {
        return _lastRemoteRefreshResult;
    }
    GameContentManifest::Source ManifestSource() const override { return _currentLoadedManifest->source; }

    void SetCurrentContentVersion(std::string version) override { _currentContentVersion = std::move(version); }
    void SetCurrentPlatform(DLCPlatform platform) override;
    void SetCurrentLanguage(DLCLanguage language) override;
    void SetCurrentQualityLevel(DLCQualityLevel quality) override;
    void SetMinSecondsForManifestRefresh(std::int64_t seconds) override;
    void SetMaxSecondsForManifestRefresh(std::int64_t seconds) override;

private:
    using Manifest = std::shared_ptr<const GameContentManifest>;

    void NextState(FSMState next);
    Task<> LoadStoredManifest(Manifest stored);
    Task<> LoadManifest(Manifest manifest);
    /// True when the server had a newer manifest.
    Task<bool> RefreshFromServer();
    /// Null unless it is usable, and newer than the cached one.
    Manifest HandleManifestResponse(const GameManager::GameDLCManifestResponse& response);
    Task<> CacheAndLoadRemoteManifest(Manifest manifest);
    Task<> KeepRefreshing();
    double PlanNextDelay();  // in seconds

    IDLCService& _dlcService;
    std::shared_ptr<GameManager::GameManagerService> _gameManagerService;
    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;

    FSMState _state = FSMState::None;
    ManifestProviderStartupPolicy _startupManifestPolicy = ManifestProviderStartupPolicy::RemoteOverLocal;
    ManifestProviderReloadPolicy _manifestReloadPolicy = ManifestProviderReloadPolicy::NextSession;
    std::string _currentContentVersion;
    std::string _currentPlatform;
    std::string _currentLanguage;
    std::string _currentAssetQuality;

    std::int64_t _minSecondsForRefresh = 120;
    std::int64_t _maxSecondsForRefresh = 480;  // of the random part, which comes on top of the minimum
    std::uint32_t _attemptsCount = 0;
    GameContentManifestProviderRemoteRefreshResult _lastRemoteRefreshResult;

    Manifest _currentCachedManifest = std::make_shared<GameContentManifest>();  // the newest that is known
    Manifest _currentLoadedManifest = _currentCachedManifest;                   // the one that the service works with
};

}  // namespace Veskar::Core::DLCService
