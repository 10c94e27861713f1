/*
 * Puts the server together from its parts and gives the program that runs it a direct way to their
 * state. Requests reach the parts through the routes that they register while being constructed;
 * the methods here go to the same objects without HTTP, so what they change shows in the next
 * answer. Two small routes, the time and the banned words, are registered here.
 */
#include "standins/gameserver/GameServer.h"

#include "engine/json/Json.h"
#include "standins/gameserver/CloudSaves.h"
#include "standins/gameserver/Consents.h"
#include "standins/gameserver/LiveOps.h"
#include "standins/gameserver/Players.h"
#include "standins/gameserver/RemoteTesting.h"

namespace Veskar::StandIns {
namespace {

struct TimeAnswer {
    struct Moment {
        DateTime time;
        ORVANE_MEMBERS(Moment, (), time)
    } data;
    ORVANE_MEMBERS(TimeAnswer, (), data)
};

struct BannedWordsAnswer {
    std::map<std::string, std::vector<std::string>> data{{"en", {"bilgerat", "landlubber", "scallywag"}}};
    std::vector<Link> links;
    ORVANE_MEMBERS(BannedWordsAnswer, (), data, links)
};

}  // namespace

struct GameServer::Parts {
    // Members are constructed in the order of their declaration, not of this list, and the later
    // ones take references to earlier ones: Shared must come first, Accounts before whatever uses
    // it, and Files before Content. Destruction runs the other way, so the references hold until
    // the end.
    Parts(StandInServer& http, const GameServerSettings& settings)
        : Shared(http, settings.Domain, settings.Folder),
          Accounts(Shared, settings.TokenLifetime),
          Saves(Shared, Accounts),
          Answers(Shared, Accounts),
          Files(Shared, Accounts, settings.LiveOpsFolder),
          Content(Shared, Accounts, Files, settings.LiveOpsFolder),
          Testers(Accounts, settings.Domain) {}

    Backend Shared;
    Players Accounts;
    CloudSaves Saves;
    Consents Answers;
    Downloads Files;
    LiveOps Content;
    RemoteTesting Testers;
};

GameServer::GameServer(const GameServerSettings& settings) : StandInServer("api." + settings.Domain) {
    Embed();
    // The methods below go through this pointer, so none may be called before it is set.
    _parts = std::make_unique<Parts>(*this, settings);
    On("GET", "/time/now/utc",
       [this](const ServedRequest&) { return Success("time.now-utc.v1", ToJson(TimeAnswer{{Date()}})); });
    _parts->Accounts.On("GET", "/moderation/banned-words", [](const ServedRequest&) {
        return Success("moderation.profanity-filter-settings.v1", ToJson(BannedWordsAnswer()));
    });
}

// Defined here because destroying the unique_ptr needs the complete Parts.
GameServer::~GameServer() = default;

DateTime GameServer::Date() const {
    return _parts->Shared.Date();
}

void GameServer::SetDate(DateTime date) {
    _parts->Shared.SetDate(date);
}

std::vector<std::string> GameServer::PlayerIds() const {
    return _parts->Accounts.Ids();
}

void GameServer::DeletePlayer(const std::string& playerId) {
    _parts->Accounts.Delete(playerId);
}

void GameServer::RevokeTokens() {
    _parts->Accounts.RevokeTokens();
}

const std::vector<std::string>& GameServer::SecretsTold() const {
    return _parts->Accounts.SecretsTold();
}

std::optional<std::string> GameServer::SaveOf(const std::string& playerId) const {
    const std::optional<CloudSaves::Save> save = _parts->Saves.Find(playerId);
    return save ? std::optional(save->Json) : std::nullopt;
}

void GameServer::SetSave(const std::string& playerId, const std::string& json) {
    // Parsed and written out again, so the row has the same form as one from the game. The store
    // also raises the version: a game that still names the older tag is refused with 412.
    _parts->Saves.Store(playerId, JsonValue::Parse(json).ToJson());
}

std::optional<bool> GameServer::ConsentOf(const std::string& playerId, const std::string& category) const {
    return _parts->Answers.IsGiven(playerId, category);
}

void GameServer::AddClientSettings(const std::string& id, const std::string& json) {
    _parts->Content.AddClientSettings(id, JsonValue::Parse(json));
}

StandInServer& GameServer::SocketHost() {
    // The host belongs to Parts, so the reference lasts only as long as this server.
    return _parts->Testers.Host;
}

void GameServer::SendRemoteCommand(const std::string& text) {
    _parts->Testers.Send(text);
}

}  // namespace Veskar::StandIns
