/*
 * Keeps the list of installed files in memory and as JSON in the install folder, and compares it
 * with the disk. `Populate` builds the list from the folder and saves it, `TryLoadManifest` brings
 * it back in a later run, and `CheckIntegrity` walks it entry by entry. The two slow operations
 * have task versions that run on a worker and hold a shared pointer to the list, so it has to be
 * owned by one before they are called.
 */
#include "content/dlc/DLCFileZipManifest.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/ManifestFiles.h"
#include "engine/base/Tasks.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {
namespace {

// Stored in place of a checksum when checksums are off. An entry that carries it is checked for
// existence only, even if checksums are on by the time it is read.
constexpr const char* k_dummyChecksum = "dummy-checksum";

}  // namespace

using FileManagement::FileSystem;

// The path of the list is built from the members, since the parameters have been moved from by
// then. This relies on `_relativeFilePath` being declared after the folder and the file system.
DLCFileZipManifest::DLCFileZipManifest(std::string installFolderPath, bool useChecksum,
                                       std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _installFolderPath(std::move(installFolderPath)),
      _useChecksum(useChecksum),
      _fileSystem(std::move(fileSystem)),
      _relativeFilePath(_fileSystem->ConvertToRelativePath(FileSystem::CombinePath(_installFolderPath, FileName))) {
    DLCLog().Assert().IsFalse(_installFolderPath.empty(), "[DLCService] installFolderPath cannot be null or empty");
}

void DLCFileZipManifest::TryLoadManifest() {
    // Emptied first, so a missing or unreadable file leaves no entries of an earlier load.
    _data = {};
    if (!_fileSystem->FileExists(_relativeFilePath)) return;

    if (std::optional<DataModel> stored = ParseOrLog<DataModel>(_fileSystem->LoadFile(_relativeFilePath))) {
        _data = std::move(*stored);
        return;
    }
    DLCLog().ErrorFormat(
        "[DLCService] Impossible to load the zip manifest '{0}', the file is corrupted or it has been tempered, "
        "deleting it...",
        _relativeFilePath);
    Delete();
}

bool DLCFileZipManifest::Populated() const {
    // Both halves count: a list without entries is not populated even if its file exists, nor is
    // one whose file has gone since it was loaded.
    return !_data.files.empty() && _fileSystem->FileExists(_relativeFilePath);
}

Task<DLCFile::ErrorType> DLCFileZipManifest::CheckIntegrityAsync() const {
    return RunOnWorker([self = shared_from_this()] { return self->CheckIntegrity(); });
}

DLCFile::ErrorType DLCFileZipManifest::CheckIntegrity() const {
    // Stops at the first entry that fails. Existence is tested before the checksum, so a lost file
    // is reported as missing and is not read.
    for (const FileDataModel& file : _data.files) {
        const auto fail = [&](const char* reason, DLCFile::ErrorType error) {
            DLCLog().ErrorFormat("[DLCService] Integrity check of the zip manifest '{0}' failed. {1} '{2}'",
                                 _relativeFilePath, reason, file.filePath);
            return error;
        };
        const std::string path = FileSystem::CombinePath(_installFolderPath, file.filePath);
        if (!_fileSystem->FileExists(_fileSystem->ConvertToRelativePath(path)))
            return fail("Missing file", DLCFile::ErrorType::MissingFiles);

        if (!_useChecksum || file.sha512Checksum == k_dummyChecksum) continue;
        if (CalculateChecksum(*_fileSystem, path) != file.sha512Checksum)
            return fail("Failed checksum verification for file", DLCFile::ErrorType::VerificationFailure);
    }
    return DLCFile::ErrorType::None;
}

Task<> DLCFileZipManifest::PopulateAsync() {
    return RunOnWorker([self = shared_from_this()] { self->Populate(); });
}

void DLCFileZipManifest::Populate() {
    _data = {};
    for (const std::string& path : _fileSystem->GetAllFilesRecursively(_installFolderPath)) {
        // The extra 1 skips the separator: with the folder "/dlc/a", the path "/dlc/a/x/y.bin" is
        // cut at 7 and stored as "x/y.bin". `CheckIntegrity` joins the two again.
        _data.files.push_back({path.substr(_installFolderPath.size() + 1),
                               _useChecksum ? CalculateChecksum(*_fileSystem, path) : k_dummyChecksum});
    }
    // Saved after the listing, so the file written here is not among its own entries.
    _fileSystem->SaveFile(_relativeFilePath, ToJson(_data));
}

void DLCFileZipManifest::Delete() {
    _data = {};
    if (_fileSystem->FileExists(_relativeFilePath)) _fileSystem->DeleteFile(_relativeFilePath);
}

}  // namespace Veskar::Core::DLCService
