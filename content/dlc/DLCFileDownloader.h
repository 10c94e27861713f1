#pragma once

// Owns the download slots. A file is fetched under a temporary name and gets its own only when all of it has reached
// the disk. After a failed attempt it waits a random while; after the last one it is given up, and at once when the
// device cannot keep it.

#include <algorithm>
#include <map>
#include <optional>

#include "content/dlc/DLCFile.h"
#include "services/backoff/BackOffTracker.h"

namespace Veskar::Core::DLCService {

using DownloadBackOffTracker = CommunicationServices::Utils::BackOffTracker<std::string>;

class DLCFileDownloader {
public:
    /// "pack.zip" for "pack.zip.temp", and for the engine's "pack.zip.temp.0.part" which becomes that. None for a path
    /// or name that no download has on its way.
    static std::optional<std::string> DestinationOfTemporary(const std::string& path);

    explicit DLCFileDownloader(std::shared_ptr<FileManagement::IFileSystem> fileSystem);

    // Downloads under way keep their slot and their time-out.
    void SetDownloadSlots(std::uint32_t slots) { _downloadSlotsCount = std::clamp(slots, 1u, 10u); }
    void SetMaxDownloadAttempts(std::uint32_t attempts) { _maxDownloadAttempts = std::clamp(attempts, 1u, 10u); }
    void SetDownloadRequestTimeoutInSeconds(std::uint32_t seconds) { _downloadRequestTimeoutInSeconds = seconds; }

    bool HasFreeDownloadSlot() const { return _activeDownloads.size() < _downloadSlotsCount; }
    /// By file id.
    const DownloadBackOffTracker& BackOffTracker() const { return _backOffTracker; }
    bool TryGetDownloadProgressForFile(const std::string& dlcFileId, float& progress) const;

    /// One attempt, if a slot is free. Ends when the file has been told how it went.
    Task<> DownloadFileAsync(std::shared_ptr<DLCFile> file);
    /// Once a frame: aborts the downloads that have stalled.
    void Update();

private:
    /// Null when it cannot be sent.
    std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> SendRequest(const DLCFile& file) const;
    /// Throws unless the whole file is at its destination.
    Task<> ReceiveFile(std::shared_ptr<DLCFile> file,
                       std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> request) const;
    DLCFile::DownloadResult EvaluateFailure(const DLCFile& file, const std::exception& failure);

    std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    DownloadBackOffTracker _backOffTracker;
    std::map<std::string, std::shared_ptr<OrvaneWebRequestWithDownloadTimeout>> _activeDownloads;  // by file id
    std::uint32_t _downloadSlotsCount = 3;
    std::uint32_t _maxDownloadAttempts = 3;
    std::uint32_t _downloadRequestTimeoutInSeconds = 5;
};

}  // namespace Veskar::Core::DLCService
