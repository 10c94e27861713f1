#pragma once

// Tells what in an install folder belongs to nobody, and is to be deleted. That includes a file where an archive
// needs its folder, a folder where a download needs its file, and another file's content: an earlier manifest may have
// left any of these.

#include <map>
#include <set>
#include <unordered_map>

#include "content/dlc/DLCFile.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

/// Each file under its destination and its installation path, both in their full form.
using FilesByPath = std::unordered_map<std::string, const DLCFile*>;

/// Where that comes from which lies under a destination's name. None is known for what came before this was kept.
using OriginsByName = std::map<std::string, std::string>;

class UnreferencedFilesFilter {
public:
    /// `blackList` holds names that are spared. The maps are looked at as they are at each question.
    UnreferencedFilesFilter(std::set<std::string> blackList, const FilesByPath& dlcFilesMapByDestination,
                            const OriginsByName& originsByName)
        : _blackList(std::move(blackList)),
          _dlcFilesMapByDestination(dlcFilesMapByDestination),
          _originsByName(originsByName) {}

    bool Filter(const std::string& fileName, const std::string& filePath) const;
    bool FilterFolder(const std::string& path) const;

private:
    const DLCFile* OwnerOf(const std::string& path) const;
    bool IsRunningDownload(const std::string& filePath) const;

    std::set<std::string> _blackList;
    const FilesByPath& _dlcFilesMapByDestination;
    const OriginsByName& _originsByName;
};

}  // namespace Veskar::Core::DLCService::Files::Catalogs
