#pragma once

// What the game's makers change without a new build: the content engine's over-the-air entries, one for each JSON file
// or zip archive of a folder, its events, and the named blocks of client settings.

#include <map>

#include "standins/gameserver/LiveEvents.h"

namespace Veskar::StandIns {

class LiveOps {
public:
    /// An empty folder: there are no entries.
    LiveOps(Backend& backend, Players& players, const Downloads& downloads, std::string folder);

    void AddClientSettings(const std::string& id, JsonValue data) { _clientSettings[id].push_back(std::move(data)); }

private:
    struct Entry {
        std::string Type;  // "json" or "zip"
        JsonValue Data;
    };

    void ReadFolder();
    Answer TellIndex();
    Answer TellEntry(const ServedRequest& request) const;
    Answer TellClientSettings(const ServedRequest& request) const;

    Backend& _backend;
    const Downloads& _downloads;
    LiveEvents _events;
    std::string _folder;
    std::map<std::string, Entry> _entries;  // by the file's name, as they were when the index was last told
    std::map<std::string, std::vector<JsonValue>> _clientSettings;
};

}  // namespace Veskar::StandIns
