#pragma once

// Sends a request once. Whatever network and server do ends as a response, within the request's time-out; the task
// fails only for a request that cannot be started. Trying again, and telling the connectivity service, are the
// caller's business.

#include <memory>
#include <string_view>

#include "engine/base/Task.h"
#include "services/http/HttpRequest.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::CommunicationServices::Http {

struct IHttpRequestProvider {
    virtual ~IHttpRequestProvider() = default;

    /// The response is never null.
    virtual Task<std::shared_ptr<IHttpResponse>> SendRequest(HttpRequest request) = 0;
};

struct IDebugLogger {
    virtual ~IDebugLogger() = default;

    virtual bool IsVerboseEnabled() const = 0;
    virtual void VerboseLog(std::string_view message) = 0;
};

/// Writes through the logger of `HttpRequest`.
class FacadeDebugLogger final : public IDebugLogger {
public:
    bool IsVerboseEnabled() const override;
    void VerboseLog(std::string_view message) override;
};

/// Its requests run to their end even when it is gone.
class OrvaneHttpRequestProvider final : public IHttpRequestProvider {
public:
    /// `logger` may be null. With `uriRequiresEscape`, square brackets in a query are sent percent-encoded.
    explicit OrvaneHttpRequestProvider(std::shared_ptr<IDebugLogger> logger = nullptr, bool uriRequiresEscape = false)
        : _logger(std::move(logger)), _uriRequiresEscape(uriRequiresEscape) {}

    Task<std::shared_ptr<IHttpResponse>> SendRequest(HttpRequest request) override;

private:
    std::shared_ptr<IDebugLogger> _logger;
    bool _uriRequiresEscape;
};

}  // namespace Veskar::Core::CommunicationServices::Http
