#pragma once

// One batch of events on its way to the endpoint, and what the endpoint says of each.

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "analytics/manager/AnalyticsProvider.h"
#include "services/http/HttpRequestProvider.h"

namespace Veskar::Core::Analytics {

namespace Http = CommunicationServices::Http;

struct EventResult {
    std::string Result;
    std::string ErrorCode;

    ORVANE_MEMBERS(EventResult, (), Result, ErrorCode)
};

struct ProviderResponse {
    int ResultCode = 0;  // the HTTP status; 0 without an answer
    int Total = 0;
    int FailedRecordCount = 0;
    std::optional<std::vector<EventResult>> Events;  // in the order of the batch

    ORVANE_MEMBERS(ProviderResponse, (), ResultCode, Total, FailedRecordCount, Events)
};

struct IAmazonCommunicationsProvider {
    virtual ~IAmazonCommunicationsProvider() = default;

    /// Fails for a 200 whose body cannot be read.
    virtual Task<ProviderResponse> SendRequest(std::string url, std::string appId, std::string apiKey,
                                               std::vector<CachedEventData> events) = 0;
    virtual bool RequestInFlight() const = 0;
};

class BaseCommunicationsProvider final : public IAmazonCommunicationsProvider, public Referable {
public:
    explicit BaseCommunicationsProvider(std::shared_ptr<Http::IHttpRequestProvider> requestProvider)
        : _requestProvider(std::move(requestProvider)) {}

    static std::string BuildRequestBody(const std::vector<CachedEventData>& events);

    Task<ProviderResponse> SendRequest(std::string url, std::string appId, std::string apiKey,
                                       std::vector<CachedEventData> events) override;
    bool RequestInFlight() const override { return _requestsInFlight > 0; }

private:
    std::shared_ptr<Http::IHttpRequestProvider> _requestProvider;
    int _requestsInFlight = 0;  // an upload by hand may overlap the worker's
};

/// Writes nothing.
struct BaseDebugLogger final : Http::IDebugLogger {
    bool IsVerboseEnabled() const override { return false; }
    void VerboseLog(std::string_view) override {}
};

}  // namespace Veskar::Core::Analytics
