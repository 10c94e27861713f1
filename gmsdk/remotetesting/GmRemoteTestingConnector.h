#pragma once

// The one websocket on which a test harness reaches this game. Every attempt to connect has a client of its own, with
// the session's token of that moment, and ends the client before it without a word.

#include <memory>
#include <optional>
#include <string>

#include "services/websocketclient/WebsocketHandler.h"

namespace Veskar::GameManager {
class GMCAuthenticator;
}

namespace Veskar::GameManager::ClientTesting {

using Core::CommunicationServices::WebsocketClient::CloseStatusCode;

class GmRemoteTestingConnector : public Referable {
public:
    static constexpr const char* RemoteTestingEndpoint = "rct";

    GmRemoteTestingConnector(const GMCAuthenticator& gmAuth, std::string webSocketDomain, std::string gameCode)
        : _gmAuth(gmAuth), _webSocketDomain(std::move(webSocketDomain)), _gameCode(std::move(gameCode)) {}

    ~GmRemoteTestingConnector() { EndLife(); }  // hanging up resumes those who wait, and they must find it gone

    /// Makes that many attempts at most. A call that a later one overtakes makes no more, and shares its outcome.
    Task<bool> ConnectAsync(int maxConnectRetries, int connectRetryTimeInMilliseconds);
    /// False when there is a client, but no open socket.
    Task<bool> DisconnectAsync();
    void SendMessage(std::string message);

    /// The server's word for the store of this build.
    static std::string Platform();

    Event<const std::string&> OnMessageReceived;
    /// Also after each attempt that fails.
    Event<CloseStatusCode> OnDisconnect;

private:
    using WebsocketHandler = Core::CommunicationServices::WebsocketClient::WebsocketHandler;

    Task<> TryToConnect(int attempts, int retryMilliseconds);
    std::unique_ptr<WebsocketHandler> CreateHandler();
    std::string BuildConnectionUri() const;
    void OnWebsocketMessageReceived();

    const GMCAuthenticator& _gmAuth;
    std::string _webSocketDomain;
    std::string _gameCode;
    std::optional<TaskSource<bool>> _outcome;  // while attempts are being made
    std::unique_ptr<WebsocketHandler> _webSocketHandler;
};

}  // namespace Veskar::GameManager::ClientTesting
