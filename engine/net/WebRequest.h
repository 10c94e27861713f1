#pragma once

// HTTP for the main thread. A request is under way from `Web::Send` on, and its task ends in a later frame with a
// response that tells how it went: whatever network and server do is an outcome, never an exception.
//
// Certificates are always checked. Redirects are followed, but not from https to http, and credentials are not
// passed on to another host. Only a GET or HEAD is ever repeated, unless a redirect asks for it.
// Nothing is logged, and no error text holds a query, a header or a body.

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Cancellation.h"
#include "engine/base/Task.h"
#include "engine/net/WebHeaders.h"

namespace Orvane {

/// How much of the answer's body has come. Can be read at any time.
struct WebProgress {
    std::atomic<std::int64_t> Bytes = 0;
    std::atomic<std::int64_t> TotalBytes = 0;  // 0 while it is not known

    /// 0 to 1.
    float Fraction() const;
};

struct WebRequest {
    static constexpr std::int64_t MaxBodyBytes = 64LL << 20;
    static constexpr std::int64_t MaxFileBytes = 2LL << 30;

    std::string Method = "GET";
    std::string Address;
    int TimeoutSeconds = 0;  // of real time, for the whole exchange; 0 for none
    WebHeaders Headers;
    std::string Body;  // raw bytes; it has no content type but that of `Headers`

    /// When given, a successful answer's body becomes this file, whose folder is made if need be. The file appears
    /// only once it is whole; after any other end no part of it is left.
    std::string ToFile;
    /// A longer body is a data error. 0: `MaxBodyBytes` or `MaxFileBytes`.
    std::int64_t MaxBytes = 0;
    std::shared_ptr<WebProgress> Progress;
};

enum class WebOutcome {
    Success,
    ConnectionError,  // no whole answer: unreachable, refused, cut, timed out, a bad certificate, aborted
    ProtocolError,    // an answer with status 400 or more
    DataError,        // an answer that is too large, cannot be decoded or cannot be stored
};

/// "Success", "ConnectionError" and so on.
std::string_view NameOf(WebOutcome outcome);

struct WebResponse {
    WebOutcome Outcome = WebOutcome::ConnectionError;
    int Status = 0;  // like headers and body, only with `Success` and `ProtocolError`
    WebHeaders Headers;
    std::string Body;
    std::string ErrorText;  // empty on success
    /// With a connection error: the server cannot have acted, since no byte of the request has left.
    bool WasNeverSent = false;
};

namespace Web {

/// Throws an `ArgumentError` for a request that cannot be built: a bad address, method, header or time-out.
/// Cancelling `abort` ends the task inside that call, with a connection error.
Task<WebResponse> Send(WebRequest request, CancellationToken abort = {});

}  // namespace Web

}  // namespace Orvane
