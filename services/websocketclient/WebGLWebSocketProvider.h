#pragma once

// The game's side of a socket that lives in a browser's script layer, which calls the four static functions with the
// socket's number. The way out, from the game to that socket, is for a browser host to add: here those operations end
// at once, and no handler chooses this provider.

#include "services/websocketclient/WebSocketProvider.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {

class WebGLWebSocketProvider final : public IWebSocketProvider, public Referable {
public:
    explicit WebGLWebSocketProvider(int jsInstanceId);

    ProviderSocketState State() const override { return _state; }
    Task<> ConnectAsync(const std::string&) override { return {}; }
    Task<> CloseAsync() override { return {}; }
    Task<> SendWorker(std::shared_ptr<TextQueue>, IsStateDelegate, int, CancellationToken) override { return {}; }
    Task<CloseStatusCode> ListenWorker(std::shared_ptr<TextQueue>, Event<>, IsStateDelegate,
                                       CancellationToken) override {
        co_return CloseStatusCode::LocalClose;
    }
    void Dispose() override {}

    // A number without a provider is ignored.
    static void DelegateOnOpenEvent(int instanceId);
    static void DelegateOnMessageEvent(int instanceId, std::string_view bytes);
    static void DelegateOnErrorEvent(int instanceId, std::string_view errorMessage);
    static void DelegateOnCloseEvent(int instanceId, WebSocketCloseCode closeCode);

    TextQueue ListenQueue;
    Event<> OnListenQueueReceivedMessage;

private:
    ProviderSocketState _state = ProviderSocketState::None;
};

}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
