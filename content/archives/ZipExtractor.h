#pragma once

// Unpacks a zip archive that nobody vouches for. Only plain files are written, and only below the folder that was
// named: a link, or an entry whose name leads out of it, is skipped with a warning. Entries are streamed, so their size
// costs no memory. Any thread may call.

#include <cstdint>
#include <string>

#include "engine/base/Errors.h"

namespace Veskar::Core::FileManagement {

struct IFileSystem;

/// The archive is unreadable, damaged or too large, or an entry is not as long as it says.
struct ArchiveError : Error {
    using Error::Error;
};

struct ExtractionRules {
    std::int64_t MaxBytes = 2LL << 30;
    int MaxFiles = 100'000;  // and as many folders
    /// Entries whose path in the folder begins with this are skipped: the caller keeps a file of its own there.
    std::string ReservedName;
};

/// Both paths lie below the base of `files`. When it returns, all files have reached the disk; an archive without any
/// makes no folder. Throws an `ArchiveError`, or what the file system throws; what was written until then stays.
void ExtractZip(IFileSystem& files, const std::string& archivePath, const std::string& folder,
                const ExtractionRules& rules = {});

}  // namespace Veskar::Core::FileManagement
