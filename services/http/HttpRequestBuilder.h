#pragma once

// Describes a call to a server. It sends nothing and repeats nothing: whoever tries again builds again, so that the
// middleware runs afresh.
//
//     HttpRequestBuilder builder;
//     builder.WithUrl(url).WithTimeoutSeconds(5).AttachMiddleware(session).Post(json);
//     const auto response = co_await provider.SendRequest(builder.Build());

#include "services/http/HttpRequest.h"

namespace Veskar::Core::CommunicationServices::Http {

struct IHttpRequestBuilder {
    virtual ~IHttpRequestBuilder() = default;

    virtual std::uint32_t TemplateTimeoutSeconds() const = 0;
    /// Null for none.
    virtual const std::string* Body() const = 0;
    virtual WebHeaders& Headers() = 0;

    // A second method is a mistake that is logged; the last one wins.
    virtual IHttpRequestBuilder& Post(std::optional<std::string> body) = 0;
    virtual IHttpRequestBuilder& Put(std::optional<std::string> body) = 0;
    virtual IHttpRequestBuilder& Patch(std::optional<std::string> body) = 0;
    virtual IHttpRequestBuilder& Get() = 0;
    virtual IHttpRequestBuilder& Delete() = 0;
    virtual IHttpRequestBuilder& Head() = 0;

    /// An empty name or value changes nothing.
    virtual IHttpRequestBuilder& AddHeader(std::string_view name, std::string_view value) = 0;
    /// Null, and one equal to an attached one, are ignored.
    virtual IHttpRequestBuilder& AttachMiddleware(std::shared_ptr<Middleware::IHttpMiddleware> middleware) = 0;
    /// 0, as at first, sets no limit.
    virtual IHttpRequestBuilder& WithTimeoutSeconds(std::uint32_t seconds) = 0;
    virtual IHttpRequestBuilder& WithUrl(std::string url) = 0;

    /// Throws for an address that is none, and when a middleware refuses.
    virtual HttpRequest Build() = 0;
};

class HttpRequestBuilder final : public IHttpRequestBuilder {
public:
    HttpRequestBuilder() = default;
    HttpRequestBuilder(HttpRequestBuilder&&) = default;  // a copy would share the headers
    HttpRequestBuilder& operator=(HttpRequestBuilder&&) = default;

    std::uint32_t TemplateTimeoutSeconds() const override { return _timeoutSeconds; }
    const std::string* Body() const override { return _body.get(); }
    WebHeaders& Headers() override { return *_headers; }
    const MiddlewareList& Middlewares() const { return _middlewares; }

    HttpRequestBuilder& Post(std::optional<std::string> body) override;
    HttpRequestBuilder& Put(std::optional<std::string> body) override;
    HttpRequestBuilder& Patch(std::optional<std::string> body) override;
    HttpRequestBuilder& Get() override { return WithMethod("GET"); }
    HttpRequestBuilder& Delete() override { return WithMethod("DELETE"); }
    HttpRequestBuilder& Head() override { return WithMethod("HEAD"); }
    HttpRequestBuilder& AddHeader(std::string_view name, std::string_view value) override;
    HttpRequestBuilder& AttachMiddleware(std::shared_ptr<Middleware::IHttpMiddleware> middleware) override;
    HttpRequestBuilder& WithTimeoutSeconds(std::uint32_t seconds) override;
    HttpRequestBuilder& WithUrl(std::string url) override;
    HttpRequest Build() override;

    bool operator==(const HttpRequestBuilder& other) const;
    /// The same for equal builders.
    std::uint32_t GetHashCode() const;
    /// For logs: without the query, and with secrets masked.
    std::string ToString() const;

private:
    HttpRequestBuilder& WithMethod(std::string method);
    HttpRequestBuilder& WithBody(std::optional<std::string> body);

    std::string _method;
    SharedBody _body;
    std::shared_ptr<WebHeaders> _headers = std::make_shared<WebHeaders>();
    MiddlewareList _middlewares;
    std::uint32_t _timeoutSeconds = 0;
    std::string _url;
};

}  // namespace Veskar::Core::CommunicationServices::Http
