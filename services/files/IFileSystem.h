#pragma once

// Files below one base folder, by relative paths with forward slashes. Bytes travel as strings. Main thread only,
// unless a kind of file system promises more.
//
// Names may come from a server, so an operation whose relative path leads out of the base throws `ArgumentError`, and
// the two tests for existence answer false. A rooted path inside the base is as good as a relative one. A missing
// file is a `FileNotFoundError`; whatever else the system refuses, even to look for a file, is a `std::system_error`.
//
// Saving and copying are all or nothing. Whenever the process or the power ends there is the whole old file or the
// whole new one, and what `SaveFile`, `CopyFileAndOverwrite`, `MoveFile` or `DeleteFile` has done stays done.

#include <functional>
#include <iosfwd>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Task.h"

namespace Veskar::Core::FileManagement {

struct IFileSystem {
    /// Both see absolute paths, and answer true for what is to be deleted.
    using FilterFileNameAndPath = std::function<bool(const std::string& fileName, const std::string& filePath)>;
    using FilterPath = std::function<bool(const std::string& path)>;
    /// Awaited after each entry, so that a long walk can spread over frames. May be empty.
    using YieldCall = std::function<Task<>()>;

    virtual ~IFileSystem() = default;

    virtual std::string GetPath(const std::string& relativePath) const = 0;
    /// A path outside the base comes back as it is.
    virtual std::string ConvertToRelativePath(const std::string& absolutePath) const = 0;
    /// Takes and gives absolute paths.
    virtual std::vector<std::string> GetAllFilesRecursively(const std::string& folderPath) const = 0;

    virtual bool FileExists(const std::string& relativePath) const = 0;
    /// Makes missing folders.
    virtual void SaveFile(const std::string& relativePath, std::string_view contents) = 0;
    virtual std::string LoadFile(const std::string& relativePath) = 0;
    /// A missing file or folder is no error.
    virtual void DeleteFile(const std::string& relativePath) = 0;
    /// The destination must not exist.
    virtual void MoveFile(const std::string& relativeSource, const std::string& relativeDestination) = 0;
    virtual void CopyFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) = 0;
    /// Does not wait for the disk: after a power cut the file may have its old name again.
    virtual void MoveFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) = 0;

    virtual void CreateDirectory(const std::string& relativePath) = 0;
    virtual bool DirectoryExists(const std::string& relativePath) const = 0;
    /// With everything below it. The base itself, which holds the saves and their key, is refused.
    virtual void DeleteDirectory(const std::string& relativePath) = 0;

    /// Each looks at what lies directly in the folder. The first failure ends the walk and fails the task.
    virtual Task<> DeleteFilteredFilesInDirectory(std::string relativePath, FilterFileNameAndPath filter,
                                                  YieldCall yieldCall = {}) = 0;
    virtual Task<> DeleteFilteredDirectoriesInDirectory(std::string installDirectory, FilterPath filter,
                                                        YieldCall yieldCall = {}) = 0;

    /// MD5 of the stored bytes, as 32 hexadecimal digits in lower case.
    virtual std::string CalculateFileChecksum(const std::string& relativeFilePath) const = 0;
    /// The rest of the stream becomes the content of the file. Made for bulk: it is not safe against a crash.
    virtual void CopyStreamToPath(std::istream& sourceStream, const std::string& absoluteDestinationPath) = 0;
    /// Waits until a file's content, or the names in a folder, have reached the disk. For what was written in bulk.
    virtual void Flush(const std::string& relativePath) = 0;
};

}  // namespace Veskar::Core::FileManagement
