#include "gmsdk/sessions/GMPlayerService.h"

#include "engine/json/Json.h"
#include "gmsdk/sessions/SessionModels.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager {
namespace {

Task<ResponseLinks> RequireRecord(const char* mediaType, Task<ResponseLinks> call) {
    const ResponseLinks response = co_await call;
    if (response.WasError || response.CachedAs == mediaType) co_return response;
    co_return ResponseLinks::BuildErrorResponse(0, Format("The answer held no complete {0}", mediaType));
}

}  // namespace

Task<ResponseLinks> GMPlayerService::Login(const LoginRequestModel& request) {
    return RequireRecord(LoginResponseModel::AcceptHeader,
                         _serviceBase.PerformManagedRoute(RouteKeys::Login, LoginRequestModel::ContentType, request));
}

Task<ResponseLinks> GMPlayerService::PutNewSession() {
    return RequireRecord(SessionModel::AcceptHeader, _serviceBase.PerformManagedRoute(RouteKeys::PutNewSession));
}

Task<ResponseLinks> GMPlayerService::GetPlayer() {
    return RequireRecord(PlayerModel::AcceptHeader, _serviceBase.PerformManagedRoute(RouteKeys::GetPlayer));
}

Task<SimpleResponse> GMPlayerService::AssociatePlayer(const std::string& currentPlayerId,
                                                      const std::string& playerIdToAssociate) {
    return _serviceBase.PerformManagedRoute<SimpleResponse>(
        _serviceBase.Route(RouteKeys::Unused, MethodType::PUT, PathOf("/players/{0}/associations", currentPlayerId))
            .AddAcceptHeaders({PlayerAssociationRequestModel::ContentType})
            .AddExpectedErrors({422})
            .WithBody(ToJson(PlayerAssociationRequestModel{playerIdToAssociate}))
            .Build());
}

}  // namespace Veskar::GameManager
