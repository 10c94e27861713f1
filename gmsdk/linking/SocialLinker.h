#pragma once

// Which networks the server offers to a player, and the requests that link and unlink one.

#include "engine/base/Task.h"
#include "gmsdk/linking/SocialModels.h"

namespace Veskar::GameManager {
struct IOnlineAuthenticator;
class ServiceBase;
namespace PersistentData {
class AuthData;
}
}  // namespace Veskar::GameManager

namespace Veskar::GameManager::Linking {

/// Holds the last answer. Before the first, and after one that failed, no network is available or linked.
class SocialLinkRepository {
public:
    explicit SocialLinkRepository(ServiceBase& serviceBase) : _serviceBase(serviceBase) {}

    Task<SocialLinksResponse> GetSocialLinks(std::string playerId);
    bool IsSocialLinkAvailable(SocialNetwork network) const { return Find(network) != nullptr; }
    bool IsSocialNetworkLinked(SocialNetwork network) const { return Find(network) && Find(network)->isLinked; }

private:
    const SocialNetworkModel* Find(SocialNetwork network) const;

    ServiceBase& _serviceBase;
    SocialLinksResponse _socialLinks;
};

/// A change that succeeds ends only when the list has been fetched again. `authData` is read before the first wait.
class SocialLinker : public SocialLinkRepository {
public:
    SocialLinker(const IOnlineAuthenticator& authenticator, ServiceBase& serviceBase)
        : SocialLinkRepository(serviceBase), _authenticator(authenticator), _serviceBase(serviceBase) {}

    Task<GmResponse> Link(SocialAuth auth, SocialNetwork network, const PersistentData::AuthData& authData);
    Task<GmResponse> Unlink(SocialNetwork network, const PersistentData::AuthData& authData);
    /// The request alone, signed as `via` signs.
    static Task<ResponseLinks> SendUnlink(ServiceBase& via, SocialNetwork network,
                                          const PersistentData::AuthData& authData);

    static GmResponse CreateOfflineResponse() { return {ResponseType::Offline, "Offline"}; }
    static GmResponse CreateNetworkErrorResponse(SocialNetwork network);

private:
    const IOnlineAuthenticator& _authenticator;
    ServiceBase& _serviceBase;
};

}  // namespace Veskar::GameManager::Linking
