#include "content/dlc/DLCFileCatalog.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/FileLoader.h"
#include "content/dlc/IDLCService.h"
#include "content/dlc/ManifestFiles.h"
#include "framework/async/YieldAlarmClock.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService::Files::Catalogs {
namespace {

using Framework::Async::YieldAlarmClock;

constexpr std::int64_t k_sliceMilliseconds = 200;
constexpr const char* k_originsEnding = "Origins.json";  // of a file beside the install folder

YieldAlarmClock StartBudget(std::string name) {
    return YieldAlarmClock(k_sliceMilliseconds, true, std::move(name),
                           [](const std::string& line) { DLCLog().Verbose(line); });
}

struct StoredOrigins {
    OriginsByName originsByName;
    ORVANE_MEMBERS(StoredOrigins, (), originsByName)
};

void InitialiseFileIfRequired(const std::shared_ptr<DLCFile>& file) {
    if (file->State() == DLCFile::FSMState::None) file->Initialise();
}

}  // namespace

DLCFileCatalog::DLCFileCatalog(std::string installDirectory, std::string builtInDlcFilesDirectory,
                               IDLCService& dlcService, ManifestType manifestType,
                               std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _installDirectory(std::move(installDirectory)),
      _builtInDlcFilesDirectory(std::move(builtInDlcFilesDirectory)),
      _dlcService(dlcService),
      _manifestType(manifestType),
      _fileSystem(std::move(fileSystem)) {
    DLCLog().Assert().IsFalse(_installDirectory.empty(), "[DLCService] The install directory is null or empty!");
    DLCLog().Assert().IsFalse(_builtInDlcFilesDirectory.empty(),
                              "[DLCService] The built-in DLCFile directory is null or empty!");
    if (auto stored = TryLoadManifestCache<StoredOrigins>(*_fileSystem, _installDirectory + k_originsEnding))
        _originsByName = std::move(stored->originsByName);
}

Task<> DLCFileCatalog::LoadDLCManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum) {
    if (!manifest) co_return;

    const auto pass = co_await _loadGate.Enter();
    try {
        co_await ApplyManifest(manifest, useChecksum);
    } catch (const std::exception& failure) {
        DLCLog().WarnFormat("DLCFileCatalog.LoadDLCManifest threw exception {0}", failure.what());
    }
}

Task<> DLCFileCatalog::ApplyManifest(std::shared_ptr<const IDLCManifestInterface> manifest, bool useChecksum) {
    YieldAlarmClock budget = StartBudget("DLCFileCatalog.LoadDLCManifest");
    EntriesByOrigin moved;
    for (const auto* entry : GetNewFilesInManifests(*manifest)) moved.emplace(FileLoader::OriginOf(entry), entry);
    co_await budget.IterateThroughYieldableCollection(_dlcFiles,
                                                      [&](const auto& file) { KeepOrPurge(file, *manifest, moved); });

    const FileLoader loader{
        .InstallFolderPath = GetInstallBaseFolderPath(),
        .BuiltInDlcFilesDirectory = _builtInDlcFilesDirectory,
        .FindNameOnDisk = std::bind_front(&DLCFileCatalog::FindNameOnDisk, this),
        .UseChecksum = useChecksum && _manifestType != ManifestType::EventContent,  // whose files have none
        .OnStateChange = std::bind_front(&DLCFileCatalog::NotifyDlcFileError, this),
        .TryManageValidFile = std::bind_front(&DLCFileCatalog::TryManageValidFile, this),
        .Files = _fileSystem,
    };
    auto newFiles = GetNewFilesInManifests(*manifest);
    // Those that the disk knows come first, so that none of the others takes their name.
    std::ranges::stable_partition(
        newFiles, [this](const auto* entry) { return FindNameOnDisk(FileLoader::OriginOf(entry)).has_value(); });
    co_await budget.IterateThroughYieldableCollection(
        newFiles, [&](const auto* entry) { loader.CreateAndManageDlcFiles(*entry); });

    // Old and new files are all registered now, so what either owns is spared.
    co_await DeleteUnreferencedFiles();
    SaveOrigins();  // once all others are gone, and before anything new comes
    co_await budget.YieldIfDue();

    co_await budget.IterateThroughYieldableCollection(_dlcFiles, InitialiseFileIfRequired);
    budget.Finish();
    co_await _onManifestUpdated.Raise();
}

/// Also keeps a file that an earlier manifest had dropped, if it has not gone yet.
void DLCFileCatalog::KeepOrPurge(const std::shared_ptr<DLCFile>& file, const IDLCManifestInterface& manifest,
                                 EntriesByOrigin& moved) {
    const bool isDropped = !manifest.ContainsDLCFileManifest(file->SourceURL()) && !TryFollow(file, moved);
    if (isDropped == file->PurgeRequested()) return;

    DLCLog().VerboseFormat("[DLCService] {0} purge process for file '{1}'", isDropped ? "Starting" : "Cancelling",
                           file->IdForLog());
    file->RequestUninstallAction(isDropped ? DLCFile::UninstallAction::Purge : DLCFile::UninstallAction::None);
}

bool DLCFileCatalog::TryFollow(const std::shared_ptr<DLCFile>& file, EntriesByOrigin& moved) {
    const auto entry = moved.extract(file->Origin());
    if (!entry) return false;

    file->SetSourceURL(entry.mapped()->GetSourceURL());
    _dlcFilesMapById.emplace(file->SourceURL(), file);
    return true;
}

void DLCFileCatalog::SaveOrigins() {
    StoredOrigins current;
    for (const auto& file : _dlcFiles) current.originsByName.emplace(file->DestinationName(), file->Origin());
    if (current.originsByName == _originsByName) return;

    _originsByName = current.originsByName;
    SaveManifestCache(*_fileSystem, _installDirectory + k_originsEnding, ToJson(current), "file origin");
}

std::optional<std::string> DLCFileCatalog::FindNameOnDisk(const std::string& origin) const {
    const auto found = std::ranges::find(_originsByName, origin, &OriginsByName::value_type::second);
    return found == _originsByName.end() ? std::nullopt : std::optional(found->first);
}

/// In the form in which the clean-up meets its paths, however the data folder was spelt.
std::string DLCFileCatalog::GetInstallBaseFolderPath() const {
    return FileManagement::FileSystem::GetFullPath(_fileSystem->GetPath(_installDirectory));
}

void DLCFileCatalog::NotifyDlcFileError(const std::string& dlcFileId, DLCFile::FSMState newState) {
    _dlcService.NotifyDLCFileStateChange(dlcFileId, newState, _manifestType);
}

std::vector<const IDLCFileManifestInterface*> DLCFileCatalog::GetNewFilesInManifests(
    const IDLCManifestInterface& manifest) const {
    auto entries = manifest.GetAssetList();
    std::erase_if(entries, [&](const auto* entry) {
        return !entry->IsValid() || _dlcFilesMapById.contains(entry->GetSourceURL());
    });
    return entries;
}

bool DLCFileCatalog::TryManageValidFile(const std::shared_ptr<DLCFile>& newFile) {
    if (_dlcFilesMapById.contains(newFile->Id())) return true;

    const std::string paths[] = {newFile->DestinationFilePath(), newFile->InstallationFilePath()};
    for (const std::string& path : paths) {
        if (_dlcFilesMapByDestination.contains(path)) return false;
    }

    _dlcFiles.push_back(newFile);
    _dlcFilesMapById.emplace(newFile->Id(), newFile);
    for (const std::string& path : paths) _dlcFilesMapByDestination.emplace(path, newFile.get());
    return true;
}

void DLCFileCatalog::Update() {
    std::erase_if(_dlcFiles, [this](const std::shared_ptr<DLCFile>& file) {
        if (file->State() != DLCFile::FSMState::ReadyToPurge) return false;

        DLCLog().VerboseFormat("[DLCService] Completing purge process for file '{0}'", file->IdForLog());
        std::erase_if(_dlcFilesMapById, [&](const auto& known) { return known.second == file; });
        _dlcFilesMapByDestination.erase(file->DestinationFilePath());
        _dlcFilesMapByDestination.erase(file->InstallationFilePath());
        return true;
    });
}

Task<> DLCFileCatalog::DeleteUnreferencedFiles() {
    YieldAlarmClock budget = StartBudget("DLCFileCatalog.DeleteUnreferencedFiles");
    if (_fileSystem->DirectoryExists(_installDirectory)) {
        const UnreferencedFilesFilter filter(_dlcService.GetContentPurgeBlacklist(), _dlcFilesMapByDestination,
                                             _originsByName);
        const auto yieldIfDue = [&] { return budget.YieldIfDue(); };
        co_await _fileSystem->DeleteFilteredFilesInDirectory(
            _installDirectory, std::bind_front(&UnreferencedFilesFilter::Filter, &filter), yieldIfDue);
        co_await _fileSystem->DeleteFilteredDirectoriesInDirectory(
            _installDirectory, std::bind_front(&UnreferencedFilesFilter::FilterFolder, &filter), yieldIfDue);
    }
    budget.Finish();
}

std::shared_ptr<DLCFile> DLCFileCatalog::GetDLCFile(const std::string& id) const {
    const auto found = _dlcFilesMapById.find(id);
    return found == _dlcFilesMapById.end() ? nullptr : found->second;
}

void DLCFileCatalog::CollectDLCFiles(std::optional<DLCFile::FSMState> state, std::vector<DLCFile*>& files) const {
    for (const auto& file : _dlcFiles) {
        if (!state || file->State() == state) files.push_back(file.get());
    }
}

}  // namespace Veskar::Core::DLCService::Files::Catalogs
