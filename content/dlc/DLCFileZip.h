#pragma once

// A downloadable archive. Installing extracts it into a folder beside it, lists the folder's files and deletes the
// archive; from then on the list alone says that it is installed. The list is the last thing to be written and the
// first to be deleted, so wherever the process or the power ends, half a folder is never taken for a whole one.

#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService {

class DLCFileZipManifest;

class DLCFileZip final : public DLCFile {
public:
    /// Reads the list, and throws what the file system throws.
    DLCFileZip(DLCFileDescription description, StateChangeCallback onStateChange,
               std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    /// The archive's path without its extension; where it has none, with "_files" added.
    static std::string GetInstallPath(const std::string& zipFilePath);

private:
    Task<Outcome> OnEnterInitialiseStateAsync() override;
    Task<Outcome> OnEnterInstallStateAsync() override;
    Task<> DeleteAllFiles() override;

    Task<bool> ExtractZipAsync();
    Task<> DeleteInstalledFiles();

    std::shared_ptr<DLCFileZipManifest> _zipManifest;  // shared with one worker at a time
};

}  // namespace Veskar::Core::DLCService
