#pragma once

// Plays the part of the game's server, for `./play` and for tests: time, login, sessions, players, secrets, consents,
// cloud saves, client settings, banned words, the content engine and downloads, as real HTTP on a free port of
// loopback. It checks credentials, and keeps what it must not forget in one SQLite file, which several servers may
// share.
//
// Make it after the world. It is embedded at "api." and the domain, so headless the next frame brings every answer, in
// the order asked. Whatever a test scripts lies over its routes:
//
//     GameServer server({.Folder = cloud.Path()});
//     server.Spoil("PUT", "/player-state/{id}", Faults::HangUpAfter());

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "standins/http/StandInServer.h"

namespace Veskar::StandIns {

struct GameServerSettings {
    std::string Domain = "veskar.example";
    std::string Folder;  // of its file, made if need be; empty: it forgets everything when it ends
    /// Read at every asking. Each JSON file or zip archive in it is one over-the-air entry; the files in "dlc/VERSION"
    /// are that version's manifest, and those in "events/NAME" the assets of an event.
    std::string LiveOpsFolder;
    TimeSpan TokenLifetime = TimeSpan::FromHours(1);
};

class GameServer : public StandInServer {
public:
    /// Throws an `Error` when it cannot listen, or its file cannot be used.
    explicit GameServer(const GameServerSettings& settings = {});
    ~GameServer() override;

    /// UTC. It begins as the device's, and runs on whatever is done to that one.
    DateTime Date() const;
    void SetDate(DateTime date);

    // What the server's keepers can see and do.

    /// The ids of those that were not deleted, oldest first: "player-1", "player-2" and so on.
    std::vector<std::string> PlayerIds() const;
    /// A renewal of its session is answered 410 from now on.
    void DeletePlayer(const std::string& playerId);
    /// Every token given so far is answered 401.
    void RevokeTokens();
    /// Every token and secret that it has told since it was made, if it keeps its requests.
    const std::vector<std::string>& SecretsTold() const;

    /// The "data" of the cloud save, as compact JSON.
    std::optional<std::string> SaveOf(const std::string& playerId) const;
    /// As another device would store it: with a new entity tag, and the server's date.
    void SetSave(const std::string& playerId, const std::string& json);

    /// None while the player has not answered.
    std::optional<bool> ConsentOf(const std::string& playerId, const std::string& category) const;
    /// The first under an id is its version 1.
    void AddClientSettings(const std::string& id, const std::string& json);

    /// The "ws." host, where the remote-testing connection is made. It counts and spoils its requests by itself.
    StandInServer& SocketHost();
    /// To every game on that connection, which has it in the next frame.
    void SendRemoteCommand(const std::string& text);

private:
    struct Parts;

    std::unique_ptr<Parts> _parts;
};

}  // namespace Veskar::StandIns
