/*
 * Takes an archive from disk to an unpacked folder through two state handlers. The initialise
 * handler settles where the file stands: a populated list is checked against the folder, and
 * without one the archive is looked for on disk, then among the built-in resources, before a
 * download is asked for. The install handler clears the folder, extracts on a worker, records the
 * result and removes the archive. Each handler answers with an `Outcome` that names the next state
 * and, on failure, the error.
 */
#include "content/dlc/DLCFileZip.h"

#include "content/archives/ZipExtractor.h"
#include "content/dlc/DLCFileZipManifest.h"
#include "content/dlc/DLCLog.h"
#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {

using FileManagement::FileSystem;

DLCFileZip::DLCFileZip(DLCFileDescription description, StateChangeCallback onStateChange,
                       std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : DLCFile(std::move(description), std::move(onStateChange), std::move(fileSystem)) {
    // The destination path comes from the base class, so this waits for the body, and the list
    // needs the result on the next line.
    _installationFilePath = GetInstallPath(DestinationFilePath());
    _zipManifest = std::make_shared<DLCFileZipManifest>(_installationFilePath, UsesChecksum(), _fileSystem);
    // What the disk refuses costs this file, and none of the others.
    Guarded([this] { _zipManifest->TryLoadManifest(); });
}

std::string DLCFileZip::GetInstallPath(const std::string& zipFilePath) {
    const std::string folder = FileSystem::GetDirectoryName(zipFilePath);
    // A path without a folder gives an empty result, which the list's constructor asserts against.
    if (folder.empty()) return "";

    const std::string name = FileSystem::GetFileNameWithoutExtension(zipFilePath);
    // A folder and a file cannot share one path. "packs/a.zip" unpacks to "packs/a", but an
    // archive called "packs/a" has to unpack to "packs/a_files".
    const bool isTakenByTheArchive = name == FileSystem::GetFileNameFromPath(zipFilePath);
    return FileSystem::CombinePath(folder, isTakenByTheArchive ? name + "_files" : name);
}

Task<DLCFile::Outcome> DLCFileZip::OnEnterInitialiseStateAsync() {
    // A list that could not be read was emptied at construction, so such a file takes the path
    // below and starts again from its archive.
    if (_zipManifest->Populated()) {
        const ErrorType error = co_await _zipManifest->CheckIntegrityAsync();
        if (error != ErrorType::None) co_return Outcome{FSMState::CriticalError, error};

        co_await DLCFile::DeleteAllFiles();  // an earlier run may have ended before it came to the archive
        co_return Outcome{FSMState::Installed};
    }

    if (DestinationExists()) co_return Outcome{FSMState::ReadyToInstall};
    const bool isCopied = co_await TryCopyFromBuiltInResources();
    co_return Outcome{isCopied ? FSMState::ReadyToInstall : FSMState::ReadyToDownload};
}

Task<DLCFile::Outcome> DLCFileZip::OnEnterInstallStateAsync() {
    const bool isExtracted = co_await ExtractZipAsync();
    if (!isExtracted) co_return Outcome{FSMState::CriticalError, ErrorType::InstallationFailure};

    co_await _zipManifest->PopulateAsync();
    // The call names the base class on purpose: the override would also delete the folder that was
    // just filled.
    co_await DLCFile::DeleteAllFiles();
    co_return Outcome{FSMState::Installed};
}

Task<> DLCFileZip::DeleteAllFiles() {
    // Holds the object until both deletions are over, even if its last outside owner lets go
    // between them.
    const auto self = shared_from_this();
    co_await DeleteInstalledFiles();
    co_await DLCFile::DeleteAllFiles();
}

Task<bool> DLCFileZip::ExtractZipAsync() {
    // `PopulateAsync` lists whatever the folder holds, so leftovers of an interrupted extraction
    // have to go first or they would be recorded as installed files.
    co_await DeleteInstalledFiles();
    DLCLog().VerboseFormat("[DLCService] Unzipping {0}!!", DestinationFilePath());
    try {
        // The lambda owns copies of all it uses, so the worker does not reach into this object.
        co_await RunOnWorker([files = _fileSystem, archive = DestinationFilePath(), folder = InstallationFilePath()] {
            FileManagement::ExtractZip(*files, files->ConvertToRelativePath(archive),
                                       files->ConvertToRelativePath(folder),
                                       {.ReservedName = DLCFileZipManifest::FileName});
        });
        co_return true;
    } catch (const std::exception& failure) {
        DLCLog().ErrorFormat("[DLCService] Encountered problems when unzipping '{0}' - Error: {1}",
                             DestinationFilePath(), failure.what());
        // The exception ends here as false, which the install handler turns into
        // `InstallationFailure`.
        co_return false;
    }
}

Task<> DLCFileZip::DeleteInstalledFiles() {
    return DeleteOnWorker(InstallationFilePath(),
                          [files = _fileSystem, list = _zipManifest, path = InstallationFilePath()] {
                              const std::string folder = files->ConvertToRelativePath(path);
                              // With no folder the list keeps its entries in memory, but
                              // `Populated` also looks for the file on disk and so still says no.
                              if (!files->DirectoryExists(folder)) return;

                              DLCLog().VerboseFormat("[DLCService] Deleting {0}!!", path);
                              list->Delete();
                              files->DeleteDirectory(folder);
                          });
}

}  // namespace Veskar::Core::DLCService
