#pragma once

// Folders that count as whole because they exist. Whenever the process or the power ends, such a folder is all of the
// old one, all of the new one, or absent. The work is done beside it, in NAME.draft, which is never worth keeping.
// Each throws what the file system throws.

#include <string>

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Framework::Content::WholeFolders {

/// Makes the folder from an archive, under the rules of `ExtractZip`, whose errors it throws too. One that is there
/// waits as NAME.old until its replacement has its name.
void Unzip(Core::FileManagement::IFileSystem& files, const std::string& archivePath, const std::string& folder);
/// After a replacement that was cut short: brings back the old folder if the new one has not come, and clears up.
void Recover(Core::FileManagement::IFileSystem& files, const std::string& folder);
void Delete(Core::FileManagement::IFileSystem& files, const std::string& folder);

}  // namespace Veskar::Framework::Content::WholeFolders
