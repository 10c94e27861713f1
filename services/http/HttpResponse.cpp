#include "services/http/HttpResponse.h"

#include "engine/base/Format.h"
#include "services/http/HeadersForLog.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::CommunicationServices::Http {

HttpResponse::HttpResponse(int resultCode, bool networkSuccess, bool httpSuccess, WebHeaders headers, std::string body,
                           std::uint32_t roundTripTimeMilliseconds, bool wasNeverSent)
    : _resultCode(resultCode),
      _networkSuccess(networkSuccess),
      _httpSuccess(httpSuccess),
      _headers(std::move(headers)),
      _body(std::move(body)),
      _roundTripTimeMilliseconds(roundTripTimeMilliseconds),
      _wasNeverSent(wasNeverSent) {}

std::string HttpResponse::ToString() const {
    const float seconds = static_cast<float>(_roundTripTimeMilliseconds) / 1000;
    std::string text = Format("Round Trip Time: {0} seconds\nResponse Code: {1}\n", seconds, _resultCode);
    if (!ErrorResultString.empty()) text += "Error: " + ErrorResultString + "\n";
    return text + "Body: " + Secrets::BodyForLog(_body) + "\nHeaders:\n" + HeadersForLog(_headers);
}

}  // namespace Veskar::Core::CommunicationServices::Http
