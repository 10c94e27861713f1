#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Ref.h"
#include "standins/http/ServedRequest.h"

namespace Orvane {

class Peer;

/// The server's end of a websocket. What the client does shows here at the start of a frame.
class ServedSocket : public Referable {
public:
    enum class Opcode { Continuation = 0, Text = 1, Binary = 2, Close = 8, Ping = 9 };

    ServedSocket(std::shared_ptr<Peer> peer, ServedRequest opening);

    void SendText(const std::string& text) { SendRaw(Frame(Opcode::Text, text)); }
    void SendBinary(const std::string& bytes) { SendRaw(Frame(Opcode::Binary, bytes)); }
    /// Bytes as they are: for messages in several frames, and for hostile ones.
    void SendRaw(std::string bytes);
    static std::string Frame(Opcode opcode, const std::string& payload, bool endsMessage = true);
    /// Blocks until the client has read all that was sent, or has gone: the next frame brings it to the game.
    void AwaitArrival();

    void Close(int code = 1000, const std::string& reason = {});
    /// Hangs up without a word.
    void Cut();
    /// Keeps the connection, but hears nothing more: not even the client's close is answered.
    void GoDeaf();

    ServedRequest Opening;
    std::vector<std::string> Received;
    std::function<void(ServedSocket&, const std::string&)> OnMessage;
    bool IsOpen = true;
    int CloseCode = 0;  // what the client closed with; 0 if it just hung up
    std::string CloseReason;

private:
    std::shared_ptr<Peer> _peer;
};

}  // namespace Orvane
