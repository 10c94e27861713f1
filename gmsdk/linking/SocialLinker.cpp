#include "gmsdk/linking/SocialLinker.h"

#include <algorithm>

#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/Routes.h"
#include "gmsdk/transport/ServiceBase.h"

namespace Veskar::GameManager::Linking {
namespace {

std::string LinkUrl(const PersistentData::AuthData& authData, SocialNetwork network) {
    return authData.PlayerUrl().value_or("") + "/social-link/" + SocialNetworkHelper::SocialNetworkToString(network);
}

}  // namespace

Task<SocialLinksResponse> SocialLinkRepository::GetSocialLinks(std::string playerId) {
    _socialLinks = co_await _serviceBase.PerformManagedRoute<SocialLinksResponse>(
        _serviceBase.Route(RouteKeys::GetSocialLinks, MethodType::GET, PathOf("/players/{0}/social-links", playerId))
            .AddAcceptHeaders({SocialLinksResponse::ContentType})
            .Build());
    co_return _socialLinks;
}

const SocialNetworkModel* SocialLinkRepository::Find(SocialNetwork network) const {
    const std::optional<std::string> name = SocialNetworkHelper::SocialNetworkToString(network);
    const auto found = std::ranges::find(_socialLinks.networks, name, &SocialNetworkModel::name);
    return found == _socialLinks.networks.end() ? nullptr : &*found;
}

Task<GmResponse> SocialLinker::Link(SocialAuth auth, SocialNetwork network, const PersistentData::AuthData& authData) {
    if (!IsSocialLinkAvailable(network)) co_return CreateNetworkErrorResponse(network);
    if (!_authenticator.AuthenticatedAndOnline()) co_return CreateOfflineResponse();

    const std::string playerId = authData.PlayerID().value_or("");
    const ResponseLinks answer = co_await _serviceBase.PerformManagedRoute<ResponseLinks>(
        _serviceBase.Route(RouteKeys::PutLinkOrUpdateSocialNetwork, MethodType::PUT)
            .WithUrl(LinkUrl(authData, network))
            .AddAcceptHeaders({SocialLinkModel::ContentType})
            .WithOutboundContentType(SocialLinkModel::ContentType)
            .WithBody(BodyOf(SocialLinkModelFactory::Create(network, auth.Id, auth.Token)))
            .Build());
    if (answer.StatusCode == 422) co_return {ResponseType::UnprocessableEntity, answer.ErrorMessage};
    if (answer.WasError) co_return {ResponseType::NetworkError, answer.ErrorMessage};

    co_await GetSocialLinks(playerId);
    co_return GmResponse::success();
}

Task<GmResponse> SocialLinker::Unlink(SocialNetwork network, const PersistentData::AuthData& authData) {
    if (!_authenticator.AuthenticatedAndOnline()) co_return CreateOfflineResponse();

    const std::string playerId = authData.PlayerID().value_or("");
    const ResponseLinks answer = co_await SendUnlink(_serviceBase, network, authData);
    if (answer.WasError) co_return {ResponseType::NetworkError, answer.ErrorMessage};

    co_await GetSocialLinks(playerId);
    co_return GmResponse::success();
}

Task<ResponseLinks> SocialLinker::SendUnlink(ServiceBase& via, SocialNetwork network,
                                             const PersistentData::AuthData& authData) {
    via.RouteList().AddFromUrl(RouteKeys::DeleteUnlinkSocial, MethodType::DELETE, LinkUrl(authData, network),
                               AuthType::SessionAuth, {});
    return via.PerformManagedRoute(RouteKeys::DeleteUnlinkSocial);
}

GmResponse SocialLinker::CreateNetworkErrorResponse(SocialNetwork network) {
    return {ResponseType::NetworkError, "Network unavailable: " + SocialNetworkHelper::SocialNetworkToString(network)};
}

}  // namespace Veskar::GameManager::Linking
