#pragma once

// Which file is next: the one of the highest priority, and among equals the first. Null when there is none.

#include <span>

#include "content/dlc/DLCFileDownloader.h"

namespace Veskar::Core::DLCService::DLCFilePrioritiser {

/// Passes over files whose priority is not above 0, and those that wait after a failed attempt.
DLCFile* GetNextFileToDownload(std::span<DLCFile* const> filesToDownload, const DownloadBackOffTracker& tracker);
DLCFile* GetNextFileToInstall(std::span<DLCFile* const> filesToInstall);

}  // namespace Veskar::Core::DLCService::DLCFilePrioritiser
