#pragma once

// A request as it is handed to a provider. It holds the headers of the builder that made it, not a copy: what a
// middleware writes is there again at the next try.

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/net/WebHeaders.h"

namespace Veskar::Core::CommunicationServices::Http {

class HttpRequest;

namespace Middleware {

/// Adds what only it knows, such as credentials, each time a request is built.
struct IHttpMiddleware {
    virtual ~IHttpMiddleware() = default;

    /// Refuses the request by throwing.
    virtual void PrepareRequest(HttpRequest& request) = 0;
    /// Of equal ones a builder keeps the first.
    virtual bool Equals(const IHttpMiddleware& other) const { return this == &other; }
};

}  // namespace Middleware

using MiddlewareList = std::vector<std::shared_ptr<Middleware::IHttpMiddleware>>;
/// Raw bytes; null for a request without a body.
using SharedBody = std::shared_ptr<const std::string>;

class HttpRequest {
public:
    HttpRequest() = default;
    /// Runs the middleware in order, and fails with the first that refuses. Before that, throws an `ArgumentError`
    /// for a `url` that is neither empty nor an absolute address.
    HttpRequest(std::uint32_t timeoutSeconds, std::string method, SharedBody body, std::shared_ptr<WebHeaders> headers,
                MiddlewareList middlewares, std::string url);

    WebHeaders& Headers() { return *_headers; }
    const WebHeaders& Headers() const { return *_headers; }
    /// Null for none.
    const std::string* Body() const { return _body.get(); }
    const std::string& Method() const { return _method; }
    const MiddlewareList& Middlewares() const { return _middlewares; }
    /// Empty for none.
    const std::string& Url() const { return _url; }
    /// 0 sets no limit.
    std::uint32_t TimeoutSeconds() const { return _timeoutSeconds; }

    /// Time-out and middleware take no part.
    bool operator==(const HttpRequest& other) const;
    /// For logs: without the query, and with secrets masked.
    std::string ToString() const;

private:
    static constexpr std::uint32_t k_defaultHttpRequestTimeout = 5;

    std::uint32_t _timeoutSeconds = k_defaultHttpRequestTimeout;
    std::string _method;
    SharedBody _body;
    std::shared_ptr<WebHeaders> _headers = std::make_shared<WebHeaders>();
    MiddlewareList _middlewares;
    std::string _url;
};

}  // namespace Veskar::Core::CommunicationServices::Http
