#pragma once

// All downloadable files, by id. An id is the file's address, and may hold a signature: log it through
// `AddressForLog`. A file that gets a new one keeps its id, and answers to both. Nothing is downloaded until it is
// given a priority above 0.
//
// Asking for an id that no manifest names logs a warning, and gives none, 0, false or an empty text.

#include <optional>
#include <set>

#include "content/dlc/IDlcManifestProvider.h"
#include "engine/base/Tasks.h"

namespace Veskar::Core::DLCService {

struct IDLCService {
    virtual ~IDLCService() = default;

    /// Loads the three manifests, one after the other. Call it once.
    virtual Task<> Initialise(ManifestProviderStartupPolicy startupManifestPolicy,
                              ManifestProviderReloadPolicy reloadManifestPolicy, DLCPlatform platform,
                              DLCLanguage language, DLCQualityLevel dlcQualityLevel,
                              std::string gameContentVersion) = 0;
    virtual bool Initialised() const = 0;

    virtual const std::string& GameContentVersion() const = 0;
    virtual GameContentManifest::Source GameContentManifestSource() const = 0;
    virtual const GameContentManifestProviderRemoteRefreshResult& LastGameContentManifestRemoteRefreshResult()
        const = 0;
    virtual void SetGameContentVersion(std::string version) = 0;
    virtual void SetGamePlatform(DLCPlatform platform) = 0;
    virtual void SetGameLanguage(DLCLanguage language) = 0;
    virtual void SetAssetQualityLevel(DLCQualityLevel quality) = 0;

    // When a catalogue has taken a manifest and started its files. The load waits for the last handler.
    virtual TaskEvent<>& OnAnyManifestUpdated() = 0;
    virtual TaskEvent<>& OnContentManifestUpdated() = 0;
    virtual TaskEvent<>& OnOtaManifestUpdated() = 0;
    virtual TaskEvent<>& OnEventManifestUpdated() = 0;
    /// With the file's id, for every transition, before the work of the new state begins.
    virtual Event<const std::string&, DLCFile::FSMState, ManifestType>& OnDLCFileStateChange() = 0;
    virtual Event<>& OnInitialised() = 0;

    virtual std::vector<std::string> GetAllDLCFileIds() const = 0;
    virtual std::vector<std::string> GetAllDLCFileIdsForState(DLCFile::FSMState state) const = 0;
    virtual std::vector<std::string> GetAllDLCFileIdsForStateAndManifestType(DLCFile::FSMState state,
                                                                             ManifestType type) const = 0;
    virtual std::vector<std::string> GetAllDLCFileIdsForManifestType(ManifestType type) const = 0;

    virtual std::shared_ptr<DLCFile> GetDLCFile(const std::string& dlcFileId) const = 0;
    virtual bool DLCFileExists(const std::string& dlcFileId) const = 0;
    virtual std::optional<std::string> GetDLCFileName(const std::string& dlcFileId) const = 0;
    virtual DLCFile::FSMState GetDLCFileState(const std::string& dlcFileId) const = 0;
    virtual std::string GetDLCFileInstallationPath(const std::string& dlcFileId) const = 0;
    virtual DLCFile::ErrorType GetDLCFileError(const std::string& dlcFileId) const = 0;
    virtual std::int64_t GetDLCFileDownloadSize(const std::string& dlcFileId) const = 0;
    virtual float GetDLCFileDownloadPriority(const std::string& dlcFileId) const = 0;
    virtual bool IsDLCFileUninstallRequested(const std::string& dlcFileId) const = 0;
    virtual bool IsDLCFilePurgeRequested(const std::string& dlcFileId) const = 0;
    /// 0 to 1. False, with 0, unless the file is being downloaded.
    virtual bool TryGetDownloadProgressForFile(const std::string& dlcFileId, float& progress) const = 0;

    virtual void SetDLCFileDownloadPriority(const std::string& dlcFileId, float downloadPriority) = 0;
    virtual void RequestDLCFileUninstall(const std::string& dlcFileId) = 0;
    virtual void ResetDLCFileErrorState(const std::string& dlcFileId) = 0;

    // Bytes, as the manifests say. A sum that is too large stays at the largest number.
    virtual std::int64_t GetDownloadSizeOfAllDLCFiles() const = 0;
    virtual std::int64_t GetDownloadSizeOfAllDLCFilesFromManifest(ManifestType type) const = 0;
    virtual std::int64_t GetDownloadSizeOfDLCFilesForState(DLCFile::FSMState state) const = 0;
    virtual std::int64_t GetDownloadSizeOfDLCFilesInManifestForState(ManifestType type,
                                                                     DLCFile::FSMState state) const = 0;

    /// 1 to 10.
    virtual void SetDownloadSlots(std::uint32_t slots) = 0;
    /// 1 to 10.
    virtual void SetMaxDownloadAttempts(std::uint32_t attempts) = 0;
    /// How long a download may go without a byte; 0: for ever.
    virtual void SetDownloadRequestTimeoutInSeconds(std::uint32_t seconds) = 0;
    /// 1 to 5.
    virtual void SetInstallSlots(std::uint32_t slots) = 0;
    virtual void SetGameContentMinSecondsRefresh(std::int64_t seconds) = 0;
    virtual void SetGameContentMaxSecondsRefresh(std::int64_t seconds) = 0;

    // For the catalogues and the providers.
    virtual void NotifyDLCFileStateChange(const std::string& dlcFileId, DLCFile::FSMState newState,
                                          ManifestType manifestType) = 0;
    virtual Task<> LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest) = 0;
    /// The names of the files that no clean-up of an install folder removes.
    virtual std::set<std::string> GetContentPurgeBlacklist() const = 0;
};

}  // namespace Veskar::Core::DLCService
