/*
 * Runs a system web socket through two loops that share it with their caller by way of queues.
 * `SendWorker` takes texts from one queue and sends them; `ListenWorker` joins the received
 * fragments into whole messages, puts them in the other and raises an event. Both go on only as
 * long as `IsWorking` holds.
 */
#include "services/websocketclient/SystemWebSocketProvider.h"

#include "engine/base/Tasks.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {
namespace {

// Bounds a single receive, not a message, which may span several fragments.
constexpr std::size_t k_webSocketReceiveSize = 1024;
const auto k_socketLog = Debug::DebugManager::GetDebug<SystemWebSocketProvider>();

}  // namespace

ProviderSocketState SystemWebSocketProvider::MapState(WebSocketState state) {
    switch (state) {
        case WebSocketState::Connecting: return ProviderSocketState::Connecting;
        case WebSocketState::Open: return ProviderSocketState::Open;
        case WebSocketState::CloseSent: return ProviderSocketState::CloseSent;
        case WebSocketState::CloseReceived: return ProviderSocketState::CloseReceived;
        case WebSocketState::Closed: return ProviderSocketState::Closed;
        case WebSocketState::Aborted: return ProviderSocketState::Aborted;
        default: return ProviderSocketState::None;
    }
}

Task<> SystemWebSocketProvider::CloseAsync() {
    return _socket.Close(static_cast<int>(WebSocketCloseCode::Normal), "Normal Close");
}

Task<> SystemWebSocketProvider::SendWorker(std::shared_ptr<TextQueue> sendStringQueue, IsStateDelegate isState,
                                           int sendQueuePollPeriodMilliSeconds, CancellationToken token) {
    // The state is checked again before each text, and a pause comes only when the queue is empty,
    // so a backlog goes out without delay. A poll period of 250 waits 0.25 seconds; zero or less
    // looks again in the next frame.
    while (IsWorking(isState, token)) {
        if (std::optional<std::string> text = sendStringQueue->TryDequeue())
            co_await _socket.SendText(std::move(*text), token);
        else if (sendQueuePollPeriodMilliSeconds > 0)
            co_await Delay(sendQueuePollPeriodMilliSeconds / 1000.0, token);
        else
            co_await NextFrame();
    }
}

Task<CloseStatusCode> SystemWebSocketProvider::ListenWorker(std::shared_ptr<TextQueue> messageStringQueue,
                                                            Event<> onReceiveMessage, IsStateDelegate isState,
                                                            CancellationToken token) {
    std::string message;
    while (IsWorking(isState, token)) {
        const WebSocketFragment fragment = co_await _socket.Receive(k_webSocketReceiveSize, token);
        k_socketLog->VerboseFormat("[SystemWebSocketProvider - ListenWorker] Received {0} bytes",
                                   fragment.Bytes.size());
        if (fragment.Kind == WebSocketMessageKind::Close) co_return CloseStatusCode::RemoteClose;
        if (fragment.Kind != WebSocketMessageKind::Text) continue;

        message += fragment.Bytes;
        // The state may have changed during the wait, and a message completed after that is not
        // delivered.
        if (!fragment.EndsMessage || !IsWorking(isState, token)) continue;
        // The exchange empties the buffer for the next message. The text is queued before the
        // event is raised, so that a handler can find it there.
        messageStringQueue->Enqueue(std::exchange(message, {}));
        onReceiveMessage.Raise();
    }
    co_return CloseStatusCode::LocalClose;
}

// The caller's state, the socket's own state and the token must all agree; any one of them ends
// both loops.
bool SystemWebSocketProvider::IsWorking(const IsStateDelegate& isState, const CancellationToken& token) const {
    return isState(SocketState::Open) && _socket.State() == WebSocketState::Open && !token.IsCancelled();
}

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
