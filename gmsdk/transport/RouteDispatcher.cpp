#include "gmsdk/transport/RouteDispatcher.h"

#include "gmsdk/transport/Exceptions.h"
#include "gmsdk/transport/Sequencer.h"
#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::GameManager {

RouteDispatcher::RouteDispatcher(std::shared_ptr<IAuthenticator> gmAuth,
                                 std::shared_ptr<Core::ConnectivityService::IConnectivityService> connectivityService,
                                 std::shared_ptr<ISequencerFactory> sequencerFactory, Routes routeList)
    : _gmAuth(std::move(gmAuth)),
      _connectivityService(std::move(connectivityService)),
      _sequencerFactory(std::move(sequencerFactory)),
      _routeList(std::move(routeList)) {}

Task<std::shared_ptr<Http::IHttpResponse>> RouteDispatcher::PerformRoute(RouteKeys key, std::uint32_t timeoutSeconds,
                                                                         std::string outboundContentType,
                                                                         std::optional<std::string> body,
                                                                         WebHeaders headers,
                                                                         bool addAcceptAndContentTypeHeaders) {
    const RouteDefinition* registered = _routeList.Get(key);
    if (!registered) throw Exceptions::GMMissingURLException(Format("No Route available for key {0}", key));

    co_return co_await PerformRoute(RouteDefinition::Builder(_routeList.HttpDomain())
                                        .WithRouteDefinition(*registered)
                                        .WithTimeoutSeconds(timeoutSeconds)
                                        .WithOutboundContentType(std::move(outboundContentType))
                                        .WithBody(std::move(body))
                                        .AddHeaders(headers)
                                        .WithAddAcceptAndContentTypeHeaders(addAcceptAndContentTypeHeaders)
                                        .Build());
}

Task<std::shared_ptr<Http::IHttpResponse>> RouteDispatcher::PerformRoute(RouteDefinition route) {
    const std::shared_ptr<IAuthenticator> authenticator = _gmAuth;
    Http::HttpRequestBuilder request = route.CreateHttpRequestBuilder(*authenticator);
    try {
        co_await authenticator->TriggerReauthIfNecessary(route.Auth);

        const std::unique_ptr<ISequencer> sequencer = _sequencerFactory->CreateSequencer(authenticator);
        sequencer->StartSequence(route);
        const std::shared_ptr<Http::IHttpResponse> response = co_await sequencer->TrySendAsync(request);
        _connectivityService->ProcessResponse(request, response.get(), 0);
        co_return response;
    } catch (...) {
        throw Exceptions::GMAPIException("Error performing network request", std::current_exception(),
                                         _routeList.HttpDomain());
    }
}

}  // namespace Veskar::GameManager
