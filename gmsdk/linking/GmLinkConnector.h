#pragma once

// One network, as a game's account screen works with it. Each call is the social service's; one that succeeds also
// notes in the device's record whether the network is linked. A game makes the connectors that it needs.

#include "gmsdk/linking/GMSocialService.h"

namespace Veskar::GameManager::Linking {

struct IGmLinkConnector {
    virtual ~IGmLinkConnector() = default;

    virtual Task<ResponseType> Link(SocialAuth auth) = 0;
    virtual Task<ResponseType> Unlink() = 0;
    virtual Task<GetRelinkingPlayersResult> Relink(SocialAuth auth) = 0;
    virtual Task<ResponseType> SwitchPlayerWithLocalState(GetRelinkingPlayersResult player, SocialAuth auth) = 0;
    virtual Task<ResponseType> SwitchPlayerWithRemoteState(GetRelinkingPlayersResult player) = 0;
    virtual Task<ResponseType> SwitchPlayerWithLocalStateKeepGmId(GetRelinkingPlayersResult player) = 0;
};

/// It may go while a call waits: the link is noted all the same.
class GmLinkConnector : public IGmLinkConnector {
public:
    GmLinkConnector(GMSocialService& socialService, SocialNetwork network)
        : _socialService(socialService), _network(network) {}

    Task<ResponseType> Link(SocialAuth auth) override;
    Task<ResponseType> Unlink() override;
    Task<GetRelinkingPlayersResult> Relink(SocialAuth auth) override;
    Task<ResponseType> SwitchPlayerWithLocalState(GetRelinkingPlayersResult player, SocialAuth auth) override;
    Task<ResponseType> SwitchPlayerWithRemoteState(GetRelinkingPlayersResult player) override;
    Task<ResponseType> SwitchPlayerWithLocalStateKeepGmId(GetRelinkingPlayersResult player) override;

    SocialNetwork Network() const { return _network; }
    bool LoadLinking() const;
    void SaveLinking(bool linked);

private:
    GMSocialService& _socialService;
    SocialNetwork _network;
};

template <SocialNetwork network>
struct GmLinkConnectorOf final : GmLinkConnector {
    explicit GmLinkConnectorOf(GMSocialService& socialService) : GmLinkConnector(socialService, network) {}
};

using GmFacebook = GmLinkConnectorOf<SocialNetwork::Facebook>;
using GmApple = GmLinkConnectorOf<SocialNetwork::AppleID>;
using GmFacebookLimited = GmLinkConnectorOf<SocialNetwork::FacebookLimited>;
using GmPlayGames = GmLinkConnectorOf<SocialNetwork::PlayGames>;
using GmPelmorAuth = GmLinkConnectorOf<SocialNetwork::Pelmor>;

}  // namespace Veskar::GameManager::Linking
