/*
 * Decides whether a file or folder found on disk is to be deleted; true means delete. Both
 * questions look up the path's owner, then check that the right kind of thing lies there.
 */
#include "content/dlc/UnreferencedFilesFilter.h"

#include "content/dlc/DLCFileDownloader.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

bool UnreferencedFilesFilter::Filter(const std::string& fileName, const std::string& filePath) const {
    // These come first because a temporary file has no owner under its own path and would
    // otherwise be deleted in mid-download.
    if (fileName.starts_with('.') || _blackList.contains(fileName) || IsRunningDownload(filePath)) return false;

    const DLCFile* owner = OwnerOf(filePath);
    // An owned path that is not the destination is the installation path, where a folder belongs
    // and not a file. `FilterFolder` tests the reverse.
    return !owner || filePath != owner->DestinationFilePath();
}

bool UnreferencedFilesFilter::FilterFolder(const std::string& path) const {
    const DLCFile* owner = OwnerOf(path);
    return !owner || path == owner->DestinationFilePath();
}

const DLCFile* UnreferencedFilesFilter::OwnerOf(const std::string& path) const {
    const auto found = _dlcFilesMapByDestination.find(path);
    if (found == _dlcFilesMapByDestination.end()) return nullptr;

    const auto origin = _originsByName.find(found->second->DestinationName());
    // Without a recorded origin the content is accepted; a recorded one that does not suit the
    // file leaves the path without an owner.
    return origin == _originsByName.end() || found->second->CanHaveContentFrom(origin->second) ? found->second
                                                                                               : nullptr;
}

bool UnreferencedFilesFilter::IsRunningDownload(const std::string& filePath) const {
    const std::optional<std::string> destination = DLCFileDownloader::DestinationOfTemporary(filePath);
    const DLCFile* owner = destination ? OwnerOf(*destination) : nullptr;
    return owner && owner->State() == DLCFile::FSMState::Downloading;
}

}  // namespace Veskar::Core::DLCService::Files::Catalogs
