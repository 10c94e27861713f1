#pragma once

// The content engine's events: one for each folder in "events" of the live-ops folder, whose files are its assets.

#include "standins/gameserver/Downloads.h"

namespace Veskar::StandIns {

class LiveEvents {
public:
    LiveEvents(Backend& backend, Players& players, const Downloads& downloads);

    /// For the index: the links of each event, by its name.
    std::map<std::string, std::vector<Link>> Links() const;

private:
    Answer TellContent(const ServedRequest& request) const;

    Backend& _backend;
    const Downloads& _downloads;
};

}  // namespace Veskar::StandIns
