#pragma once

// Ties a player to accounts of social networks. The game signs the user in with the network, and passes on what it got.
//
//     const auto found = co_await social.GetRelinkingPlayers(auth, network);
//     if (found.playerChanging) ...  // show both sides, then call one of the three switches with `found`
//
// The look-up changes nothing on the device, and no other call of the SDK is ever signed as the account's owner before
// a switch. An account screen goes through a `GmLinkConnector`, which also remembers the link.

#include "gmsdk/linking/IPlayerSwitcher.h"
#include "gmsdk/linking/Relinking.h"
#include "gmsdk/linking/SocialLinker.h"

namespace Veskar::GameManager {
struct IGMConfigProvider;
class PlayerSession;
class RouteDispatcher;
namespace PlayerProfile {
class GMPlayerProfileService;
}
}  // namespace Veskar::GameManager

namespace Veskar::GameManager::Linking {

/// The services whose data a relink compares.
struct PlayerServices {
    PlayerState::IGMPlayerStateService& State;
    PlayerProfile::GMPlayerProfileService& Profile;
    PlayerConsent::GMConsentService& Consent;
    ServiceProviders::GMInventoryService& Inventory;
};

class GMSocialService {
public:
    GMSocialService(ServiceBase& serviceBase, const IOnlineAuthenticator& authenticator, IPlayerSwitcher& sdk,
                    const RouteDispatcher& routeDispatcher, PlayerSession& session, const IGMConfigProvider& config,
                    PlayerServices services);

    /// The login of the player who owns the account. Nothing of it is stored.
    Task<LoginResponseModel> SocialLogin(const SocialAuth& auth, SocialNetwork network);

    Task<SocialLinksResponse> GetSocialLinks();
    bool IsSocialLinkAvailable(SocialNetwork network) const { return _linker.IsSocialLinkAvailable(network); }
    bool IsSocialNetworkLinked(SocialNetwork network) const { return _linker.IsSocialNetworkLinked(network); }
    Task<GmResponse> LinkSocial(SocialAuth auth, SocialNetwork network);
    /// Null means this device's player.
    Task<GmResponse> UnlinkSocial(SocialNetwork network, const PersistentData::AuthData* authData = nullptr);

    /// An error also when the owner is another player who has no cloud save, or no profile.
    Task<GetRelinkingPlayersResult> GetRelinkingPlayers(SocialAuth auth, SocialNetwork network);
    /// Its second half, for a game that has made the social login itself. `authData` is this device's player.
    Task<GetRelinkingPlayersResult> GetRelinkResult(GetRelinkingPlayersResult::AuthCopy authData,
                                                    LoginResponseModel response);

    // The three ways out. A result that is an error gives `ClientError`, and so does a full disk. The first two change
    // nothing when the owner is this player, and when their connect fails the device is the old player's again, in
    // offline mode.

    /// Goes on as the owner, with the owner's data.
    Task<ResponseType> SwitchPlayerWithRemoteState(GetRelinkingPlayersResult player);
    /// Goes on as the owner, whose data is replaced by this device's.
    Task<ResponseType> SwitchPlayerWithLocalStateKeepGmId(GetRelinkingPlayersResult player);
    /// Stays this player, and takes the link away from the owner.
    Task<GmResponse> SwitchPlayerWithLocalState(GetRelinkingPlayersResult player, SocialAuth auth,
                                                SocialNetwork network);

    /// The SDK's own, live record: hold it across no wait.
    std::shared_ptr<PersistentData::AuthData> AuthData() const;
    /// Overwrites the record, in one commit.
    void RebuildAuthDataFromPlayerToAssume(const PersistentData::AuthData& playerToAssume);

private:
    struct Owner;

    Task<bool> GetChangingPlayerData(GetRelinkingPlayersResult& result);
    Task<bool> GetChangingPlayerInventoryData(GetRelinkingPlayersResult& result);
    Task<ResponseType> ConnectAsOwner(const GetRelinkingPlayersResult& player);

    ServiceBase& _serviceBase;
    const IOnlineAuthenticator& _authenticator;
    IPlayerSwitcher& _sdk;
    const RouteDispatcher& _routeDispatcher;
    PlayerSession& _session;
    const IGMConfigProvider& _config;
    PlayerServices _services;
    SocialLinker _linker;
};

}  // namespace Veskar::GameManager::Linking
