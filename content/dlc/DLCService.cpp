/*
 * Joins the manifest providers, the file catalogue, the downloader and the installer into one
 * service. A manifest comes in through `LoadDLCManifest` and goes to the catalogue; `HandleUpdate`
 * then picks files from the catalogue by state and passes them to the downloader or the installer.
 * State changes come back through `NotifyDLCFileStateChange` and go out as an event. The queries
 * and setters keep no state here: they forward to the part that has the answer.
 */
#include "content/dlc/DLCService.h"

#include "content/dlc/ByteCounts.h"
#include "content/dlc/DLCFileCatalog.h"
#include "content/dlc/DLCFilePrioritiser.h"
#include "content/dlc/DLCLog.h"

namespace Veskar::Core::DLCService {
namespace {

// Sums go through `ByteCounts::Sum` instead of a plain addition. No files give 0.
std::int64_t DownloadSizeOf(const std::vector<DLCFile*>& files) {
    std::int64_t sum = 0;
    for (const DLCFile* file : files) sum = ByteCounts::Sum(sum, file->DownloadSize());
    return sum;
}

}  // namespace

// One built-in directory serves all three kinds of content.
DLCService::DLCService(const IDlcManifestProviderFactory& manifestProviderFactory,
                       const std::string& builtInDLCFilesDirectory, bool useFileChecksum,
                       const std::shared_ptr<FileManagement::IFileSystem>& fileSystem)
    : DLCService(manifestProviderFactory, builtInDLCFilesDirectory, builtInDLCFilesDirectory, builtInDLCFilesDirectory,
                 useFileChecksum, fileSystem) {}

DLCService::DLCService(const IDlcManifestProviderFactory& manifestProviderFactory,
                       const std::string& builtInGameContentFilesDirectory,
                       const std::string& builtInOtaContentFilesDirectory,
                       const std::string& builtInEventContentFilesDirectory, bool useFileChecksum,
                       const std::shared_ptr<FileManagement::IFileSystem>& fileSystem)
    : _useFileChecksum(useFileChecksum), _fileDownloader(fileSystem) {
    // Registers one catalogue for each kind of manifest. `CatalogOf` dereferences what it finds
    // without a test, so a new manifest type needs a line here before it is asked for.
    const auto addCatalog = [&](ManifestType type, const char* installDirectory, const std::string& builtInDirectory) {
        _fileCatalog.RegisterCatalog(type, std::make_unique<Files::Catalogs::DLCFileCatalog>(
                                               installDirectory, builtInDirectory, *this, type, fileSystem));
    };
    addCatalog(ManifestType::GameContent, GameContentInstallDirectory, builtInGameContentFilesDirectory);
    addCatalog(ManifestType::OTAContent, OTAContentInstallDirectory, builtInOtaContentFilesDirectory);
    addCatalog(ManifestType::EventContent, EventContentInstallDirectory, builtInEventContentFilesDirectory);

    // The providers come after the catalogues, so a manifest that one of them hands to the service
    // finds its catalogue registered. They receive the service while its constructor is still
    // running.
    _gameContentManifestProvider = manifestProviderFactory.CreateGameContentManifestProvider(*this);
    _otaContentManifestProvider = manifestProviderFactory.CreateOtaContentManifestProvider(*this);
    _eventContentManifestProvider = manifestProviderFactory.CreateEventContentManifestProvider(*this);
}

Task<> DLCService::Initialise(ManifestProviderStartupPolicy startupManifestPolicy,
                              ManifestProviderReloadPolicy reloadManifestPolicy, DLCPlatform platform,
                              DLCLanguage language, DLCQualityLevel dlcQualityLevel, std::string gameContentVersion) {
    // Policies, platform, language, quality and version concern the game content provider alone,
    // and it must have them before its own `Initialise` below.
    _gameContentManifestProvider->SetUpForInitialise(startupManifestPolicy, reloadManifestPolicy, platform, language,
                                                     dlcQualityLevel, std::move(gameContentVersion));
    // The last may wait for the server, and whoever hears of its files wants to know the others.
    co_await _otaContentManifestProvider->Initialise();
    co_await _eventContentManifestProvider->Initialise();
    co_await _gameContentManifestProvider->Initialise();
    // Reached only when all three providers have finished; an exception from one of them skips the
    // event.
    _onInitialised.Raise();
    DLCLog().Verbose("DLCService Initialise method complete.");
}

// Asks the providers instead of keeping a flag, and a single uninitialised one makes the answer
// false.
bool DLCService::Initialised() const {
    return !_gameContentManifestProvider->IsUninitialised() && !_otaContentManifestProvider->IsUninitialised() &&
           !_eventContentManifestProvider->IsUninitialised();
}

// Brings the catalogue and the downloader up to date before choosing, so the choice rests on this
// frame's states and slots. The elapsed time is not used.
void DLCService::HandleUpdate(float) {
    _fileCatalog.Update();
    _fileDownloader.Update();

    DLCFile* next = nullptr;
    // Without a free slot no candidates are collected, and `next` stays null, which leads to the
    // installation branch.
    if (_fileDownloader.HasFreeDownloadSlot())
        next = DLCFilePrioritiser::GetNextFileToDownload(CandidatesIn(DLCFile::FSMState::ReadyToDownload),
                                                         _fileDownloader.BackOffTracker());
    // A frame that starts a download leaves the installation to `DownloadThenInstall`. Frames with
    // no download to start go straight to installing, so ready files need not wait for a running
    // transfer.
    if (next)
        DownloadThenInstall(*next);
    else
        StartNextInstallation();
}

/// The passes of later frames run meanwhile.
Task<> DLCService::DownloadThenInstall(DLCFile& file) {
    // The shared pointer keeps the file alive during the transfer, even if the catalogue drops it
    // meanwhile.
    co_await _fileDownloader.DownloadFileAsync(file.shared_from_this());
    // Runs whatever became of the download, and chooses by priority among all ready files, so the
    // one installed may be another than `file`.
    StartNextInstallation();
}

void DLCService::StartNextInstallation() {
    // Tested first, so that a busy installer costs no walk through the catalogue.
    if (!_fileInstaller.HasFreeInstallSlot()) return;
    if (DLCFile* next = DLCFilePrioritiser::GetNextFileToInstall(CandidatesIn(DLCFile::FSMState::ReadyToInstall)))
        _fileInstaller.InstallFile(*next);
}

// Refills one shared buffer. Clearing keeps its capacity, which spares frames an allocation, but a
// second call overwrites the first result. `HandleUpdate` has taken its pick from the download
// candidates before the installation candidates are collected.
const std::vector<DLCFile*>& DLCService::CandidatesIn(DLCFile::FSMState state) {
    _candidates.clear();
    _fileCatalog.CollectDLCFiles(state, _candidates);
    return _candidates;
}

// The reference is the provider's, passed on without a copy of its own.
const std::string& DLCService::GameContentVersion() const {
    return _gameContentManifestProvider->CurrentContentVersion();
}

GameContentManifest::Source DLCService::GameContentManifestSource() const {
    return _gameContentManifestProvider->ManifestSource();
}

const GameContentManifestProviderRemoteRefreshResult& DLCService::LastGameContentManifestRemoteRefreshResult() const {
    return _gameContentManifestProvider->LastRemoteRefreshResult();
}

// This setter and the three after it reach the game content provider only; the other two providers
// are not told.
void DLCService::SetGameContentVersion(std::string version) {
    _gameContentManifestProvider->SetCurrentContentVersion(std::move(version));
}

void DLCService::SetGamePlatform(DLCPlatform platform) {
    _gameContentManifestProvider->SetCurrentPlatform(platform);
}

void DLCService::SetGameLanguage(DLCLanguage language) {
    _gameContentManifestProvider->SetCurrentLanguage(language);
}

void DLCService::SetAssetQualityLevel(DLCQualityLevel quality) {
    _gameContentManifestProvider->SetCurrentQualityLevel(quality);
}

std::vector<std::string> DLCService::GetAllDLCFileIds() const {
    return _fileCatalog.GetAllDLCFileIds();
}

std::vector<std::string> DLCService::GetAllDLCFileIdsForState(DLCFile::FSMState state) const {
    return _fileCatalog.GetDLCFileIdsForState(state);
}

// Asks the one catalogue of that type, while the variant without a type asks the combined one.
std::vector<std::string> DLCService::GetAllDLCFileIdsForStateAndManifestType(DLCFile::FSMState state,
                                                                             ManifestType type) const {
    return CatalogOf(type).GetDLCFileIdsForState(state);
}

std::vector<std::string> DLCService::GetAllDLCFileIdsForManifestType(ManifestType type) const {
    return CatalogOf(type).GetAllDLCFileIds();
}

// The by-id queries below build on this lookup. They test the result for null and answer an
// unknown id with a neutral value instead of failing.
std::shared_ptr<DLCFile> DLCService::GetDLCFile(const std::string& dlcFileId) const {
    return _fileCatalog.GetDLCFile(dlcFileId);
}

bool DLCService::DLCFileExists(const std::string& dlcFileId) const {
    return GetDLCFile(dlcFileId) != nullptr;
}

// An empty optional means an unknown id, so it cannot be mistaken for a file whose name is empty.
std::optional<std::string> DLCService::GetDLCFileName(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? std::optional(file->FileName()) : std::nullopt;
}

DLCFile::FSMState DLCService::GetDLCFileState(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? file->State() : DLCFile::FSMState::None;
}

std::string DLCService::GetDLCFileInstallationPath(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? file->InstallationFilePath() : "";
}

// `None` stands both for a file without an error and for an unknown id; `DLCFileExists` tells them
// apart.
DLCFile::ErrorType DLCService::GetDLCFileError(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? file->Error() : DLCFile::ErrorType::None;
}

// An unknown id gives 0, the same as a file that reports a size of 0.
std::int64_t DLCService::GetDLCFileDownloadSize(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? file->DownloadSize() : 0;
}

float DLCService::GetDLCFileDownloadPriority(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file ? file->DownloadPriority() : 0;
}

bool DLCService::IsDLCFileUninstallRequested(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file && file->UninstallRequested();
}

bool DLCService::IsDLCFilePurgeRequested(const std::string& dlcFileId) const {
    const auto file = GetDLCFile(dlcFileId);
    return file && file->PurgeRequested();
}

// Answered by the downloader, not by the catalogue, so `progress` is filled in from its side.
bool DLCService::TryGetDownloadProgressForFile(const std::string& dlcFileId, float& progress) const {
    return _fileDownloader.TryGetDownloadProgressForFile(dlcFileId, progress);
}

// An unknown id is ignored without a log entry, here and in the two methods below.
void DLCService::SetDLCFileDownloadPriority(const std::string& dlcFileId, float downloadPriority) {
    if (const auto file = GetDLCFile(dlcFileId)) file->SetDownloadPriority(downloadPriority);
}

void DLCService::RequestDLCFileUninstall(const std::string& dlcFileId) {
    if (const auto file = GetDLCFile(dlcFileId)) file->RequestUninstall();
}

void DLCService::ResetDLCFileErrorState(const std::string& dlcFileId) {
    if (const auto file = GetDLCFile(dlcFileId)) file->ResetErrorState();
}

std::int64_t DLCService::GetDownloadSizeOfAllDLCFiles() const {
    return DownloadSizeOf(_fileCatalog.GetAllDLCFiles());
}

std::int64_t DLCService::GetDownloadSizeOfAllDLCFilesFromManifest(ManifestType type) const {
    return DownloadSizeOf(CatalogOf(type).GetAllDLCFiles());
}

// Totals the full `DownloadSize` of each file in that state; progress already made is not
// subtracted here.
std::int64_t DLCService::GetDownloadSizeOfDLCFilesForState(DLCFile::FSMState state) const {
    return DownloadSizeOf(_fileCatalog.GetDLCFilesForState(state));
}

std::int64_t DLCService::GetDownloadSizeOfDLCFilesInManifestForState(ManifestType type, DLCFile::FSMState state) const {
    return DownloadSizeOf(CatalogOf(type).GetDLCFilesForState(state));
}

// The limits are passed on as they come, without a range check at this level. Slots, attempts and
// timeout go to the downloader, installation slots to the installer.
void DLCService::SetDownloadSlots(std::uint32_t slots) {
    _fileDownloader.SetDownloadSlots(slots);
}

void DLCService::SetMaxDownloadAttempts(std::uint32_t attempts) {
    _fileDownloader.SetMaxDownloadAttempts(attempts);
}

void DLCService::SetDownloadRequestTimeoutInSeconds(std::uint32_t seconds) {
    _fileDownloader.SetDownloadRequestTimeoutInSeconds(seconds);
}

void DLCService::SetInstallSlots(std::uint32_t slots) {
    _fileInstaller.SetInstallSlots(slots);
}

void DLCService::SetGameContentMinSecondsRefresh(std::int64_t seconds) {
    _gameContentManifestProvider->SetMinSecondsForManifestRefresh(seconds);
}

void DLCService::SetGameContentMaxSecondsRefresh(std::int64_t seconds) {
    _gameContentManifestProvider->SetMaxSecondsForManifestRefresh(seconds);
}

// Raises the event inside the call, so handlers run before the notifier goes on.
void DLCService::NotifyDLCFileStateChange(const std::string& dlcFileId, DLCFile::FSMState newState,
                                          ManifestType manifestType) {
    _onDLCFileStateChange.Raise(dlcFileId, newState, manifestType);
}

// Adds the checksum setting from construction, so manifests loaded through here share one setting.
Task<> DLCService::LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest) {
    return _fileCatalog.LoadDLCManifest(std::move(manifest), _useFileChecksum);
}

// The names of the cached manifests, so that a purge which honours this set spares them. A new set
// is built on each call.
std::set<std::string> DLCService::GetContentPurgeBlacklist() const {
    return {std::begin(ManifestCacheNames), std::end(ManifestCacheNames)};
}

}  // namespace Veskar::Core::DLCService
