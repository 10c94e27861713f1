#pragma once

// The server SDK's remote-testing connection as the transport of commands. It opens anew whenever the SDK tells a
// player's id, so that it bears the current token: also while nobody listens.

#include <string>

#include "gmsdk/remotetesting/GmRemoteTestingConnector.h"

namespace Veskar::GameManager {
class GameManagerService;
}

namespace Veskar::RemoteCommandService {

using Core::CommunicationServices::WebsocketClient::CloseStatusCode;

struct IWebsocketProvider {
    virtual ~IWebsocketProvider() = default;

    /// As the last `Connect` or `Disconnect` left it: a connection that breaks does not change it.
    virtual bool Connected() const = 0;
    virtual Task<bool> Connect() = 0;
    virtual Task<bool> Disconnect() = 0;
    virtual void SendMessage(std::string message) = 0;

    Event<const std::string&> OnMessageReceived;
    Event<CloseStatusCode> OnDisconnect;
};

class GmWebsocketProvider final : public IWebsocketProvider, public Referable {
public:
    GmWebsocketProvider(GameManager::GameManagerService& gmService, int maxConnectRetries,
                        int connectRetryTimeInMilliseconds);

    bool Connected() const override { return _isConnected; }
    Task<bool> Connect() override;
    Task<bool> Disconnect() override;
    void SendMessage(std::string message) override;

private:
    Task<> DisconnectAndReconnect();

    Ref<GameManager::ClientTesting::GmRemoteTestingConnector> _gmConnector;
    int _maxConnectRetries;
    int _connectRetryTimeInMilliseconds;
    bool _isConnected = false;
};

}  // namespace Veskar::RemoteCommandService
