#pragma once

// Every exchange of every provider is told here, for whoever wants to watch the traffic.

#include <memory>
#include <vector>

#include "engine/base/Event.h"
#include "services/http/HttpRequest.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::CommunicationServices::Http {

class HttpReport {
public:
    using LoggedRequestEvent = Event<const HttpRequest&, const std::shared_ptr<IHttpResponse>&>;

    /// Raises `OnLoggedRequest`.
    HttpReport(HttpRequest request, std::shared_ptr<IHttpResponse> response);

    static LoggedRequestEvent& OnLoggedRequest();

    /// With secrets masked; empty without a response.
    std::string ToString() const;

private:
    HttpRequest _request;
    std::shared_ptr<IHttpResponse> _response;
};

struct HttpTrafficMonitorData {
    HttpRequest Request;
    std::shared_ptr<IHttpResponse> Response;
};

struct IHttpTrafficMonitor {
    virtual ~IHttpTrafficMonitor() = default;

    virtual void StartMonitoring() = 0;
    virtual void StopMonitoring() = 0;
    virtual void HandleOnRequestLogged(const HttpRequest& request, const std::shared_ptr<IHttpResponse>& response) = 0;
};

/// Keeps every exchange, whole and without a bound: for debugging only.
class HttpTrafficMonitor final : public IHttpTrafficMonitor, public Referable {
public:
    void StartMonitoring() override;
    void StopMonitoring() override;
    void HandleOnRequestLogged(const HttpRequest& request, const std::shared_ptr<IHttpResponse>& response) override;

    void ResetRequests() { RequestList.clear(); }
    int TotalRequests() const { return static_cast<int>(RequestList.size()); }

    std::vector<HttpTrafficMonitorData> RequestList;
    Event<> OnUpdated;

private:
    bool _isMonitoring = false;
};

}  // namespace Veskar::Core::CommunicationServices::Http
