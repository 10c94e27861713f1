/*
 * Announces HTTP exchanges through one event shared by the whole program. Constructing an
 * `HttpReport` is what raises it; a monitor that has been started is subscribed, appends the
 * exchange to its list and then raises its own `OnUpdated`.
 */
#include "services/http/HttpReport.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "engine/base/Log.h"

namespace Veskar::Core::CommunicationServices::Http {
namespace {

struct Traffic {
    HttpReport::LoggedRequestEvent OnLoggedRequest;
};

}  // namespace

HttpReport::HttpReport(HttpRequest request, std::shared_ptr<IHttpResponse> response)
    : _request(std::move(request)), _response(std::move(response)) {
    // Uses the members, because the parameters have been moved from by now.
    OnLoggedRequest().Raise(_request, _response);
}

HttpReport::LoggedRequestEvent& HttpReport::OnLoggedRequest() {
    return Global<Traffic>().OnLoggedRequest;
}

std::string HttpReport::ToString() const {
    return _response ? Format("----- Request {0}\n----- Response -----\n{1}", _request, *_response) : "";
}

void HttpTrafficMonitor::StartMonitoring() {
    // A second start must not subscribe again, or each exchange would be recorded twice.
    if (std::exchange(_isMonitoring, true)) return;
    HttpReport::OnLoggedRequest().Subscribe(this, &HttpTrafficMonitor::HandleOnRequestLogged);
    Log::Info("[HTTP Traffic Monitor] Starting HTTP traffic monitor");
}

void HttpTrafficMonitor::StopMonitoring() {
    if (!std::exchange(_isMonitoring, false)) return;
    HttpReport::OnLoggedRequest().UnsubscribeAll(this);
    Log::Info("[HTTP Traffic Monitor] Stopping HTTP traffic monitor");
}

void HttpTrafficMonitor::HandleOnRequestLogged(const HttpRequest& request,
                                               const std::shared_ptr<IHttpResponse>& response) {
    // The copied request still shares its headers object, so later changes to those headers show
    // in this entry too.
    RequestList.push_back({request, response});
    OnUpdated.Raise();
}

}  // namespace Veskar::Core::CommunicationServices::Http
