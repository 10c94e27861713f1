#include "content/catalogue/WholeFolders.h"

#include "content/archives/ZipExtractor.h"
#include "services/files/FileSystem.h"

namespace Veskar::Framework::Content::WholeFolders {
namespace {

using Core::FileManagement::FileSystem;
using Core::FileManagement::IFileSystem;

constexpr const char* k_draftEnding = ".draft";
constexpr const char* k_oldEnding = ".old";

void Rename(IFileSystem& files, const std::string& from, const std::string& to) {
    files.MoveFileAndOverwrite(from, to);
    files.Flush(FileSystem::GetDirectoryName(to));
}

/// Deleting takes many steps, so the folder first gives up the name by which it counts.
void Discard(IFileSystem& files, const std::string& folder, const std::string& draft) {
    if (!files.DirectoryExists(folder)) return;

    Rename(files, folder, draft);
    files.DeleteDirectory(draft);
}

}  // namespace

void Unzip(IFileSystem& files, const std::string& archivePath, const std::string& folder) {
    const std::string draft = folder + k_draftEnding;
    Recover(files, folder);
    try {
        files.CreateDirectory(draft);
        Core::FileManagement::ExtractZip(files, archivePath, draft);
        if (files.DirectoryExists(folder)) Rename(files, folder, folder + k_oldEnding);
        Rename(files, draft, folder);
    } catch (const std::exception&) {
        Recover(files, folder);
        throw;
    }
    Discard(files, folder + k_oldEnding, draft);
}

void Recover(IFileSystem& files, const std::string& folder) {
    const std::string draft = folder + k_draftEnding;
    const std::string old = folder + k_oldEnding;
    if (files.DirectoryExists(old) && !files.DirectoryExists(folder)) Rename(files, old, folder);
    if (files.DirectoryExists(draft)) files.DeleteDirectory(draft);
    Discard(files, old, draft);
}

void Delete(IFileSystem& files, const std::string& folder) {
    Recover(files, folder);
    Discard(files, folder, folder + k_draftEnding);
}

}  // namespace Veskar::Framework::Content::WholeFolders
