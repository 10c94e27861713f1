#pragma once

// A clan's chat, over one websocket at a time. It lives on the main thread. A connection that ends is reported once,
// and never opened again by itself: the caller connects anew, which it may do from the event.

#include "engine/reflect/Members.h"
#include "services/websocketclient/WebsocketHandler.h"

namespace Veskar::GameManager {
class GMCAuthenticator;
}

namespace Veskar::GameManager::ResponseTypes::Chat {

struct GMChatMessage {
    std::string message;
    std::uint64_t time_sent = 0;
    std::string player_id;
    std::string message_type;
    std::string message_id;
    bool flagged = false;  // by moderation
    bool hidden = false;

    bool operator==(const GMChatMessage&) const = default;
    ORVANE_MEMBERS(GMChatMessage, (), message, time_sent, player_id, message_type, message_id, flagged, hidden)
};

}  // namespace Veskar::GameManager::ResponseTypes::Chat

namespace Veskar::GameManager::Chat {

using Core::CommunicationServices::WebsocketClient::CloseStatusCode;
using ResponseTypes::Chat::GMChatMessage;

class GMChatService : public Referable {
public:
    GMChatService(const GMCAuthenticator& gmAuth, std::string webSocketDomain)
        : _gmAuth(gmAuth), _webSocketDomain(std::move(webSocketDomain)) {}

    bool IsConnected() const { return _webSocketHandler && _webSocketHandler->IsConnected(); }
    /// Of the last connect. It holds the session's token, so it is not for a log.
    std::optional<std::string> ConnectionUrl() const;

    /// Drops the present connection without a report. True when the channel is open.
    Task<bool> ConnectAsync(const std::string& clanId, int connectTimeoutMilliseconds,
                            int sendQueuePollPeriodMilliSeconds);
    /// False when the connection had ended already, or did not close in good order.
    Task<bool> DisconnectAsync();

    // While connecting, a request waits for the channel. Without a connection it is lost.
    void SendMessage(const std::string& message);
    void GetHistory();
    void GetConnectionCount();

    /// With a list of one. Any object that the server sends counts, its answer to `GetConnectionCount` too.
    Event<const std::vector<GMChatMessage>&> OnMessageReceived;
    Event<const std::vector<GMChatMessage>&> OnMessageHistoryReceived;
    Event<CloseStatusCode> OnDisconnect;

private:
    using WebsocketHandler = Core::CommunicationServices::WebsocketClient::WebsocketHandler;

    void Send(std::string text);
    void Receive();

    const GMCAuthenticator& _gmAuth;
    std::string _webSocketDomain;
    std::unique_ptr<WebsocketHandler> _webSocketHandler;  // null until the first connect
};

}  // namespace Veskar::GameManager::Chat
