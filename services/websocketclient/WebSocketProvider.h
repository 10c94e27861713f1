#pragma once

// The socket behind a `WebsocketHandler`, and the two loops that move texts between it and the handler's queues.

#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "engine/base/Cancellation.h"
#include "engine/base/Task.h"
#include "engine/reflect/Members.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {

enum class SocketState { Created, Connecting, Open, Closing, ClosedNormal, ClosedError };
ORVANE_ENUM(SocketState, Created, Connecting, Open, Closing, ClosedNormal, ClosedError)

enum class ProviderSocketState { None, Connecting, Open, CloseSent, CloseReceived, Closed, Aborted };
ORVANE_ENUM(ProviderSocketState, None, Connecting, Open, CloseSent, CloseReceived, Closed, Aborted)

/// Why a handler closed.
enum class CloseStatusCode {
    None,
    RemoteClose,
    LocalClose,
    ConnectFailure,
    SendTextException,
    ListenException,
    ConnectException,
    CloseException,
};
ORVANE_ENUM(CloseStatusCode, None, RemoteClose, LocalClose, ConnectFailure, SendTextException, ListenException,
            ConnectException, CloseException)

/// The codes of RFC 6455.
enum class WebSocketCloseCode {
    NotSet = 0,
    Normal = 1000,
    Away = 1001,
    ProtocolError = 1002,
    UnsupportedData = 1003,
    Undefined = 1004,
    NoStatus = 1005,
    Abnormal = 1006,
    InvalidData = 1007,
    PolicyViolation = 1008,
    TooBig = 1009,
    MandatoryExtension = 1010,
    ServerError = 1011,
    TlsHandshakeFailure = 1015,
};

/// Whether the handler is in that state; false for all once it is gone.
using IsStateDelegate = std::function<bool(SocketState)>;

/// First in, first out, for any thread.
class TextQueue {
public:
    void Enqueue(std::string text);
    std::optional<std::string> TryDequeue();
    int Count() const;

private:
    mutable std::mutex _mutex;
    std::deque<std::string> _texts;
};

/// Whoever runs one of its tasks keeps the provider alive until that has ended.
struct IWebSocketProvider {
    virtual ~IWebSocketProvider() = default;

    virtual ProviderSocketState State() const = 0;
    virtual Task<> ConnectAsync(const std::string& address) = 0;
    virtual Task<> CloseAsync() = 0;
    /// Sends what is queued, for as long as handler and socket are open.
    virtual Task<> SendWorker(std::shared_ptr<TextQueue> sendStringQueue, IsStateDelegate isState,
                              int sendQueuePollPeriodMilliSeconds, CancellationToken token) = 0;
    /// Queues each whole text message and drops binary ones, until one side closes; tells which.
    virtual Task<CloseStatusCode> ListenWorker(std::shared_ptr<TextQueue> messageStringQueue, Event<> onReceiveMessage,
                                               IsStateDelegate isState, CancellationToken token) = 0;
    /// Hangs up, also on a connection that is still being made. Harmless in any state.
    virtual void Dispose() = 0;
};

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
