/*
 * Declares the service as a front for four kinds of parts it owns: a catalogue split by manifest
 * type, a downloader, an installer and three manifest providers. Callers address files by id and
 * need not know which manifest named them. Control comes from two sides: `Initialise` sets the
 * providers going once, and `HandleUpdate` moves files along afterwards. Results are heard through
 * the events or read with the getters.
 */
#pragma once

// Owns every file that the three manifests name, and drives them: each frame starts at most one download and one
// installation, by priority. A frame with nothing to start allocates nothing. It lives as long as the world, in the
// static locator, and does nothing until it is initialised.

#include "content/dlc/DLCFileDownloader.h"
#include "content/dlc/DLCFileInstaller.h"
#include "content/dlc/IDLCService.h"
#include "content/dlc/TypeFilteredFileCatalog.h"
#include "framework/locator/ServiceManager.h"

namespace Veskar::Core::DLCService {

// Two interfaces meet here: `IDLCService` carries the calls of the game and the callbacks of the
// parts, and `IService` is the side of the service manager.
class DLCService final : public IDLCService, public Services::IService {
public:
    /// A built-in directory is a folder of the assets, where the build may have copies of files.
    DLCService(const IDlcManifestProviderFactory& manifestProviderFactory, const std::string& builtInDLCFilesDirectory,
               bool useFileChecksum, const std::shared_ptr<FileManagement::IFileSystem>& fileSystem);
    // Does the actual construction, with a separate built-in directory for each manifest type; the
    // shorter constructor delegates to it with the same directory three times.
    DLCService(const IDlcManifestProviderFactory& manifestProviderFactory,
               const std::string& builtInGameContentFilesDirectory, const std::string& builtInOtaContentFilesDirectory,
               const std::string& builtInEventContentFilesDirectory, bool useFileChecksum,
               const std::shared_ptr<FileManagement::IFileSystem>& fileSystem);

    // Does one pass of scheduling. Downloads outlast it, as coroutines that go on between calls.
    void HandleUpdate(float) override;

    // Completes when all three providers have been initialised. The arguments configure the game
    // content provider only.
    Task<> Initialise(ManifestProviderStartupPolicy startupManifestPolicy,
                      ManifestProviderReloadPolicy reloadManifestPolicy, DLCPlatform platform, DLCLanguage language,
                      DLCQualityLevel dlcQualityLevel, std::string gameContentVersion) override;
    bool Initialised() const override;

    // The reference belongs to the game content provider; copy the string to keep it beyond a
    // change of version.
    const std::string& GameContentVersion() const override;
    GameContentManifest::Source GameContentManifestSource() const override;
    const GameContentManifestProviderRemoteRefreshResult& LastGameContentManifestRemoteRefreshResult() const override;
    void SetGameContentVersion(std::string version) override;
    void SetGamePlatform(DLCPlatform platform) override;
    void SetGameLanguage(DLCLanguage language) override;
    void SetAssetQualityLevel(DLCQualityLevel quality) override;

    // Comes from the combined catalogue, whereas the three events below each come from the
    // catalogue of one manifest type.
    TaskEvent<>& OnAnyManifestUpdated() override { return _fileCatalog.OnManifestUpdated(); }
    TaskEvent<>& OnContentManifestUpdated() override {
        return CatalogOf(ManifestType::GameContent).OnManifestUpdated();
    }
    TaskEvent<>& OnOtaManifestUpdated() override { return CatalogOf(ManifestType::OTAContent).OnManifestUpdated(); }
    TaskEvent<>& OnEventManifestUpdated() override { return CatalogOf(ManifestType::EventContent).OnManifestUpdated(); }
    // Carries the id of the file, its new state and the type of its manifest, so a handler can
    // filter without a lookup.
    Event<const std::string&, DLCFile::FSMState, ManifestType>& OnDLCFileStateChange() override {
        return _onDLCFileStateChange;
    }
    // Raised at the end of `Initialise`, after the last of the three providers.
    Event<>& OnInitialised() override { return _onInitialised; }

    std::vector<std::string> GetAllDLCFileIds() const override;
    std::vector<std::string> GetAllDLCFileIdsForState(DLCFile::FSMState state) const override;
    std::vector<std::string> GetAllDLCFileIdsForStateAndManifestType(DLCFile::FSMState state,
                                                                     ManifestType type) const override;
    std::vector<std::string> GetAllDLCFileIdsForManifestType(ManifestType type) const override;

    // Null for an unknown id. The result shares ownership, so the file outlives its removal from
    // the catalogue for as long as the caller holds it.
    std::shared_ptr<DLCFile> GetDLCFile(const std::string& dlcFileId) const override;
    bool DLCFileExists(const std::string& dlcFileId) const override;
    std::optional<std::string> GetDLCFileName(const std::string& dlcFileId) const override;
    // `None` for an unknown id.
    DLCFile::FSMState GetDLCFileState(const std::string& dlcFileId) const override;
    std::string GetDLCFileInstallationPath(const std::string& dlcFileId) const override;
    DLCFile::ErrorType GetDLCFileError(const std::string& dlcFileId) const override;
    std::int64_t GetDLCFileDownloadSize(const std::string& dlcFileId) const override;
    float GetDLCFileDownloadPriority(const std::string& dlcFileId) const override;
    bool IsDLCFileUninstallRequested(const std::string& dlcFileId) const override;
    bool IsDLCFilePurgeRequested(const std::string& dlcFileId) const override;
    // The return value tells whether the downloader has progress to report for this id; read
    // `progress` only when it is true.
    bool TryGetDownloadProgressForFile(const std::string& dlcFileId, float& progress) const override;

    // A file at 0 or below is passed over by the choice of downloads, so this can hold a file back
    // as well as move it forward.
    void SetDLCFileDownloadPriority(const std::string& dlcFileId, float downloadPriority) override;
    void RequestDLCFileUninstall(const std::string& dlcFileId) override;
    void ResetDLCFileErrorState(const std::string& dlcFileId) override;

    // The four totals differ only in which files they take: all of them, those of one manifest,
    // those in one state, or both conditions together.
    std::int64_t GetDownloadSizeOfAllDLCFiles() const override;
    std::int64_t GetDownloadSizeOfAllDLCFilesFromManifest(ManifestType type) const override;
    std::int64_t GetDownloadSizeOfDLCFilesForState(DLCFile::FSMState state) const override;
    std::int64_t GetDownloadSizeOfDLCFilesInManifestForState(ManifestType type, DLCFile::FSMState state) const override;

    void SetDownloadSlots(std::uint32_t slots) override;
    void SetMaxDownloadAttempts(std::uint32_t attempts) override;
    void SetDownloadRequestTimeoutInSeconds(std::uint32_t seconds) override;
    void SetInstallSlots(std::uint32_t slots) override;
    void SetGameContentMinSecondsRefresh(std::int64_t seconds) override;
    void SetGameContentMaxSecondsRefresh(std::int64_t seconds) override;

    // Called with the changes of single files; the service does no more than raise
    // `OnDLCFileStateChange` with the same three values.
    void NotifyDLCFileStateChange(const std::string& dlcFileId, DLCFile::FSMState newState,
                                  ManifestType manifestType) override;
    Task<> LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest) override;
    std::set<std::string> GetContentPurgeBlacklist() const override;

private:
    // Gives changeable access even from const methods, because the catalogue is reached through a
    // pointer. Valid only for types registered in the constructor.
    IDLCFileCatalog& CatalogOf(ManifestType type) const { return *_fileCatalog.GetSubCatalogForType(type); }
    /// Holds until the next call.
    const std::vector<DLCFile*>& CandidatesIn(DLCFile::FSMState state);
    // The coroutine outlives the call that starts it, so it takes a shared pointer from `file`
    // before it first waits.
    Task<> DownloadThenInstall(DLCFile& file);
    void StartNextInstallation();

    // Fixed at construction.
    bool _useFileChecksum;
    // Declared before the providers. Members are destroyed in reverse order, so the providers,
    // which were given this service, go while the catalogue still exists.
    Files::Catalogs::TypeFilteredFileCatalog _fileCatalog;
    DLCFileDownloader _fileDownloader;
    DLCFileInstaller _fileInstaller;
    // Scratch space of `CandidatesIn`. The pointers own nothing, so they are for immediate use and
    // not to be kept across frames.
    std::vector<DLCFile*> _candidates;
    Event<const std::string&, DLCFile::FSMState, ManifestType> _onDLCFileStateChange;
    Event<> _onInitialised;
    std::unique_ptr<IDlcGameManifestProvider> _gameContentManifestProvider;
    std::unique_ptr<IDlcManifestProvider> _otaContentManifestProvider;
    std::unique_ptr<IDlcManifestProvider> _eventContentManifestProvider;
};

}  // namespace Veskar::Core::DLCService
