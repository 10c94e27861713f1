#pragma once

// Tells what in an install folder belongs to nobody, and is to be deleted. That includes a file where an archive
// needs its folder, and a folder where a download needs its file: an earlier manifest may have left either.

#include <set>
#include <unordered_map>

#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

/// Each file under its destination and its installation path, both in their full form.
using FilesByPath = std::unordered_map<std::string, const DLCFile*>;

class UnreferencedFilesFilter {
public:
    /// `blackList` holds names that are spared. The map is looked at as it is at each question.
    UnreferencedFilesFilter(std::set<std::string> blackList, const FilesByPath& dlcFilesMapByDestination)
        : _blackList(std::move(blackList)), _dlcFilesMapByDestination(dlcFilesMapByDestination) {}

    bool Filter(const std::string& fileName, const std::string& filePath) const;
    bool FilterFolder(const std::string& path) const;

private:
    const DLCFile* OwnerOf(const std::string& path) const;
    bool IsRunningDownload(const std::string& filePath) const;

    std::set<std::string> _blackList;
    const FilesByPath& _dlcFilesMapByDestination;
};

}  // namespace Veskar::Core::DLCService::Files::Catalogs
