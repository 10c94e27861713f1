/*
 * Runs a download that can be cancelled from two sides: by `Update` when bytes stop arriving, and
 * by `TryAbortRequest` when the file is no longer wanted. Both go through `_abort`, whose token
 * the request was given at construction.
 */
#include "content/dlc/OrvaneWebRequestWithDownloadTimeout.h"

#include "content/dlc/DLCLog.h"
#include "engine/base/Tasks.h"

namespace Veskar::Core::DLCService {

// `_response` is initialised from `_progress` and `_abort`, so those two must stay declared before
// it.
OrvaneWebRequestWithDownloadTimeout::OrvaneWebRequestWithDownloadTimeout(std::string address, std::string toFile,
                                                                         std::uint32_t timeoutLengthInSeconds)
    : _response(Web::Send({.Address = std::move(address), .ToFile = std::move(toFile), .Progress = _progress},
                          _abort.Token())),
      _timeoutLengthInSeconds(timeoutLengthInSeconds) {}

Task<WebResponse> OrvaneWebRequestWithDownloadTimeout::AwaitResponse() const {
    const WebResponse response = co_await _response;
    // Cancelling may resume this coroutine from within `Cancel`; waiting a frame lets that caller
    // return first.
    if (_abort.IsCancelled()) co_await NextFrame();
    co_return response;
}

void OrvaneWebRequestWithDownloadTimeout::Update() {
    if (_response.HasEnded() || _timeoutLengthInSeconds == 0) return;

    if (_progress->Bytes > _downloadedBytes) {
        _downloadedBytes = _progress->Bytes;
        _sinceLastByte.Restart();
    }
    // The limit is on the gap between bytes: with 30, a pause of 30 seconds still passes, and new
    // bytes restart the count.
    if (_sinceLastByte.Seconds() <= _timeoutLengthInSeconds) return;
    DLCLog().Warn("[DLCService] OrvaneWebRequest aborted due to time out");
    _abort.Cancel();
}

void OrvaneWebRequestWithDownloadTimeout::TryAbortRequest() {
    if (_response.HasEnded()) return;

    DLCLog().Verbose("[DLCService] OrvaneWebRequest aborted because not present in the manifest anymore");
    _abort.Cancel();
}

}  // namespace Veskar::Core::DLCService
