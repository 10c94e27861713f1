/*
 * Serves and stores a player's save, guarding it with an entity tag made from a counter in its
 * row. A write checks the tag the client names, stores the data, then answers through Read, so the
 * client gets the new tag at once. Store is also open to callers outside the routes and raises the
 * same counter.
 */
#include "standins/gameserver/CloudSaves.h"

#include "engine/base/Format.h"

namespace Veskar::StandIns {
namespace {

struct SaveBody {
    JsonValue data;
    std::string last_modified;
    ORVANE_MEMBERS(SaveBody, (), data, last_modified)
};

}  // namespace

CloudSaves::CloudSaves(Backend& backend, Players& players) : _backend(backend) {
    players.On("GET", "/player-state/{player}", std::bind_front(&CloudSaves::Read, this));
    players.On("PUT", "/player-state/{player}", std::bind_front(&CloudSaves::Write, this));
}

std::optional<CloudSaves::Save> CloudSaves::Find(const std::string& playerId) const {
    const auto row = _backend.Tables.FirstRow("SELECT json, modified, version FROM saves WHERE player = ?", {playerId});
    if (!row) return std::nullopt;
    // Player "p1" at version 3 has the tag "p1.3", quotes included.
    return Save{row->at(0), row->at(1), Format("\"{0}.{1}\"", playerId, row->at(2))};
}

void CloudSaves::Store(const std::string& playerId, const std::string& json) {
    // A first save leaves the version out and gets the table's default, 1; each later one adds 1.
    _backend.Tables.Run(
        "INSERT INTO saves (player, json, modified) VALUES (?1, ?2, ?3)"
        " ON CONFLICT (player) DO UPDATE SET json = ?2, modified = ?3, version = version + 1",
        {playerId, json, _backend.Date().ToString("yyyy-MM-dd'T'HH:mm:ss'Z'")});
}

Answer CloudSaves::Read(const ServedRequest& request) const {
    const std::optional<Save> save = Find(request.Segments.at("player"));
    if (!save) throw Refusal{404, "The player has no save."};

    // The stored text is parsed again so that it nests as JSON and not as a quoted string.
    Answer answer = Success("player-state.state.v1", ToJson(SaveBody{JsonValue::Parse(save->Json), save->Modified}));
    answer.Headers = {{"ETag", save->Tag}, {"LastModified", save->Modified}};
    return answer;
}

Answer CloudSaves::Write(const ServedRequest& request) {
    const std::string& playerId = request.Segments.at("player");
    // Only the data is taken from the body; the modification date is the server's own.
    const JsonValue data = FromWire<SaveBody>(request.Body).data;
    if (data.IsNull()) throw Refusal{422, "A save has data."};
    if (const std::optional<std::string> tag = request.Headers.Find("If-Match")) {
        const std::optional<Save> save = Find(playerId);
        // Without If-Match the write goes ahead unchecked. With it, a client holding "p1.3" is
        // refused once another write has made it "p1.4", and so is one that names a tag when there
        // is no save.
        if (!save || save->Tag != *tag) throw Refusal{412, "The save has changed since it was read."};
    }

    Store(playerId, data.ToJson());
    return Read(request);
}

}  // namespace Veskar::StandIns
