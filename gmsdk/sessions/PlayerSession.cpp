#include "gmsdk/sessions/PlayerSession.h"

#include "engine/base/Log.h"
#include "engine/base/Tasks.h"
#include "engine/device/Lifecycle.h"
#include "gmsdk/sessions/AuthData.h"
#include "gmsdk/sessions/GMPlayerService.h"
#include "gmsdk/sessions/SessionModels.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "gmsdk/transport/Routes.h"
#include "gmsdk/transport/SdkLog.h"
#include "gmsdk/transport/ServiceBase.h"
#include "services/datastore/IDataStoreManager.h"

namespace Veskar::GameManager {

using PersistentData::AuthData;

PlayerSession::PlayerSession(Core::DataStore::IDataStoreManager& dataStores, GMCAuthenticator& authenticator,
                             ServiceBase& serviceBase, GMPlayerService& playerService, const IGMConfigProvider& config)
    : _dataStores(dataStores),
      _authenticator(authenticator),
      _serviceBase(serviceBase),
      _playerService(playerService),
      _config(config) {
    _dataStores.RegisterDeviceStorage<AuthData>();
    _authenticator.ReauthFunc = [this] { return Renew(); };
    Lifecycle::OnFocus().Subscribe(this, [this] {
        if (!_isStored) Store();
    });
}

std::shared_ptr<AuthData> PlayerSession::Record() const {
    return _dataStores.Get<AuthData>();
}

bool PlayerSession::Authenticated() const {
    return Record()->PlayerID() && _authenticator.SessionId() && _authenticator.SessionSecret() &&
           _authenticator.SessionToken();
}

bool PlayerSession::LoadStoredSession() {
    const auto record = Record();
    _authenticator.SetSessionId(record->SessionID());
    _authenticator.SetSessionSecret(record->SessionSecret());
    if (!record->SessionID() || !record->SessionSecret() || !record->PlayerID()) return false;

    RegisterRenewalRoute(*record->PlayerID());
    return true;
}

/// From a login or a renewal, into the authenticator and the record.
void PlayerSession::TakeSession(const auto& answer) {
    _authenticator.SetSessionId(answer.sessionId);
    _authenticator.SetSessionSecret(answer.sessionSecret);
    _authenticator.SetSessionToken(answer.sessionToken);
    _authenticator.SetSessionExpiry(answer.sessionExpires);
    if (_authenticator.ShouldRefreshAuth()) {
        // It is missing, or this device's clock is wrong. To renew would not help: a 401 will tell of the token's end.
        SdkLog().Error("Expire time for session is not set or has already expired at session creation");
        _authenticator.SetSessionExpiry(DateTime::Max());
    }
    Record()->SetSessionID(answer.sessionId);
    Record()->SetSessionSecret(answer.sessionSecret);
}

Task<ResponseType> PlayerSession::PerformFirstLaunch() {
    const Task<ResponseType> login = LogIn();
    if (_authenticator.Renewal.HasEnded()) _authenticator.Renewal = login;
    return login;
}

Task<ResponseType> PlayerSession::LogIn() {
    const std::optional<std::string> playerId = Record()->PlayerID();
    const ResponseLinks response = co_await _playerService.Login(BuildLoginRequest());
    if (response.WasError) {
        LogFailure(response, Format("{0} - {1}", response.StatusCode, response.ErrorForLog()));
        co_return ResponseType::NetworkError;
    }

    const auto record = Record();
    // After a switch meanwhile, the new player would replace the chosen one.
    if (record->PlayerID() != playerId) co_return ResponseType::NetworkError;

    for (const GenericLink& link : response.links) {
        if (link.rel == "self") {
            RegisterPlayerRoute(link.href);
            record->SetPlayerUrl(link.href);
        } else {
            SdkLog().Info(link.ToString());
        }
    }

    const LoginResponseModel& login = *_serviceBase.Cache().Login;
    TakeSession(login);
    if (login.deviceSecret) record->SetDeviceSecret(login.deviceSecret);
    record->SetDeviceID(login.deviceId);
    StorePlayerId(*login.playerId);
    RegisterRenewalRoute(*login.playerId);
    co_return ResponseType::Success;
}

Task<ResponseType> PlayerSession::FetchNewAccessToken() {
    return _authenticator.TriggerReAuth();
}

Task<> PlayerSession::WaitForRenewal() {
    while (!_authenticator.Renewal.HasEnded()) co_await WhenAny({_authenticator.Renewal});
}

Task<ResponseType> PlayerSession::Renew() {
    const std::optional<std::string> playerId = Record()->PlayerID();
    const ResponseLinks response = co_await _playerService.PutNewSession();
    if (response.WasError) {
        LogFailure(response, response.ErrorForLog());
        if (response.StatusCode == 401) co_return ResponseType::SessionUnrecoverable;
        co_return response.StatusCode == 410 ? ResponseType::OfflinePlayerDeleted : ResponseType::NetworkError;
    }
    // After a switch or a reset meanwhile, this session would be stored under another player.
    if (Record()->PlayerID() != playerId) co_return ResponseType::NetworkError;

    TakeSession(*_serviceBase.Cache().Session);
    for (const GenericLink& link : response.links) {
        if (link.rel == "player") RegisterPlayerRoute(link.href);
    }
    Store();
    co_return ResponseType::Success;
}

void PlayerSession::StorePlayerId(const std::string& playerId) {
    Record()->SetPlayerID(playerId);
    Store();
}

void PlayerSession::ReplacePlayer(const std::string& playerId, const std::string& sessionId,
                                  const std::string& sessionSecret) {
    AuthData next;
    next.SetPlayerID(playerId);
    next.SetPlayerUrl(AuthData::UrlOfPlayer(_serviceBase.HttpDomain(), playerId));
    next.SetSessionID(sessionId);
    next.SetSessionSecret(sessionSecret);
    next.SetDeviceID(Record()->DeviceID());
    next.SetDeviceSecret(Record()->DeviceSecret());
    Overwrite(next);
}

void PlayerSession::Overwrite(const AuthData& record) {
    const bool isSameSession = Record()->SessionID() == record.SessionID();
    Record()->Set(record);
    if (!isSameSession) {
        // Nothing may go out as the former player: should no connect follow, the next call renews first.
        _authenticator.LeavePlayer();
        LoadStoredSession();
    }
    Store();
}

std::function<void()> PlayerSession::KeepSession() {
    return [this, id = _authenticator.SessionId(), secret = _authenticator.SessionSecret(),
            token = _authenticator.SessionToken(), expiry = _authenticator.SessionExpiry(),
            routes = _serviceBase.RouteList()] {
        _authenticator.SetSessionId(id);
        _authenticator.SetSessionSecret(secret);
        _authenticator.SetSessionToken(token);
        _authenticator.SetSessionExpiry(expiry);
        _serviceBase.RouteList() = routes;
    };
}

void PlayerSession::DeleteRecord() {
    _dataStores.Delete<AuthData>();
    _dataStores.RegisterDeviceStorage<AuthData>();
    _authenticator.LeavePlayer();
    LoadStoredSession();
}

void PlayerSession::Store() {
    _isStored = Guarded([&] { _dataStores.Commit<AuthData>(); });
}

LoginRequestModel PlayerSession::BuildLoginRequest() const {
    return {{.gameCode = _config.GameCode(),
             .version = _config.ClientVersion(),
             .platform = VendorToPlatformString(_config.Vendor()),
             .deviceId = Record()->DeviceID(),
             .deviceSecret = Record()->DeviceSecret(),
             .deviceToken = RemoteNotificationsToken.value_or(""),
             .utcOffset = CurrentUtcOffset()}};
}

void PlayerSession::RegisterRenewalRoute(const std::string& playerId) {
    _serviceBase.RouteList().Add(RouteKeys::PutNewSession, MethodType::PUT, PathOf("/session/{0}", playerId),
                                 AuthType::NewSession, {SessionModel::AcceptHeader});
}

void PlayerSession::RegisterPlayerRoute(const std::string& url) {
    _serviceBase.RouteList().AddFromUrl(RouteKeys::GetPlayer, MethodType::GET, url, AuthType::SessionAuth,
                                        {PlayerModel::AcceptHeader});
}

}  // namespace Veskar::GameManager
