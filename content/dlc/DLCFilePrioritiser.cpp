#include "content/dlc/DLCFilePrioritiser.h"

#include "engine/base/Clock.h"

namespace Veskar::Core::DLCService::DLCFilePrioritiser {

DLCFile* GetNextFileToDownload(std::span<DLCFile* const> filesToDownload, const DownloadBackOffTracker& tracker) {
    DLCFile* next = nullptr;
    for (DLCFile* file : filesToDownload) {
        const float priorityToBeat = next ? next->DownloadPriority() : 0;
        if (file->DownloadPriority() > priorityToBeat && tracker.CanMakeAttempt(file->Id(), Clock::RunningTime()))
            next = file;
    }
    return next;
}

DLCFile* GetNextFileToInstall(std::span<DLCFile* const> filesToInstall) {
    return filesToInstall.empty() ? nullptr : *std::ranges::max_element(filesToInstall, {}, &DLCFile::DownloadPriority);
}

}  // namespace Veskar::Core::DLCService::DLCFilePrioritiser
