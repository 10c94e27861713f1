#include "content/dlc/DLCFileDownloader.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/OrvaneWebRequestWithDownloadTimeout.h"
#include "engine/base/Clock.h"
#include "engine/base/Tasks.h"
#include "services/files/IFileSystem.h"

namespace Veskar::Core::DLCService {
namespace {

constexpr std::int64_t k_minSecondsForRetries = 5;
constexpr std::int64_t k_maxSecondsForRetries = 120;
constexpr const char* k_temporaryEnding = ".temp";

struct StorageError : Error {
    using Error::Error;
};

std::string TemporaryPathOf(const DLCFile& file) {
    return file.DestinationFilePath() + k_temporaryEnding;
}

/// Flushed first: after a power cut the destination's name must not stand for half a file.
void MoveIntoPlace(FileManagement::IFileSystem& files, const std::string& temporary, const std::string& destination) {
    try {
        files.Flush(temporary);
        files.MoveFileAndOverwrite(temporary, destination);
    } catch (const std::exception& failure) {
        files.DeleteFile(temporary);
        throw StorageError(failure.what());
    }
}

}  // namespace

std::optional<std::string> DLCFileDownloader::DestinationOfTemporary(const std::string& path) {
    const std::size_t ending = path.rfind(k_temporaryEnding);
    const bool isTemporary = path.ends_with(k_temporaryEnding) || (ending != path.npos && path.ends_with(".part"));
    return isTemporary ? std::optional(path.substr(0, ending)) : std::nullopt;
}

DLCFileDownloader::DLCFileDownloader(std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _fileSystem(std::move(fileSystem)),
      _backOffTracker(
          DownloadBackOffTracker::CreateBackOffTrackerFullJitter(k_minSecondsForRetries, k_maxSecondsForRetries)) {}

bool DLCFileDownloader::TryGetDownloadProgressForFile(const std::string& dlcFileId, float& progress) const {
    const auto download = _activeDownloads.find(dlcFileId);
    const bool isActive = download != _activeDownloads.end();
    progress = isActive ? download->second->GetDownloadProgress() : 0;
    return isActive;
}

void DLCFileDownloader::Update() {
    for (const auto& [id, request] : _activeDownloads) request->Update();
}

Task<> DLCFileDownloader::DownloadFileAsync(std::shared_ptr<DLCFile> file) {
    if (!HasFreeDownloadSlot()) co_return;
    if (file->State() != DLCFile::FSMState::ReadyToDownload) {
        co_return DLCLog().ErrorFormat("[DLCService] The file is not ready for download! Current State '{0}'",
                                       file->State());
    }
    if (_activeDownloads.contains(file->Id())) co_return;  // another manifest names the same address

    const auto request = SendRequest(*file);
    if (request) _activeDownloads.emplace(file->Id(), request);
    file->OnDownloadStarted(request);
    if (!request) co_return file->OnDownloadCompleted(DLCFile::DownloadResult::CriticalFailure);

    auto result = DLCFile::DownloadResult::Success;
    try {
        co_await ReceiveFile(file, request);
        _backOffTracker.TrackAttemptSuccessful(file->Id());
    } catch (const std::exception& failure) {
        result = EvaluateFailure(*file, failure);
    }
    _activeDownloads.erase(file->Id());
    file->OnDownloadCompleted(result);
}

std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> DLCFileDownloader::SendRequest(const DLCFile& file) const {
    try {
        return std::make_shared<OrvaneWebRequestWithDownloadTimeout>(file.SourceURL(), TemporaryPathOf(file),
                                                                     _downloadRequestTimeoutInSeconds);
    } catch (const ArgumentError& failure) {
        DLCLog().ErrorFormat("[DLCService] Impossible to start the download! Error: {0}", failure.what());
        return nullptr;
    }
}

Task<> DLCFileDownloader::ReceiveFile(std::shared_ptr<DLCFile> file,
                                      std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> request) const {
    // A request that fails leaves no file behind.
    const WebResponse response = co_await request->AwaitResponse();
    if (response.Outcome == WebOutcome::DataError) throw StorageError(response.ErrorText);
    if (response.Outcome != WebOutcome::Success) throw Error(response.ErrorText);

    DLCLog().VerboseFormat("[DLCService] Download task for DLCFile '{0}' succeeded", file->IdForLog());
    co_await RunOnWorker(
        [files = _fileSystem, temporary = TemporaryPathOf(*file), destination = file->DestinationFilePath()] {
            MoveIntoPlace(*files, files->ConvertToRelativePath(temporary), files->ConvertToRelativePath(destination));
        });
}

DLCFile::DownloadResult DLCFileDownloader::EvaluateFailure(const DLCFile& file, const std::exception& failure) {
    _backOffTracker.TrackAttemptFailed(file.Id(), Clock::RunningTime());
    const bool isOfStorage = dynamic_cast<const StorageError*>(&failure);
    const bool hasAttemptsLeft = !isOfStorage && _backOffTracker.GetAttemptsCount(file.Id()) < _maxDownloadAttempts;

    if (hasAttemptsLeft && file.UninstallRequested()) {
        DLCLog().VerboseFormat("[DLCService] Download task for file '{0}' cancelled", file.IdForLog());
        _backOffTracker.RemoveTracker(file.Id());
        return DLCFile::DownloadResult::Cancelled;
    }

    DLCLog().WarnFormat("[DLCService] Download task for file '{0}' failed with error: {1}", file.IdForLog(),
                        failure.what());
    if (hasAttemptsLeft) return DLCFile::DownloadResult::FailureToRetry;
    _backOffTracker.RemoveTracker(file.Id());
    return isOfStorage ? DLCFile::DownloadResult::StorageFailure : DLCFile::DownloadResult::CriticalFailure;
}

}  // namespace Veskar::Core::DLCService
