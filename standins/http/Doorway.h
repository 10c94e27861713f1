#pragma once

#include <atomic>
#include <future>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "standins/http/Peer.h"

namespace Orvane {

/// Listens on a free port of the loopback address and gives every connection a thread of its own. There is room for a
/// hundred guests. In a full house the one who has kept silent longest goes, and if all have asked, the newcomer does.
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
        std::future<void> Stay;  // waits for its thread when it goes
    };

    void AdmitAll();
    void Admit(int socket);
    bool MakeRoom();

    ServerTls _tls;
    Peer::RequestHandler _onRequest;
    int _listener;
    int _port = 0;
    std::atomic<bool> _isClosing = false;
    mutable std::mutex _mutex;
    std::vector<Visit> _visits;
    std::thread _thread;
};

}  // namespace Orvane
