#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>

#include "engine/base/MainThread.h"
#include "standins/http/Certificate.h"
#include "standins/http/ServedRequest.h"

struct ssl_st;

namespace Orvane {

/// One connection of the stand-in server. Its thread reads; the main thread hears of it through the handlers and
/// says what to send.
class Peer : public std::enable_shared_from_this<Peer> {
public:
    /// Called on the connection's thread. A deaf peer calls it with an empty request for whatever it throws away.
    using RequestHandler = std::function<void(std::shared_ptr<Peer>, ServedRequest)>;
    struct SocketHandlers {
        std::function<void(const std::string& message)> OnMessage;
        std::function<void(int closeCode, const std::string& reason)> OnEnd;
    };

    Peer(int socket, const ServerTls& tls);
    ~Peer();

    /// The whole life of the connection, on its thread.
    void Run(const RequestHandler& onRequest);

    void Send(std::string bytes, double delaySeconds = 0);
    /// After what is still to be sent.
    void HangUp();
    void AcceptSocket(SocketHandlers handlers);
    /// At once.
    void Stop();
    /// From now on, what comes is read and thrown away.
    void GoDeaf() { _isDeaf = true; }
    bool IsDeaf() const { return _isDeaf; }
    /// From now on, virtual time does not wait for this end.
    void ReleaseVirtualTime();
    bool IsOver() const { return _isOver; }
    /// Whether its whole request has come.
    bool HasAsked() const { return _hasAsked; }
    int PongCount() const { return _pongCount; }

private:
    class Stream;
    struct Parcel {
        std::optional<std::string> Bytes;  // none: hang up
        std::chrono::steady_clock::time_point Due;
    };

    void Converse(const RequestHandler& onRequest);
    void Enqueue(Parcel parcel);
    bool AwaitAnswer();
    void SendWhatIsDue();
    bool AwaitBytes();
    /// 0 at the end of the connection.
    size_t Read(void* bytes, size_t capacity);
    bool Write(std::string_view bytes);

    int _socket;
    int _bell;  // wakes the thread when there is something to send
    std::shared_ptr<ssl_st> _tls;
    std::recursive_mutex _mutex;
    std::deque<Parcel> _outbox;
    std::optional<SocketHandlers> _socketHandlers;
    std::optional<MainThread::OpenConnection> _connection;  // virtual time waits for this end too
    std::atomic<int> _pongCount = 0;
    std::atomic<bool> _isDeaf = false;
    std::atomic<bool> _hasAsked = false;
    std::atomic<bool> _isOver = false;
};

}  // namespace Orvane
