#pragma once

// Private to this folder: the wire under a `WebSocket`. Calls hand their work to the one thread that all websockets
// share, and what comes of it is told on the main thread, in order. Destroying the link closes its socket.
// It reads ahead, and so answers pings, until about a megabyte or a thousand messages have not been taken.

#include <functional>
#include <memory>
#include <string>

#include "engine/net/Network.h"

namespace Orvane {

struct SocketNews {
    enum Kind { Opened, Sent, Text, Binary, Closed, Failed };

    Kind What = Failed;
    std::string Bytes;  // the message, the reason of the close, or what went wrong
    int CloseCode = 0;
};

class SocketLink {
public:
    /// Copied and destroyed on either thread, and may still be called after the link is gone.
    using Listener = std::function<void(SocketNews)>;
    enum class Stage { Opening, Open, Over };

    SocketLink(const WebAddress& address, const ConnectionPlan& plan, size_t maxMessageBytes, Listener listener);
    ~SocketLink();

    /// How far the thread has come. The news of it is posted already.
    Stage Reached() const;

    // Only after `Opened`.
    void SendText(std::string text);
    /// A message of this size was taken, which makes room for more.
    void MakeRoom(size_t bytes);
    void Close(int code, std::string reason);

private:
    class Thread;
    class Session;

    void OnThread(std::function<void(Session&)> work);

    std::shared_ptr<Thread> _thread;
    std::shared_ptr<Session> _session;
};

}  // namespace Orvane
