/*
 * Plain data: the depth of a check, an entry for each directory and file reported, and one overall
 * result. An entry can carry several issues at once.
 */
#pragma once

// What a check of a pack's folder has found.

#include <string>
#include <vector>

namespace Veskar::Framework::Content {

// Ordered from the least to the most thorough, so depths can be compared with `<`. A new one
// belongs at its place in that order.
enum class IntegrityDepth {
    None,
    DirectoryExists,
    DirectoryAndFilesExist,
    DirectoryAndFilesMatchSize,
    DirectoryAndFilesMatchHash,
};
enum class IntegrityReportDetail { None, IssuesOnly, Full };
enum class IntegrityState { Missing, Corrupt, Intact };
enum class FileIntegrityIssue { Missing, Unexpected, WrongSize, WrongHash };
enum class DirectoryIntegrityIssue { Missing, Unexpected };

struct IntegrityReport {
    struct Directory {
        std::string Name;
        std::vector<DirectoryIntegrityIssue> Issues;
    };

    struct File {
        std::string Name;
        // Starts as the worst state, so an entry that nobody fills in does not read as intact.
        IntegrityState Integrity = IntegrityState::Missing;
        std::vector<FileIntegrityIssue> Issues;
    };

    IntegrityDepth Depth = IntegrityDepth::None;
    std::vector<Directory> Directories;
    std::vector<File> Files;
    bool Passed = false;
};

}  // namespace Veskar::Framework::Content
