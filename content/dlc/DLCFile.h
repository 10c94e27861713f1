#pragma once

// One downloadable file, from its manifest entry to its purge:
//
//     Initialise -> ReadyToDownload -> Downloading -> ReadyToInstall -> Installing -> Installed
//     Installed -> Uninstalling -> Initialise, or ReadyToPurge
//
// `Initialise` skips what the disk or the build has made needless. Trouble is a state too: `CriticalError` deletes
// what is on the disk, and waits for a reset or a purge. Its catalogue starts a file, the downloader and the installer
// move it on. It is always held by a `shared_ptr`, and keeps itself alive while a step is under way. Main thread only.

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Task.h"
#include "engine/reflect/Members.h"

namespace Veskar::Core::FileManagement {
struct IFileSystem;
}

namespace Veskar::Core::DLCService {

class OrvaneWebRequestWithDownloadTimeout;

struct DLCFileDescription {
    std::string SourceURL;
    std::string FileName;  // as its manifest calls it
    std::string DestinationFilePath;
    std::string Checksum;  // MD5
    bool UseChecksum = false;
    std::int64_t DownloadSize = 0;       // bytes, as its manifest says
    std::string BuiltInResourcesFolder;  // of the assets, where the build may have a copy
    std::string Origin;                  // tells its content from any other, at whatever address it lies
};

class DLCFile : public std::enable_shared_from_this<DLCFile> {
public:
    enum class Type { None = -1, Asset, Zip, Count };
    ORVANE_NESTED_ENUM(Type, None, Asset, Zip, Count)

    enum class FSMState {
        None = -1,
        Initialise,
        ReadyToDownload,
        Downloading,
        ReadyToInstall,
        Installing,
        Installed,
        Uninstalling,
        ReadyToPurge,
        CriticalError,
    };
    ORVANE_NESTED_ENUM(FSMState, None, Initialise, ReadyToDownload, Downloading, ReadyToInstall, Installing, Installed,
                       Uninstalling, ReadyToPurge, CriticalError)

    enum class ErrorType { None = -1, MissingFiles, VerificationFailure, DownloadFailure, InstallationFailure };
    ORVANE_NESTED_ENUM(ErrorType, None, MissingFiles, VerificationFailure, DownloadFailure, InstallationFailure)

    /// A `StorageFailure` is the device's, as when its disk is full: another try would cost the same bytes for nothing.
    enum class DownloadResult { Success, FailureToRetry, CriticalFailure, StorageFailure, Cancelled };

    /// What is to become of it. A purge is an uninstall after which the file leaves its catalogue.
    enum class UninstallAction { None = 0, Uninstall = 1, Purge = 2 };

    using StateChangeCallback = std::function<void(const std::string& id, FSMState newState)>;
    using InstallationCompletedCallback = std::function<void(const std::string& id)>;

    /// The callback hears of a new state before that state's work begins, and may lead the file out of it.
    DLCFile(DLCFileDescription description, StateChangeCallback onStateChange,
            std::shared_ptr<FileManagement::IFileSystem> fileSystem);
    virtual ~DLCFile() = default;

    /// The address at which this start has found it first.
    const std::string& Id() const { return _id; }
    /// Without the query, which may be a signature.
    std::string IdForLog() const;
    const std::string& SourceURL() const { return _description.SourceURL; }
    /// For the downloads to come.
    void SetSourceURL(const std::string& address) { _description.SourceURL = address; }
    const std::string& Origin() const { return _description.Origin; }
    /// Whether what has come from there, and lies under this file's name, is its own. With a checksum the name decides:
    /// whoever changes such a file names it anew.
    bool CanHaveContentFrom(const std::string& origin) const {
        return origin == Origin() || !_description.Checksum.empty();
    }
    const std::string& FileName() const { return _description.FileName; }
    const std::string& DestinationFilePath() const { return _description.DestinationFilePath; }
    std::string DestinationName() const;
    /// Where its content is found once it is installed: the file itself, or the folder of an archive.
    const std::string& InstallationFilePath() const { return _installationFilePath; }
    std::int64_t DownloadSize() const { return _description.DownloadSize; }
    bool IsValid() const;

    FSMState State() const { return _state; }
    /// `None` outside `CriticalError`.
    ErrorType Error() const { return _error; }

    /// Only a file above 0 is downloaded. Entering `Initialise` sets it to 0.
    float DownloadPriority() const { return _downloadPriority; }
    /// At most 1, and -1 for all that is negative.
    void SetDownloadPriority(float priority);

    /// Also for a purge.
    bool UninstallRequested() const { return _uninstallAction != UninstallAction::None; }
    bool PurgeRequested() const { return _uninstallAction == UninstallAction::Purge; }
    void RequestUninstall() { RequestUninstallAction(UninstallAction::Uninstall); }
    void RequestPurge() { RequestUninstallAction(UninstallAction::Purge); }
    /// Replaces an earlier request, and `None` takes it back. A download is aborted; other work is finished first.
    void RequestUninstallAction(UninstallAction action);

    void Initialise() { NextState(FSMState::Initialise); }
    void ResetErrorState();

    // For the downloader and the installer.
    void OnDownloadStarted(std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> request);
    void OnDownloadCompleted(DownloadResult result);
    /// The callback comes exactly once, however the installation ends.
    void OnInstallStarted(InstallationCompletedCallback onCompleted);
    /// For whoever finds that he cannot use what was installed: the installation counts as failed.
    void RejectInstallation();

protected:
    struct Outcome {
        FSMState State;
        ErrorType Error = ErrorType::None;
    };

    // A step that throws counts as an `InstallationFailure`.
    virtual Task<Outcome> OnEnterInitialiseStateAsync();
    virtual Task<Outcome> OnEnterInstallStateAsync();
    /// Logs what it cannot delete, and never fails.
    virtual Task<> DeleteAllFiles();

    bool UsesChecksum() const { return _description.UseChecksum; }
    bool DestinationExists() const;
    /// False when the build has no copy.
    Task<bool> TryCopyFromBuiltInResources();
    /// Runs `deletion` on a worker, and logs what it throws.
    static Task<> DeleteOnWorker(std::string path, std::function<void()> deletion);

    const std::shared_ptr<FileManagement::IFileSystem> _fileSystem;
    std::string _installationFilePath;

private:
    void NextState(FSMState nextState, ErrorType error = ErrorType::None);
    Task<> EnterInitialise();
    Task<> EnterInstalling();
    Task<> EnterUninstalling();
    void FollowRequest();
    void CleanUpAfterError();
    Task<Outcome> VerifyAndInstall();
    Task<ErrorType> VerifyDestination();
    /// What a step gives, or the error state if it throws.
    Task<Outcome> OutcomeOf(Task<Outcome> step) const;
    /// Logs an error when it is not.
    bool IsIn(FSMState expected, const char* call, const char* expectation) const;

    DLCFileDescription _description;
    const std::string _id = _description.SourceURL;
    FSMState _state = FSMState::None;
    ErrorType _error = ErrorType::None;
    int _transitionCount = 0;
    float _downloadPriority = 0;
    UninstallAction _uninstallAction = UninstallAction::None;
    StateChangeCallback _onStateChangeCallback;
    InstallationCompletedCallback _onInstallationCompletedCallback;
    std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> _webDownloadRequest;
    Task<> _errorCleanUp;  // from `CriticalError` until the next `Initialise` has waited for it
};

/// MD5 of a file, on any thread. Empty, with an error in the log, when it cannot be read.
std::string CalculateChecksum(const FileManagement::IFileSystem& fileSystem, const std::string& path);

}  // namespace Veskar::Core::DLCService
