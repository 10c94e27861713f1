#include "standins/http/Doorway.h"

#include <algorithm>
#include <csignal>

#include <netinet/in.h>
#include <unistd.h>

#include "engine/base/Errors.h"

namespace Orvane {
namespace {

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
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* address = reinterpret_cast<sockaddr*>(&place);
    socklen_t length = sizeof(place);
    if (bind(_listener, address, length) != 0 || listen(_listener, SOMAXCONN) != 0 ||
        getsockname(_listener, address, &length) != 0)
        throw Error("The stand-in server cannot listen on loopback.");
    _port = ntohs(place.sin_port);

    _thread = std::thread([this] {
        IgnoreBrokenPipes();
        for (int socket = 0; (socket = accept(_listener, nullptr, nullptr)) >= 0;) Admit(socket);
    });
}

Doorway::~Doorway() {
    shutdown(_listener, SHUT_RDWR);
    _thread.join();
    close(_listener);
    for (const Visit& visit : _visits) visit.Guest->Stop();
}

int Doorway::OpenConnectionCount() const {
    const std::scoped_lock lock(_mutex);
    return static_cast<int>(std::ranges::count_if(_visits, [](const Visit& visit) { return !visit.Guest->IsOver(); }));
}

void Doorway::Admit(int socket) {
    const std::scoped_lock lock(_mutex);
    std::erase_if(_visits, [](const Visit& visit) { return visit.Guest->IsOver(); });
    const auto peer = std::make_shared<Peer>(socket, _tls);
    _visits.push_back({peer, std::jthread([peer, this] { peer->Run(_onRequest); })});
}

}  // namespace Orvane
