#pragma once

// Turns the entries of a manifest into files: each gets its class, and its place in the install folder.

#include "content/dlc/IDLCManifestInterface.h"

namespace Veskar::Core::DLCService {

namespace DLCFileFactory {

/// Null, with an error in the log, for a type that has no class.
std::shared_ptr<DLCFile> CreateDLCFile(DLCFile::Type fileType, const DLCFileDescription& description,
                                       const DLCFile::StateChangeCallback& onStateChange,
                                       const std::shared_ptr<FileManagement::IFileSystem>& fileSystem);

}  // namespace DLCFileFactory

struct FileLoader {
    /// Hands the entry's file to `TryManageValidFile`; one that is not valid is dropped. Where another file has taken
    /// the name, it is named by the MD5 of its address.
    void CreateAndManageDlcFiles(const IDLCFileManifestInterface& entry) const;

    /// Named by the last segment of the address; by the address's MD5 where that segment is no harmless name.
    static std::string GetDestinationFilepath(const std::string& dlcFilesDirectory,
                                              const std::string& dlcFileSourceURL);
    static std::string CalculateMD5FromString(std::string_view text);
    /// Its checksum, under its manifest's name for it; without a checksum it is known by its address alone.
    static std::string OriginOf(const IDLCFileManifestInterface* entry);

    std::string InstallFolderPath;
    std::string BuiltInDlcFilesDirectory;
    std::function<std::optional<std::string>(const std::string& origin)> FindNameOnDisk;
    bool UseChecksum = false;
    DLCFile::StateChangeCallback OnStateChange;
    std::function<bool(const std::shared_ptr<DLCFile>&)> TryManageValidFile;
    std::shared_ptr<FileManagement::IFileSystem> Files;
};

}  // namespace Veskar::Core::DLCService
