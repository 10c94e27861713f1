#pragma once

// Where manifests come from. A provider hands each one to `IDLCService::LoadDLCManifest`.

#include "content/dlc/DLCFileFlags.h"
#include "content/dlc/GameContentManifest.h"

namespace Veskar::Core::DLCService {

struct IDLCService;

enum class ManifestProviderStartupPolicy {
    RemoteOverLocal,  // the stored manifest is loaded only when the server gives nothing new
    LocalOverRemote,  // it is loaded at once, before the server is asked
};

enum class ManifestProviderReloadPolicy {
    NextSession,  // a newer manifest waits in the cache, unless none is loaded yet
    Immediately,
};

struct GameContentManifestProviderRemoteRefreshResult {
    bool WasError = false;
    int StatusCode = 0;
    std::string ErrorMessage;
};

struct IDlcManifestProvider {
    virtual ~IDlcManifestProvider() = default;

    virtual Task<> Initialise() = 0;
    virtual bool IsUninitialised() const = 0;
};

struct IDlcGameManifestProvider : IDlcManifestProvider {
    virtual void SetUpForInitialise(ManifestProviderStartupPolicy startup, ManifestProviderReloadPolicy reload,
                                    DLCPlatform platform, DLCLanguage language, DLCQualityLevel quality,
                                    std::string contentVersion) = 0;

    virtual const std::string& CurrentContentVersion() const = 0;
    virtual const GameContentManifestProviderRemoteRefreshResult& LastRemoteRefreshResult() const = 0;
    /// Of the manifest that is loaded.
    virtual GameContentManifest::Source ManifestSource() const = 0;

    // Each counts from the next request, or the next wait.
    virtual void SetCurrentContentVersion(std::string version) = 0;
    virtual void SetCurrentPlatform(DLCPlatform platform) = 0;
    virtual void SetCurrentLanguage(DLCLanguage language) = 0;
    virtual void SetCurrentQualityLevel(DLCQualityLevel quality) = 0;
    virtual void SetMinSecondsForManifestRefresh(std::int64_t seconds) = 0;
    virtual void SetMaxSecondsForManifestRefresh(std::int64_t seconds) = 0;
};

/// The service owns what is made for it.
struct IDlcManifestProviderFactory {
    virtual ~IDlcManifestProviderFactory() = default;

    virtual std::unique_ptr<IDlcGameManifestProvider> CreateGameContentManifestProvider(IDLCService& service) const = 0;
    virtual std::unique_ptr<IDlcManifestProvider> CreateOtaContentManifestProvider(IDLCService& service) const = 0;
    virtual std::unique_ptr<IDlcManifestProvider> CreateEventContentManifestProvider(IDLCService& service) const = 0;
};

}  // namespace Veskar::Core::DLCService
