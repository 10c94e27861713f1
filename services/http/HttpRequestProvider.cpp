#include "services/http/HttpRequestProvider.h"

#include <algorithm>
#include <limits>

#include "engine/base/Clock.h"
#include "engine/base/Text.h"
#include "engine/net/WebRequest.h"
#include "framework/debug/DebugManager.h"
#include "services/http/HttpReport.h"

namespace Veskar::Core::CommunicationServices::Http {
namespace {

const auto k_requestLog = Debug::DebugManager::GetDebug<HttpRequest>();

/// Brackets before the query stay: they enclose an IPv6 number.
std::string EscapeBracketsInQuery(const std::string& url) {
    const std::size_t query = url.find('?');
    if (query == url.npos) return url;
    return url.substr(0, query) + Replace(Replace(url.substr(query), "[", "%5B"), "]", "%5D");
}

WebRequest BuildOrvaneWebRequest(const HttpRequest& request, bool uriRequiresEscape) {
    constexpr std::uint32_t k_longestTimeout = std::numeric_limits<int>::max();
    return {.Method = request.Method(),
            .Address = uriRequiresEscape ? EscapeBracketsInQuery(request.Url()) : request.Url(),
            .TimeoutSeconds = static_cast<int>(std::min(request.TimeoutSeconds(), k_longestTimeout)),
            .Headers = request.Headers(),
            .Body = request.Body() ? *request.Body() : ""};
}

std::shared_ptr<IHttpResponse> BuildHttpResponse(WebResponse answer, std::uint32_t roundTripTime) {
    const bool httpSuccess = answer.Outcome == WebOutcome::Success;
    const bool networkSuccess = httpSuccess || answer.Outcome == WebOutcome::ProtocolError;
    auto response = std::make_shared<HttpResponse>(networkSuccess ? answer.Status : 0, networkSuccess, httpSuccess,
                                                   std::move(answer.Headers), std::move(answer.Body), roundTripTime,
                                                   answer.WasNeverSent);
    if (!httpSuccess) response->ErrorResultString = Format("{0}: {1}", NameOf(answer.Outcome), answer.ErrorText);
    return response;
}

}  // namespace

bool FacadeDebugLogger::IsVerboseEnabled() const {
    return k_requestLog->IsVerboseEnabled();
}

void FacadeDebugLogger::VerboseLog(std::string_view message) {
    k_requestLog->Verbose(message);
}

Task<std::shared_ptr<IHttpResponse>> OrvaneHttpRequestProvider::SendRequest(HttpRequest request) {
    const std::shared_ptr<IDebugLogger> logger = _logger;
    const Stopwatch roundTrip = Stopwatch::StartNew();
    WebResponse answer = co_await Web::Send(BuildOrvaneWebRequest(request, _uriRequiresEscape));
    auto response = BuildHttpResponse(std::move(answer), static_cast<std::uint32_t>(roundTrip.Milliseconds()));

    const HttpReport report(std::move(request), response);
    if (logger && logger->IsVerboseEnabled()) logger->VerboseLog(report.ToString());
    co_return response;
}

}  // namespace Veskar::Core::CommunicationServices::Http
