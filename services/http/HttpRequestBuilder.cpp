/*
 * Collects the parts of a request through chained calls and turns them into an `HttpRequest`.
 * `Build` passes on the builder's own headers object, so a header that middleware writes stays in
 * the builder and shows in requests it built earlier. Equality and hash work on the collected
 * parts alone, without running any middleware.
 */
#include "services/http/HttpRequestBuilder.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/net/Address.h"
#include "framework/debug/DebugManager.h"
#include "services/http/EqualityUtils.h"
#include "services/http/HeadersForLog.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::CommunicationServices::Http {
namespace {

const auto k_builderLog = Debug::DebugManager::GetDebug<HttpRequestBuilder>();

}  // namespace

HttpRequestBuilder& HttpRequestBuilder::Post(std::optional<std::string> body) {
    return WithMethod("POST").WithBody(std::move(body));
}

HttpRequestBuilder& HttpRequestBuilder::Put(std::optional<std::string> body) {
    return WithMethod("PUT").WithBody(std::move(body));
}

HttpRequestBuilder& HttpRequestBuilder::Patch(std::optional<std::string> body) {
    return WithMethod("PATCH").WithBody(std::move(body));
}

HttpRequestBuilder& HttpRequestBuilder::AddHeader(std::string_view name, std::string_view value) {
    // An empty value does not remove a header: one set earlier under that name stays.
    if (name.empty() || value.empty()) return *this;

    // Setting the same value again is silent. Both values pass through the log helper, so that the
    // warning shows no secret.
    if (const std::optional<std::string> old = _headers->Find(name); old && *old != value) {
        k_builderLog->WarnFormat("Header {0} has been overwritten\nOld Value: {1}\nNew Value: {2}", name,
                                 HeaderValueForLog(name, *old), HeaderValueForLog(name, value));
    }
    _headers->Set(name, value);
    return *this;
}

HttpRequestBuilder& HttpRequestBuilder::AttachMiddleware(std::shared_ptr<Middleware::IHttpMiddleware> middleware) {
    const auto isTheSame = [&](const auto& attached) { return attached->Equals(*middleware); };
    // The null test must come first, because the comparison dereferences `middleware`. A null is
    // ignored.
    if (middleware && std::ranges::none_of(_middlewares, isTheSame)) _middlewares.push_back(std::move(middleware));
    return *this;
}

HttpRequestBuilder& HttpRequestBuilder::WithTimeoutSeconds(std::uint32_t seconds) {
    _timeoutSeconds = seconds;
    return *this;
}

HttpRequestBuilder& HttpRequestBuilder::WithUrl(std::string url) {
    // Not checked here: a malformed address is refused only when `Build` constructs the request.
    _url = std::move(url);
    return *this;
}

HttpRequest HttpRequestBuilder::Build() {
    // May be called repeatedly, as for a retry; every call runs the middleware again over the same
    // headers.
    return {_timeoutSeconds, _method, _body, _headers, _middlewares, _url};
}

bool HttpRequestBuilder::operator==(const HttpRequestBuilder& other) const {
    // Stricter than comparing two requests: time-out and middleware count, and the address is
    // compared letter by letter, which keeps equal builders at equal hashes.
    return _method == other._method && _url == other._url && _timeoutSeconds == other._timeoutSeconds &&
           EqualityUtils::AreEqual(_body, other._body) && EqualityUtils::AreEqual(*_headers, *other._headers) &&
           EqualityUtils::AreEqual(_middlewares, other._middlewares);
}

std::uint32_t HttpRequestBuilder::GetHashCode() const {
    // Headers and middleware stay out: equal ones may stand in any order.
    std::uint32_t hash = 0;
    // Multiplication binds tighter than `^`, so the order of parts matters: 1 then 2 gives 397 ^ 2
    // = 399, while 2 then 1 gives 794 ^ 1 = 795. Overflow wraps, as the type is unsigned.
    for (const std::uint32_t part :
         {StableHash(_method), _body ? StableHash(*_body) : 0, StableHash(_url), _timeoutSeconds})
        hash = hash * 397 ^ part;
    return hash;
}

std::string HttpRequestBuilder::ToString() const {
    std::string headers;
    for (const auto& [name, value] : *_headers)
        headers += "{key: " + name + ", value: " + HeaderValueForLog(name, value) + "},";
    return Format("[method: {0}; body: {1}; headers: {2}; middlewares: MiddlewareList; url: {3}; timeoutSeconds {4}]",
                  _method, _body ? Secrets::BodyForLog(*_body) : "", "{" + headers + "}", AddressForLog(_url),
                  _timeoutSeconds);
}

HttpRequestBuilder& HttpRequestBuilder::WithMethod(std::string method) {
    // Looks at the earlier method before it is replaced, so that the message can name both.
    // Repeating the same verb is reported too.
    if (!_method.empty())
        k_builderLog->FatalFormat("Duplicate Method call, tried to make request {0}, when it is already {1}", method,
                                  _method);
    _method = std::move(method);
    return *this;
}

HttpRequestBuilder& HttpRequestBuilder::WithBody(std::optional<std::string> body) {
    // No value becomes a null body, while an empty string becomes a body of no bytes. A new object
    // is made each time, so requests already built keep the body they had.
    _body = body ? std::make_shared<const std::string>(std::move(*body)) : nullptr;
    return *this;
}

}  // namespace Veskar::Core::CommunicationServices::Http
