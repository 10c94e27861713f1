#include "gmsdk/transport/RouteDefinition.h"

#include <algorithm>

#include "engine/base/Global.h"

namespace Veskar::GameManager {
namespace {

struct LastUrl {
    std::string Text;
};

void SetHeaders(WebHeaders& headers, const WebHeaders& more) {
    for (const auto& [name, value] : more) {
        if (!name.empty() && !value.empty()) headers.Set(name, value);
    }
}

}  // namespace

std::string UrlBuilder::BuildUrl() const {
    std::optional<WebAddress> address = WebAddress::Parse(_url);
    if (address) address->Port = address->IsSecure() ? 443 : 80;
    return Global<LastUrl>().Text = address ? address->ToString() : _url;
}

const std::string& UrlBuilder::lastUrlBuilt() {
    return Global<LastUrl>().Text;
}

bool RouteDefinition::ExpectsError(int status) const {
    return std::ranges::count(ExpectedErrors, status) > 0;
}

bool RouteDefinition::MayArriveTwice() const {
    using enum RouteKeys;
    if (Method == MethodType::GET || Method == MethodType::HEAD) return true;
    // It puts a document in its place. Without one it is an action, such as a claim.
    if (Method == MethodType::PUT && Body) return true;
    // These only hand out credentials.
    return key == Login || key == PostLoginAsSocialPlayer || key == PutNewSession;
}

std::string RouteDefinition::Endpoint() const {
    const std::size_t host = Url.find("//");
    const std::size_t path = Url.find('/', host == std::string::npos ? 0 : host + 2);
    return path == std::string::npos ? "" : Url.substr(path);
}

Http::HttpRequestBuilder RouteDefinition::CreateHttpRequestBuilder(const IAuthenticator& authenticator) const {
    Http::HttpRequestBuilder request = UnsignedRequest();
    ApplyAuthType(request, authenticator);
    return request;
}

bool RouteDefinition::operator==(const RouteDefinition& other) const {
    return key == other.key && Url == other.Url && Auth == other.Auth && AcceptHeader == other.AcceptHeader &&
           ExpectedErrors == other.ExpectedErrors && UnsignedRequest() == other.UnsignedRequest();
}

std::string RouteDefinition::ToString() const {
    const auto listed = [](const auto& values, const char* mark) {
        return "{" + Join(values, mark) + (values.empty() ? "" : mark) + "}";
    };
    return Format(
        "[key: {0}; url: {1}; AcceptHeader: {2}; Auth: {3}; Method: {4}; RequestBuilder {5}; "
        "ExpectedErrors: {6} ",
        key, AddressForLog(Url), listed(AcceptHeader, ","), Auth, Method, UnsignedRequest(),
        listed(ExpectedErrors, ", "));
}

Http::HttpRequestBuilder RouteDefinition::UnsignedRequest() const {
    Http::HttpRequestBuilder request;
    request.WithUrl(UrlBuilder(Url).BuildUrl()).WithTimeoutSeconds(TimeoutSeconds).Headers() = Headers;
    for (const auto& middleware : Middlewares) request.AttachMiddleware(middleware);
    switch (Method) {
        case MethodType::GET: request.Get(); break;
        case MethodType::POST: request.Post(Body); break;
        case MethodType::PUT: request.Put(Body); break;
        case MethodType::DELETE: request.Delete(); break;
        case MethodType::HEAD: request.Head(); break;
        case MethodType::PATCH: request.Patch(Body); break;
    }
    return request;
}

void RouteDefinition::ApplyAuthType(Http::HttpRequestBuilder& request, const IAuthenticator& authenticator) const {
    if (Auth == AuthType::NewSession) request.AttachMiddleware(authenticator.NewSessionAuth());
    if (Auth == AuthType::SessionAuth) request.AttachMiddleware(authenticator.SessionAuth());
}

RouteDefinition::Builder& RouteDefinition::Builder::WithRouteDefinition(RouteDefinition route) {
    _route = std::move(route);
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithRouteKey(RouteKeys key) {
    _route.key = key;
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithMethod(MethodType method) {
    _route.Method = method;
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithUrl(std::string url) {
    _route.Url = std::move(url);
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithAuth(AuthType auth) {
    _route.Auth = auth;
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::AddAcceptHeaders(std::vector<std::string> mediaTypes) {
    std::ranges::move(mediaTypes, std::back_inserter(_route.AcceptHeader));
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::AddExpectedErrors(std::vector<int> statuses) {
    std::ranges::copy(statuses, std::back_inserter(_route.ExpectedErrors));
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithTimeoutSeconds(std::uint32_t seconds) {
    _route.TimeoutSeconds = seconds;
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::AddHeaders(const WebHeaders& headers) {
    SetHeaders(_route.Headers, headers);
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithBody(std::optional<std::string> body) {
    _route.Body = std::move(body);
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithOutboundContentType(std::string mediaType) {
    _outboundContentType = std::move(mediaType);
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithAddAcceptAndContentTypeHeaders(bool add) {
    _addAcceptAndContentTypeHeaders = add;
    return *this;
}

RouteDefinition::Builder& RouteDefinition::Builder::WithHttpRequestBuilder(Http::HttpRequestBuilder request) {
    _firstHeaders = request.Headers();
    _route.Middlewares = request.Middlewares();
    return *this;
}

RouteDefinition RouteDefinition::Builder::Build() const {
    RouteDefinition route = _route;
    route.Headers = _firstHeaders;
    if (_addAcceptAndContentTypeHeaders)
        SetHeaders(route.Headers, {{"Accept", Join(route.AcceptHeader, ", ")}, {"Content-Type", _outboundContentType}});
    SetHeaders(route.Headers, _route.Headers);
    return route;
}

}  // namespace Veskar::GameManager
