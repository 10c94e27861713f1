/*
 * Runs the life of one file as a state machine. Every change goes through `NextState`, which tells
 * the listener and then starts the work of the new state; that work ends in an outcome, which is
 * fed to `NextState` again. Checks, copies and deletions are coroutines, with hashing and deleting
 * on a worker, so calls can arrive between their steps. A request to uninstall or purge is
 * therefore only noted while work is under way, and `FollowRequest` acts on it in the next state
 * that is at rest. Failures become states instead of leaving as exceptions.
 */
#include "content/dlc/DLCFile.h"

#include "content/dlc/DLCLog.h"
#include "content/dlc/OrvaneWebRequestWithDownloadTimeout.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/ScopeExit.h"
#include "engine/base/Tasks.h"
#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "services/files/FileSystem.h"

namespace Veskar::Core::DLCService {

using FileManagement::FileSystem;

DLCFile::DLCFile(DLCFileDescription description, StateChangeCallback onStateChange,
                 std::shared_ptr<FileManagement::IFileSystem> fileSystem)
    : _fileSystem(std::move(fileSystem)),
      _installationFilePath(description.DestinationFilePath),
      _description(std::move(description)),
      _onStateChangeCallback(std::move(onStateChange)) {
    // `VerifyDestination` compares checksums letter by letter, so a manifest's upper case has to
    // go.
    _description.Checksum = ToLower(_description.Checksum);

    auto& check = DLCLog().Assert();
    check.IsFalse(SourceURL().empty(), "[DLCService] DLCFile Source URL is null or empty!");
    check.IsFalse(DestinationFilePath().empty(), "[DLCService] DLCFile destination filepath is null or empty!");
    check.IsFalse(UsesChecksum() && _description.Checksum.empty(),
                  "[DLCService] useChecksum enabled and checksum key is null or empty!");
    check.IsFalse(_description.BuiltInResourcesFolder.empty(),
                  "[DLCService] The built-it resources folder is null or empty!");
}

std::string DLCFile::IdForLog() const {
    return AddressForLog(Id());
}

std::string DLCFile::DestinationName() const {
    return FileSystem::GetFileNameFromPath(DestinationFilePath());
}

// Asks less than the constructor checks: a file without a folder for built-in copies is still
// valid.
bool DLCFile::IsValid() const {
    return !SourceURL().empty() && !DestinationFilePath().empty() && !(UsesChecksum() && _description.Checksum.empty());
}

void DLCFile::SetDownloadPriority(float priority) {
    // For example, 1.5 becomes 1 and -0.3 becomes -1.
    _downloadPriority = priority < 0 ? -1 : std::min(priority, 1.f);
}

void DLCFile::RequestUninstallAction(UninstallAction action) {
    _uninstallAction = action;
    // Anything but a purge takes the file back from the brink. `Initialise` then looks at the disk
    // afresh and clears the request.
    if (_state == FSMState::ReadyToPurge && !PurgeRequested()) return NextState(FSMState::Initialise);
    // The abort doesn't change the state here. That happens when the downloader reports through
    // `OnDownloadCompleted`; if the download succeeded after all, `FollowRequest` uninstalls it
    // from `ReadyToInstall`.
    if (_state == FSMState::Downloading && UninstallRequested() && _webDownloadRequest)
        _webDownloadRequest->TryAbortRequest();
    FollowRequest();
}

/// In a state in which no work is under way.
void DLCFile::FollowRequest() {
    switch (_state) {
        case FSMState::None:
        case FSMState::ReadyToDownload:
            if (PurgeRequested()) return NextState(FSMState::ReadyToPurge);
            _uninstallAction = UninstallAction::None;  // nothing is installed
            break;
        case FSMState::ReadyToInstall:
        case FSMState::Installed:
            if (UninstallRequested()) NextState(FSMState::Uninstalling);
            break;
        case FSMState::CriticalError:
            // A plain uninstall has nothing to add here, as the clean-up after the error deletes
            // the files anyway. A purge must still move the file on to `ReadyToPurge`.
            if (PurgeRequested()) NextState(FSMState::Uninstalling);
            break;
        default: break;
    }
}

void DLCFile::ResetErrorState() {
    if (_state != FSMState::CriticalError) return;

    CleanUpAfterError();  // a reset from inside the callback comes before the state has done this
    NextState(FSMState::Initialise);
}

void DLCFile::OnDownloadStarted(std::shared_ptr<OrvaneWebRequestWithDownloadTimeout> request) {
    if (!IsIn(FSMState::ReadyToDownload, "OnDownloadStarted", "ready for download")) return;

    _webDownloadRequest = std::move(request);
    NextState(FSMState::Downloading);
}

void DLCFile::OnDownloadCompleted(DownloadResult result) {
    if (!IsIn(FSMState::Downloading, "OnDownloadCompleted", "downloading")) return;

    // Dropped before the state changes, so that a later request can't abort a download that has
    // ended.
    _webDownloadRequest = nullptr;
    switch (result) {
        case DownloadResult::Success: return NextState(FSMState::ReadyToInstall);
        case DownloadResult::FailureToRetry:
            DLCLog().VerboseFormat(
                "[DLCService] The download of the file '{0}' failed going back to state 'ReadyToDownload' to retry "
                "again",
                IdForLog());
            // The priority survives this way back, since only `Initialise` sets it to 0.
            return NextState(FSMState::ReadyToDownload);
        case DownloadResult::CriticalFailure:
            DLCLog().WarnFormat("[DLCService] The download of the file '{0}' failed too many times. Stop retrying",
                                IdForLog());
            return NextState(FSMState::CriticalError, ErrorType::DownloadFailure);
        case DownloadResult::StorageFailure: return NextState(FSMState::CriticalError, ErrorType::InstallationFailure);
        case DownloadResult::Cancelled:
            return NextState(PurgeRequested() ? FSMState::ReadyToPurge : FSMState::Initialise);
    }
}

void DLCFile::OnInstallStarted(InstallationCompletedCallback onCompleted) {
    if (!IsIn(FSMState::ReadyToInstall, "OnInstallStarted", "ready for install")) return;

    // Must be stored before the change of state, which starts `EnterInstalling`. It has to hold a
    // function, because it is called there without a check.
    _onInstallationCompletedCallback = std::move(onCompleted);
    NextState(FSMState::Installing);
}

void DLCFile::RejectInstallation() {
    if (IsIn(FSMState::Installed, "RejectInstallation", "installed"))
        NextState(FSMState::CriticalError, ErrorType::InstallationFailure);
}

// A call that comes in the wrong state is logged and then ignored by its caller, so the file stays
// as it was.
bool DLCFile::IsIn(FSMState expected, const char* call, const char* expectation) const {
    if (_state == expected) return true;
    DLCLog().ErrorFormat("[DLCService] DLCFile::{0}: The file '{1}' is not {2}. Current state {3}", call, IdForLog(),
                         expectation, _state);
    return false;
}

void DLCFile::NextState(FSMState nextState, ErrorType error) {
    if (nextState == _state) return;
    DLCLog().VerboseFormat("[DLCService] File '{0}' is changing state from '{1}' to '{2}' - Error: {3}", IdForLog(),
                           _state, nextState, error);
    _state = nextState;
    // Overwritten at each change, so an error lasts no longer than the state it came with.
    _error = error;

    // The listener may let go of the last other owner, and the members are still needed after it
    // returns.
    const auto self = shared_from_this();
    const int transition = ++_transitionCount;
    // A listener that throws must not leave the file in a state whose work never began.
    if (_onStateChangeCallback) Guarded([&] { _onStateChangeCallback(Id(), nextState); });
    // The listener may have moved the file on, and that inner call has then started its own work.
    // If this change was number 5 and the inner one 6, the outer must stop. Comparing states would
    // not do, as the file may have left this state and come back to it.
    if (transition != _transitionCount) return;

    switch (_state) {
        case FSMState::Initialise: EnterInitialise(); break;
        case FSMState::Installing: EnterInstalling(); break;
        case FSMState::Uninstalling: EnterUninstalling(); break;
        // Deletion starts first, then a waiting purge is followed. `EnterUninstalling` waits for
        // that deletion before it begins its own.
        case FSMState::CriticalError: CleanUpAfterError(); [[fallthrough]];
        default: FollowRequest();
    }
}

Task<> DLCFile::EnterInitialise() {
    const auto self = shared_from_this();
    _downloadPriority = 0;
    _uninstallAction = UninstallAction::None;

    // Without this wait, the check below could still find a file that is just being deleted, and
    // take it for installed.
    co_await std::exchange(_errorCleanUp, {});
    const Outcome outcome = co_await OutcomeOf(OnEnterInitialiseStateAsync());
    NextState(outcome.State, outcome.Error);
}

Task<> DLCFile::EnterInstalling() {
    const auto self = shared_from_this();
    const Outcome outcome = co_await OutcomeOf(VerifyAndInstall());
    // The installer hears of the end while the file is still in `Installing`; the listener learns
    // the result afterwards. The member is emptied before the call.
    std::exchange(_onInstallationCompletedCallback, {})(Id());
    NextState(outcome.State, outcome.Error);
}

Task<> DLCFile::EnterUninstalling() {
    const auto self = shared_from_this();
    co_await std::exchange(_errorCleanUp, {});
    co_await DeleteAllFiles();
    // Read only after the deletion, so a request changed meanwhile counts: an uninstall raised to
    // a purge ends in `ReadyToPurge`.
    NextState(PurgeRequested() ? FSMState::ReadyToPurge : FSMState::Initialise);
}

void DLCFile::CleanUpAfterError() {
    // A clean-up that is already there is not started twice, as when a reset from the callback
    // came first.
    if (!_errorCleanUp) _errorCleanUp = DeleteAllFiles();
}

Task<DLCFile::Outcome> DLCFile::OutcomeOf(Task<Outcome> step) const {
    try {
        co_return co_await step;
    } catch (const std::exception& failure) {
        DLCLog().ErrorFormat("[DLCService] The file '{0}' failed in state '{1}' - Error: {2}", IdForLog(), _state,
                             failure.what());
        // Given back as a value, so that the caller still reaches its `NextState` and the file
        // doesn't stay stuck in a working state.
        co_return Outcome{FSMState::CriticalError, ErrorType::InstallationFailure};
    }
}

Task<DLCFile::Outcome> DLCFile::OnEnterInitialiseStateAsync() {
    const ErrorType error = co_await VerifyDestination();
    if (error == ErrorType::None) co_return Outcome{FSMState::Installed};
    // A file with the wrong checksum is not replaced at once. `CriticalError` deletes it, and
    // after a reset it counts as missing and can be downloaded again.
    if (error != ErrorType::MissingFiles) co_return Outcome{FSMState::CriticalError, error};

    const bool isCopied = co_await TryCopyFromBuiltInResources();
    co_return Outcome{isCopied ? FSMState::Installed : FSMState::ReadyToDownload};
}

Task<DLCFile::Outcome> DLCFile::VerifyAndInstall() {
    // After a download a missing file is an error too, while `Initialise` takes it as the normal
    // start.
    const ErrorType error = co_await VerifyDestination();
    if (error == ErrorType::None) co_return co_await OnEnterInstallStateAsync();

    DLCLog().ErrorFormat("[DLCService] Integrity check of the file '{0}' failed, error: '{1}'", DestinationFilePath(),
                         error);
    co_return Outcome{FSMState::CriticalError, error};
}

Task<DLCFile::Outcome> DLCFile::OnEnterInstallStateAsync() {
    // A plain file is ready where it lies. Derived types do their further work by overriding this.
    co_return Outcome{FSMState::Installed};
}

bool DLCFile::DestinationExists() const {
    return _fileSystem->FileExists(_fileSystem->ConvertToRelativePath(DestinationFilePath()));
}

Task<DLCFile::ErrorType> DLCFile::VerifyDestination() {
    if (!DestinationExists()) co_return ErrorType::MissingFiles;
    if (!UsesChecksum()) co_return ErrorType::None;

    // The worker gets its own copies of path and file system, and touches no member of the file.
    const std::string found = co_await RunOnWorker(
        [files = _fileSystem, path = DestinationFilePath()] { return CalculateChecksum(*files, path); });
    // An empty result means that the file could not be read. It must not pass, even where the
    // expected checksum is empty as well.
    co_return !found.empty() && found == _description.Checksum ? ErrorType::None : ErrorType::VerificationFailure;
}

Task<bool> DLCFile::TryCopyFromBuiltInResources() {
    // Built-in copies are looked up without their extension: "ui.zip" is sought as "ui".
    const std::string name = FileSystem::GetFileNameWithoutExtension(DestinationFilePath());
    const auto request = Assets::LoadAsync(FileSystem::CombinePath(_description.BuiltInResourcesFolder, name));
    while (!request->IsDone()) co_await NextFrame();

    const TextAsset* copy = request->Result<TextAsset>();
    if (!copy) co_return false;
    // Also unloads when saving throws, which `OutcomeOf` then turns into an `InstallationFailure`.
    const ScopeExit unload([copy] { Assets::Unload(*copy); });
    _fileSystem->SaveFile(_fileSystem->ConvertToRelativePath(DestinationFilePath()), copy->Bytes());
    DLCLog().VerboseFormat("[DLCService] Using asset embedded in the build for file: {0}", DestinationFilePath());
    co_return true;
}

Task<> DLCFile::DeleteAllFiles() {
    return DeleteOnWorker(DestinationFilePath(),
                          [files = _fileSystem, path = _fileSystem->ConvertToRelativePath(DestinationFilePath())] {
                              // Having nothing to delete is normal, for instance after a clean-up
                              // has already run.
                              if (files->FileExists(path)) files->DeleteFile(path);
                          });
}

// `path` serves only the log, since `deletion` brings its own. A failed deletion doesn't hold the
// file back: it goes on to its next state.
Task<> DLCFile::DeleteOnWorker(std::string path, std::function<void()> deletion) {
    try {
        co_await RunOnWorker(std::move(deletion));
    } catch (const std::exception& failure) {
        DLCLog().ErrorFormat("[DLCService] Encountered problems deleting the installed files in '{0}' - Error: {1}",
                             path, failure.what());
    }
}

std::string CalculateChecksum(const FileManagement::IFileSystem& fileSystem, const std::string& path) {
    try {
        // The file may vanish between the caller's look at the disk and this read, so its absence
        // is handled here as well. The handler for it must stand before the general one, as they
        // are tried in order.
        return fileSystem.CalculateFileChecksum(fileSystem.ConvertToRelativePath(path));
    } catch (const FileNotFoundError&) {
        DLCLog().ErrorFormat("[DLCService] The file '{0}' doesn't exist", path);
    } catch (const std::exception& failure) {
        DLCLog().ErrorFormat("[DLCService] CalculateChecksum: problems while calculating the checksum: '{0}'",
                             failure.what());
    }
    return "";
}

}  // namespace Veskar::Core::DLCService
