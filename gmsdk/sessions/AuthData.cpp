#include "gmsdk/sessions/AuthData.h"

#include "gmsdk/transport/CachedModels.h"
#include "gmsdk/transport/RouteDefinition.h"

namespace Veskar::GameManager::PersistentData {

AuthData::AuthData(const LoginResponseModel& login, const std::string& httpDomain)
    : _playerID(login.playerId),
      _playerUrl(UrlOfPlayer(httpDomain, login.playerId.value_or(""))),
      _sessionID(login.sessionId),
      _sessionSecret(login.sessionSecret),
      _deviceID(login.deviceId),
      _deviceSecret(login.deviceSecret) {}

std::string AuthData::UrlOfPlayer(const std::string& httpDomain, const std::string& playerId) {
    return httpDomain + PathOf("/players/{0}", playerId);
}

void AuthData::Set(const AuthData& other) {
    SetPlayerID(other._playerID);
    SetPlayerUrl(other._playerUrl);
    SetSessionID(other._sessionID);
    SetSessionSecret(other._sessionSecret);
    SetDeviceID(other._deviceID);
    SetDeviceSecret(other._deviceSecret);
    SetFacebookLinked(other._facebookLinked);
    SetFacebookLimitedLinked(other._facebookLimitedLinked);
    SetAppleLinked(other._appleLinked);
    SetPlayGamesLinked(other._playGamesLinked);
    SetPelmorAuthLinked(other._pelmorAuthLinked);
}

}  // namespace Veskar::GameManager::PersistentData
