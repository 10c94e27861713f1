/*
 * Turns a batch into one JSON request, posts it to the application's events address and hands back
 * the status with the result of each event. For a status other than 200 the body is not read, and
 * the caller decides by the code alone.
 */
#include "analytics/providers/AmazonCommunicationsProvider.h"

#include "engine/base/ScopeExit.h"
#include "engine/json/Json.h"
#include "services/http/HttpRequestBuilder.h"

namespace Veskar::Core::Analytics {

namespace {

constexpr int k_uploadTimeoutSeconds = 5;

}  // namespace

std::string BaseCommunicationsProvider::BuildRequestBody(const std::vector<CachedEventData>& events) {
    JsonValue list = JsonValue::Array();
    for (const CachedEventData& event : events) {
        list.Add(JsonValue::Object({{"event_id", event.UniqueID},
                                    {"event_type", event.EventName},
                                    {"event_name", event.EventName},
                                    {"event_timestamp", event.TimeStamp.UnixSeconds()},
                                    {"event_data", event.Properties}}));
    }
    return JsonValue::Object({{"events", std::move(list)}}).ToJson();
}

// Takes its arguments by value, since the coroutine may outlive what the caller passed.
Task<ProviderResponse> BaseCommunicationsProvider::SendRequest(std::string url, std::string appId, std::string apiKey,
                                                               std::vector<CachedEventData> events) {
    Http::HttpRequestBuilder builder;
    builder.WithUrl(url + "/applications/" + appId + "/events")
        .WithTimeoutSeconds(k_uploadTimeoutSeconds)
        .AddHeader("Authorization", apiKey)
        .AddHeader("Content-Type", "application/json")
        .Post(BuildRequestBody(events));

    ++_requestsInFlight;
    // Runs however the coroutine ends, on an exception too, so the count cannot stay up; the
    // provider itself may be gone by then.
    const ScopeExit landed([self = Ref(this)] {
        if (self) --self->_requestsInFlight;
    });
    const auto answer = co_await _requestProvider->SendRequest(builder.Build());

    ProviderResponse response;
    if (answer->ResultCode() == 200) PopulateFromJson(answer->Body(), response);
    // Set after the body is read, so the code is the HTTP status whatever the body holds.
    response.ResultCode = answer->ResultCode();
    co_return response;
}

}  // namespace Veskar::Core::Analytics
