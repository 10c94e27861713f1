/*
 * Makes a request ready for a provider by checking its address and letting the middleware work on
 * it, and also compares and prints requests. Address, headers and body are printed through the log
 * helpers, which do the masking.
 */
#include "services/http/HttpRequest.h"

#include "engine/base/Format.h"
#include "engine/net/Address.h"
#include "engine/reflect/TypeInfo.h"
#include "services/http/EqualityUtils.h"
#include "services/http/HeadersForLog.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::CommunicationServices::Http {
namespace {

/// The same for two ways of writing one address.
std::string Canonical(const std::string& url) {
    // Parsing and printing again evens out the spelling; text that does not parse is compared as
    // it stands.
    const std::optional<WebAddress> address = WebAddress::Parse(url);
    return address ? address->ToString() : url;
}

std::string TypeNameOf(const Middleware::IHttpMiddleware& middleware) {
    // Through a reference `typeid` gives the concrete class, not the interface.
    return DottedName(typeid(middleware));
}

}  // namespace

HttpRequest::HttpRequest(std::uint32_t timeoutSeconds, std::string method, SharedBody body,
                         std::shared_ptr<WebHeaders> headers, MiddlewareList middlewares, std::string url)
    : _timeoutSeconds(timeoutSeconds),
      _method(std::move(method)),
      _body(std::move(body)),
      _headers(std::move(headers)),
      _middlewares(std::move(middlewares)),
      _url(std::move(url)) {
    if (!_url.empty() && !WebAddress::Parse(_url)) throw ArgumentError("url", "Not an absolute address.");
    // Runs last, since each middleware receives this object and may use any member. Headers
    // written before a later one throws stay in the shared object.
    for (const auto& middleware : _middlewares) middleware->PrepareRequest(*this);
}

bool HttpRequest::operator==(const HttpRequest& other) const {
    // Both header pointers are dereferenced, so a request must never be constructed with null
    // headers.
    return _method == other._method && Canonical(_url) == Canonical(other._url) &&
           EqualityUtils::AreEqual(_body, other._body) && EqualityUtils::AreEqual(*_headers, *other._headers);
}

std::string HttpRequest::ToString() const {
    std::string text = Format("{0} {1}\nTimeout: {2} seconds\n", _method, AddressForLog(_url), _timeoutSeconds);
    text += HeadersForLog(*_headers);
    if (!_middlewares.empty()) text += "\nMiddleware:\n";
    for (const auto& middleware : _middlewares) text += TypeNameOf(*middleware) + "\n";
    if (_body) text += "\n" + Secrets::BodyForLog(*_body);
    return text;
}

}  // namespace Veskar::Core::CommunicationServices::Http
