#pragma once

// One websocket connection as two queues of texts. It connects once and ends in one of two closed states, which hangs
// up whatever is left and raises `OnDisconnect` once, with the first reason. To connect again, make a new handler.
//
// It lives on the main thread, and may be destroyed at any time, in its own events too. Only the queues (`Send`,
// `TryDequeueString`, `GetQueuedStringCount`) are open to other threads.

#include "services/websocketclient/WebSocketProvider.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {

class WebsocketHandler : public Referable {
public:
    /// The time-out holds for closing too. With a poll period of 0 the send queue is looked at every frame.
    explicit WebsocketHandler(std::string connectionUri, int connectTimeoutMilliseconds = 5000,
                              int sendQueuePollPeriodMilliSeconds = 100);
    WebsocketHandler(const WebsocketHandler&) = delete;
    /// Hangs up, and raises nothing.
    ~WebsocketHandler();

    SocketState State() const { return _state; }
    bool IsState(SocketState state) const { return _state == state; }
    bool IsConnected() const;
    const std::string& ConnectionUri() const { return _connectionUri; }

    /// Never fails. False for a handler that was used before.
    Task<bool> ConnectAsync();
    /// Never fails. False unless it was open. Texts that are still queued are not sent.
    Task<bool> CloseAsync();
    void CancelWorkers() { CancellationSource(_cancelSource).Cancel(); }
    /// Closes without the handshake.
    void Dispose() { SetState(SocketState::ClosedNormal, CloseStatusCode::LocalClose); }

    /// What is queued before the connection is open goes out when it is.
    void Send(std::string message) { _sendStringQueue->Enqueue(std::move(message)); }
    /// The oldest received text. Texts stay until they are taken, also after the end.
    std::optional<std::string> TryDequeueString() { return _messageStringQueue->TryDequeue(); }
    int GetQueuedStringCount() const { return _messageStringQueue->Count(); }

    Event<CloseStatusCode> OnDisconnect;
    /// After each text that was queued, for those who had subscribed when the connection opened.
    Event<> OnReceiveMessage;

private:
    bool IsClosed() const { return IsState(SocketState::ClosedNormal) || IsState(SocketState::ClosedError); }
    void SetState(SocketState state, CloseStatusCode reason = CloseStatusCode::None);
    void FailToConnect();
    void HandleCancellationExceptions(std::string_view context, CloseStatusCode reasonForError);

    Task<> ListenWorker();
    Task<> SendWorker();
    IsStateDelegate StateQuestion();
    void LogWorkerEnding(std::string_view worker) const;

    std::string _connectionUri;
    int _connectTimeoutMilliseconds;
    int _sendQueuePollPeriodMilliSeconds;
    SocketState _state = SocketState::Created;
    CancellationSource _cancelSource;

    // Shared with the workers, which may outlast the handler by a step.
    std::shared_ptr<IWebSocketProvider> _socketProvider;
    std::shared_ptr<TextQueue> _messageStringQueue = std::make_shared<TextQueue>();
    std::shared_ptr<TextQueue> _sendStringQueue = std::make_shared<TextQueue>();
};

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
