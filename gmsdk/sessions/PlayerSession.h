#pragma once

// Who plays on this device, and their session with the server. It keeps the stored record and the authenticator in
// step. The first start logs in, and the server makes a player; every later one exchanges the stored session id and
// secret for a token. No failure, and no answer that lacks its credentials, changes the record.
//
// While the game runs, the record in memory is the truth. A disk that refuses it stops nothing: it is written again
// with the next renewal, connect or change, and when the player comes back from making room.

#include "engine/base/Task.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::Core::DataStore {
class IDataStoreManager;
}

namespace Veskar::GameManager {

namespace PersistentData {
class AuthData;
}
class GMCAuthenticator;
class GMPlayerService;
struct IGMConfigProvider;
struct LoginRequestModel;
class ServiceBase;

class PlayerSession : public Referable {
public:
    /// Reads the record, and gives the authenticator its renewal.
    PlayerSession(Core::DataStore::IDataStoreManager& dataStores, GMCAuthenticator& authenticator,
                  ServiceBase& serviceBase, GMPlayerService& playerService, const IGMConfigProvider& config);
    PlayerSession(const PlayerSession&) = delete;

    /// The live instance: hold it across no wait.
    std::shared_ptr<PersistentData::AuthData> Record() const;
    bool Authenticated() const;

    /// Gives the authenticator the stored credentials. False when there is no session to renew.
    bool LoadStoredSession();
    Task<ResponseType> PerformFirstLaunch();
    /// While a renewal or a login is under way, it sends nothing and ends like that one.
    Task<ResponseType> FetchNewAccessToken();
    /// Ends when no renewal and no login is under way.
    Task<> WaitForRenewal();

    void StorePlayerId(const std::string& playerId);
    /// In one commit. The device stays the same, and no network is linked.
    void ReplacePlayer(const std::string& playerId, const std::string& sessionId, const std::string& sessionSecret);
    /// In one commit, so that no cut leaves the device without a player.
    void Overwrite(const PersistentData::AuthData& record);
    /// False while the disk refuses the record: the next start would play as whom it holds.
    bool IsStored() const { return _isStored; }
    /// Gives what puts the session in memory, and the routes, back as they are now.
    std::function<void()> KeepSession();
    /// Leaves an empty record, so that the next connect logs in anew.
    void DeleteRecord();

    /// What a login says of game and device.
    LoginRequestModel BuildLoginRequest() const;

    std::optional<std::string> RemoteNotificationsToken = "";

private:
    Task<ResponseType> LogIn();
    Task<ResponseType> Renew();
    void TakeSession(const auto& answer);
    void RegisterRenewalRoute(const std::string& playerId);
    void RegisterPlayerRoute(const std::string& url);
    void Store();

    Core::DataStore::IDataStoreManager& _dataStores;
    GMCAuthenticator& _authenticator;
    ServiceBase& _serviceBase;
    GMPlayerService& _playerService;
    const IGMConfigProvider& _config;
    bool _isStored = true;
};

}  // namespace Veskar::GameManager
