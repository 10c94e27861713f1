#include "content/dlc/OrvaneWebRequestWithDownloadTimeout.h"

#include "content/dlc/DLCLog.h"
#include "engine/base/Clock.h"
#include "engine/base/StoredTime.h"
#include "engine/base/Tasks.h"

namespace Veskar::Core::DLCService {

OrvaneWebRequestWithDownloadTimeout::OrvaneWebRequestWithDownloadTimeout(std::string address, std::string toFile,
                                                                         std::uint32_t timeoutLengthInSeconds)
    : _response(Web::Send({.Address = std::move(address), .ToFile = std::move(toFile), .Progress = _progress},
                          _abort.Token())),
      _timeout(TimeSpan::FromSeconds(timeoutLengthInSeconds)) {
    RestartTimeout();
}

Task<WebResponse> OrvaneWebRequestWithDownloadTimeout::AwaitResponse() const {
    const WebResponse response = co_await _response;
    if (_abort.IsCancelled()) co_await NextFrame();
    co_return response;
}

void OrvaneWebRequestWithDownloadTimeout::Update() {
    if (_response.HasEnded() || _timeout == TimeSpan::Zero()) return;

    const DateTime now = Clock::UtcNow();
    if (_progress->Bytes > _downloadedBytes || IsFromFastClock(_waitsSince, _timeout, now)) RestartTimeout();
    if (now - _waitsSince <= _timeout) return;
    DLCLog().Warn("[DLCService] OrvaneWebRequest aborted due to time out");
    _abort.Cancel();
}

void OrvaneWebRequestWithDownloadTimeout::TryAbortRequest() {
    if (_response.HasEnded()) return;

    DLCLog().Verbose("[DLCService] OrvaneWebRequest aborted because not present in the manifest anymore");
    _abort.Cancel();
}

void OrvaneWebRequestWithDownloadTimeout::RestartTimeout() {
    _downloadedBytes = _progress->Bytes;
    _waitsSince = Clock::UtcNow();
}

}  // namespace Veskar::Core::DLCService
