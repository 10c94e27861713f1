#include "gmsdk/container/GameManagerService.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "gmsdk/contentengine/GmContentEngineService.h"
#include "gmsdk/endpoints/GMClientSettingsService.h"
#include "gmsdk/endpoints/GMGameDLCService.h"
#include "gmsdk/endpoints/GmGiveawayService.h"
#include "gmsdk/endpoints/GmPromoCodeService.h"
#include "gmsdk/inventory/GMInventoryService.h"
#include "gmsdk/linking/GMSocialService.h"
#include "gmsdk/playerdata/GMConsentService.h"
#include "gmsdk/playerdata/GMPlayerProfileService.h"
#include "gmsdk/playerdata/GMPlayerStateService.h"
#include "gmsdk/playerdata/PlayerSummary.h"
#include "gmsdk/remotetesting/GmRemoteTestingConnector.h"
#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/sessions/GMPlayerDevicesService.h"
#include "gmsdk/sessions/GMPlayerService.h"
#include "gmsdk/sessions/PlayerSession.h"
#include "gmsdk/social/GMChatService.h"
#include "gmsdk/social/GMClanService.h"
#include "gmsdk/social/GMClansLeaderboardsService.h"
#include "gmsdk/social/GMGiftService.h"
#include "gmsdk/social/GMLeaderboardService.h"
#include "gmsdk/social/GMLeaguesService.h"
#include "gmsdk/social/GMMatchmakingService.h"
#include "gmsdk/social/GMModerationService.h"
#include "gmsdk/social/GMSharedStateService.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "gmsdk/transport/RouteDispatcher.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/Sequencer.h"
#include "gmsdk/transport/ServiceBase.h"
#include "services/buildmanager/GmBaseUrl.h"
#include "services/connectivityservice/IConnectivityService.h"
#include "services/datastore/DataStoreManager.h"

namespace Veskar::GameManager {
namespace {

using Core::ConnectivityService::IConnectivityService;
using Core::FileManagement::IFileSystem;
using Core::TimeService::ITimeProvider;

void ValidateConfig(const IGMConfigProvider& config) {
    auto& check = SdkLog().Assert();
    check.IsFalse(config.GameCode().empty(), "No GameCode Provided");
    check.IsFalse(config.ClientVersion().empty(), "No Client Version provided");
    check.IsFalse(config.DefaultLanguage().empty(), "No default language provided");
    check.IsFalse(config.Scale().empty(), "No content scale provided");
    check.IsTrue(config.Vendor() >= VendorType::Windows && config.Vendor() <= VendorType::iOS);
}

std::shared_ptr<ISequencerFactory> CreateSequencerFactory() {
    return std::make_shared<SequencerFactory>(
        std::make_shared<Http::OrvaneHttpRequestProvider>(std::make_shared<Http::FacadeDebugLogger>()));
}

Task<> CallBack(Task<ResponseType> connecting, std::function<void(ResponseType)> callback) {
    const ResponseType result = co_await connecting;
    if (callback) callback(result);
}

}  // namespace

GameManagerService::GameManagerService(std::shared_ptr<IGMConfigProvider> configProvider,
                                       std::shared_ptr<IConnectivityService> connectivityService,
                                       std::shared_ptr<ITimeProvider> timeService,
                                       const std::shared_ptr<IFileSystem>& fileSystem,
                                       const std::shared_ptr<IFileSystem>& encryptedFileSystem)
    : GameManagerService(std::move(configProvider), std::move(connectivityService), std::move(timeService),
                         GmBaseUrl::Domain(), fileSystem, encryptedFileSystem) {}

GameManagerService::GameManagerService(std::shared_ptr<IGMConfigProvider> configProvider,
                                       std::shared_ptr<IConnectivityService> connectivityService,
                                       std::shared_ptr<ITimeProvider> timeService, std::string baseDomain,
                                       const std::shared_ptr<IFileSystem>& fileSystem,
                                       const std::shared_ptr<IFileSystem>& encryptedFileSystem)
    : ConnectTestController(std::make_unique<GameManager::ConnectTestController>()),
      _configProvider(std::move(configProvider)),
      _connectivityService(std::move(connectivityService)),
      _timeService(std::move(timeService)),
      _persistentDataStore(std::make_shared<Core::DataStore::DataStoreManager>(fileSystem, encryptedFileSystem)),
      _dataStore(std::make_unique<DataStore>()),
      _gmAuth(std::make_shared<GMCAuthenticator>(nullptr, *_configProvider)),
      _routeDispatcher(std::make_unique<RouteDispatcher>(_gmAuth, _connectivityService, CreateSequencerFactory(),
                                                         Routes(std::move(baseDomain)))),
      _serviceBase(std::make_unique<ServiceBase>(*_routeDispatcher, *_dataStore)) {
    SdkLog().Assert().IsNotNull(_connectivityService, "ConnectivityService must be not null!");
    SdkLog().Assert().IsNotNull(_timeService, "TimeService must be not null!");
    ValidateConfig(*_configProvider);

    CreateServices(fileSystem, encryptedFileSystem);
    if (_connectivityService)
        _connectivityService->OnConnectionStatusChanged().Subscribe(this,
                                                                    &GameManagerService::OnConnectionStatusChanged);
}

GameManagerService::~GameManagerService() = default;

/// Each may use those before it.
void GameManagerService::CreateServices(const std::shared_ptr<IFileSystem>& fileSystem,
                                        const std::shared_ptr<IFileSystem>& encryptedFileSystem) {
    SecretService = std::make_shared<PlayerConsent::GmSecretService>(*this, *_serviceBase);
    ConsentUrlService = std::make_shared<PlayerConsent::GmConsentUrlService>(*this, *_serviceBase);
    PlayerService = std::make_shared<GMPlayerService>(*_serviceBase);
    _session = std::make_unique<PlayerSession>(*_persistentDataStore, *_gmAuth, *_serviceBase, *PlayerService,
                                               *_configProvider);
    InventoryService =
        std::make_shared<ServiceProviders::GMInventoryService>(*_serviceBase, *this, *_persistentDataStore, fileSystem);
    ConsentService = std::make_shared<PlayerConsent::GMConsentService>(*_serviceBase, *this, *_timeService, fileSystem,
                                                                       encryptedFileSystem);
    PlayerStateService = std::make_shared<PlayerState::GMPlayerStateService>(
        *_serviceBase, *this,
        PlayerState::PlayerStateDataStore(*_dataStore, *_timeService, fileSystem, encryptedFileSystem));
    PlayerProfileService = std::make_shared<PlayerProfile::GMPlayerProfileService>(
        *_serviceBase, *this, *_timeService, PlayerProfile::PlayerProfileDataStore(*_persistentDataStore));
    SocialService = std::make_shared<Linking::GMSocialService>(
        *_serviceBase, *this, *this, *_routeDispatcher, *_session, *_configProvider,
        Linking::PlayerServices{*PlayerStateService, *PlayerProfileService, *ConsentService, *InventoryService});
    ClientSettingsService = std::make_shared<ClientSettings::GMClientSettingsService>(*_serviceBase, *this);
    const SocialContext social{*_serviceBase, *this};
    LeaderboardService = std::make_shared<Leaderboards::GMLeaderboardService>(social, *_timeService, *_configProvider);
    LeaguesService = std::make_shared<Leagues::GMLeaguesService>(social);
    GameDLCService = std::make_shared<ServiceProviders::GMGameDLCService>(*_serviceBase, *this);
    GiftService = std::make_shared<Gifts::GMGiftService>(social);
    ClanService = std::make_shared<Clans::GMClanService>(social);
    ClansLeaderboardsService = std::make_shared<Leaderboards::GMClansLeaderboardsService>(social);
    ContentEngineService = std::make_shared<GmContentEngineService>(*_serviceBase, *this, *_configProvider);
    PlayerDevicesService = std::make_shared<GMPlayerDevicesService>(*_serviceBase, *this, *_session);
    ModerationService = std::make_shared<Moderation::GMModerationService>(social);
    ChatService = std::make_shared<Chat::GMChatService>(*_gmAuth, _serviceBase->RouteList().WebSocketDomain());
    PromoCodeService = std::make_shared<PromoCodeService::GmPromoCodeService>(*_serviceBase);
    GiveawayService = std::make_shared<GiveawayService::GmGiveawayService>(*_serviceBase);
    MatchmakingService = std::make_shared<Matchmaking::GMMatchmakingService>(social);
    SharedStateService = std::make_shared<SharedState::GMSharedStateService>(social);
    RemoteTestingConnector = std::make_shared<ClientTesting::GmRemoteTestingConnector>(
        *_gmAuth, _serviceBase->RouteList().WebSocketDomain(), _configProvider->GameCode());
}

Task<ResponseType> GameManagerService::Connect(bool forceOfflineMode) {
    std::vector<AnyTask> fetches;
    if (ConnectTestController->AllowConnect()) {
        if (forceOfflineMode || !_connectivityService->ConnectionStatus()) co_return EndOffline(ResponseType::Offline);

        const bool isKnownPlayer = Id().has_value();
        const ResponseType opened = co_await OpenSession();
        if (opened != ResponseType::Success) {
            SdkLog().WarnFormat("result: {0}", opened);
            co_return EndOffline(opened == ResponseType::OfflinePlayerDeleted ? opened : ResponseType::Offline);
        }
        if (!CheckSession()) co_return InvokeOnConnectCallback(ResponseType::SessionUnrecoverable);

        const std::optional<std::string> askedAs = Id();
        const ResponseLinks player = co_await PlayerService->GetPlayer();
        if (player.WasError) LogFailure(player, "Connect Error: " + player.ErrorForLog());
        // After a switch or a reset meanwhile, the answer is about somebody else, whose own connect sets offline mode.
        if (Id() != askedAs) co_return InvokeOnConnectCallback(ResponseType::Offline);
        if (player.WasError) co_return EndOffline(ResponseType::Offline);

        _dataStore->PlayerID = _dataStore->Player->playerId;
        _session->StorePlayerId(*_dataStore->PlayerID);
        AnnounceId(UserIdEventType::UserIdUpdated);
        fetches = FollowPlayerLinks(player.links);
        _dataStore->OfflineMode = false;
        fetches.push_back(SendPending());

        // A login has told it already.
        if (isKnownPlayer && !RemoteNotificationsToken().value_or("").empty())
            PlayerDevicesService->PutDeviceNotificationToken(RemoteNotificationsToken());
    }
    co_await Refresh(std::move(fetches));
    co_return InvokeOnConnectCallback(ResponseType::Success);
}

void GameManagerService::Connect(std::function<void(ResponseType)> callback) {
    CallBack(Connect(false), std::move(callback));
}

Task<ResponseType> GameManagerService::OpenSession() {
    // One that is under way may be the former player's, and a second login would make a second player.
    co_await _session->WaitForRenewal();
    co_return co_await (_session->LoadStoredSession() ? FetchNewAccessToken() : PerformFirstLaunch());
}

bool GameManagerService::CheckSession() const {
    auto& check = SdkLog().Assert();
    check.IsNotNull(_gmAuth->SessionToken(), "No session token at stage when one should exist");
    check.IsNotNull(_gmAuth->SessionSecret(), "No session secret, unable to handle session expiry");
    check.IsNotNull(_gmAuth->SessionId(), "No session id, unable to handle session expiry");
    check.IsNotNull(Id(), "No player id, unable to handle session expiry");
    if (!_gmAuth->SessionId().value_or("").empty() && !_gmAuth->SessionSecret().value_or("").empty()) return true;

    const std::string complaint = "Player URL has not been saved locally, this is needed for API operation";
    SdkLog().Fatal(complaint + ", state will be permanently disconnected");
    check.IsTrue(false, complaint);
    return false;
}

std::vector<AnyTask> GameManagerService::FollowPlayerLinks(const std::vector<GenericLink>& links) {
    std::vector<AnyTask> fetches;
    for (const GenericLink& link : links) {
        if (link.rel == "inventory") {
            _routeDispatcher->RouteList().AddFromUrl(RouteKeys::GetInventoryDefinitions, MethodType::GET, link.href,
                                                     AuthType::SessionAuth,
                                                     {DataModel::InventoryDefinitionModel::AcceptHeader});
        } else if (link.rel == "social-networks") {
            fetches.push_back(SocialService->GetSocialLinks());
        } else {
            SdkLog().Info(link.ToString());
        }
    }
    return fetches;
}

ResponseType GameManagerService::EndOffline(ResponseType result) {
    _dataStore->PlayerID = Id();
    EnterOfflineMode();
    return InvokeOnConnectCallback(result);
}

ResponseType GameManagerService::InvokeOnConnectCallback(ResponseType result) {
    OnConnectResult.Raise(result);
    return result;
}

void GameManagerService::EnterOfflineMode() {
    _dataStore->OfflineMode = true;
}

Task<ResponseType> GameManagerService::FetchNewAccessToken() {
    return _session->FetchNewAccessToken();
}

Task<ResponseType> GameManagerService::PerformFirstLaunch() {
    const ResponseType result = co_await _session->PerformFirstLaunch();
    if (result == ResponseType::Success) AnnounceId(UserIdEventType::UserIdCreated);
    co_return result;
}

Task<> GameManagerService::SwitchPlayer(std::string playerId, std::string sessionId, std::string sessionSecret) {
    InventoryService->LeavePlayer();
    DeletePlayerData();  // first, so that no cut leaves the old player's save to the new one
    _session->ReplacePlayer(playerId, sessionId, sessionSecret);
    _dataStore->PlayerID = playerId;
    AnnounceId(UserIdEventType::UserIdSwitched);
    InvalidateServices();
    co_await Connect(false);
    co_await InventoryService->SwitchPlayer(playerId);
    co_await ConsentService->SwitchPlayer();
    PlayerStateService->SwitchPlayer();
    PlayerProfileService->SwitchPlayer();
}

/// A record that the disk refuses keeps no other from becoming the new player's.
void GameManagerService::SwitchPlayerServiceStatesWithRemote(const Linking::GetRelinkingPlayersResult& result) {
    ForgetOldPlayer();
    if (result.remoteInventoryState) {
        Guarded([&] {
            InventoryService->SwitchPlayerWithRemoteState(result.localAuth->PlayerID().value_or(""), Id().value_or(""),
                                                          result.remoteInventoryState->InventoryState);
        });
    }
    Guarded([&] { ConsentService->SwitchPlayerWithRemoteState(result.remoteConsent.value()); });
    Guarded([&] { PlayerStateService->SwitchPlayerWithRemoteState(result.remotePlayerState.value()); });
    Guarded([&] { PlayerProfileService->SwitchPlayerWithRemoteState(result.remotePlayerProfile.value()); });
}

void GameManagerService::SwitchPlayerServiceStatesWithLocalKeepGmId(const Linking::GetRelinkingPlayersResult& result) {
    ForgetOldPlayer();
    if (result.remoteInventoryState)
        InventoryService->UseLocalStateWithRemotePlayer(Id().value_or(""), result.localInventoryState,
                                                        result.remoteInventoryVersion);
    Guarded([&] { PlayerStateService->UseLocalStateWithRemotePlayer(result.remotePlayerState.value()); });
    PlayerProfileService->UseLocalStateWithRemotePlayer(result.localPlayerProfile);
    PlayerService->AssociatePlayer(Id().value_or(""), result.localAuth->PlayerID().value_or(""));
}

/// Of the cache, only what the new player's connect has brought stays.
void GameManagerService::ForgetOldPlayer() {
    DataStore& cache = *_dataStore;
    cache = {
        .OfflineMode = cache.OfflineMode, .PlayerID = cache.PlayerID, .Session = cache.Session, .Player = cache.Player};
    InvalidateAndRefresh();
}

void GameManagerService::Reset() {
    // The session last, so that no cut leaves anything to the next player.
    InventoryService->Reset(Id().value_or(""));
    DeletePlayerData();
    DeleteAuthDataStore();
    InvalidateServices();
    _dataStore->PlayerID.reset();
}

void GameManagerService::DeletePlayerData() {
    ConsentService->Reset();
    PlayerStateService->Reset();
    PlayerProfileService->Reset();
}

void GameManagerService::DeleteAuthDataStore() {
    _session->DeleteRecord();
}

Task<> GameManagerService::Refresh(std::vector<AnyTask> tasks) {
    tasks.push_back(SecretService->Refresh());
    tasks.push_back(ConsentUrlService->Refresh());
    return WhenAll(std::move(tasks));
}

void GameManagerService::InvalidateServices() {
    SecretService->Invalidate();
    ConsentUrlService->Invalidate();
}

Task<> GameManagerService::InvalidateAndRefresh() {
    InvalidateServices();
    return Refresh();
}

/// What the device holds and the server has yet to get, as after a start that began offline. Does not wait for items.
Task<> GameManagerService::SendPending() {
    InventoryService->SendPending();
    return ConsentService->Initialised() ? ConsentService->Update() : Task<>();
}

void GameManagerService::OnConnectionStatusChanged(bool hasConnectivity) {
    if (!hasConnectivity) return;
    Refresh();
    InventoryService->SendPending();
    if (ConsentService->HoldsUnsent()) ConsentService->Update();
}

std::optional<std::string> GameManagerService::Id() const {
    return _session->Record()->PlayerID();
}

std::optional<std::string> GameManagerService::DeviceId() const {
    return _session->Record()->DeviceID();
}

bool GameManagerService::IsOffline() const {
    return _dataStore->OfflineMode;
}

bool GameManagerService::Authenticated() const {
    return _session->Authenticated();
}

bool GameManagerService::AuthenticatedAndOnline() const {
    return _connectivityService->ConnectionStatus() && !IsOffline() && Authenticated();
}

std::string GameManagerService::HttpDomain() const {
    return _serviceBase->HttpDomain();
}

const std::optional<std::string>& GameManagerService::RemoteNotificationsToken() const {
    return _session->RemoteNotificationsToken;
}

void GameManagerService::SetRemoteNotificationsToken(std::optional<std::string> token) {
    _session->RemoteNotificationsToken = std::move(token);
}

void GameManagerService::RegisterUserIdEventConsumer(IUserIdEventConsumer& consumer) {
    if (std::ranges::count(_userIdEventConsumers, &consumer) > 0) return;

    _userIdEventConsumers.push_back(&consumer);
    if (const std::string id = Id().value_or(""); !id.empty())
        consumer.OnUserIdChanged(id, UserIdEventType::UserIdAlreadySet);
}

void GameManagerService::UnregisterUserIdEventConsumer(IUserIdEventConsumer& consumer) {
    std::erase(_userIdEventConsumers, &consumer);
}

void GameManagerService::NotifyIdEventConsumers(const std::string& playerId, UserIdEventType type) {
    // Over a copy: a consumer may unregister itself, or another.
    for (IUserIdEventConsumer* consumer : std::vector(_userIdEventConsumers)) {
        if (std::ranges::count(_userIdEventConsumers, consumer) > 0) consumer->OnUserIdChanged(playerId, type);
    }
}

void GameManagerService::AnnounceId(UserIdEventType type) {
    const std::string playerId = Id().value_or("");
    OnIdChanged.Raise(playerId);
    NotifyIdEventConsumers(playerId, type);
}

}  // namespace Veskar::GameManager
