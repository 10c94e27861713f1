#pragma once

#include <mutex>
#include <optional>
#include <unordered_set>

#include "engine/base/Disk.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Core::FileManagement {

/// All that works on the stored bytes, whatever they mean.
class FileSystem : public IFileSystem {
public:
    explicit FileSystem(std::string persistentDataPath, IDisk& disk = SystemDisk());

    std::string GetPath(const std::string& relativePath) const override;
    std::string ConvertToRelativePath(const std::string& absolutePath) const override;
    std::vector<std::string> GetAllFilesRecursively(const std::string& folderPath) const override;
    bool FileExists(const std::string& relativePath) const override;
    void DeleteFile(const std::string& relativePath) override;
    void MoveFile(const std::string& relativeSource, const std::string& relativeDestination) override;
    void CopyFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) override;
    void MoveFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) override;
    void CreateDirectory(const std::string& relativePath) override;
    bool DirectoryExists(const std::string& relativePath) const override;
    void DeleteDirectory(const std::string& relativePath) override;
    Task<> DeleteFilteredFilesInDirectory(std::string relativePath, FilterFileNameAndPath filter,
                                          YieldCall yieldCall = {}) override;
    Task<> DeleteFilteredDirectoriesInDirectory(std::string installDirectory, FilterPath filter,
                                                YieldCall yieldCall = {}) override;
    std::string CalculateFileChecksum(const std::string& relativeFilePath) const override;
    void CopyStreamToPath(std::istream& sourceStream, const std::string& absoluteDestinationPath) override;
    void Flush(const std::string& relativePath) override;

    const std::string& GetBasePath() const { return _persistentDataPath; }
    static void DeleteFileWithAbsolutePath(const std::string& absolutePath);
    static void DeleteDirectoryWithAbsolutePath(const std::string& absolutePath);
    /// Each gives the absolute paths of what lies directly in the folder, in alphabetical order.
    std::vector<std::string> GetFilesInDirectory(const std::string& relativePath) const;
    std::vector<std::string> GetDirectoriesInDirectory(const std::string& relativePath) const;

    /// Turns every backslash into a slash, as all of these do.
    static std::string SanitisePath(std::string_view path);
    /// A rooted `path` stands alone.
    static std::string CombinePath(std::string_view basePath, std::string_view path);
    /// Absolute, and without "." and "..".
    static std::string GetFullPath(std::string_view path);
    static std::string GetFileNameWithoutExtension(std::string_view filePath);
    static std::string GetDirectoryName(std::string_view filePath);
    static std::string GetFileNameFromPath(std::string_view path);
    /// With its dot.
    static std::string GetFileExtension(std::string_view path);

protected:
    void WriteBytes(const std::string& relativePath, std::string_view bytes, FileAccess access = FileAccess::Usual);
    std::string ReadBytes(const std::string& relativePath) const;
    /// For a file that an earlier run wrote, which may have ended before it could flush the name.
    void FlushName(const std::string& relativePath);

private:
    /// The full path, or none where it lies outside the base.
    std::optional<std::string> Locate(const std::string& relativePath) const;
    std::string FolderAt(const std::string& relativePath) const;
    std::string FileAt(const std::string& relativePath) const;
    void MakeLastingFolder(const std::string& folder);

    std::string _persistentDataPath;
    std::string _root;  // the base as a full path
    IDisk& _disk;
    std::recursive_mutex _foldersMutex;
    std::unordered_set<std::string> _lastingFolders;  // their names are known to have reached the disk
};

/// Stores bytes as they are. Several threads may use one at once, each for files of its own; the two walks that give a
/// task belong to the main thread.
class UnencryptedFileSystem : public FileSystem {
public:
    using FileSystem::FileSystem;

    void SaveFile(const std::string& relativePath, std::string_view contents) override {
        WriteBytes(relativePath, contents);
    }
    std::string LoadFile(const std::string& relativePath) override { return ReadBytes(relativePath); }
};

}  // namespace Veskar::Core::FileManagement
