#pragma once

// Who is who. Every login makes a player with one session, whose id and secret never change; they buy tokens, each good
// until it expires or the server ends.

#include <map>

#include "standins/gameserver/Backend.h"

namespace Veskar::StandIns {

class Players {
public:
    Players(Backend& backend, TimeSpan tokenLifetime);

    /// A route behind a token. The "{player}" of its pattern, if it has one, must be the token's own.
    void On(std::string method, std::string pattern, StandInServer::Route route);

    /// The id of the player whose token that is. Throws a `Refusal` unless it is good, and for that game.
    const std::string& OwnerOf(const std::string& token, const std::string& gameCode) const;

    std::vector<std::string> Ids() const;
    void Delete(const std::string& playerId);
    void RevokeTokens() { _grants.clear(); }
    const std::vector<std::string>& SecretsTold() const { return _secretsTold; }

private:
    struct Grant {
        std::string PlayerId;
        std::string GameCode;
        DateTime Expires;
    };

    Answer LogIn(const ServedRequest& request);
    Answer Renew(const ServedRequest& request);
    Answer TellPlayer(const ServedRequest& request) const;
    Answer TellSecret(const ServedRequest& request);
    Answer RegisterDevice(const ServedRequest& request) const;

    void CheckToken(const ServedRequest& request) const;
    bool IsDevice(const std::string& id, const std::string& secret) const;
    /// The token, and when it expires.
    std::pair<std::string, DateTime> GrantToken(const std::string& playerId, const std::string& gameCode);
    /// Notes a secret that goes out.
    std::string Told(std::string secret);

    Backend& _backend;
    TimeSpan _tokenLifetime;
    std::map<std::string, Grant> _grants;  // by the digest of their token
    std::vector<std::string> _secretsTold;
};

}  // namespace Veskar::StandIns
