/*
 * Listens on a free port of loopback and gives each connection a Peer that runs on a thread of its
 * own. One thread accepts, and `_mutex` guards the list of visits that it shares with
 * OpenConnectionCount.
 */
#include "standins/http/Doorway.h"

#include <algorithm>
#include <chrono>
#include <csignal>
#include <system_error>

#include <netinet/in.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Orvane {
namespace {

constexpr size_t k_maxGuests = 100;
constexpr std::chrono::milliseconds k_napAfterFailure{10};

/// A client that hangs up must fail the write, not end the process. Threads started from here inherit it.
void IgnoreBrokenPipes() {
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);
}

}  // namespace

Doorway::Doorway(ServerTls tls, Peer::RequestHandler onRequest)
    : _tls(std::move(tls)), _onRequest(std::move(onRequest)), _listener(socket(AF_INET, SOCK_STREAM, 0)) {
    // The port is left at 0, so the system picks a free one, and getsockname writes it back into
    // `place`.
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* address = reinterpret_cast<sockaddr*>(&place);
    socklen_t length = sizeof(place);
    if (bind(_listener, address, length) != 0 || listen(_listener, SOMAXCONN) != 0 ||
        getsockname(_listener, address, &length) != 0)
        throw Error("The stand-in server cannot listen on loopback.");
    _port = ntohs(place.sin_port);

    _thread = std::thread([this] { AdmitAll(); });
}

Doorway::~Doorway() {
    // The flag comes first, so that the loop ends once the shutdown wakes accept. The listener is
    // closed after the join, lest its number be reused while the thread still accepts on it.
    _isClosing = true;
    shutdown(_listener, SHUT_RDWR);
    _thread.join();
    close(_listener);
    for (const Visit& visit : _visits) visit.Guest->Stop();
}

int Doorway::OpenConnectionCount() const {
    const std::scoped_lock lock(_mutex);
    return static_cast<int>(std::ranges::count_if(_visits, [](const Visit& visit) { return !visit.Guest->IsOver(); }));
}

void Doorway::AdmitAll() {
    IgnoreBrokenPipes();
    while (!_isClosing) {
        if (const int socket = accept(_listener, nullptr, nullptr); socket >= 0) {
            Admit(socket);
        } else {
            std::this_thread::sleep_for(k_napAfterFailure);  // the process may have no file left for now
        }
    }
}

void Doorway::Admit(int socket) {
    const auto peer = std::make_shared<Peer>(socket, _tls);
    const std::scoped_lock lock(_mutex);
    if (!MakeRoom()) return;
    try {
        _visits.push_back({peer, std::async(std::launch::async, [peer, this] { peer->Run(_onRequest); })});
    } catch (const std::system_error&) {
        // There is no thread left. The guest finds the door shut, and may come again.
    }
}

bool Doorway::MakeRoom() {
    // Expects `_mutex` to be held. With 100 guests still there, the longest-waiting one that has
    // not asked anything gives way; if all have asked, the newcomer is turned away.
    std::erase_if(_visits, [](const Visit& visit) { return visit.Guest->IsOver(); });
    if (_visits.size() < k_maxGuests) return true;

    const auto silent = std::ranges::find_if(_visits, [](const Visit& visit) { return !visit.Guest->HasAsked(); });
    if (silent == _visits.end()) return false;
    // Stopped before it is erased, because the future of std::async waits in its destructor until
    // the guest's run has ended.
    silent->Guest->Stop();
    _visits.erase(silent);
    return true;
}

}  // namespace Orvane
