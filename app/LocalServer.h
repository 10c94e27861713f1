#pragma once

// The game server that the program brings along, so that a fresh machine has something to log in to. It stands in for
// any server whose domain ends in ".example", which leads nowhere.

#include <memory>
#include <string>

#include "engine/base/Orvane.h"

namespace Veskar::StandIns {
class GameServer;
}

namespace Veskar::App {

struct LocalServerOptions {
    bool IsWanted = true;
    std::string DataFolder;  // empty: "server" in the game's own
    std::string LiveOpsFolder;
};

class LocalServer {
public:
    /// After the world, and before its first scene. One that cannot start says so, and the game plays offline.
    explicit LocalServer(const LocalServerOptions& options);
    ~LocalServer();

    /// Frames do this by themselves. A paused game has none, and may just have sent its save.
    void Serve();

private:
    std::unique_ptr<StandIns::GameServer> _server;  // null when it does not run
};

}  // namespace Veskar::App
