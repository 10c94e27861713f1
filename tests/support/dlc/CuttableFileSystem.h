#pragma once

// The plain file system over a `FaultyDisk`, with the bulk work that passes a disk by led through it too: downloads,
// extracted files and the deletion of folders. The disk is not made for threads, so move one file at a time.

#include <set>

#include "services/files/FileSystem.h"
#include "tests/support/FaultyDisk.h"

namespace Veskar::Core::FileManagement {

class CuttableFileSystem final : public UnencryptedFileSystem {
public:
    explicit CuttableFileSystem(FaultyDisk& disk) : UnencryptedFileSystem(disk.Folder(), disk), _faultyDisk(disk) {}

    void CopyStreamToPath(std::istream& sourceStream, const std::string& absoluteDestinationPath) override;
    void Flush(const std::string& relativePath) override;
    void MoveFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) override;
    void DeleteDirectory(const std::string& relativePath) override;

private:
    /// Writes a download once more, so that the disk knows it as not flushed.
    void AdoptDownload(const std::string& relativePath);

    FaultyDisk& _faultyDisk;
    std::set<std::string> _adopted;
};

}  // namespace Veskar::Core::FileManagement
