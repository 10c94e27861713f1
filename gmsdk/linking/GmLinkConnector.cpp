#include "gmsdk/linking/GmLinkConnector.h"

#include <array>

namespace Veskar::GameManager::Linking {
namespace {

using PersistentData::AuthData;

struct LinkFlag {
    bool (AuthData::*Get)() const;
    void (AuthData::*Set)(bool);
};

LinkFlag FlagOf(SocialNetwork network) {
    // In the order of `SocialNetwork`.
    constexpr std::array<LinkFlag, 5> flags = {{{&AuthData::FacebookLinked, &AuthData::SetFacebookLinked},
                                                {&AuthData::AppleLinked, &AuthData::SetAppleLinked},
                                                {&AuthData::FacebookLimitedLinked, &AuthData::SetFacebookLimitedLinked},
                                                {&AuthData::PlayGamesLinked, &AuthData::SetPlayGamesLinked},
                                                {&AuthData::PelmorAuthLinked, &AuthData::SetPelmorAuthLinked}}};
    return flags.at(static_cast<std::size_t>(network));
}

Task<ResponseType> TypeOfResponse(Task<GmResponse> call) {
    co_return (co_await call).response;
}

Task<ResponseType> SaveOnSuccess(GmLinkConnector connector, bool linked, Task<ResponseType> call) {
    const ResponseType result = co_await call;
    if (result == ResponseType::Success) connector.SaveLinking(linked);
    co_return result;
}

}  // namespace

Task<ResponseType> GmLinkConnector::Link(SocialAuth auth) {
    return SaveOnSuccess(*this, true, TypeOfResponse(_socialService.LinkSocial(std::move(auth), _network)));
}

Task<ResponseType> GmLinkConnector::Unlink() {
    return SaveOnSuccess(*this, false, TypeOfResponse(_socialService.UnlinkSocial(_network)));
}

Task<GetRelinkingPlayersResult> GmLinkConnector::Relink(SocialAuth auth) {
    return _socialService.GetRelinkingPlayers(std::move(auth), _network);
}

Task<ResponseType> GmLinkConnector::SwitchPlayerWithLocalState(GetRelinkingPlayersResult player, SocialAuth auth) {
    const Task<GmResponse> call =
        _socialService.SwitchPlayerWithLocalState(std::move(player), std::move(auth), _network);
    return SaveOnSuccess(*this, true, TypeOfResponse(call));
}

Task<ResponseType> GmLinkConnector::SwitchPlayerWithRemoteState(GetRelinkingPlayersResult player) {
    return SaveOnSuccess(*this, true, _socialService.SwitchPlayerWithRemoteState(std::move(player)));
}

Task<ResponseType> GmLinkConnector::SwitchPlayerWithLocalStateKeepGmId(GetRelinkingPlayersResult player) {
    return SaveOnSuccess(*this, true, _socialService.SwitchPlayerWithLocalStateKeepGmId(std::move(player)));
}

bool GmLinkConnector::LoadLinking() const {
    return (*_socialService.AuthData().*FlagOf(_network).Get)();
}

void GmLinkConnector::SaveLinking(bool linked) {
    AuthData record;
    record.Set(*_socialService.AuthData());
    (record.*FlagOf(_network).Set)(linked);
    _socialService.RebuildAuthDataFromPlayerToAssume(record);
}

}  // namespace Veskar::GameManager::Linking
