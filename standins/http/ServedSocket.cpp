/*
 * Works the server's end of a websocket on top of a `Peer`. What goes out is framed here by hand
 * and queued as raw bytes; what comes in is parsed on the peer's thread and posted to the main
 * thread, where the constructor's callbacks record it. They check their `Ref` first, as the socket
 * may be gone by then.
 */
#include "standins/http/ServedSocket.h"

#include <thread>

#include "standins/http/Peer.h"

namespace Orvane {
namespace {

constexpr std::chrono::seconds k_longestArrival{10};
constexpr std::chrono::microseconds k_napUntilArrival{50};

std::string BigEndian(std::uint64_t number, int byteCount) {
    // The highest byte comes first: 300 in 2 bytes gives 1 and then 44.
    std::string bytes;
    while (byteCount-- > 0) bytes += static_cast<char>(number >> 8 * byteCount);
    return bytes;
}

}  // namespace

ServedSocket::ServedSocket(std::shared_ptr<Peer> peer, ServedRequest opening)
    : Opening(std::move(opening)), _peer(std::move(peer)) {
    const Ref self(this);
    const auto onMessage = [self](const std::string& message) {
        if (!self) return;
        self->Received.push_back(message);
        if (self->OnMessage) self->OnMessage(*self, message);
    };
    const auto onEnd = [self](int code, const std::string& reason) {
        if (!self) return;
        self->IsOpen = false;
        self->CloseCode = code;
        self->CloseReason = reason;
    };
    _peer->AcceptSocket({onMessage, onEnd});
}

void ServedSocket::SendRaw(std::string bytes) {
    _peer->Send(std::move(bytes));
}

std::string ServedSocket::Frame(Opcode opcode, const std::string& payload, bool endsMessage) {
    const std::string start = BigEndian((endsMessage ? 0x80 : 0) | static_cast<int>(opcode), 1);
    // Up to 125 the second byte is the length itself; 126 announces 2 more bytes of length and 127
    // announces 8. A payload of 300 bytes thus gets 126, 1, 44.
    if (payload.size() < 126) return start + BigEndian(payload.size(), 1) + payload;
    if (payload.size() < 65536) return start + BigEndian(126, 1) + BigEndian(payload.size(), 2) + payload;
    return start + BigEndian(127, 1) + BigEndian(payload.size(), 8) + payload;
}

void ServedSocket::AwaitArrival() {
    // A ping is answered when all before it was read.
    const int pongsBefore = _peer->PongCount();
    // The pongs were counted before this, since a quick answer would otherwise go unnoticed and
    // the wait would last its full 10 seconds.
    SendRaw(Frame(Opcode::Ping, ""));
    const auto giveUpAt = std::chrono::steady_clock::now() + k_longestArrival;
    while (_peer->PongCount() == pongsBefore && !_peer->IsOver() && std::chrono::steady_clock::now() < giveUpAt)
        std::this_thread::sleep_for(k_napUntilArrival);
}

void ServedSocket::Close(int code, const std::string& reason) {
    SendRaw(Frame(Opcode::Close, BigEndian(code, 2) + reason));
}

void ServedSocket::Cut() {
    _peer->HangUp();
}

void ServedSocket::GoDeaf() {
    _peer->GoDeaf();
}

}  // namespace Orvane
