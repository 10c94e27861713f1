#pragma once

#include <cstdint>
#include <string>

#include "engine/net/WebHeaders.h"

namespace Veskar::Core::CommunicationServices::Http {

/// How an exchange ended, however that was.
struct IHttpResponse {
    virtual ~IHttpResponse() = default;

    /// The server answered with a status from 200 to 299.
    virtual bool Success() const = 0;
    /// A whole answer came, of any status.
    virtual bool NetworkSuccess() const = 0;
    /// The status; 0 without `NetworkSuccess`.
    virtual int ResultCode() const = 0;
    /// No answer came, and the server cannot have acted: no byte of the request has left.
    virtual bool WasNeverSent() const = 0;
    virtual const WebHeaders& Headers() const = 0;
    virtual std::uint32_t RoundTripTimeMilliseconds() const = 0;
    virtual const std::string& Body() const = 0;
    /// For logs, with secrets masked.
    virtual std::string ToString() const = 0;
};

class HttpResponse final : public IHttpResponse {
public:
    HttpResponse(int resultCode, bool networkSuccess, bool httpSuccess, WebHeaders headers, std::string body,
                 std::uint32_t roundTripTimeMilliseconds, bool wasNeverSent = false);

    bool Success() const override { return _networkSuccess && _httpSuccess && _resultCode / 100 == 2; }
    bool NetworkSuccess() const override { return _networkSuccess; }
    int ResultCode() const override { return _resultCode; }
    bool WasNeverSent() const override { return _wasNeverSent; }
    const WebHeaders& Headers() const override { return _headers; }
    std::uint32_t RoundTripTimeMilliseconds() const override { return _roundTripTimeMilliseconds; }
    const std::string& Body() const override { return _body; }
    std::string ToString() const override;

    /// "ConnectionError: ..." and the like; empty unless the exchange failed.
    std::string ErrorResultString;

private:
    int _resultCode;
    bool _networkSuccess;
    bool _httpSuccess;
    WebHeaders _headers;
    std::string _body;
    std::uint32_t _roundTripTimeMilliseconds;
    bool _wasNeverSent;
};

}  // namespace Veskar::Core::CommunicationServices::Http
