#pragma once

// The one entry to the server SDK. It builds and owns the transport, the session and every service, connects the
// player, and knows whether the game plays offline. It lives as long as the world, in the static locator; its services
// hold its parts by reference, and none of them includes this header.
//
//     co_await sdk.Connect(true);   // at once and without a request: the stored player, offline
//     co_await sdk.Connect(false);  // logs in or renews the session, then fetches the player
//
// Whatever the server does, a call ends with a value.

#include "engine/base/Task.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/contentengine/IContentEngineGmSdk.h"
#include "gmsdk/linking/IPlayerSwitcher.h"
#include "gmsdk/transport/IOnlineAuthenticator.h"
#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/UserIdEvents.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}
namespace Veskar::Core::DataStore {
class IDataStoreManager;
}
namespace Veskar::Core::FileManagement {
struct IFileSystem;
}
namespace Veskar::Core::TimeService {
struct ITimeProvider;
}

namespace Veskar::GameManager {

struct DataStore;
class GMCAuthenticator;
class GMPlayerDevicesService;
class GMPlayerService;
struct IGMConfigProvider;
class PlayerSession;
class RouteDispatcher;
class ServiceBase;

namespace ClientSettings {
class GMClientSettingsService;
}
namespace ClientTesting {
class GmRemoteTestingConnector;
}
namespace GiveawayService {
struct IGiveawayAdapter;
}
namespace PlayerConsent {
class GMConsentService;
struct IConsentUrlProvider;
struct ISecretProvider;
}  // namespace PlayerConsent
namespace Linking {
class GMSocialService;
}
namespace PlayerProfile {
class GMPlayerProfileService;
}
namespace PlayerState {
class IGMPlayerStateService;
}
namespace PromoCodeService {
struct IPromoCodeCommunicationAdaptor;
}
namespace ServiceProviders {
class GMGameDLCService;
class GMInventoryService;
}  // namespace ServiceProviders
namespace Chat {
class GMChatService;
}
namespace Clans {
class GMClanService;
}
namespace Gifts {
struct IGMGiftService;
}
namespace Leaderboards {
class GMLeaderboardService;
class GMClansLeaderboardsService;
}  // namespace Leaderboards
namespace Leagues {
class GMLeaguesService;
}
namespace Matchmaking {
struct IGMMatchmakingService;
}
namespace Moderation {
class GMModerationService;
}
namespace SharedState {
class IGMSharedStateService;
}

/// Lets a test pass `Connect` without a server.
struct ConnectTestController {
    virtual ~ConnectTestController() = default;

    virtual bool AllowConnect() const { return true; }
};

class GameManagerService final : public Core::Services::IService,
                                 public IOnlineAuthenticator,
                                 public IUserIdEventGenerator,
                                 public IContentEngineGmSdk,
                                 public Linking::IPlayerSwitcher,
                                 public Referable {
public:
    /// For the server of this build.
    GameManagerService(std::shared_ptr<IGMConfigProvider> configProvider,
                       std::shared_ptr<Core::ConnectivityService::IConnectivityService> connectivityService,
                       std::shared_ptr<Core::TimeService::ITimeProvider> timeService,
                       const std::shared_ptr<Core::FileManagement::IFileSystem>& fileSystem,
                       const std::shared_ptr<Core::FileManagement::IFileSystem>& encryptedFileSystem);
    GameManagerService(std::shared_ptr<IGMConfigProvider> configProvider,
                       std::shared_ptr<Core::ConnectivityService::IConnectivityService> connectivityService,
                       std::shared_ptr<Core::TimeService::ITimeProvider> timeService, std::string baseDomain,
                       const std::shared_ptr<Core::FileManagement::IFileSystem>& fileSystem,
                       const std::shared_ptr<Core::FileManagement::IFileSystem>& encryptedFileSystem);
    ~GameManagerService() override;

    /// Only a `Success` ends offline mode.
    Task<ResponseType> Connect(bool forceOfflineMode) override;
    void Connect(std::function<void(ResponseType)> callback);
    void EnterOfflineMode();
    Task<ResponseType> FetchNewAccessToken();
    Task<ResponseType> PerformFirstLaunch();

    /// Makes this device another player's, and connects as that one.
    Task<> SwitchPlayer(std::string playerId, std::string sessionId, std::string sessionSecret);
    void SwitchPlayerServiceStatesWithRemote(const Linking::GetRelinkingPlayersResult& result) override;
    void SwitchPlayerServiceStatesWithLocalKeepGmId(const Linking::GetRelinkingPlayersResult& result) override;
    /// Forgets the player and their data on this device: the next connect makes a new one.
    void Reset();
    void DeleteAuthDataStore();

    /// Fetches the player's secret and the address of the consent page. Ends when `tasks` have ended too.
    Task<> Refresh(std::vector<AnyTask> tasks = {});
    void InvalidateServices();
    Task<> InvalidateAndRefresh();

    std::optional<std::string> Id() const override;
    std::optional<std::string> DeviceId() const;
    bool IsOffline() const override;
    bool Authenticated() const override;
    bool AuthenticatedAndOnline() const override;
    std::string HttpDomain() const;
    const IGMConfigProvider& GetConfigProvider() const override { return *_configProvider; }
    IGmContentEngineService& GetContentEngineService() const override { return *ContentEngineService; }
    Core::DataStore::IDataStoreManager& PersistentDataStore() const { return *_persistentDataStore; }
    /// For calls of the game's own.
    ServiceBase& GetServiceBase() const { return *_serviceBase; }

    /// The device's token for push notifications, which a login sends along.
    const std::optional<std::string>& RemoteNotificationsToken() const;
    void SetRemoteNotificationsToken(std::optional<std::string> token);

    void RegisterUserIdEventConsumer(IUserIdEventConsumer& consumer) override;
    void UnregisterUserIdEventConsumer(IUserIdEventConsumer& consumer) override;
    void NotifyIdEventConsumers(const std::string& playerId, UserIdEventType type);

    void HandleUpdate(float) override {}

    /// With every outcome of `Connect`.
    Event<ResponseType> OnConnectResult;
    /// After a login, connect or switch has set the player's id, also to the one it had.
    Event<const std::string&> OnIdChanged;
    std::unique_ptr<GameManager::ConnectTestController> ConnectTestController;

private:
    void CreateServices(const std::shared_ptr<Core::FileManagement::IFileSystem>& fileSystem,
                        const std::shared_ptr<Core::FileManagement::IFileSystem>& encryptedFileSystem);
    Task<ResponseType> OpenSession();
    bool CheckSession() const;
    /// Gives the fetches that it has started.
    std::vector<AnyTask> FollowPlayerLinks(const std::vector<GenericLink>& links);
    void ForgetOldPlayer();
    /// What the device keeps, but for the items.
    void DeletePlayerData();
    ResponseType EndOffline(ResponseType result);
    ResponseType InvokeOnConnectCallback(ResponseType result);
    void AnnounceId(UserIdEventType type);
    Task<> SendPending();
    void OnConnectionStatusChanged(bool hasConnectivity);

    std::shared_ptr<IGMConfigProvider> _configProvider;
    std::shared_ptr<Core::ConnectivityService::IConnectivityService> _connectivityService;
    std::shared_ptr<Core::TimeService::ITimeProvider> _timeService;
    std::shared_ptr<Core::DataStore::IDataStoreManager> _persistentDataStore;
    std::unique_ptr<DataStore> _dataStore;
    std::shared_ptr<GMCAuthenticator> _gmAuth;
    std::unique_ptr<RouteDispatcher> _routeDispatcher;
    std::unique_ptr<ServiceBase> _serviceBase;
    std::unique_ptr<PlayerSession> _session;
    std::vector<IUserIdEventConsumer*> _userIdEventConsumers;

public:
    // The services, never null. They stand last, so that they go before the parts which they use.
    std::shared_ptr<PlayerConsent::ISecretProvider> SecretService;
    std::shared_ptr<PlayerConsent::IConsentUrlProvider> ConsentUrlService;
    std::shared_ptr<GMPlayerService> PlayerService;
    std::shared_ptr<ServiceProviders::GMInventoryService> InventoryService;
    std::shared_ptr<PlayerConsent::GMConsentService> ConsentService;
    std::shared_ptr<PlayerState::IGMPlayerStateService> PlayerStateService;
    std::shared_ptr<PlayerProfile::GMPlayerProfileService> PlayerProfileService;
    std::shared_ptr<Linking::GMSocialService> SocialService;
    std::shared_ptr<ClientSettings::GMClientSettingsService> ClientSettingsService;
    std::shared_ptr<Leaderboards::GMLeaderboardService> LeaderboardService;
    std::shared_ptr<Leagues::GMLeaguesService> LeaguesService;
    std::shared_ptr<ServiceProviders::GMGameDLCService> GameDLCService;
    std::shared_ptr<Gifts::IGMGiftService> GiftService;
    std::shared_ptr<Clans::GMClanService> ClanService;
    std::shared_ptr<Leaderboards::GMClansLeaderboardsService> ClansLeaderboardsService;
    std::shared_ptr<IGmContentEngineService> ContentEngineService;
    std::shared_ptr<GMPlayerDevicesService> PlayerDevicesService;
    std::shared_ptr<Moderation::GMModerationService> ModerationService;
    std::shared_ptr<Chat::GMChatService> ChatService;
    std::shared_ptr<GameManager::PromoCodeService::IPromoCodeCommunicationAdaptor> PromoCodeService;
    std::shared_ptr<GameManager::GiveawayService::IGiveawayAdapter> GiveawayService;
    std::shared_ptr<Matchmaking::IGMMatchmakingService> MatchmakingService;
    std::shared_ptr<SharedState::IGMSharedStateService> SharedStateService;
    std::shared_ptr<ClientTesting::GmRemoteTestingConnector> RemoteTestingConnector;
};

}  // namespace Veskar::GameManager
