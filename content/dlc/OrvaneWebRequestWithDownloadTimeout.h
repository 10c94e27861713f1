#pragma once

// A download into a file that is given up when no byte has come for a while. A slow one may take as long as it needs.

#include "engine/base/Clock.h"
#include "engine/net/WebRequest.h"

namespace Veskar::Core::DLCService {

class OrvaneWebRequestWithDownloadTimeout {
public:
    /// Sends the request. A time-out of 0 is none. Throws an `ArgumentError` for an address that cannot be asked.
    OrvaneWebRequestWithDownloadTimeout(std::string address, std::string toFile, std::uint32_t timeoutLengthInSeconds);

    /// Never ends inside `Update` or `TryAbortRequest`, so their callers find all as they left it.
    Task<WebResponse> AwaitResponse() const;
    float GetDownloadProgress() const { return _progress->Fraction(); }

    /// Once a frame.
    void Update();
    void TryAbortRequest();

private:
    std::shared_ptr<WebProgress> _progress = std::make_shared<WebProgress>();
    CancellationSource _abort;
    Task<WebResponse> _response;
    std::uint32_t _timeoutLengthInSeconds;
    Stopwatch _sinceLastByte = Stopwatch::StartNew();
    std::int64_t _downloadedBytes = 0;  // as of then
};

}  // namespace Veskar::Core::DLCService
