#include "content/dlc/UnreferencedFilesFilter.h"

#include "content/dlc/DLCFileDownloader.h"

namespace Veskar::Core::DLCService::Files::Catalogs {

bool UnreferencedFilesFilter::Filter(const std::string& fileName, const std::string& filePath) const {
    return !fileName.starts_with('.') && !_blackList.contains(fileName) &&
           !_dlcFilesMapByDestination.contains(filePath) && !IsRunningDownload(filePath);
}

/// "pack.zip.temp", or the engine's "pack.zip.temp.0.part" which becomes that.
bool UnreferencedFilesFilter::IsRunningDownload(const std::string& filePath) const {
    if (!filePath.ends_with(DLCFileDownloader::TemporaryEnding) && !filePath.ends_with(".part")) return false;

    const auto owner =
        _dlcFilesMapByDestination.find(filePath.substr(0, filePath.rfind(DLCFileDownloader::TemporaryEnding)));
    return owner != _dlcFilesMapByDestination.end() && owner->second->State() == DLCFile::FSMState::Downloading;
}

}  // namespace Veskar::Core::DLCService::Files::Catalogs
