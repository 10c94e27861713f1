#include "gmsdk/linking/GMSocialService.h"

#include "gmsdk/playerdata/GMPlayerProfileService.h"
#include "gmsdk/sessions/PlayerSession.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/RouteDispatcher.h"
#include "gmsdk/transport/ServiceBase.h"
#include "gmsdk/transport/SetAside.h"

namespace Veskar::GameManager::Linking {
namespace {

constexpr const char* k_relinkFailed = "Error relinking player";

GetRelinkingPlayersResult::AuthCopy CopyOf(const PersistentData::AuthData& record) {
    const auto copy = std::make_shared<PersistentData::AuthData>();
    copy->Set(record);
    return copy;
}

}  // namespace

/// Sends as the owner of a social account, with an authenticator, routes and a cache that the SDK never sees.
struct GMSocialService::Owner {
    Owner(const GMSocialService& service, const LoginResponseModel& login)
        : Record(login, service._serviceBase.HttpDomain()),
          Dispatcher(service._routeDispatcher),
          Calls(Dispatcher, Cache) {
        const auto neverRenew = [] { return CompletedTask(ResponseType::Success); };
        const auto authenticator = std::make_shared<GMCAuthenticator>(neverRenew, service._config);
        authenticator->SetSessionId(login.sessionId);
        authenticator->SetSessionSecret(login.sessionSecret);
        authenticator->SetSessionToken(login.sessionToken);
        Dispatcher.ChangeGMAuth(authenticator);
    }

    PersistentData::AuthData Record;
    RouteDispatcher Dispatcher;
    DataStore Cache;
    ServiceBase Calls;
};

GMSocialService::GMSocialService(ServiceBase& serviceBase, const IOnlineAuthenticator& authenticator,
                                 IPlayerSwitcher& sdk, const RouteDispatcher& routeDispatcher, PlayerSession& session,
                                 const IGMConfigProvider& config, PlayerServices services)
    : _serviceBase(serviceBase),
      _authenticator(authenticator),
      _sdk(sdk),
      _routeDispatcher(routeDispatcher),
      _session(session),
      _config(config),
      _services(services),
      _linker(authenticator, serviceBase) {}

Task<LoginResponseModel> GMSocialService::SocialLogin(const SocialAuth& auth, SocialNetwork network) {
    const auto model = SocialLoginModelFactory::Create(_config.GameCode(), _config.ClientVersion(),
                                                       VendorToPlatformString(_config.Vendor()), auth, network);
    return _serviceBase.PerformManagedRoute<LoginResponseModel>(
        _serviceBase.Route(RouteKeys::PostLoginAsSocialPlayer, MethodType::POST, "/players/login")
            .AddAcceptHeaders({BaseLoginAsSocialPlayerModel::ContentType})
            .WithOutboundContentType(BaseLoginAsSocialPlayerModel::ContentType)
            .WithBody(BodyOf(model))
            .Build());
}

Task<SocialLinksResponse> GMSocialService::GetSocialLinks() {
    return _linker.GetSocialLinks(AuthData()->PlayerID().value_or(""));
}

Task<GmResponse> GMSocialService::LinkSocial(SocialAuth auth, SocialNetwork network) {
    return _linker.Link(std::move(auth), network, *AuthData());
}

Task<GmResponse> GMSocialService::UnlinkSocial(SocialNetwork network, const PersistentData::AuthData* authData) {
    return _linker.Unlink(network, authData ? *authData : *AuthData());
}

Task<GetRelinkingPlayersResult> GMSocialService::GetRelinkingPlayers(SocialAuth auth, SocialNetwork network) {
    const auto local = CopyOf(*AuthData());
    if (!_authenticator.AuthenticatedAndOnline()) co_return GetRelinkingPlayersResult::Offline(local);

    const LoginResponseModel login = co_await SocialLogin(auth, network);
    if (login.WasError) co_return GetRelinkingPlayersResult::Error(local, login.ErrorMessage);
    if (!login.IsComplete()) co_return GetRelinkingPlayersResult::Error(local, k_relinkFailed);
    co_return co_await GetRelinkResult(local, login);
}

Task<GetRelinkingPlayersResult> GMSocialService::GetRelinkResult(GetRelinkingPlayersResult::AuthCopy authData,
                                                                 LoginResponseModel response) {
    GetRelinkingPlayersResult result{.localAuth = authData, .remoteAuth = response};
    result.playerChanging = authData && response.playerId && authData->PlayerID() != response.playerId;
    if (!result.playerChanging) co_return result;

    try {
        if (co_await GetChangingPlayerData(result)) co_return result;
    } catch (const std::exception& failure) {
        co_return GetRelinkingPlayersResult::Error(authData, Format("Exception relinking player {0}", failure.what()));
    }
    co_return GetRelinkingPlayersResult::Error(authData, k_relinkFailed);
}

Task<bool> GMSocialService::GetChangingPlayerData(GetRelinkingPlayersResult& result) {
    Owner owner(*this, *result.remoteAuth);

    result.remotePlayerState = co_await _services.State.GetRemote(owner.Record, owner.Calls);
    if (result.remotePlayerState->wasError) co_return false;
    result.localPlayerState = _services.State.GetLocalData();

    if (!co_await GetChangingPlayerInventoryData(result)) co_return false;

    result.localPlayerProfile = _services.Profile.GetData();
    result.remotePlayerProfile = co_await _services.Profile.GetRemoteAsync(&owner.Record, &owner.Calls);
    if (result.remotePlayerProfile->WasError) co_return false;

    result.localConsent = _services.Consent.LoadAllLocal();
    result.remoteConsent = co_await _services.Consent.GetRemoteConsentList(&owner.Record, &owner.Calls);
    co_return !result.remoteConsent->wasError;
}

Task<bool> GMSocialService::GetChangingPlayerInventoryData(GetRelinkingPlayersResult& result) {
    ServiceProviders::GMInventoryService& inventory = _services.Inventory;
    if (!inventory.IsInUse()) co_return true;

    {
        SetAside aside;
        inventory.PauseSync(aside);
        const auto items = co_await inventory.BuildInventory();
        co_await items->WaitForPendingTransactionsCompleteAsync();
        result.localInventoryState = items->GetInventoryState();
    }

    Owner owner(*this, *result.remoteAuth);  // only now: the catalogue may have brought the routes
    result.remoteInventoryState = co_await inventory.GetRemoteInventory(&owner.Calls);
    if (result.remoteInventoryState->WasNon404Error()) co_return false;
    result.remoteInventoryVersion = co_await inventory.GetRemoteInventoryVersion(&owner.Calls);
    co_return true;
}

Task<ResponseType> GMSocialService::SwitchPlayerWithRemoteState(GetRelinkingPlayersResult player) {
    const ResponseType result = co_await ConnectAsOwner(player);
    if (result == ResponseType::Success && player.playerChanging) _sdk.SwitchPlayerServiceStatesWithRemote(player);
    co_return result;
}

Task<ResponseType> GMSocialService::SwitchPlayerWithLocalStateKeepGmId(GetRelinkingPlayersResult player) {
    const ResponseType result = co_await ConnectAsOwner(player);
    if (result != ResponseType::Success || !player.playerChanging) co_return result;

    // The game may have gone on since the look-up.
    player.localPlayerProfile = _services.Profile.GetData();
    if (const auto& items = _services.Inventory.ItemManager(); items && items->GetInventoryState())
        player.localInventoryState = items->GetInventoryState();
    _sdk.SwitchPlayerServiceStatesWithLocalKeepGmId(player);
    co_return result;
}

Task<ResponseType> GMSocialService::ConnectAsOwner(const GetRelinkingPlayersResult& player) {
    if (!player.remoteAuth) co_return ResponseType::ClientError;
    if (!player.playerChanging) co_return ResponseType::Success;

    // A renewal that is under way may bring the secret without which there is no way back.
    co_await _session.WaitForRenewal();
    if (const auto items = _services.Inventory.ItemManager()) co_await items->WaitForPendingTransactionsCompleteAsync();

    SetAside aside, unlessConnected;
    const bool isSetAside = Guarded([&] {
        // Should the game end as the owner: items without a version are fetched first, a save without a tag never wins
        // over the cloud's, and what is withheld cannot be sent.
        _services.Inventory.PauseSync(aside);
        _services.Inventory.ForgetVersion();
        unlessConnected.PutBack([this, tag = _services.State.GetLocalETag()] { _services.State.SetLocalETag(tag); });
        _services.State.SetLocalETag(std::nullopt);
        _services.Profile.Withhold(aside);
        _services.Consent.Withhold(aside);
        unlessConnected.PutBack(_session.KeepSession());
        unlessConnected.PutBack([this, record = CopyOf(*AuthData())] { RebuildAuthDataFromPlayerToAssume(*record); });
        RebuildAuthDataFromPlayerToAssume({*player.remoteAuth, _serviceBase.HttpDomain()});
    });
    if (!isSetAside || !_session.IsStored()) co_return ResponseType::ClientError;

    const ResponseType result = co_await _sdk.Connect(false);
    if (result == ResponseType::Success) unlessConnected.GiveUp();
    co_return result;
}

Task<GmResponse> GMSocialService::SwitchPlayerWithLocalState(GetRelinkingPlayersResult player, SocialAuth auth,
                                                             SocialNetwork network) {
    if (!player.remoteAuth) co_return {ResponseType::ClientError, player.errorMessage};

    // Either may find no link to remove: the new link decides.
    Owner owner(*this, *player.remoteAuth);
    co_await SocialLinker::SendUnlink(owner.Calls, network, owner.Record);
    co_await SocialLinker::SendUnlink(_serviceBase, network, *player.localAuth);
    co_return co_await LinkSocial(std::move(auth), network);
}

std::shared_ptr<PersistentData::AuthData> GMSocialService::AuthData() const {
    return _session.Record();
}

void GMSocialService::RebuildAuthDataFromPlayerToAssume(const PersistentData::AuthData& playerToAssume) {
    _session.Overwrite(playerToAssume);
    _serviceBase.Cache().PlayerID = playerToAssume.PlayerID();
}

}  // namespace Veskar::GameManager::Linking
