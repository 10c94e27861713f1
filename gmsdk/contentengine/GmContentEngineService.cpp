/*
 * Builds the content engine's requests as routes and passes them through one check of the
 * connection before the service base performs them. The getters that follow a link share
 * `GetLink`, which takes its Accept header from the answer's type unless the caller brings headers
 * of its own. `GetContent` and `PutEventTerminated` build their own routes, the first for its
 * fixed path and the second for its body, and then join the same check.
 */
#include "gmsdk/contentengine/GmContentEngineService.h"

#include "engine/base/Tasks.h"
#include "engine/json/Json.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager {

template <class T>
Task<T> GmContentEngineService::SendIfOnline(RouteDefinition route) {
    // The route is an argument, so it has already been built when this check runs; offline it is
    // simply dropped.
    if (_onlineAuthenticator.AuthenticatedAndOnline()) return _serviceBase.PerformManagedRoute<T>(std::move(route));
    // The caller gets a finished task of the same type as online, so it needs no separate offline
    // branch. The 0 is no HTTP status and cannot be mistaken for one from the server.
    return CompletedTask(T::BuildErrorResponse(0, "Client is offline, impossible to perform the request!"));
}

/// The route lists no accepted type, so the answer may bear any.
template <class T>
Task<T> GmContentEngineService::GetLink(RouteKeys key, std::string url, const WebHeaders& headers) {
    // `T::AcceptHeader` is needed only where the default for `headers` is used. `GetEventContent`
    // passes its own, so its type can do without a member of that name.
    return SendIfOnline<T>(
        _serviceBase.Route(key, MethodType::GET).WithUrl(std::move(url)).AddHeaders(headers).Build());
}

Task<ContentEngineResponse> GmContentEngineService::GetContent() {
    return SendIfOnline<ContentEngineResponse>(
        _serviceBase.Route(RouteKeys::GetAllContent, MethodType::GET, "/contentengine")
            .AddAcceptHeaders({ContentEngineResponse::AcceptHeader})
            .Build());
}

Task<EventContentResponse> GmContentEngineService::GetEventContent(std::string url, std::string eventAcceptHeaders) {
    // The comma joins the game's types to the one added below: "a" becomes "a,", then "a," and the
    // analytics type. An empty list stays empty, so the header never starts with a comma.
    if (!eventAcceptHeaders.empty()) eventAcceptHeaders += ',';
    return GetLink<EventContentResponse>(
        RouteKeys::GetEventContent, std::move(url),
        {{"Accept", eventAcceptHeaders + EventContentResponse::AcceptHeaderEventAnalyticsContent},
         {"X-scale", _gameManagerConfig.Scale()},
         {"Accept-Language", _gameManagerConfig.DefaultLanguage()}});
}

Task<EventRewardsResponse> GmContentEngineService::GetEventRewards(std::string url) {
    return GetLink<EventRewardsResponse>(RouteKeys::GetEventRewards, std::move(url));
}

Task<EventRewardResponse> GmContentEngineService::GetEventReward(std::string url) {
    return GetLink<EventRewardResponse>(RouteKeys::GetEventReward, std::move(url));
}

Task<EventGoalsResponse> GmContentEngineService::GetEventGoals(std::string url) {
    return GetLink<EventGoalsResponse>(RouteKeys::GetEventGoals, std::move(url));
}

Task<EventGoalResponse> GmContentEngineService::GetEventGoal(std::string url) {
    return GetLink<EventGoalResponse>(RouteKeys::GetEventGoal, std::move(url));
}

Task<EventTiersResponse> GmContentEngineService::GetEventTiers(std::string url) {
    return GetLink<EventTiersResponse>(RouteKeys::GetEventTiers, std::move(url));
}

Task<EventTierResponse> GmContentEngineService::GetEventTier(std::string url) {
    return GetLink<EventTierResponse>(RouteKeys::GetEventTier, std::move(url));
}

Task<EventPlayerDataResponse> GmContentEngineService::GetPlayerData(std::string url) {
    return GetLink<EventPlayerDataResponse>(RouteKeys::GetEventPlayerData, std::move(url));
}

Task<bool> GmContentEngineService::PutEventTerminated(DateTime terminatedAt, bool hasCompleted, std::string url) {
    // T and Z are fixed letters in the pattern and the time stops at whole seconds, as in
    // "T14:07:09Z". The Z is true only if the caller passes UTC.
    const PutEventTerminatedRequest request{terminatedAt.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'"), hasCompleted};
    const ResponseLinks response =
        co_await SendIfOnline<ResponseLinks>(_serviceBase.Route(RouteKeys::PutEventTerminated, MethodType::PUT)
                                                 .WithUrl(std::move(url))
                                                 .WithOutboundContentType(PutEventTerminatedRequest::ContentType)
                                                 .WithBody(ToJson(request))
                                                 .Build());
    // Being offline and being refused both give false, so a caller cannot tell from the result
    // whether a request was sent.
    co_return !response.WasError;
}

Task<OTAContentResponse> GmContentEngineService::GetOTAContent(std::string url) {
    return GetLink<OTAContentResponse>(RouteKeys::GetOTAContent, std::move(url));
}

}  // namespace Veskar::GameManager
