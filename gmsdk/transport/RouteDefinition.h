#pragma once

// One call to the server, as a value: whoever sends it has a copy, so a call that nobody awaits owns all it needs.

#include <cstdint>

#include "engine/base/Format.h"
#include "engine/net/Address.h"
#include "gmsdk/transport/GMCAuthenticator.h"
#include "gmsdk/transport/RouteKeys.h"
#include "services/http/HttpRequestBuilder.h"

namespace Veskar::GameManager {

enum class MethodType { GET, POST, PUT, DELETE, HEAD, PATCH };
ORVANE_ENUM(MethodType, GET, POST, PUT, DELETE, HEAD, PATCH)

/// `PathOf("/players/{0}/associations", playerId)`: each value is encoded, so that none can change the address.
std::string PathOf(std::string_view pattern, const auto&... values) {
    return Format(pattern, EncodeAddressPart(ToText(values))...);
}

/// Drops the port, credentials and fragment of an address. What is no address stays, and fails when it is sent.
class UrlBuilder {
public:
    explicit UrlBuilder(std::string url) : _url(std::move(url)) {}

    std::string BuildUrl() const;
    /// For diagnostics.
    static const std::string& lastUrlBuilt();

private:
    std::string _url;
};

struct RouteDefinition {
    class Builder;

    static constexpr std::uint32_t DefaultTimeoutSeconds = 5;

    bool ExpectsError(int status) const;
    /// Whether a second arrival harms neither the player nor the caller. Else it is not sent again once the server may
    /// have acted, and the caller hears that no answer came.
    bool MayArriveTwice() const;
    /// The address without scheme and host.
    std::string Endpoint() const;
    /// A new one each time, with the middleware of `Auth` attached.
    Http::HttpRequestBuilder CreateHttpRequestBuilder(const IAuthenticator& authenticator) const;

    bool operator==(const RouteDefinition& other) const;
    /// For logs, with secrets masked.
    std::string ToString() const;

    RouteKeys key = RouteKeys::Unused;
    std::string Url;
    MethodType Method = MethodType::GET;
    AuthType Auth = AuthType::NoAuth;
    std::vector<std::string> AcceptHeader;
    std::vector<int> ExpectedErrors;  // statuses that the caller handles itself: never tried again

    std::uint32_t TimeoutSeconds = DefaultTimeoutSeconds;
    WebHeaders Headers;
    Http::MiddlewareList Middlewares;  // the caller's own, run before that of `Auth`
    std::optional<std::string> Body;   // of POST, PUT and PATCH

private:
    Http::HttpRequestBuilder UnsignedRequest() const;
    void ApplyAuthType(Http::HttpRequestBuilder& request, const IAuthenticator& authenticator) const;
};

class RouteDefinition::Builder {
public:
    explicit Builder(std::string httpDomain) : _httpDomain(std::move(httpDomain)) {}

    /// Takes all of a route, the headers that were written into it too.
    Builder& WithRouteDefinition(RouteDefinition route);
    Builder& WithRouteKey(RouteKeys key);
    Builder& WithMethod(MethodType method);
    Builder& WithUrl(std::string url);
    /// Below the server's own address. Values come into the path through `PathOf`.
    Builder& WithEndpoint(const std::string& path) { return WithUrl(_httpDomain + path); }
    Builder& WithAuth(AuthType auth);
    Builder& AddAcceptHeaders(std::vector<std::string> mediaTypes);
    Builder& AddExpectedErrors(std::vector<int> statuses);
    Builder& WithTimeoutSeconds(std::uint32_t seconds);
    /// A later value replaces an earlier one. An empty name or value is passed over.
    Builder& AddHeaders(const WebHeaders& headers);
    Builder& WithBody(std::optional<std::string> body);
    /// Empty for none.
    Builder& WithOutboundContentType(std::string mediaType);
    /// Whether `Build` writes the accepted types and the outbound type into the headers. Off at first.
    Builder& WithAddAcceptAndContentTypeHeaders(bool add);

    /// Begins the request with the headers and the middleware of this one.
    Builder& WithHttpRequestBuilder(Http::HttpRequestBuilder request);

    RouteDefinition Build() const;

private:
    std::string _httpDomain;
    RouteDefinition _route;
    WebHeaders _firstHeaders;
    std::string _outboundContentType;
    bool _addAcceptAndContentTypeHeaders = false;
};

}  // namespace Veskar::GameManager
