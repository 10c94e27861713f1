#pragma once

// Signs a route, waits for the session's renewal where one is due, sends it through a sequencer, and tells the
// connectivity service how that went. Services call `ServiceBase`, which stands on this.

#include "gmsdk/transport/Routes.h"
#include "services/http/HttpResponse.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}

namespace Veskar::GameManager {

struct ISequencerFactory;

class RouteDispatcher {
public:
    RouteDispatcher(std::shared_ptr<IAuthenticator> gmAuth,
                    std::shared_ptr<Core::ConnectivityService::IConnectivityService> connectivityService,
                    std::shared_ptr<ISequencerFactory> sequencerFactory, Routes routeList);
    /// With routes of its own.
    RouteDispatcher(const RouteDispatcher&) = default;
    virtual ~RouteDispatcher() = default;

    Routes& RouteList() { return _routeList; }
    /// Counts for the sends that begin from now on.
    void ChangeGMAuth(std::shared_ptr<IAuthenticator> gmAuth) { _gmAuth = std::move(gmAuth); }

    /// A copy of a registered route. Fails with `GMMissingURLException` when there is none.
    virtual Task<std::shared_ptr<Http::IHttpResponse>> PerformRoute(RouteKeys key, std::uint32_t timeoutSeconds,
                                                                    std::string outboundContentType,
                                                                    std::optional<std::string> body, WebHeaders headers,
                                                                    bool addAcceptAndContentTypeHeaders);
    /// Fails with `GMAPIException` when the request cannot be made. Whatever network and server do is an answer.
    virtual Task<std::shared_ptr<Http::IHttpResponse>> PerformRoute(RouteDefinition route);

private:
    std::shared_ptr<IAuthenticator> _gmAuth;
    std::shared_ptr<Core::ConnectivityService::IConnectivityService> _connectivityService;
    std::shared_ptr<ISequencerFactory> _sequencerFactory;
    Routes _routeList;
};

}  // namespace Veskar::GameManager
