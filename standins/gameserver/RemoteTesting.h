#pragma once

// The "ws." host: a game with a good token opens a websocket at "/rct", and hears there what a harness sends.

#include "standins/gameserver/Players.h"

namespace Veskar::StandIns {

class RemoteTesting {
public:
    RemoteTesting(const Players& players, const std::string& domain);

    /// On every open socket. Returns when the games have read it.
    void Send(const std::string& text);

    StandInServer Host;
};

}  // namespace Veskar::StandIns
