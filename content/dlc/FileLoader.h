#pragma once

// Turns the entries of a manifest into files: each gets its class, and its place in the install folder.

#include "content/dlc/IDLCManifestInterface.h"

namespace Veskar::Core::DLCService {

struct FileLoader {
    /// Null for an entry that gives no valid file.
    std::shared_ptr<DLCFile> CreateDLCFile(const IDLCFileManifestInterface& entry) const;

    /// Named by the last segment of the address; by the address's MD5 where that segment is no harmless name.
    static std::string GetDestinationFilepath(const std::string& dlcFilesDirectory,
                                              const std::string& dlcFileSourceURL);
    static std::string CalculateMD5FromString(std::string_view text);

    std::string InstallFolderPath;
    std::string BuiltInDlcFilesDirectory;
    bool UseChecksum = false;
    DLCFile::StateChangeCallback OnStateChange;
    std::shared_ptr<FileManagement::IFileSystem> Files;
};

}  // namespace Veskar::Core::DLCService
