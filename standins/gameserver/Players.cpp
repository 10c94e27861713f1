/*
 * Makes players and devices at login, trades a session's id and secret for short-lived tokens, and
 * guards the routes of other parts with those tokens. Devices and players live in the backend's
 * tables, while grants are kept in memory under the digest of their token. A request to a guarded
 * route passes CheckToken, which finds the token's owner through OwnerOf, before the route itself
 * runs. Login and renewal are registered on the backend directly, because a game has no good token
 * yet when it asks for one.
 */
#include "standins/gameserver/Players.h"

#include "engine/base/Text.h"
#include "standins/gameserver/Credentials.h"

namespace Veskar::StandIns {
namespace {

using Credentials::DigestOf;
using Credentials::NewSecret;

struct LoginBody {
    std::string gameCode;
    std::string version;
    std::string platform;
    std::string deviceId;
    std::string deviceSecret;
    std::string deviceToken;
    std::string utcOffset;
    ORVANE_MEMBERS(LoginBody, (), gameCode, version, platform, deviceId, deviceSecret, deviceToken, utcOffset)
};

// Derives from the body so that the answer repeats what the game sent, with the device's id and
// secret replaced if LogIn had to make new ones.
struct LoginAnswer : LoginBody {
    std::string playerId;
    std::string sessionId;
    std::string sessionSecret;
    std::string sessionToken;
    DateTime sessionExpires;
    std::vector<Link> links;
    ORVANE_MEMBERS(LoginAnswer, (LoginBody), playerId, sessionId, sessionSecret, sessionToken, sessionExpires, links)
};

struct SessionAnswer {
    std::string sessionId;
    std::string sessionSecret;
    std::string sessionToken;
    DateTime sessionExpires;
    std::vector<Link> links;
    ORVANE_MEMBERS(SessionAnswer, (), sessionId, sessionSecret, sessionToken, sessionExpires, links)
};

struct PlayerAnswer {
    std::string playerId;
    std::string gameCode;
    std::vector<Link> links;
    ORVANE_MEMBERS(PlayerAnswer, (), playerId, gameCode, links)
};

struct SecretAnswer {
    std::string secret;
    std::vector<Link> links;
    ORVANE_MEMBERS(SecretAnswer, (), secret, links)
};

struct DeviceAnswer {
    std::string token;
    std::string utcOffset;
    ORVANE_MEMBERS(DeviceAnswer, (), token, utcOffset)
};

struct DeviceBody : DeviceAnswer {
    std::string deviceSecret;
    ORVANE_MEMBERS(DeviceBody, (DeviceAnswer), deviceSecret)
};

/// What follows the scheme in the "Authorization" header; empty under another scheme.
std::string CredentialOf(const ServedRequest& request, std::string_view scheme) {
    // A missing header takes the same way as a foreign scheme and ends as an empty credential,
    // which the callers then refuse as unknown.
    const std::string header = request.Headers.Find("Authorization").value_or("");
    const auto [name, credential] = SplitOnce(header, ' ');
    return std::string(name == scheme ? credential : "");
}

std::string GameCodeOf(const ServedRequest& request) {
    return request.Headers.Find("X-Game-Code").value_or("");
}

// Compared exactly. A request without the header comes here with an empty code, which matches no
// player, since LogIn refuses an empty one.
void CheckGameCode(const std::string& named, const std::string& gameCode) {
    if (named != gameCode) throw Refusal{401, "That is not the player's game."};
}

}  // namespace

Players::Players(Backend& backend, TimeSpan tokenLifetime) : _backend(backend), _tokenLifetime(tokenLifetime) {
    _backend.On("POST", "/players/login", std::bind_front(&Players::LogIn, this));
    _backend.On("PUT", "/session/{player}", std::bind_front(&Players::Renew, this));
    On("GET", "/players/{player}", std::bind_front(&Players::TellPlayer, this));
    On("GET", "/player-summary/{player}/secret", std::bind_front(&Players::TellSecret, this));
    On("PUT", "/devices/{device}", std::bind_front(&Players::RegisterDevice, this));
}

void Players::On(std::string method, std::string pattern, StandInServer::Route route) {
    // The route is moved into the handler and lives as long as that does. CheckToken refuses by
    // throwing, so the route runs only for a good token and need not check it again.
    _backend.On(std::move(method), std::move(pattern), [this, route = std::move(route)](const ServedRequest& request) {
        CheckToken(request);
        return route(request);
    });
}

std::vector<std::string> Players::Ids() const {
    std::vector<std::string> ids;
    // By row and not by id, as text would sort "player-10" before "player-2".
    for (const auto& row : _backend.Tables.Run("SELECT id FROM players WHERE NOT is_deleted ORDER BY rowid"))
        ids.push_back(row[0]);
    return ids;
}

void Players::Delete(const std::string& playerId) {
    // The row stays, marked as deleted. Renew needs it to answer 410 instead of 401, and LogIn
    // counts it, so that an id is not given out twice.
    _backend.Tables.Run("UPDATE players SET is_deleted = 1 WHERE id = ?", {playerId});
    // Tokens already granted would otherwise stay good until they expire, since OwnerOf looks at
    // the grants and not at the table.
    std::erase_if(_grants, [&](const auto& entry) { return entry.second.PlayerId == playerId; });
}

Answer Players::LogIn(const ServedRequest& request) {
    LoginAnswer login{FromWire<LoginBody>(request.Body)};
    if (login.gameCode.empty()) throw Refusal{422, "A login names its game."};

    Database& tables = _backend.Tables;
    // An unknown id and a wrong secret are treated alike: the game gets a new device instead of a
    // refusal. A device that proves itself keeps its id and secret, but still gets a new player.
    if (!IsDevice(login.deviceId, login.deviceSecret)) {
        login.deviceId = NewSecret();
        login.deviceSecret = Told(NewSecret());
        // Only the digest is stored, so this answer is the one chance to tell the game a new
        // device's secret.
        tables.Run("INSERT INTO devices VALUES (?, ?)", {login.deviceId, DigestOf(login.deviceSecret)});
    }

    // Players are counted, not drawn, so that the same story gives the same ids.
    login.playerId = "player-" + tables.Run("SELECT count(*) + 1 FROM players")[0][0];
    login.sessionId = NewSecret();
    login.sessionSecret = Told(NewSecret());
    // The values go by position and must keep the order of the table's columns. The session's
    // secret is stored as a digest, but the last one as it is, because TellSecret has to give it
    // back. It has not gone out yet, so it is not passed through Told here.
    tables.Run("INSERT INTO players VALUES (?, ?, ?, ?, ?, 0)",
               {login.playerId, login.gameCode, login.sessionId, DigestOf(login.sessionSecret), NewSecret()});

    std::tie(login.sessionToken, login.sessionExpires) = GrantToken(login.playerId, login.gameCode);
    login.links = {_backend.LinkTo("self", "/players/" + login.playerId)};
    return Success("players.login.v1", WireText(login));
}

Answer Players::Renew(const ServedRequest& request) {
    const std::string& playerId = request.Segments.at("player");
    // The credential is "id:secret" in Base64. The two parts found below may point into this
    // string, so it has to stay alive until the answer is made.
    const std::string credential = Credentials::FromBase64(CredentialOf(request, "Basic"));
    const auto [id, secret] = SplitOnce(credential, ':');
    const std::optional<Database::Row> player = _backend.Tables.FirstRow(
        "SELECT game_code, is_deleted FROM players WHERE id = ? AND session_id = ? AND digest = ?",
        {playerId, id, DigestOf(secret)});
    if (!player) throw Refusal{401, "There is no such session."};
    const std::string& gameCode = player->at(0);
    CheckGameCode(GameCodeOf(request), gameCode);
    // Asked last, so that a deletion is told only to one who holds the session's id and secret and
    // names the right game.
    if (player->at(1) == "1") throw Refusal{410, "The player was deleted."};

    // The table has no more than a digest of the secret, so the answer repeats the one that the
    // game just proved. Earlier tokens stay good beside the new one.
    SessionAnswer session{.sessionId = std::string(id), .sessionSecret = Told(std::string(secret))};
    std::tie(session.sessionToken, session.sessionExpires) = GrantToken(playerId, gameCode);
    session.links = {_backend.LinkTo("self", request.Path), _backend.LinkTo("player", "/players/" + playerId)};
    return Success("players.session.v1", WireText(session));
}

Answer Players::TellPlayer(const ServedRequest& request) const {
    // The header can be read without a check: CheckToken has already matched it to the grant's
    // game code, which is not empty, so the header must be there.
    const PlayerAnswer player{
        request.Segments.at("player"), *request.Headers.Find("X-Game-Code"), {_backend.LinkTo("self", request.Path)}};
    return Success("players.player.v2", WireText(player));
}

Answer Players::TellSecret(const ServedRequest& request) {
    // There is a row, because the token's owner is this very player, and deleting a player keeps
    // its row.
    const auto rows = _backend.Tables.Run("SELECT secret FROM players WHERE id = ?", {request.Segments.at("player")});
    const SecretAnswer answer{Told(rows.at(0)[0]), {_backend.LinkTo("self", request.Path)}};
    return Success("player-summary.secret.v1", WireText(answer));
}

/// This server sends no notifications, so it has no use for the device's token.
Answer Players::RegisterDevice(const ServedRequest& request) const {
    const auto device = FromWire<DeviceBody>(request.Body);
    if (!IsDevice(request.Segments.at("device"), device.deviceSecret)) throw Refusal{403, "That is another device."};
    // Written as the base type, so the device's secret is not sent back.
    return Success("devices.device.v2", WireText<DeviceAnswer>(device));
}

void Players::CheckToken(const ServedRequest& request) const {
    const std::string& owner = OwnerOf(CredentialOf(request, "Bearer"), GameCodeOf(request));
    // Routes without a "{player}" in their pattern are open to every good token.
    const auto named = request.Segments.find("player");
    if (named != request.Segments.end() && named->second != owner) throw Refusal{403, "That is another player."};
}

const std::string& Players::OwnerOf(const std::string& token, const std::string& gameCode) const {
    const auto found = _grants.find(DigestOf(token));
    // The end itself is already too late: with a lifetime of one hour, a token granted at 12:00 is
    // refused at 13:00 sharp. Moving the backend's date forward therefore ages tokens as well.
    if (found == _grants.end() || found->second.Expires <= _backend.Date())
        throw Refusal{401, "The token is unknown, or has expired."};

    CheckGameCode(gameCode, found->second.GameCode);
    // Refers into the grant, so it holds only until Delete or RevokeTokens removes that.
    return found->second.PlayerId;
}

bool Players::IsDevice(const std::string& id, const std::string& secret) const {
    return !_backend.Tables.Run("SELECT 1 FROM devices WHERE id = ? AND digest = ?", {id, DigestOf(secret)}).empty();
}

std::pair<std::string, DateTime> Players::GrantToken(const std::string& playerId, const std::string& gameCode) {
    const std::string token = Told(NewSecret());
    const DateTime expires = _backend.Date() + _tokenLifetime;
    // Adds a grant without touching the player's others, so several tokens can be good at once.
    _grants[DigestOf(token)] = {playerId, gameCode, expires};
    return {token, expires};
}

std::string Players::Told(std::string secret) {
    // Noted only while the server keeps its requests. A secret that is told twice is listed twice.
    if (_backend.Http.KeepsRequests) _secretsTold.push_back(secret);
    return secret;
}

}  // namespace Veskar::StandIns
