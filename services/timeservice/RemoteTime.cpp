/*
 * Builds the request for the server's time and turns the response into a UTC time or none. `Read`
 * narrows the answer step by step: success with a body first, then the content type, and only then
 * the JSON. What it logs of a body goes through `Secrets::TextForLog`. Nothing is kept between
 * calls, so deciding when to ask and what to do without an answer is left to the caller.
 */
#include "services/timeservice/RemoteTime.h"

#include "engine/json/JsonErrors.h"
#include "framework/debug/DebugManager.h"
#include "framework/serialisation/Json.h"
#include "services/secrets/Secrets.h"

namespace Veskar::Core::TimeService {
namespace {

constexpr std::string_view k_mediaType = "application/vnd.veskar.time.now-utc.v1+json";
const auto k_remoteTimeLog = Core::Debug::DebugManager::GetDebug("Veskar.Core.TimeService.TimeService");

struct BodyDataModel {
    DateTime time;
    ORVANE_MEMBERS(BodyDataModel, (), time)
};

struct RemoteTimeResponse {
    BodyDataModel data;
    ORVANE_MEMBERS(RemoteTimeResponse, (), data)
};

// Empty headers are refused, but headers that only lack a content type pass, which leaves the
// verdict to the JSON parser. A declared type has to match `k_mediaType` exactly, so one with a
// charset appended is refused.
bool IsContentTypeCorrect(const WebHeaders& headers) {
    if (headers.empty()) return false;

    const std::optional<std::string> type = headers.Find("content-type");
    if (!type) {
        k_remoteTimeLog->Warn(
            "[TimeService - IsContentTypeCorrect] The response had body but did not declare a content type, trying to "
            "convert the response into the Accept type anyway...");
    } else if (*type != k_mediaType) {
        k_remoteTimeLog->ErrorFormat(
            "[TimeService - IsContentTypeCorrect] The response included Content-Type '{0}' which cannot be accepted. "
            "The expected type is '{1}'",
            *type, k_mediaType);
        return false;
    }
    return true;
}

std::optional<DateTime> GetResponseTimeData(const std::string& text) {
    try {
        const auto response = Serialisation::Json::Deserialize<RemoteTimeResponse>(text);
        // Well-formed JSON may still tell no time, and an unset one must not pass for a date.
        if (!response || !response->data.time.IsSet()) return std::nullopt;
        const DateTime time = response->data.time;
        // Only a local time is converted. Any other keeps its digits and is merely marked as UTC:
        // 12:00 without a zone becomes 12:00 UTC.
        return time.Kind() == DateTimeKind::Local ? time.ToUtc() : time.WithKind(DateTimeKind::Utc);
    } catch (const JsonError& error) {
        const bool isJson = dynamic_cast<const JsonMismatchError*>(&error) != nullptr;
        k_remoteTimeLog->ErrorFormat(
            "[TimeService - GetResponseTimeData] {2} failed! Malformed data! Error: '{0}' - Data: {1}", error.what(),
            Secrets::TextForLog(text), isJson ? "Data validation" : "Deserialisation");
        return std::nullopt;
    }
}

}  // namespace

CommunicationServices::Http::HttpRequestBuilder RemoteTime::Request(const std::string& httpDomain,
                                                                    const std::string& gameCode) {
    CommunicationServices::Http::HttpRequestBuilder builder;
    // `CheckNetworkTimeAsync` measures the age of an answer by the same `TimeoutSeconds`, so a
    // change here also moves the point at which an answer counts as too late.
    builder.WithUrl(httpDomain + "/time/now/utc")
        .WithTimeoutSeconds(TimeoutSeconds)
        .AddHeader("X-Game-Code", gameCode)
        .AddHeader("Accept", k_mediaType)
        .Get();
    return builder;
}

std::optional<DateTime> RemoteTime::Read(const CommunicationServices::Http::IHttpResponse& response) {
    if (!response.Success() || response.Body().empty()) {
        k_remoteTimeLog->WarnFormat(
            "[TimeService - GetRemoteTimeAsync] Request failed with error: {0} - response message: {1}",
            response.ResultCode(), Secrets::TextForLog(response.Body()));
        return std::nullopt;
    }
    if (!IsContentTypeCorrect(response.Headers())) {
        k_remoteTimeLog->Warn("[TimeService - GetRemoteTimeAsync] The response content type cannot be accepted");
        return std::nullopt;
    }
    return GetResponseTimeData(response.Body());
}

}  // namespace Veskar::Core::TimeService
