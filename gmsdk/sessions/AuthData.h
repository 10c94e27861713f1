#pragma once

#include <optional>
#include <string>

#include "services/datastore/DataStoreBase.h"

namespace Veskar::GameManager {
struct LoginResponseModel;
}

namespace Veskar::GameManager::PersistentData {

/// Who plays on this device: an encrypted device record, without which the player's cloud save is out of reach. The
/// session's token is never in it, so each start renews the session. Registering or deleting the record replaces the
/// instance: hold none across a wait.
class AuthData : public Core::DataStore::Definition::DataStoreBase,
                 public Core::DataStore::Definition::KeptTwiceAttribute {
public:
    using Text = std::optional<std::string>;

    AuthData() = default;
    AuthData(const LoginResponseModel& login, const std::string& httpDomain);

    static std::string UrlOfPlayer(const std::string& httpDomain, const std::string& playerId);

    /// Takes all values of the other, and none of its listeners.
    void Set(const AuthData& other);

    const Text& PlayerID() const { return _playerID; }
    const Text& PlayerUrl() const { return _playerUrl; }
    const Text& SessionID() const { return _sessionID; }
    const Text& SessionSecret() const { return _sessionSecret; }
    const Text& DeviceID() const { return _deviceID; }
    const Text& DeviceSecret() const { return _deviceSecret; }
    bool FacebookLinked() const { return _facebookLinked; }
    bool FacebookLimitedLinked() const { return _facebookLimitedLinked; }
    bool AppleLinked() const { return _appleLinked; }
    bool PlayGamesLinked() const { return _playGamesLinked; }
    bool PelmorAuthLinked() const { return _pelmorAuthLinked; }

    void SetPlayerID(Text value) { SetField(_playerID, std::move(value), "PlayerID"); }
    void SetPlayerUrl(Text value) { SetField(_playerUrl, std::move(value), "PlayerUrl"); }
    void SetSessionID(Text value) { SetField(_sessionID, std::move(value), "SessionID"); }
    void SetSessionSecret(Text value) { SetField(_sessionSecret, std::move(value), "SessionSecret"); }
    void SetDeviceID(Text value) { SetField(_deviceID, std::move(value), "DeviceID"); }
    void SetDeviceSecret(Text value) { SetField(_deviceSecret, std::move(value), "DeviceSecret"); }
    void SetFacebookLinked(bool value) { SetField(_facebookLinked, value, "FacebookLinked"); }
    void SetFacebookLimitedLinked(bool value) { SetField(_facebookLimitedLinked, value, "FacebookLimitedLinked"); }
    void SetAppleLinked(bool value) { SetField(_appleLinked, value, "AppleLinked"); }
    void SetPlayGamesLinked(bool value) { SetField(_playGamesLinked, value, "PlayGamesLinked"); }
    void SetPelmorAuthLinked(bool value) { SetField(_pelmorAuthLinked, value, "PelmorAuthLinked"); }

    static void Describe(RulesOf<AuthData>& rules) { rules.Names(Naming::Capitalised); }

private:
    Text _playerID;
    Text _playerUrl;
    Text _sessionID;
    Text _sessionSecret;
    Text _deviceID;
    Text _deviceSecret;
    bool _facebookLinked = false;
    bool _facebookLimitedLinked = false;
    bool _appleLinked = false;
    bool _playGamesLinked = false;
    bool _pelmorAuthLinked = false;

    ORVANE_MEMBERS(AuthData, (), _playerID, _playerUrl, _sessionID, _sessionSecret, _deviceID, _deviceSecret,
                   _facebookLinked, _facebookLimitedLinked, _appleLinked, _playGamesLinked, _pelmorAuthLinked)
};

}  // namespace Veskar::GameManager::PersistentData
