#pragma once

#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "standins/http/Peer.h"

namespace Orvane {

/// Listens on a free port of the loopback address and gives every connection a thread of its own.
class Doorway {
public:
    Doorway(ServerTls tls, Peer::RequestHandler onRequest);
    /// Hangs up on everybody.
    ~Doorway();

    int Port() const { return _port; }
    int OpenConnectionCount() const;

private:
    struct Visit {
        std::shared_ptr<Peer> Guest;
        std::jthread Thread;
    };

    void Admit(int socket);

    ServerTls _tls;
    Peer::RequestHandler _onRequest;
    int _listener;
    int _port = 0;
    mutable std::mutex _mutex;
    std::vector<Visit> _visits;
    std::thread _thread;
};

}  // namespace Orvane
