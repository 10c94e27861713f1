/*
 * Adapts the engine's WebSocket to the interface that WebsocketHandler works with. State,
 * connecting and hanging up go straight to the one socket it owns, with the engine's states
 * translated by MapState.
 */
#pragma once

#include "engine/net/WebSocket.h"
#include "services/websocketclient/WebSocketProvider.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {

/// The engine's websocket.
class SystemWebSocketProvider final : public IWebSocketProvider {
public:
    static ProviderSocketState MapState(WebSocketState state);

    // Asked of the socket afresh at each call, so two calls in a row may differ.
    ProviderSocketState State() const override { return MapState(_socket.State()); }
    Task<> ConnectAsync(const std::string& address) override { return _socket.Connect(address); }
    Task<> CloseAsync() override;
    Task<> SendWorker(std::shared_ptr<TextQueue> sendStringQueue, IsStateDelegate isState,
                      int sendQueuePollPeriodMilliSeconds, CancellationToken token) override;
    Task<CloseStatusCode> ListenWorker(std::shared_ptr<TextQueue> messageStringQueue, Event<> onReceiveMessage,
                                       IsStateDelegate isState, CancellationToken token) override;
    // Drops the connection without a closing handshake; the handler calls it at its end, even
    // after CloseAsync.
    void Dispose() override { _socket.Abort(); }

private:
    bool IsWorking(const IsStateDelegate& isState, const CancellationToken& token) const;

    WebSocket _socket;
};

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
