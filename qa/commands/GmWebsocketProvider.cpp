/*
 * Carries command texts over the SDK's testing connector and forwards its messages and disconnects
 * as the provider's own events. Connect and Disconnect record their outcome in one flag, and a
 * changed player id runs them one after the other. Each coroutine holds a Ref to the provider and
 * tests it after waiting, since the provider may be gone by then.
 */
#include "qa/commands/GmWebsocketProvider.h"

#include "gmsdk/container/GameManagerService.h"

namespace Veskar::RemoteCommandService {

GmWebsocketProvider::GmWebsocketProvider(GameManager::GameManagerService& gmService, int maxConnectRetries,
                                         int connectRetryTimeInMilliseconds)
    : _gmConnector(gmService.RemoteTestingConnector.get()),
      _maxConnectRetries(maxConnectRetries),
      _connectRetryTimeInMilliseconds(connectRetryTimeInMilliseconds) {
    _gmConnector->OnMessageReceived.Subscribe(this, [this](const std::string& text) { OnMessageReceived.Raise(text); });
    _gmConnector->OnDisconnect.Subscribe(this, [this](CloseStatusCode reason) { OnDisconnect.Raise(reason); });
    gmService.OnIdChanged.Subscribe(this, [this](const std::string&) { DisconnectAndReconnect(); });
}

Task<bool> GmWebsocketProvider::Connect() {
    if (!_gmConnector) co_return false;

    const Ref self(this);
    const bool isOpen = co_await _gmConnector->ConnectAsync(_maxConnectRetries, _connectRetryTimeInMilliseconds);
    if (self) _isConnected = isOpen;
    co_return isOpen;
}

Task<bool> GmWebsocketProvider::Disconnect() {
    if (!_gmConnector) co_return false;

    const Ref self(this);
    const bool hasClosed = co_await _gmConnector->DisconnectAsync();
    // A closing that fails leaves the provider marked as connected.
    if (self) _isConnected = !hasClosed;
    co_return hasClosed;
}

void GmWebsocketProvider::SendMessage(std::string message) {
    if (_gmConnector) _gmConnector->SendMessage(std::move(message));
}

Task<> GmWebsocketProvider::DisconnectAndReconnect() {
    const Ref self(this);
    // Waited for but not judged: the new connection is tried even if closing failed.
    co_await Disconnect();
    if (self) co_await Connect();
}

}  // namespace Veskar::RemoteCommandService
