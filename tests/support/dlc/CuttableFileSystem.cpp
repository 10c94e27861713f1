/*
 * Leads bulk file work through the faulty disk, whose error codes come out as exceptions. A
 * download arrives without the disk's knowledge, so the first flush or move of its ".temp" file
 * reads it back and writes it through the disk before the base class goes on.
 */
#include "tests/support/dlc/CuttableFileSystem.h"

#include <istream>

namespace Veskar::Core::FileManagement {
namespace {

void ThrowIf(std::error_code failure) {
    if (failure) throw std::system_error(failure);
}

}  // namespace

void CuttableFileSystem::CopyStreamToPath(std::istream& sourceStream, const std::string& absoluteDestinationPath) {
    ThrowIf(_faultyDisk.Write(absoluteDestinationPath, std::string(std::istreambuf_iterator(sourceStream), {}),
                              FileAccess::Usual));
}

void CuttableFileSystem::Flush(const std::string& relativePath) {
    AdoptDownload(relativePath);
    FileSystem::Flush(relativePath);
}

void CuttableFileSystem::MoveFileAndOverwrite(const std::string& relativeSource,
                                              const std::string& relativeDestination) {
    AdoptDownload(relativeSource);
    // Forgetting the name lets a later download to the same path be adopted afresh.
    _adopted.erase(relativeSource);
    FileSystem::MoveFileAndOverwrite(relativeSource, relativeDestination);
}

void CuttableFileSystem::DeleteDirectory(const std::string& relativePath) {
    // Files go one by one, so a failure midway leaves the remaining files and the folder in place.
    for (const std::string& path : GetAllFilesRecursively(GetPath(relativePath))) ThrowIf(_faultyDisk.RemoveFile(path));
    FileSystem::DeleteDirectory(relativePath);
}

void CuttableFileSystem::AdoptDownload(const std::string& relativePath) {
    // Only a ".temp" name gets as far as the set, and a second flush of the same file finds it
    // there and writes nothing.
    if (!relativePath.ends_with(".temp") || !_adopted.insert(relativePath).second) return;
    ThrowIf(_faultyDisk.Write(GetPath(relativePath), LoadFile(relativePath), FileAccess::Usual));
}

}  // namespace Veskar::Core::FileManagement
