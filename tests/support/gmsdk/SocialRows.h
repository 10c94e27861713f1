#pragma once

// A row for each request of the social services. The local server knows none of them.

#include "tests/support/gmsdk/RequestTable.h"

namespace Veskar::GameManager {

std::vector<RequestRow> SocialRows();
/// Those among them that give no envelope when the player is offline.
std::vector<RequestRow> MultiplayerRows();

/// What their players share.
struct Turn {
    int turn = 0;
    ORVANE_MEMBERS(Turn, (), turn)
};

}  // namespace Veskar::GameManager
