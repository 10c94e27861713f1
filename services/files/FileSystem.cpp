#include "services/files/FileSystem.h"

#include <algorithm>
#include <cerrno>
#include <filesystem>
#include <fstream>

#include "engine/base/Format.h"
#include "engine/base/ReadFile.h"
#include "engine/base/ReplaceFile.h"
#include "engine/base/Text.h"
#include "services/files/Cryptography.h"

namespace Veskar::Core::FileManagement {
namespace {

namespace fs = std::filesystem;

constexpr const char* k_draftEnding = ".draft";

void Check(std::error_code failure, const std::string& path) {
    if (failure == std::errc::no_such_file_or_directory) throw FileNotFoundError(path);
    if (failure) throw std::system_error(failure, path);
}

void CheckStream(bool isSound, const std::string& path) {
    if (!isSound) Check({errno != 0 ? errno : EIO, std::generic_category()}, path);
}

bool IsMissing(std::error_code failure) {
    return failure == std::errc::no_such_file_or_directory || failure == std::errc::not_a_directory;
}

template <class Walk>
std::vector<std::string> List(const std::string& folder, fs::file_type kind) {
    std::vector<std::string> paths;
    for (const fs::directory_entry& entry : Walk(folder)) {
        if (entry.status().type() == kind) paths.push_back(entry.path().string());
    }
    std::sort(paths.begin(), paths.end());
    return paths;
}

std::string WithoutClosingSlash(std::string path) {
    if (path.size() > 1 && path.ends_with('/')) path.pop_back();
    return path;
}

/// Holds the walk without the file system, which may be gone before the walk is over.
Task<> DeleteEach(std::vector<std::string> paths, IFileSystem::FilterPath filter, void (*remove)(const std::string&),
                  IFileSystem::YieldCall yieldCall) {
    for (const std::string& path : paths) {
        if (filter(path)) remove(path);
        if (yieldCall) co_await yieldCall();
    }
}

}  // namespace

FileSystem::FileSystem(std::string persistentDataPath, IDisk& disk)
    : _persistentDataPath(std::move(persistentDataPath)),
      _root(WithoutClosingSlash(GetFullPath(_persistentDataPath))),
      _disk(disk) {}

std::string FileSystem::GetPath(const std::string& relativePath) const {
    FolderAt(relativePath);
    return CombinePath(_persistentDataPath, relativePath);
}

std::string FileSystem::ConvertToRelativePath(const std::string& absolutePath) const {
    return Replace(absolutePath, SanitisePath(_persistentDataPath) + "/", "");
}

std::vector<std::string> FileSystem::GetAllFilesRecursively(const std::string& folderPath) const {
    return List<fs::recursive_directory_iterator>(folderPath, fs::file_type::regular);
}

bool FileSystem::FileExists(const std::string& relativePath) const {
    const std::optional<std::string> path = Locate(relativePath);
    return path && fs::is_regular_file(*path);
}

void FileSystem::DeleteFile(const std::string& relativePath) {
    const std::string path = FileAt(relativePath);
    const std::error_code failure = _disk.RemoveFile(path);
    if (!IsMissing(failure)) Check(failure, path);

    // A file that is missing may have been deleted by a run that ended before it could flush that.
    if (fs::is_directory(GetDirectoryName(path))) FlushName(relativePath);
}

void FileSystem::MoveFile(const std::string& relativeSource, const std::string& relativeDestination) {
    const std::string source = FileAt(relativeSource);
    const std::string destination = FileAt(relativeDestination);
    if (!FileExists(relativeSource)) throw FileNotFoundError(source);
    if (fs::exists(destination)) Check(std::make_error_code(std::errc::file_exists), destination);

    Check(_disk.Rename(source, destination), destination);
    FlushName(relativeDestination);
    if (GetDirectoryName(source) != GetDirectoryName(destination)) FlushName(relativeSource);
}

void FileSystem::CopyFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) {
    const std::string path = FileAt(relativeDestination);
    Check(ReplaceFile(path, path + k_draftEnding, ReadBytes(relativeSource), FileAccess::Usual, _disk), path);
}

void FileSystem::MoveFileAndOverwrite(const std::string& relativeSource, const std::string& relativeDestination) {
    const std::string source = FileAt(relativeSource);
    Check(_disk.Rename(source, FileAt(relativeDestination)), source);
}

void FileSystem::CreateDirectory(const std::string& relativePath) {
    MakeLastingFolder(FolderAt(relativePath));
}

bool FileSystem::DirectoryExists(const std::string& relativePath) const {
    const std::optional<std::string> path = Locate(relativePath);
    return path && fs::is_directory(*path);
}

void FileSystem::DeleteDirectory(const std::string& relativePath) {
    const std::string folder = FolderAt(relativePath);
    if (folder == _root) {
        throw ArgumentError("relativePath", Format("The path \"{0}\" names all of {1}.", relativePath, _root));
    }
    DeleteDirectoryWithAbsolutePath(folder);
}

Task<> FileSystem::DeleteFilteredFilesInDirectory(std::string relativePath, FilterFileNameAndPath filter,
                                                  YieldCall yieldCall) {
    const FilterPath byPath = [&filter](const std::string& path) { return filter(GetFileNameFromPath(path), path); };
    co_await DeleteEach(GetFilesInDirectory(relativePath), byPath, DeleteFileWithAbsolutePath, yieldCall);
}

Task<> FileSystem::DeleteFilteredDirectoriesInDirectory(std::string installDirectory, FilterPath filter,
                                                        YieldCall yieldCall) {
    co_await DeleteEach(GetDirectoriesInDirectory(installDirectory), filter, DeleteDirectoryWithAbsolutePath,
                        yieldCall);
}

std::string FileSystem::CalculateFileChecksum(const std::string& relativeFilePath) const {
    const std::string path = FileAt(relativeFilePath);
    Cryptography::Md5 digest;
    Check(ReadFileInPieces(path, [&](std::string_view piece) { digest.Add(piece); }), path);
    return digest.FinishAsText();
}

void FileSystem::CopyStreamToPath(std::istream& sourceStream, const std::string& absoluteDestinationPath) {
    std::ofstream file(absoluteDestinationPath, std::ios::binary);
    CheckStream(file.good(), absoluteDestinationPath);
    char piece[1 << 15];
    while (sourceStream.read(piece, sizeof piece).gcount() > 0) file.write(piece, sourceStream.gcount());
    CheckStream(sourceStream.eof() && !sourceStream.bad(), absoluteDestinationPath);
    file.close();
    CheckStream(file.good(), absoluteDestinationPath);
}

void FileSystem::Flush(const std::string& relativePath) {
    const std::string path = FolderAt(relativePath);
    Check(_disk.Flush(path), path);
}

void FileSystem::DeleteFileWithAbsolutePath(const std::string& absolutePath) {
    const std::error_code failure = SystemDisk().RemoveFile(absolutePath);
    if (!IsMissing(failure)) Check(failure, absolutePath);
}

void FileSystem::DeleteDirectoryWithAbsolutePath(const std::string& absolutePath) {
    if (!fs::is_directory(absolutePath)) throw FileNotFoundError(absolutePath);
    fs::remove_all(absolutePath);
}

std::vector<std::string> FileSystem::GetFilesInDirectory(const std::string& relativePath) const {
    return List<fs::directory_iterator>(FolderAt(relativePath), fs::file_type::regular);
}

std::vector<std::string> FileSystem::GetDirectoriesInDirectory(const std::string& relativePath) const {
    return List<fs::directory_iterator>(FolderAt(relativePath), fs::file_type::directory);
}

std::string FileSystem::SanitisePath(std::string_view path) {
    return Replace(path, "\\", "/");
}

std::string FileSystem::CombinePath(std::string_view basePath, std::string_view path) {
    if (path.empty()) return SanitisePath(basePath);
    return (fs::path(SanitisePath(basePath)) / SanitisePath(path)).string();
}

std::string FileSystem::GetFullPath(std::string_view path) {
    return fs::absolute(path.empty() ? "." : SanitisePath(path)).lexically_normal().string();
}

std::string FileSystem::GetFileNameWithoutExtension(std::string_view filePath) {
    const std::string name = GetFileNameFromPath(filePath);
    return name.substr(0, name.rfind('.'));
}

std::string FileSystem::GetDirectoryName(std::string_view filePath) {
    return fs::path(SanitisePath(filePath)).parent_path().string();
}

std::string FileSystem::GetFileNameFromPath(std::string_view path) {
    return fs::path(SanitisePath(path)).filename().string();
}

std::string FileSystem::GetFileExtension(std::string_view path) {
    const std::string name = GetFileNameFromPath(path);
    const std::size_t dot = name.rfind('.');
    return dot == name.npos || name.ends_with('.') ? "" : name.substr(dot);
}

void FileSystem::WriteBytes(const std::string& relativePath, std::string_view bytes, FileAccess access) {
    const std::string path = FileAt(relativePath);
    MakeLastingFolder(GetDirectoryName(path));
    Check(ReplaceFile(path, path + k_draftEnding, bytes, access, _disk), path);
}

std::string FileSystem::ReadBytes(const std::string& relativePath) const {
    const std::string path = FileAt(relativePath);
    std::string bytes;
    Check(ReadFileInPieces(path, [&](std::string_view piece) { bytes += piece; }), path);
    return bytes;
}

void FileSystem::FlushName(const std::string& relativePath) {
    const std::string folder = GetDirectoryName(FileAt(relativePath));
    Check(_disk.Flush(folder), folder);
}

std::optional<std::string> FileSystem::Locate(const std::string& relativePath) const {
    // The system would read a path only up to its first zero byte.
    if (relativePath.find('\0') != relativePath.npos) return std::nullopt;

    std::string path = WithoutClosingSlash(GetFullPath(CombinePath(_persistentDataPath, relativePath)));
    if (path != _root && !path.starts_with(_root == "/" ? _root : _root + "/")) return std::nullopt;
    return path;
}

std::string FileSystem::FolderAt(const std::string& relativePath) const {
    if (std::optional<std::string> path = Locate(relativePath)) return *path;
    throw ArgumentError("relativePath", Format("The path \"{0}\" leads out of {1}.", relativePath, _root));
}

std::string FileSystem::FileAt(const std::string& relativePath) const {
    std::string path = FolderAt(relativePath);
    if (path == _root) throw ArgumentError("relativePath", Format("The path \"{0}\" names no file.", relativePath));
    return path;
}

/// A file is only as safe as the names of the folders above it. One that is there already may stem from a run that
/// ended before flushing it, so each is flushed once.
void FileSystem::MakeLastingFolder(const std::string& folder) {
    const std::lock_guard lock(_foldersMutex);
    const bool exists = fs::is_directory(folder);
    if (exists && (folder.size() <= _root.size() || _lastingFolders.contains(folder))) return;

    const std::string parent = GetDirectoryName(folder);
    MakeLastingFolder(parent);
    if (!exists) {
        // Another file system over the same base may have been quicker.
        const std::error_code failure = _disk.MakeFolder(folder);
        if (failure != std::errc::file_exists || !fs::is_directory(folder)) Check(failure, folder);
    }
    Check(_disk.Flush(parent), parent);
    _lastingFolders.insert(folder);
}

}  // namespace Veskar::Core::FileManagement
